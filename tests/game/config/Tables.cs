using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game's own tables, with single documents replaced for one test.</summary>
sealed class Tables : IDisposable
{
    readonly TempFolder own = new();
    readonly string[] rootsBefore = [.. Resources.Roots];

    public Tables() => Resources.SetRoots([own.Path, .. rootsBefore]);

    /// <summary>Writes a document such as "Data/Config/Price" and loads its table.</summary>
    public bool Set(string path, string text, params Func<bool>[] init)
    {
        own.Write(path + ".xml", text);
        Resources.Forget();
        return init.Aggregate(true, (all, load) => load() && all);
    }

    /// <summary>The same with one word of the game's own document changed.</summary>
    public bool Change(string path, string from, string to, params Func<bool>[] init) =>
        Set(path, TavoResourceLoad.LoadText(path).Replace(from, to), init);

    public void Dispose()
    {
        Resources.SetRoots(rootsBefore);
        own.Dispose();
        Common.InitConfigNow();
    }
}
