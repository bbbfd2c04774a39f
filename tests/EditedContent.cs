using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Content;

namespace Lampwarden.Tests;

/// <summary>The game's content as the next version may have it: some words in its files are changed, and all tables made anew from them.</summary>
sealed class EditedContent : IDisposable
{
    readonly ContentFolder copy = new(onTop: true);

    /// <param name="edits">The file, a pattern for what stands there, and what comes in its place.</param>
    public EditedContent(IEnumerable<(string File, string Old, string New)> edits)
    {
        var (project, real) = (Path.GetDirectoryName(copy.Folder), Path.Combine(Sources.Project, "content"));
        foreach (var folder in new[] { "Rules", "Model/Hull", "Model/Slot", "Data/Lang" })
            Folders.Copy($"{real}/{folder}", $"{copy.Folder}/{folder}");
        foreach (var (name, old, now) in edits)
        {
            var file = $"{copy.Folder}/{name}.xml";
            var text = File.ReadAllText(File.Exists(file) ? file : $"{real}/{name}.xml");
            Assert.Matches(old, text);
            Directory.CreateDirectory(Path.GetDirectoryName(file));
            File.WriteAllText(file, Regex.Replace(text, old, now));
        }
        Assert.Empty(new Lampwarden.Tools.Rules(project).Write());

        // What these rows no longer make must not be found where the build has put it. What was painted stays.
        var made = Resources.Roots.Last(root => Path.GetFileName(root) == "made");
        foreach (var painted in new[] { "art", "Model/Body" })
            Directory.CreateSymbolicLink($"{project}/build/made/{painted}", Path.GetFullPath($"{made}/{painted}"));
        Resources.SetRoots([.. Resources.Roots.Where(root => root != made)]);
        Assert.True(Common.InitConfigNow());
    }

    public void Dispose()
    {
        copy.Dispose();
        Common.InitConfigNow();
    }
}
