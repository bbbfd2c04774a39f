using System.Collections;
using System.Security.Cryptography;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tools;

namespace Lampwarden.Tests.Framework;

public class UpdateTests : IDisposable
{
    public class Config { [XmlAttribute] public int speed; }

    static readonly RSA pair = RSA.Create(2048);
    static readonly string privateKey = Convert.ToBase64String(pair.ExportRSAPrivateKey());

    readonly TempFolder content = new(), home = new(), published = new();
    readonly string[] roots = [.. Resources.Roots];
    readonly string dataFolder = DataFolder.Path;
    readonly SceneObject scene = new("scene");
    readonly LogWatch log = new();
    readonly FileServer server;

    string Working => home.Path + "/URData";
    string Served => published.Path + "/linux";

    public UpdateTests()
    {
        DataFolder.Path = home.Path;
        content.Write("shipped/Data/Config/URPublicKey.txt", Convert.ToBase64String(pair.ExportSubjectPublicKeyInfo()));
        Resources.SetRoots(content.Path + "/shipped");
        TavoURConfig.runtimePlatform = "Linux";
        TavoURConfig.streamingAssetsPath = content.Path + "/packed";
        Publish(1, TavoURConfig.urStreamingAssetRuntimePath);
        Publish(1, Served);
        server = new FileServer(published.Path);
    }

    public void Dispose()
    {
        scene.Destroy();
        server.Dispose();
        log.Dispose();
        TavoURConfig.streamingAssetsPath = null;
        Resources.SetRoots(roots);
        DataFolder.Path = dataFolder;
        foreach (var folder in new[] { content, home, published }) folder.Dispose();
    }

    // Each edition changes a table, adds one and drops the one before.
    void Publish(int edition, string folder)
    {
        var source = $"{content.Path}/edition{edition}";
        content.Write($"edition{edition}/Data/Config/System.xml", $"<Config speed='{edition}'/>");
        content.Write($"edition{edition}/Data/Lang/English/Core.xml", "<Lang><Hello/></Lang>");
        content.Write($"edition{edition}/GUI/New{edition}/Panel.txt", $"panel {edition}");
        content.Write($"edition{edition}/Lua/Main/Main.lua", "return 1");
        Packer.Pack([source], folder, privateKey, edition);
    }

    TavoURFileUpdateWait Update(bool answer = true, List<long> asked = null)
    {
        IEnumerator Ask(long size, TavoURFileUpdater updater)
        {
            asked?.Add(size);
            yield return null;
            updater.SetDownloadConfirmResult(answer);
        }
        var wait = TavoURFileUpdater.Create(new SceneObject("updater", scene)).InitAsync(server.Address, 2, Ask);
        return Steps.Until(wait);
    }

    string Edition() => string.Join(' ', Directory.GetFiles(Working, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(Working, f))
        .Where(f => f.EndsWith(".abe") && f.StartsWith("gui")).Order()) + " " + File.ReadLines(Working + "/index.list").First();

    const string First = "gui/new1.xx.abe !!1", Second = "gui/new2.xx.abe !!2";

    [Fact]
    public void The_delivered_resources_are_unpacked_and_only_what_has_changed_is_fetched()
    {
        var asked = new List<long>();
        Assert.False(Update(asked: asked).isError);
        Assert.Equal((First, 0), (Edition(), asked.Count));
        Assert.Equal(["linux/index.list", "linux/index.list.sign"], server.Asked);

        server.Asked.Clear();
        Publish(2, Served);
        Assert.False(Update(asked: asked).isError);
        Assert.Equal(Second, Edition());
        Assert.Equal(["linux/URData", "linux/data/config.abb.za", "linux/gui/new2.xx.abe.za", "linux/index.list", "linux/index.list.sign"],
            server.Asked.Order(StringComparer.Ordinal));
        Assert.Equal(server.Asked.Where(a => !a.Contains("index")).Sum(a => new FileInfo($"{published.Path}/{a}").Length), Assert.Single(asked));

        File.AppendAllText(Working + "/data/config.abb", "!");
        Assert.False(Update(asked: asked).isError);
        Assert.Equal(2, asked.Count);

        // A newer program brings newer resources than the server has.
        Publish(3, TavoURConfig.urStreamingAssetRuntimePath);
        Assert.False(Update(asked: asked).isError);
        Assert.Equal(("gui/new3.xx.abe !!3", 2), (Edition(), asked.Count));
        log.Expect();
    }

    [Fact]
    public void A_player_who_declines_keeps_the_old_resources()
    {
        Update();
        Publish(2, Served);
        var wait = Update(answer: false);
        Assert.Equal((true, true, "[Compare] Download cancel"), (wait.isError, wait.isDone, wait.messsage));
        Assert.Equal(First, Edition());
    }

    [Fact]
    public void A_server_that_dies_at_any_moment_leaves_a_working_game()
    {
        Update();
        Publish(2, Served);
        for (server.DiesAfter = 0; ; server.DiesAfter++)
        {
            server.Asked.Clear();
            if (!Update().isError) break;
            Assert.Equal(First, Edition());
            Assert.Equal(1, Loaded());
        }
        Assert.Equal(5, server.DiesAfter);
        Assert.Equal((Second, 2), (Edition(), Loaded()));
    }

    [Fact]
    public void Nothing_is_left_of_an_update_that_was_broken_off_and_withdrawn()
    {
        Update();
        Publish(2, Served);
        File.WriteAllBytes(Served + "/URData", new byte[new FileInfo(Served + "/URData").Length]);    // the last file; the others are ready by then
        Assert.True(Update().isError);
        Packer.Pack([$"{content.Path}/edition1"], Served, privateKey, stamp: 3);
        var asked = new List<long>();
        for (var start = 0; start < 2; start++) Assert.False(Update(asked: asked).isError);
        Assert.Equal(("gui/new1.xx.abe !!3", 0), (Edition(), asked.Count));
    }

    [Fact]
    public void An_exchange_that_was_cut_off_is_finished_at_the_next_start()
    {
        Update();
        var old = home.Path + "/old";
        Directory.Move(Working, old);
        Publish(2, TavoURConfig.urStreamingAssetRuntimePath);
        Publish(2, Served);
        Update();
        var fresh = home.Path + "/fresh";
        Directory.Move(Working, fresh);

        var moves = Directory.GetFiles(fresh, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(fresh, f))
            .Except(["index.list"]).ToArray();
        for (var cut = 0; cut <= moves.Length; cut++)
        {
            Replace(Working, by: old);
            Replace(Working + ".next", by: fresh);
            foreach (var file in moves.Take(cut))
                File.Move($"{Working}.next/{file}",
                    $"{Directory.CreateDirectory(Path.GetDirectoryName($"{Working}/{file}")).FullName}/{Path.GetFileName(file)}", true);
            server.DiesAfter = 0;
            Update();
            Assert.Equal((Second, 2), (Edition(), Loaded()));
        }
    }

    static void Replace(string folder, string by)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, true);
        Folders.Copy(by, folder);
    }

    [Theory]
    [InlineData("other key", "is not signed by the makers of this game")]
    [InlineData("other file", "gui/new2.xx.abe is not the file that the index promises")]
    [InlineData("longer file", "has not the size that the index promises")]
    [InlineData("foul name", "\"../../evil\" cannot be the name of a file here")]
    [InlineData("no stamp", "not !!time in server's index file")]
    public void What_is_not_proven_is_not_installed(string fraud, string complaint)
    {
        Update();
        Publish(2, Served);
        var index = Served + "/index.list";
        var key = privateKey;
        switch (fraud)
        {
            case "other key":
                using (var other = RSA.Create(2048)) key = Convert.ToBase64String(other.ExportRSAPrivateKey());
                break;
            case "other file":
                // Packed anew with other content, of the same size on its way.
                File.WriteAllText(home.Path + "/evil", "evil");
                GZipTool.Compress(home.Path + "/evil", Served + "/gui/new2.xx.abe.za", 4096, 9);
                var size = new FileInfo(Served + "/gui/new2.xx.abe.za").Length;
                File.WriteAllLines(index, File.ReadAllLines(index).Select(l => l.StartsWith("gui/new2") ? l[..(l.LastIndexOf('|') + 1)] + size : l));
                break;
            case "longer file":
                File.AppendAllText(Served + "/gui/new2.xx.abe.za", "evil");
                break;
            case "foul name":
                File.AppendAllText(index, "../../evil|0|0\n");
                break;
            case "no stamp":
                File.WriteAllLines(index, File.ReadLines(index).Skip(1));
                break;
        }
        File.WriteAllText(index + ".sign", new TavoSecurityRSA(key, null).SignatureFile(index));
        Assert.Contains(complaint, Update().messsage);
        Assert.Equal((First, 1), (Edition(), Loaded()));
    }

    [Theory]
    [InlineData(2 << 20, 1 << 19, "0.5 MB/2.0 MB")]
    [InlineData(512 << 10, 0, "0.0 KB/512.0 KB")]
    public void A_download_tells_its_size(long total, long done, string text) =>
        Assert.Equal(text,
            new TavoURFileUpdateWait { state = TavoURFileUpdateWait.State.Download, totalSize = total, currentSize = done }.textProgress);

    [Fact]
    public void The_real_content_works_from_bundles_alone()
    {
        Resources.SetRoots(roots);
        var plain = Controls().ToList();
        Assert.NotEmpty(plain);
        Packer.Pack([roots[0]], TavoURConfig.urStreamingAssetRuntimePath, privateKey, 9);

        Resources.SetRoots(content.Path + "/shipped");
        TavoURConfig.updateMode = false;
        try { Assert.False(Update().isError); }
        finally { TavoURConfig.updateMode = true; }
        Assert.False(Steps.Until(TavoAssetBundleManager.Create(scene).InitAsync()).isError);
        Assert.Equal(plain, Controls());

        static IEnumerable<string> Controls() =>
            Resources.LoadAll<Template>("GUI/Controls").Select(t => $"{t.Name} {t.Content.Original.AllBelow<Component>(true).Count}");
    }

    [Fact]
    public void Without_any_resources_the_start_ends_with_an_error()
    {
        Directory.Delete(TavoURConfig.urStreamingAssetRuntimePath, true);
        var wait = Update();
        Assert.Equal((true, false), (wait.isError, wait.isDone));
    }

    [Fact]
    public void Plain_tables_of_the_data_folder_are_read_when_they_are_asked_for()
    {
        home.Write("URData/Data/Config/System.xml", "<Config speed='7'/>");
        home.Write("URData/Data/Config/Torn.xml", "<Config>");
        home.Write("URData/Data/Config/Note.txt", "hello");
        var manager = TavoResourceManager.Create_Updatable(scene);
        Assert.Equal("hello", manager.LoadText("Data/Config", "Note", "txt", inAsset: false));
        Assert.Null(manager.LoadText("Data/Config", "System", "txt", inAsset: false));
        Assert.Equal(7, manager.LoadXmlData<Config>("Data/Config", "System", inAsset: false).speed);
        Assert.Equal(["System"], manager.LoadAllXmlDoc("Data/Config", inAsset: false).Keys);
        var speeds = new List<string>();
        manager.LoadAllXmlData<Config>("Data/Config", (name, config) => speeds.Add($"{name}={config?.speed}"), inAsset: false);
        Assert.Equal(["System=7", "Torn="], speeds);
        Assert.Throws<DirectoryNotFoundException>(() => manager.LoadAllXmlDoc("Data/Nowhere", inAsset: false));
    }

    int Loaded()
    {
        var place = new SceneObject("resources", scene);
        Assert.False(Steps.Until(TavoAssetBundleManager.Create(place).InitAsync()).isError);
        var manager = TavoResourceManager.Create_Updatable(place);
        try
        {
            Assert.Equal("return 1", System.Text.Encoding.UTF8.GetString(manager.LoadLua("cfg/dbx", "Main/Main", true)));
            var texts = manager.LoadAssetBundleManual("Data/Lang/English");
            Assert.Equal("Hello", manager.abLoader.LoadXmlDoc(texts, "Core").Children[0].Name);
            manager.UnloadAssetBundleManual(texts);
            return manager.LoadXmlData<Config>("Data/Config", "System", true).speed;
        }
        finally
        {
            place.Destroy();
        }
    }
}

static class Steps
{
    /// <summary>Lets frames pass until the work has ended, well or not.</summary>
    public static T Until<T>(T wait) where T : TavoAsyncResourceWait
    {
        var start = Environment.TickCount64;
        while (!wait.isDone && !wait.isError)
        {
            Assert.True(Environment.TickCount64 - start < 120_000, "It never ends: " + wait.messsage);
            GameLoop.Step(0.001f);
            Thread.Yield();
        }
        GameLoop.Step(0.001f);
        return wait;
    }
}
