using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Game;

/// <summary>The real lobby, reached through the first scene and a real server. Nothing may be logged as an error meanwhile.</summary>
public sealed class TestLobby : IDisposable
{
    readonly LogWatch log = new();

    public TestServer Server { get; } = TestServer.Start().GetAwaiter().GetResult();

    /// <summary>The line to the server that a test can break; null unless it asked for one.</summary>
    public BadLine Line { get; }

    public LobbyPageManager Pages => LobbyPageManager.instance;
    public LobbyPagePanel Page => LobbyPageManager.CurPage;

    /// <summary>A veteran; or, with a change, a player who has only had the lessons and that change.</summary>
    public TestLobby(Action<Player> change = null, bool overBadLine = false)
    {
        SecurityCfg.mainKey = TestServer.Key;
        if (overBadLine) Line = new BadLine(Server.Live.Address);
        ServerINI.instance.configDict["Entry.URL"] = Line?.Address ?? Server.Live.Address;
        KzFirstLoading.firstInit = KzFirstLoading.resDataInit = KzFirstLoading.gameInitAndLoginOK = false;
        Server.Live.Players.Begun += Veteran.School;    // or they would be sent into the first battle
        Scene.Load(KzFirstLoading.sceneName);
        Until(() => KzFirstLoading.gameInitAndLoginOK && Pages != null && Page != null, "the lobby is open");
        Change(change ?? (player => new Veteran().Become(Server.Live, player)));
    }

    public void Dispose()
    {
        var errors = log.All.Where(entry => entry.StartsWith("Error") || entry.StartsWith("Exception") || entry.Contains("lang dict no found"))
            .ToArray();
        log.Lines.Clear();
        KzSetting.SetHardMode(false);
        GameClient.FreeNetwork();
        KzFirstLoading.firstInit = KzFirstLoading.resDataInit = KzFirstLoading.gameInitAndLoginOK = false;
        ServerINI.instance.configDict["Entry.URL"] = "";
        Line?.Dispose();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        log.Dispose();
        Assert.True(errors.Length == 0, string.Join('\n', errors));
    }

    public void ExpectError(string text) => Assert.NotEqual(0, log.All.RemoveAll(entry => entry.Contains(text)));

    /// <summary>Requests that went down with a line are logged; how many there were is a matter of luck.</summary>
    public void ForgetLostRequests()
    {
        Assert.All(Server.Complaints(), line => Assert.True(WasLost(line), line));
        log.All.RemoveAll(WasLost);

        static bool WasLost(string entry) => entry.Contains("|rsp=null|");
    }

    /// <summary>Changes what the server knows of the player, and signs in again.</summary>
    public void Change(Action<Player> change)
    {
        Rest();
        Server.Set(DataUser.instance.id, change).Wait();
        CatchUp();
        GameClient.Relogin();
        Until(() => !GameClient.isLoginOK);
        Rest();
    }

    // The server's clock stands while the game's goes on, and a new login must not take the game back in time.
    void CatchUp() => Server.Now += TimeSpan.FromMinutes(1);

    /// <summary>The line breaks in the middle of a frame. The next one notices, and the game comes back by itself.</summary>
    public void HangUp()
    {
        CatchUp();
        GameClient.IOClient.socketIO.Connect();
    }

    public void Settle() => Until(() => !GameClient.isInWaiting, "nothing is on its way");

    /// <summary>Does an operation as a screen would, and expects the server to agree.</summary>
    public void Do(Func<TavoRequest> operation)
    {
        var request = operation();
        Until(() => request.isRsp, "a request is answered");
        Assert.True(request.isRspOK, request.ToString());
        Settle();
    }

    public void ExpectServerToAgree()
    {
        KzWorldData.LazyPush();
        Rest();
        var mine = WorldCopy.Take();
        GameClient.Relogin();
        Until(() => !GameClient.isLoginOK);
        Until(() => GameClient.isLoginOK, "the login is done");
        WorldCopy.ExpectSame(mine, WorldCopy.Take());
        Rest();
        Assert.Empty(Server.Complaints());
    }

    public void Until(Func<bool> condition, string what = "it is so") =>
        Frames.Until(condition, Campaign.WholeGame.FrameWithoutGuide, () => $"Waited too long until {what}. {GameClient.errorMsg}");

    public void Pass(float seconds)
    {
        var end = Clock.RealNow + seconds;
        Until(() => Clock.RealNow >= end);
    }

    /// <summary>Waits until the page is there, with its bars, and nothing is on its way to the server.</summary>
    public void Rest()
    {
        Until(() => GameClient.isLoginOK && !GameClient.isInWaiting && !Pages.pageSwitchMask.CatchesHits, "the page stands");
        Pass(1.2f);
        Settle();    // the game has things to say by itself, every second
    }

    public void Show(string page, string subLabel = "", object data = null)
    {
        Pages.Show(page, subLabel, data);
        Rest();
    }

    /// <summary>Taps with a finger, on a control or on a place of a map.</summary>
    public void Tap(string path, bool andRest = true)
    {
        KzUIUtils.ClosePopup();
        var thing = Scene.Find(path);
        Assert.True(thing != null, $"There is no {path} on the page {Page.Name}.");
        if (thing.Rect == null && KzWorldMapCamera.current is { Object.IsActive: true } camera)
            camera.Object.Position = camera.Object.Position with { Y = thing.Position.Y };
        var point = thing.Rect is { } rect ? rect.Area.Placed(thing.World).Center : Camera.Main.ToScreen(thing.Position);
        Input.Press(point);
        GameLoop.Step(0.02f);
        Input.Release(point);
        GameLoop.Step(0.02f);
        if (andRest) Rest();
    }

    /// <summary>Starts the battle from the briefing that lies open.</summary>
    public void StartBattle()
    {
        Tap("Box/Start", andRest: false);
        Until(() => Kz2BattleMain.instance != null && Kz2BattleMain.instance.initBattleOK && !ScreenLoading.instance.Object.IsOn, "the battle is on");
    }

    public void Withdraw()
    {
        Kz2BattleMain.instance.Quit();
        Until(() => KzLobbyUI.instance.Object.IsActive, "the lobby is back");
        Rest();
    }

    /// <summary>The names of the dialogs that lie over the page.</summary>
    public string Windows => string.Join(" ", KzLobbyMain.pageMDManager.callStack.Select(dialog => dialog.Name));

    public static string Read(string path) => Scene.Find(path).Get<Text>().Content;
}
