using Lampwarden.Engine;

namespace Lampwarden.Tests;

/// <summary>The game's content for one test: only what the test has written, or that on top of the real one.</summary>
public sealed class ContentFolder : IDisposable
{
    readonly TempFolder folder = new();
    readonly string[] rootsBefore = [.. Resources.Roots];

    public string Folder => folder.Path + "/content";

    public ContentFolder(bool onTop = false) =>
        Resources.SetRoots([folder.Path + "/content", folder.Path + "/build/made", .. onTop ? rootsBefore : []]);

    public void Write(string name, string text)
    {
        folder.Write("content/" + name, text);
        Resources.Forget();
    }

    /// <summary>What the build has made from recipes; it comes second.</summary>
    public void WriteBuilt(string name, string text)
    {
        folder.Write("build/made/" + name, text);
        Resources.Forget();
    }

    public void Dispose()
    {
        Resources.SetRoots(rootsBefore);
        folder.Dispose();
    }
}
