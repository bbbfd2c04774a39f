using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Campaign;

/// <summary>How a battle has ended.</summary>
public readonly record struct Outcome(bool IsWon, int Stars, float Seconds, int Lost, int Destroyed)
{
    public override string ToString() =>
        $"{(IsWon ? "won " : "lost")}  stars {Stars}  {(int)Seconds / 60}:{(int)Seconds % 60:00}  ships lost {Lost}  destroyed {Destroyed}";
}

/// <summary>
/// The whole game without a window: a server, a guest who has come through the first scene into the lobby, and battles in their real
/// scene on a fixed step. <c>using var game = new WholeGame(); game.Enter(3); var outcome = WholeGame.Fight(); game.Return();</c>
/// </summary>
public sealed partial class WholeGame : IDisposable
{
    public const float Step = 1f / 30;

    readonly TempFolder folder = new();
    readonly string folderBefore = DataFolder.Path;
    readonly SceneObject[] keptBefore = Scene.Kept.Roots;
    readonly TavoLogLevel logLevelBefore = TavoLog.level;

    public TestServer Server { get; } = TestServer.Start(clockRuns: true).GetAwaiter().GetResult();
    public BadLine Line { get; }
    public LogWatch Log { get; } = new();

    public static Kz2BattleMain Battle => Kz2BattleMain.instance;

    /// <param name="isNew">The player has all lessons still to come, and begins in the first battle.</param>
    /// <param name="kept">Somebody who has played before.</param>
    /// <param name="atMidnight">A whole day lies ahead.</param>
    public WholeGame(bool isNew = false, KeptPlayer kept = null, bool atMidnight = false)
    {
        if (atMidnight) Server.Now = Server.Now.ToLocalTime().Date.AddDays(1).ToUniversalTime();
        DataFolder.Path = folder.Path;
        kept?.BringBack(this);
        SecurityCfg.mainKey = TestServer.Key;
        Line = new BadLine(Server.Live.Address);
        ServerINI.instance.configDict["Entry.URL"] = Line.Address;
        if (UserServer.instance != null) UserServer.instance.Init(new Uri(new Uri(Line.Address), "/user/").ToString());
        if (!isNew) Server.Live.Players.Begun += Players.Veteran.School;
        try
        {
            Open();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    void Open()
    {
        Scene.Load(KzFirstLoading.sceneName);
        Until(() =>
        {
            ChooseServer();
            return isInLobby || Battle != null && Battle.initBattleOK;
        }, "the game has opened");
    }

    /// <summary>Whoever has been here before is asked for their server first: answers that, and returns whether it was asked.</summary>
    public static bool ChooseServer()
    {
        if (KzFirstLoading.state != KzFirstLoading.State.ServerSelect || Scene.Find("Panels/Server") is not { } panel) return false;
        panel.Get<KzFirstLoadingMainPanel>().OnClickLogin();
        return true;
    }

    /// <summary>The program is ended without a word to the server, and started again.</summary>
    /// <param name="meanwhile">Happens while it is off.</param>
    public void Restart(Action meanwhile = null)
    {
        Until(() => isQuiet, "nothing is on its way");
        GameClient.FreeNetwork();
        if (Battle != null) Scene.Unload(Battle.Object.Scene.Name);
        Scene.Unload(KzFirstLoading.lobbyScene);
        Until(() => Battle == null && KzLobbyMain.instance == null, "the scenes are gone");
        Close();
        meanwhile?.Invoke();
        Open();
    }

    public static bool isInLobby => KzLobbyMain.instance != null && KzLobbyMain.instance.Object.IsActive && LobbyPageManager.CurPage != null &&
        !ScreenLoading.instance.Object.IsActive && isQuiet;

    public static bool isQuiet => GameClient.isLoginOK && !GameClient.isInWaiting;

    // ---- time ----

    /// <summary>Lets frames pass until the condition holds.</summary>
    public void Until(Func<bool> condition, string what = "it") =>
        Frames.Until(condition, FrameWithoutGuide, () => $"Waited too long until {what}: {GameClient.errorMsg}\n{Complaints}");

    /// <summary>
    /// A frame without a window, as fast as the processor allows. While the server is asked the clock waits for it, or on a busy machine the
    /// game would give up a connection after a third of a second.
    /// </summary>
    public static void Frame()
    {
        if (!isQuiet) Thread.Sleep(1);
        GameLoop.Step(isQuiet ? Step : 0.002f);
    }

    /// <summary>
    /// A frame after which the lobby's guide is closed: it points a schooled player at the next mission or quest, and would follow
    /// wherever a test leads instead.
    /// </summary>
    public static void FrameWithoutGuide()
    {
        Frame();
        if (BattleMain.current == null && TavoUIGuide.isGuiding && KzWorldData.userState.HasTutorial("_All", false)) TavoUIGuide.Close();
    }

    /// <summary>Lets the battle run for some seconds of its own time, or until it is decided. Whoever talks is sent away.</summary>
    public static void Run(float seconds)
    {
        var end = KzBattle.gameTimer + seconds;
        while (KzBattle.gameTimer < end && !KzBattle.isGameStop)
        {
            Assert.False(NetProblemGameStop.isInError, GameClient.errorMsg);
            if (TavoModalDialogManager.inModel) TavoModalDialogManager.ExitAllWindow();
            GameLoop.Step(Step);
        }
    }

    string Complaints => string.Join('\n', [.. Log.Lines.Distinct().Take(12), .. Server.Complaints()]);

    /// <summary>Expects that neither the game nor the server has logged a warning or worse.</summary>
    public void ExpectNoComplaint()
    {
        var complaints = Complaints;    // to read them is to forget them
        Assert.True(complaints == "", complaints);
    }

    // ---- the player ----

    /// <summary>Changes what the server knows of the player, and lets the game find out.</summary>
    public void Change(Action<Player> change)
    {
        Until(() => isQuiet, "nothing is on its way");
        Server.Set(DataUser.instance.id, change).Wait();
        GameClient.Relogin();
        Until(() => isInLobby, "it has logged in again");
        var end = Clock.RealNow + 1;
        Until(() => Clock.RealNow > end && isInLobby, "the page stands, with its buttons");
    }

    /// <summary>Gives the player every privilege that there is.</summary>
    public void MakeVip() => Change(player => Vip.AddPoints(player, 100_000, Server.Now));

    public T OnServer<T>(Func<Player, T> look) => Server.Live.Worker.Ask(() => look(Server.Live.Players.Get(DataUser.instance.id))).Result;

    // ---- a battle ----

    /// <summary>Enters a mission as the player whom it expects, up to the first frame of the fight.</summary>
    public void Enter(int mission, int seed = 1, int levelsAhead = 0)
    {
        Change(player => ExpectedPlayer.Become(player, mission, levelsAhead));
        Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission }, seed);
    }

    /// <summary>Enters a mission in hard mode, as one who has won all missions.</summary>
    public void EnterHard(int mission, int seed = 1, int levelsAhead = 0)
    {
        Change(player => ExpectedPlayer.BecomeHardened(player, mission, levelsAhead));
        KzSetting.isHard = true;
        Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission, diffcult = 1 }, seed);
    }

    /// <summary>Enters a battle with the player as they are.</summary>
    public void Enter(BattleEnterInfo battle, int seed = 1)
    {
        Battles.PayAndEnter(battle);
        AwaitBattle(seed);
    }

    /// <summary>Waits for the battle that has been ordered, up to the first frame of the fight.</summary>
    public void AwaitBattle(int seed)
    {
        AwaitScene();
        SeedOnceChecked(seed);
        Until(() => BattleMain.current.initBattleOK, "the battle is built");
        TavoModalDialogManager.ExitAllWindow();
    }

    /// <summary>Pays, and goes as far as the first frame of the battle's scene.</summary>
    public void Load(BattleEnterInfo battle)
    {
        Battles.PayAndEnter(battle);
        AwaitScene();
    }

    void AwaitScene()
    {
        Until(() => BattleMain.current != null, "the battle has loaded");
        if (KzWorldData.userState.HasTutorial("_All", false)) TavoUIGuide.Close();    // it may have come up in the lobby's last frame
    }

    /// <summary>How long the server takes must not change the battle: dice and clocks begin when it has answered.</summary>
    public static void SeedOnceChecked(int seed)
    {
        if (KzBattleDataChecker.queue.onAllComplete is { } build) KzBattleDataChecker.queue.onAllComplete = (() => Rewind(seed)) + build;
    }

    static void Rewind(int seed)
    {
        var scale = Clock.Scale;
        GameLoop.Rewind(seed);
        Clock.Scale = scale;
    }

    public static Outcome Fight() => Fight<Captain>();

    public static Outcome Fight<T>() where T : Captain, new()
    {
        Captain.Board<T>();
        Run(float.MaxValue);
        return Ended(Battle.starCount);
    }

    static Outcome Ended(int stars) =>
        new(KzBattle.winner == 0, stars, KzBattle.gameTimer, KzBattle.statistics.player0Dead, KzBattle.statistics.enemy1Dead);

    public static BattleResultUI ResultScreen => (BattleMain.current, KzBattle.winner) switch
    {
        (KzBattleSimpleMain simple, 0) => simple.uiWin,
        (KzBattleSimpleMain simple, _) => simple.uiLose,
        (KzBattleP5v5Main five, 0) => five.uiWin,
        (KzBattleP5v5Main five, _) => five.uiLose,
        (KzBattleCruiseMain cruise, 0) => cruise.uiWin,
        (KzBattleCruiseMain cruise, _) => cruise.uiLose,
        (_, 0) => Battle.uiWin,
        _ => Battle.uiLose,
    };

    /// <summary>Waits until the result screen can be read; dialogs on the way are closed.</summary>
    public void AwaitResult() => Until(() =>
    {
        TavoModalDialogManager.ExitAllWindow();
        return ResultScreen.Object.IsActive && ResultScreen.content.Interactable;
    }, "the result is shown");

    public void Return()
    {
        AwaitResult();
        ResultScreen.OnClickReturn();
        AwaitLobby();
    }

    public void AwaitLobby() => Until(() => BattleMain.current == null && isInLobby, "the lobby is back");

    void Close()
    {
        KzFirstLoadingUIPanel.Close();
        GameClient.FreeNetwork();
        GameLoop.Step(Step);
        foreach (var kept in Scene.Kept.Roots.Except(keptBefore)) kept.Destroy();
        KzFirstLoading.firstInit = KzFirstLoading.resDataInit = KzFirstLoading.gameInitAndLoginOK = false;
        KzBattle.Clear();
    }

    public void Dispose()
    {
        PutMissionBack();
        publisher?.Dispose();
        Scene.Load("Empty");
        Close();
        ServerINI.instance.configDict["Entry.URL"] = "";
        Line.Dispose();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        (DataFolder.Path, TavoLog.level) = (folderBefore, logLevelBefore);
        Log.Dispose();
        folder.Dispose();
    }
}

static class Battles
{
    /// <summary>Pays for a battle and enters it, as a briefing's button does.</summary>
    public static void PayAndEnter(BattleEnterInfo battle)
    {
        int fuel = battle.mode switch
        {
            KzGameMode.Mission => ConfigMisc._.BattleFuelCost,
            KzGameMode.Pirate => ConfigMisc._.BattlePirateFuelCost,
            KzGameMode.Endless => ConfigMisc._.BattleEndlessFuelCost,
            _ => 0,
        };
        if (fuel > 0) DataAPI.PlayerInfo_FuelCost(fuel);
        if (battle.mode == KzGameMode.SimpleMission) KzLobbyMain.instance.EnterBattleSimple(battle);
        else if (battle.mode == KzGameMode.Movie) KzLobbyMain.instance.EnterBattleMovie(battle);
        else KzLobbyMain.instance.EnterBattle(battle);
    }
}
