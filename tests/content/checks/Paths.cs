using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Pictures, sounds and models that any file names by their path. Much of it is read only when something rare appears, and some
/// attributes of templates are free, so that nobody else can tell a path from other words.
/// </summary>
static class Paths
{
    const string worlds = "Prefab/Lobby/";

    // Attributes that leave out the folder.
    static readonly Dictionary<string, string> folders = new()
    {
        ["spriteName"] = "Sprite/", ["spriteSetPath"] = "Sprite/", ["spriteNamePrefix"] = "GUI/EffectImage/", ["sceneName"] = "Scenes/",
        ["worldObjectName"] = worlds, ["backgroundObjectName"] = worlds,
    };

    public static void Check(Mistakes mistakes)
    {
        var known = Resources.Roots.SelectMany(Resources.FilesBelow).Select(file => file.Path).Concat(AllPainted).ToHashSet();
        // A folder stands for all that it holds.
        foreach (var path in known.ToList())
            for (var folder = FolderOf(path); folder != "" && known.Add(folder); folder = FolderOf(folder)) { }
        // What stands in the lobby already needs no file.
        foreach (var thing in ContentXml.Read(mistakes, Resources.FileOf("Scenes/KzLobby", ".xml"))?.Children.SelectMany(root => root.Children) ?? [])
            known.Add(worlds + thing.Find("name")?.Text);

        // Lessons point at objects, and have a check of their own.
        var files = Resources.Roots.SelectMany(Resources.FilesBelow)
            .Where(f => f.Extension == ".xml" && !f.Path.StartsWith("Data/Lang/") && f.Path != "Data/Info/UIGuide");
        foreach (var file in files.DistinctBy(f => f.Path))
            if (ContentXml.Read(mistakes, file) is { } document)
                Look(document, file.Path.StartsWith("Rules/") || file.Path.StartsWith("Data/") ? null : document);

        void Look(XmlNode node, XmlNode template)
        {
            foreach (var value in node.Values.Where(value => value.Text != ""))
                if (folders.TryGetValue(value.Name, out var home)) Find(value, value.Text, node.Find("abName") is { } other ? other.Text + "/" : home);
                else
                    foreach (var path in value.Text.Split(' ').Where(word => word.Contains('/')))
                        if (!known.Contains("Model/" + path) && LeadsToContent(path, template)) Find(value, path, "");
            foreach (var child in node.Children) Look(child, template);
        }

        // In a template other words with a slash lead to its objects.
        bool LeadsToContent(string path, XmlNode template) => template == null
            ? known.Contains(path.Split('/')[0])
            : known.Contains(FolderOf(path)) && !HasObject(template, path.Split('/')[0]);

        void Find(XmlValue value, string path, string home)
        {
            var whole = home + path.TrimEnd('*').TrimEnd('/');
            var isThere = value.Name.EndsWith("Prefix") ? known.Any(name => name.StartsWith(whole)) : known.Contains(whole);
            if (!isThere)
                mistakes.Unknown(value.Place, "Picture, sound or template", path,
                    known.Where(name => name.StartsWith(home)).Select(name => name[home.Length..]));
        }
    }

    static bool HasObject(XmlNode node, string name) =>
        node.Name == name || node.Find("name")?.Text == name || node.Children.Any(child => HasObject(child, name));

    static IEnumerable<string> AllPainted => Resources.FileOf("art/sprites", ".tsv").ReadText().Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select(row => row.Split('\t')[0]);

    /// <summary>The names of the pictures in a folder.</summary>
    public static IEnumerable<string> Painted(string folder) =>
        AllPainted.Where(path => FolderOf(path) == folder).Select(path => path[(folder.Length + 1)..]);

    static string FolderOf(string path) => path[..Math.Max(0, path.LastIndexOf('/'))];
}
