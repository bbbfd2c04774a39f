using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game's own tables, with single documents replaced for one test.</summary>
sealed class Tables : IDisposable
{
    // What tests like to change in memory: small tables, nearly all numbers.
    static readonly GameTable[] numbers = [.. GameTables.all.SelectMany(row => row).Where(table => table.Class.Name.StartsWith("Config"))];
    static int version = -1;

    /// <summary>The game's own tables and English texts are in force. Costs little unless somebody has replaced a file since.</summary>
    public static void Load()
    {
        if (version == Resources.Version)
        {
            foreach (var table in numbers) table.Init();
            return;
        }
        TavoLocalization.InitEnv("English", ["Story", "Shop", "Book"], "Data/Lang", "List", "BadWord");
        TavoLocalization.LoadFromResources();
        Assert.True(Common.InitConfigNow());
        version = Resources.Version;
    }

    readonly TempFolder own = new();
    readonly string[] rootsBefore = [.. Resources.Roots];
    readonly HashSet<Func<bool>> replaced = [];
    readonly int versionBefore;

    public Tables()
    {
        Load();
        versionBefore = version;
        Resources.SetRoots([own.Path, .. rootsBefore]);
    }

    /// <summary>Writes a document such as "Data/Config/Price" and loads its table.</summary>
    public bool Set(string path, string text, params Func<bool>[] init)
    {
        own.Write(path + ".xml", text);
        Resources.Forget();
        replaced.UnionWith(init);
        return init.Aggregate(true, (all, load) => load() && all);
    }

    /// <summary>Like Set, with one word of the game's own document changed.</summary>
    public bool Change(string path, string from, string to, params Func<bool>[] init) =>
        Set(path, TavoResourceLoad.LoadText(path).Replace(from, to), init);

    /// <summary>The game's own documents take their places again.</summary>
    public void Dispose()
    {
        Resources.SetRoots(rootsBefore);
        own.Dispose();
        if (version != versionBefore) return;    // somebody has loaded all of them since
        foreach (var load in replaced) load();
        version = Resources.Version;
    }
}
