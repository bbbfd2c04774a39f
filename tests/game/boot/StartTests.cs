using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Game;

/// <summary>The whole way from the first picture into the lobby, as a player goes it.</summary>
public sealed class StartTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly string folderBefore = DataFolder.Path;
    readonly TestServer server = TestServer.Start().GetAwaiter().GetResult();
    readonly LogWatch log = new();
    readonly BadLine line;
    readonly SceneObject[] keptBefore = Scene.Kept.Roots;

    public StartTests()
    {
        DataFolder.Path = folder.Path;
        SecurityCfg.mainKey = TestServer.Key;
        line = new BadLine(server.Live.Address);
        ServerINI.instance.configDict["Entry.URL"] = line.Address;
        if (UserServer.instance != null) UserServer.instance.Init(new Uri(new Uri(line.Address), "/user/").ToString());
    }

    public void Dispose()
    {
        Scene.Load("Empty");
        KzFirstLoadingUIPanel.Close();
        GameClient.FreeNetwork();
        Frame();
        foreach (var kept in Scene.Kept.Roots.Except(keptBefore)) kept.Destroy();
        KzFirstLoading.firstInit = KzFirstLoading.resDataInit = KzFirstLoading.gameInitAndLoginOK = false;
        ServerINI.instance.configDict["Entry.URL"] = "";
        line.Dispose();
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        DataFolder.Path = folderBefore;
        log.Dispose();
        folder.Dispose();
    }

    /// <summary>Seconds for which the game waits for an answer.</summary>
    static float Patience { set => ServerINI.instance.configDict["MainSocketIO.AckExpirationTime"] = value.ToString(); }

    long last = Stopwatch.GetTimestamp();
    float speed = 1;    // of the game's clock, for what it only waits for

    void Frame()
    {
        Thread.Sleep(1);
        var now = Stopwatch.GetTimestamp();
        GameLoop.Step((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds * speed);
        last = now;
    }

    /// <summary>Until the lobby is there, or a sentence and a way on, or the player is asked who they are.</summary>
    string Begin()
    {
        Scene.Load(KzFirstLoading.sceneName);
        Frame();
        Frame();
        Frames.Until(IsDecided, GoOn, () => $"It hangs at {KzFirstLoading.state}: {KzFirstLoading.stateDesc}");
        Frame();
        if (KzFirstLoading.state == KzFirstLoading.State.UserSignInput) return "sign in";
        return KzFirstLoading.state != KzFirstLoading.State.OK ? KzFirstLoading.stateDesc : Scene.Active.Name;

        static bool IsDecided() => KzFirstLoading.state is KzFirstLoading.State.OK or KzFirstLoading.State.UserSignInput ||
            KzFirstLoading.isGameStartError || KzFirstLoading.stateDesc.Contains("Trying again");

        void GoOn()
        {
            Frame();
            Campaign.WholeGame.ChooseServer();
        }
    }

    [Fact]
    public void Wherever_the_line_breaks_the_player_reads_why_and_finds_the_fleet_again()
    {
        Assert.Equal("KzLobby", Begin());
        var id = DataUser.instance.id;
        foreach (var (answers, silently) in new[] { (1, false), (4, false), (13, false), (14, true), (18, false), (22, true), (25, false) })
        {
            line.BreakAfter(answers, silently);
            Patience = silently ? 0.3f : 15;
            var end = Begin();
            Assert.True(end == "KzLobby" || end.Contains(' '), $"After {answers} answers there is no sentence but \"{end}\".");
            line.Mend();
            Patience = 15;
            Assert.Equal("KzLobby", Begin());
            Assert.Equal(id, DataUser.instance.id);
        }
        var errors = log.All.Where(entry => (entry.StartsWith("Error") || entry.StartsWith("Exception")) && !entry.Contains("rsp error")).ToArray();
        Assert.True(errors.Length == 0, string.Join('\n', errors));
    }

    [Fact]
    public void Files_that_may_not_be_read_are_reported_and_not_lost()
    {
        Assert.Equal("KzLobby", Begin());
        var id = DataUser.instance.id;
        string[][] cases = [["files.key", "files.key.twin"], [$"{id}/KzSettlement.xd"]];
        foreach (var forbidden in cases)
        {
            foreach (var name in forbidden)
            {
                File.Move($"{folder.Path}/{name}", $"{folder.Path}/{name}.mine");
                folder.Forbid(name);
            }
            var told = Begin();
            Assert.Contains($"not allowed to use its files in {folder.Path}", told);
            Assert.DoesNotContain("-99", told);
            foreach (var name in forbidden) File.Move($"{folder.Path}/{name}.mine", $"{folder.Path}/{name}", overwrite: true);
            Assert.Equal("KzLobby", Begin());
            Assert.Equal(id, DataUser.instance.id);
        }
    }

    [Fact]
    public void A_guest_who_is_refused_stays_on_record()
    {
        Assert.Equal("KzLobby", Begin());
        var id = DataUser.instance.id;
        Freeze(true);
        speed = 10;
        Assert.Equal("sign in", Begin());
        speed = 1;
        Freeze(false);
        Assert.Equal("KzLobby", Begin());
        Assert.Equal(id, DataUser.instance.id);

        void Freeze(bool isFrozen) => server.Live.Worker.Ask(() => server.Live.Store.Run($"UPDATE accounts SET frozen = {isFrozen}")).Wait();
    }
}
