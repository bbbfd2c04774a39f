using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Pictures, sounds and models that any file names by their path. Much of it is read only when something rare appears, and some
/// attributes of templates are free, so that nobody else can tell a path from other words.
/// </summary>
static class Paths
{
    public static void Check(Mistakes mistakes)
    {
        var known = Resources.Roots.SelectMany(Resources.FilesBelow).Select(file => file.Path).Concat(AllPainted).ToHashSet();
        var homes = known.Select(FolderOf).Where(folder => folder != "").ToHashSet();
        foreach (var file in Sources.Written.Where(f => f.Extension == ".xml" && !f.Path.StartsWith("Data/Lang/")))
            if (ContentXml.Read(mistakes, file) is { } document) Look(document);

        // A folder stands for all that it holds.
        bool IsThere(string path) => known.Contains(path) || homes.Contains(path.TrimEnd('*').TrimEnd('/'));

        void Look(XmlNode node)
        {
            foreach (var value in node.Values)
                foreach (var path in value.Text.Split(' ').Where(word => word.Contains('/')))
                    if (homes.Contains(FolderOf(path)) && !IsThere(path) && !IsThere("Model/" + path))
                        mistakes.Unknown(value.Place, "Picture, sound or template", path, known.Where(name => FolderOf(name) == FolderOf(path)));
            foreach (var child in node.Children) Look(child);
        }
    }

    static IEnumerable<string> AllPainted => Resources.FileOf("art/sprites", ".tsv").ReadText().Split('\n').Select(row => row.Split('\t')[0]);

    /// <summary>The names of the pictures in a folder.</summary>
    public static IEnumerable<string> Painted(string folder) =>
        AllPainted.Where(path => FolderOf(path) == folder).Select(path => path[(folder.Length + 1)..]);

    static string FolderOf(string path) => path[..Math.Max(0, path.LastIndexOf('/'))];
}
