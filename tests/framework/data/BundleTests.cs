using System.IO.Compression;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class BundleTests : IDisposable
{
    readonly TempFolder home = new();
    readonly string dataFolder = DataFolder.Path;
    readonly SceneObject scene = new("scene");
    readonly LogWatch log = new();
    readonly List<string> manifest = [];

    public BundleTests() => DataFolder.Path = home.Path;

    public void Dispose()
    {
        scene.Destroy();
        DataFolder.Path = dataFolder;
        log.Dispose();
        home.Dispose();
    }

    // "name: text" for each asset; a text stands ciphered unless the bundle is tagged.
    void Bundle(string name, string needs, params string[] assets)
    {
        manifest.Add($"<Bundle name='{name}' folder='{name.Split('.')[0]}' needs='{needs}'/>");
        Write(name, assets.Select(a => (a.Split(": ")[0], System.Text.Encoding.UTF8.GetBytes(a.Split(": ")[1]))), !name.Contains(".xx."));
        if (name.EndsWith(".abe")) home.Write($"URData/{name}.assets", string.Join('\n', assets.Select(a => a.Split(": ")[0])));
    }

    void Write(string name, IEnumerable<(string Name, byte[] Bytes)> assets, bool ciphered)
    {
        home.Write("URData/" + name, "");
        using var file = File.Create($"{home.Path}/URData/{name}");
        using var zip = new ZipArchive(file, ZipArchiveMode.Create);
        foreach (var (entry, bytes) in assets)
        {
            using var stream = zip.CreateEntry(entry).Open();
            stream.Write(ciphered ? TavoFile.Encryption(bytes, TavoFile.EncryptionMode.XOr) : bytes);
        }
    }

    TavoAssetBundleManager Open()
    {
        Write("URData",
            [("AssetBundleManifest.xml",
                System.Text.Encoding.UTF8.GetBytes($"<AssetBundleManifest>{string.Concat(manifest)}</AssetBundleManifest>"))], false);
        var manager = TavoAssetBundleManager.Create(new SceneObject("bundles", scene));
        Assert.False(Steps.Until(manager.InitAsync()).isError);
        return manager;
    }

    [Fact]
    public void Assets_are_found_by_folder_and_name()
    {
        Bundle("ui/main.abe", "", "Icon.txt: from extend", "Late.txt: late", "sub/Deep.txt: deep");
        Bundle("ui/main.xx.abb", "", "Icon.txt: from basic", "Table.xml: <Plain/>");
        Bundle("ui/texts.abb", "", "Table.xml: <Hidden/>");
        var manager = Open();
        Assert.Null(manager.GetABTest("ui/main.abe"));

        Assert.Equal("from basic", manager.LoadAssetSync<string>("UI/Main", "Icon", out var isPlain));
        Assert.True(isPlain);
        Assert.NotNull(manager.LoadAssetSync<byte[]>("ui/main", "late", out isPlain));
        Assert.False(isPlain);
        Assert.NotNull(manager.GetABTest("ui/main.abe"));
        Assert.Null(manager.LoadAssetSync<string>("ui/main", "Nothing"));
        Assert.Null(manager.LoadAssetSync<string>("ui/other", "Icon"));

        var all = new List<string>();
        manager.LoadAllAssetSync<byte[]>("ui/main", (name, _, _) => all.Add(name), true);
        Assert.Equal(["Icon", "Late", "Icon", "Table"], all);

        // The rest of the game reads them where it reads everything.
        Assert.Equal("from basic", Resources.Load<string>("ui/main/Icon"));
        Assert.Equal("deep", Resources.Load<string>("ui/main/sub/Deep"));
        Assert.Equal("Hidden", TavoResourceLoad.LoadXmlDoc("ui/texts/Table").Name);
        manager.Destroy();
        Assert.Null(Resources.Load<string>("ui/main/Icon"));
    }

    [Fact]
    public void What_somebody_holds_stays_open()
    {
        Bundle("fonts.abb", "", "A.txt: a");
        Bundle("look.abm", "fonts.abb", "B.txt: b");
        Bundle("lang/en.xx.abm", "look.abm fonts.abb lost.abb", "C.txt: c");
        var manager = Open();
        for (var i = 0; i < 3; i++)
        {
            var texts = manager.LoadAssetBundleManualSync("Lang/EN");
            var look = manager.LoadAssetBundleManualSync("look");
            Assert.Same(texts, manager.LoadAssetBundleManualSync("lang/en"));
            Assert.Equal("c", new TavoAssetBundleLoader().LoadText(texts, "c"));
            manager.UnloadAssetBundleManual(texts);
            manager.UnloadAssetBundleManual(look);
            Assert.Equal(["fonts.abb", "look.abm", "lang/en.xx.abm"], OpenOnes());
            manager.UnloadAssetBundleManual(texts);
            Assert.Equal(["fonts.abb"], OpenOnes());
        }
        Assert.Null(manager.LoadAssetBundleManualSync("fonts"));
        Assert.All(log.Lines.Where(l => l.Contains("TavoAssetBundleManager")), line => Assert.EndsWith("AssetBundleInfo not found lost.abb", line));

        string[] OpenOnes() => [.. new[] { "fonts.abb", "look.abm", "lang/en.xx.abm" }.Where(name => manager.GetABTest(name) != null)];
    }

    [Fact]
    public void Open_bundles_are_read_anew_by_name()
    {
        foreach (var name in new[] { "cfg/a.xx.abb", "cfg/b.xx.abb" }) Bundle(name, "", "X.txt: old");
        var manager = Open();
        Assert.Equal("old", Resources.Load<string>("cfg/a/X"));
        foreach (var name in new[] { "cfg/a.xx.abb", "cfg/b.xx.abb" })
        {
            File.Delete($"{home.Path}/URData/{name}");
            Write(name, [("X.txt", "new"u8.ToArray())], false);
        }
        var reload = manager.Run(manager.ReloadBasic(["g/a"]));
        while (!reload.IsOver) GameLoop.Step(0.01f);
        Assert.Equal(("new", "new", "old"),
            (manager.LoadAssetSync<string>("cfg/a", "X"), Resources.Load<string>("cfg/a/X"), Resources.Load<string>("cfg/b/X")));
    }

    [Fact]
    public void The_start_tells_how_far_it_is()
    {
        foreach (var name in new[] { "a.abb", "b.abb", "c.abb" }) Bundle(name, "", "X.txt: x");
        Open().Destroy();
        File.WriteAllText(home.Path + "/URData/b.abb", "torn");
        var manager = TavoAssetBundleManager.Create(new SceneObject("bundles", scene));
        var wait = manager.InitAsync();
        Assert.Equal(("1/3", 1 / 3f, "Load a.abb"), (wait.textProgress, wait.progress, wait.messsage));
        Assert.False(Steps.Until(wait).isError);
        Assert.EndsWith("TavoAssetBundleManager.LoadAssetBundleAsync load fail: b.abb", Assert.Single(log.Lines));

        // Without a readable list of bundles it ends with an error, and nobody waits for ever.
        var list = home.Path + "/URData/URData";
        using (File.Open(list, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) AssertFails();
        File.WriteAllText(list, "torn");
        AssertFails();
        File.Delete(list);
        AssertFails();

        void AssertFails()
        {
            wait = TavoAssetBundleManager.Create(new SceneObject("bundles", scene)).InitAsync();
            Assert.Equal((true, true, true), (wait.isDone, wait.isError, wait.keepWaiting));
        }
    }
}
