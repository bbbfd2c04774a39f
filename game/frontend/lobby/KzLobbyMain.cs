using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The lobby: where the player is between battles. It keeps what changes with time fresh, and opens a page
/// after every login and every battle. Battles are loaded on top of it while it sleeps: see KzLobbyMain.Battles.cs.
/// </summary>
[Order(-100)]
public partial class KzLobbyMain : Component
{
    const float moneyCheckDelay = 2;

    public static KzLobbyMain instance;
    public static bool hasNewUserMailGift;

    static bool firstGameRun = true;
    static KzMissionList listWithPirates;    // the tables may be read anew, and then lack the pirates again

    static bool RandomMissionCreated => listWithPirates == KzMissionDefine.missionList;

    /// <summary>The background and the world behind pages that bring none of their own.</summary>
    public SceneObject defaultBackground, defaultWorldObject;

    readonly TavoRepeatExecutor _reTimeRefresh = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    DateTime lastTime = TavoDateTime.NO_INIT_DATETIME;
    Routine coTaskUpdateScore;
    Action refreshInTurns;
    bool arePagesReady;
    int turn;    // from 0 to 19, for lists that refresh their entries one by one

    public static KzLobbyUI ui => KzLobbyUI.instance;
    public static LobbyPageManager pageManager => ui.pageManager;

    /// <summary>Shows the dialogs that lie over a page, but under the bars.</summary>
    public static TavoModalDialogManager pageMDManager => pageManager.MDManager;

    static bool isOnline => GameClient.isLoginOK && TavoNetworkTime.isStateOK;

    // ---- coming ----

    protected override void Created()
    {
        instance = this;
        refreshInTurns = RefreshInTurns;
        if (!KzFirstLoading.gameInitAndLoginOK)
        {
            TavoLog.Warning("The lobby was opened before a login.");
            Scene.Load(KzFirstLoading.sceneName);
            return;
        }
        pageManager.SceneInit();
        TakeOver();
        ShopMain.InitAds();
        TavoAppTool.AnalyticsInit();
        TavoAppTool.InitSystemUtils();
        TavoUIGuide.Init();
    }

    /// <summary>Resets whatever the first scene or a battle has set for itself.</summary>
    void TakeOver()
    {
        CollectGarbage();
        Common.InitScene(GameState.Lobby, KzFirstLoading.lobbyScene);
        GameClient.Init(Common.OnCreateLoginTask, OnGameRecalc, KzWorldData.OnHeart, _ => OnBeforeQuitClose(), OnBeforeQuitClose);
        GameClient.enableErrorHandling = true;
        GameClient.autoReloginAllowRspCode = RspCode.healedByLogin;
        GameClient.returnToFirstMenuRspCode = [RspCode.ClienVersionNoSupport];
        GameClient.autoReloginTime = 1;
        TavoNetworkTime.disableVersionCheck = false;
        TavoErrorCatch.logSendAPI = HelperAPI.Bug;
        KzMissionDefine.SetDiffcult();
        defaultBackground.IsOn = false;
    }

    // Nobody sees a pause behind a loading screen.
    static void CollectGarbage()
    {
        Resources.ReleaseUnused();
        if (TavoLuaManager.instance != null) TavoLuaManager.instance.LuaGC();
    }

    protected override void Start()
    {
        if (KzFirstLoading.gameInitAndLoginOK) Run(Open());
    }

    IEnumerator Open()
    {
        Cover();
        yield return pageManager.ScenePreload();
        yield return null;
        if (firstGameRun && pageManager.FindPage(LobbyPageManager.homePage).Lives(out var world)) world.Get<KzWorldPage>().SceneShowFirstGameRun();
        firstGameRun = false;
        if (!Announcement.isOK) Run(Announcement.Load(null));
        SystemOptionHelper.ApplyDisplayEffectLevel(false);
        CallScript("LobbyStart");

        if (KzFirstLoading.enterTutorial)
        {
            KzFirstLoading.enterTutorial = false;
            Uncover();
            TavoAppTool.AnalyticsEvent("loadpage_tutorial_boot", "tutorial", "1");
            Run(ScreenLoading.BootTutorial());
            yield break;
        }
        Welcome();
        yield return null;
        Uncover();
    }

    static void Cover()
    {
        var blocks = FullScreenBlockController.instance;
        if (KzFirstLoadingUIPanel.isShown) blocks.inputBlock.Show();
        else blocks.blackMask.Show(1, hard: true, -1, -1);
    }

    static void Uncover()
    {
        var blocks = FullScreenBlockController.instance;
        blocks.inputBlock.Hide();
        blocks.blackMask.Hide(hard: false, 0.5f, -1);
        KzFirstLoadingUIPanel.Close();
    }

    /// <summary>Called when the battle is unloaded, and the lobby awake again.</summary>
    public void SceneGoBack()
    {
        TakeOver();
        FullScreenBlockController.instance.showGameClientState = true;
        NetProblemGameStop.Hide();
        TavoUIGuide.Close();
        KzWorldMapMain.MovePirates();
        SystemOptionHelper.ApplyDisplayEffectLevel(false);
        CallScript("LobbyGoBack");
        Welcome();
        if (GameClient.isLoginOK) OnlineSystem.serverMessageManager.Load();    // otherwise the new login brings them
    }

    // A client that is logged in answers Login at once, with OnGameRecalc.
    void Welcome()
    {
        arePagesReady = true;
        GameClient.Login();
        Run(CheckMoneyLimit());
        hasNewUserMailGift = false;
        if (DtrlPlayerStateNewMailGift.curLevel <= ConfigMisc._.NewUserMailGiftMaxLevel) Run(AskForMailGifts());
    }

    static IEnumerator CheckMoneyLimit()
    {
        yield return Wait.RealSeconds(moneyCheckDelay);
        if (isOnline) PlayerItemUse_MoneyToken.CheckMoneyLimit();
    }

    static IEnumerator AskForMailGifts()
    {
        var gifts = new DtrlPlayerStateNewMailGift();
        while (true)
        {
            if (GameClient.isLoginOK && gifts.Require() is { } request)
            {
                hasNewUserMailGift = true;
                request.AddRspSucc(_ => TavoNetworkTime.SyncAtOnce());    // the heartbeat brings the news of the mail
            }
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>After every login and every battle: what follows from the player's data is worked out anew, and a page opens.</summary>
    public bool OnGameRecalc(string userId)
    {
        KzWorldData.normalQuests.CheckBaseLevel();
        KzWorldData.rank.DTRL_ClearRequestTime();
        RecalculatePlayer();
        if (!Object.IsActive || !arePagesReady) return true;    // the login was renewed in a battle, or while the lobby opens

        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_MENU);
        TavoModalDialogManager.ExitAllWindow();
        pageMDManager.ExitAll(false);
        KzUIUtils.ClosePopup();
        TavoUIGuide.Close();    // the page starts whatever lesson is still due
        TavoTimeScaleManager.Clear(1);
        TavoPauseManager.Clear(false);
        // The mode is kept on the machine, where another player may have chosen it.
        if (KzSetting.isHard && !KzWorldData.missionPass.IsPassNormal(DataMissionPass.opensNextDiffcult)) KzSetting.SetHardMode(false);
        PreparePirates();
        ShowEnterPage();
        coTaskUpdateScore ??= Run(KzWorldData.UpdateScoreTask());
        CallScript("LobbyGameRecalc");
        return true;
    }

    static void RecalculatePlayer()
    {
        try
        {
            KzWorldData.player.CalcGlobal();
            KzWorldData.player.CalcSourceList();
        }
        catch (Exception error) { GameClient.SetClientDataLogicError("OnGameRecalc fail: " + error.Message, error.StackTrace); }
    }

    static void PreparePirates()
    {
        var level = KzWorldData.playerBase.level;
        if (RandomMissionCreated) KzMissionDefine.missionList.SetRandomLevel(level, 0, 0, 4);
        else KzMissionDefine.missionList.CreateRandom(KzConst.rebelFaction, level);
        listWithPirates = KzMissionDefine.missionList;
    }

    static void CallScript(string hook)
    {
        if (TavoLuaManager.instance != null) TavoLuaManager.instance.Call(hook);
    }

    /// <summary>For whoever works on the tables: loads all of them again.</summary>
    public void DevReinit() => Common.InitConfigAgain(this);

    // ---- staying ----

    protected override void Frame()
    {
        if (!KzFirstLoading.gameInitAndLoginOK) return;
        _reTimeRefresh.Update(1, 0, KzWorldData.TimeRefreshPerSecond);
        _reTimeRefresh.Update(0.05f, 1, refreshInTurns);
        _reTimeRefresh.Update(5, 2, static () =>
        {
            if (isOnline) KzWorldData.LazyPush();
        });
        var now = TavoNetworkTime.time;
        if (isOnline && (TavoDateTime.IsNoInitTime(lastTime) || lastTime.Minute != now.Minute))
        {
            lastTime = now;
            KzWorldData.TimeRefreshOnMinute();
        }
        ShopMain.Update();
        ForgeMain.Update();
        CallScript("LobbyUpdate");
    }

    void RefreshInTurns()
    {
        turn = (turn + 1) % 20;
        KzWorldData.TimeRefresh20PerSecond(turn);
    }

    // ---- going: nothing that was arranged here is lost, however the game is left ----

    protected override void Paused(bool isPaused)
    {
        if (isPaused && GameClient.isLoginOK) KzWorldData.LazyPush();
    }

    protected override void Quit() => OnBeforeQuitClose();

    public static void OnBeforeQuitClose()
    {
        if (GameClient.isLoginOK && GameClient.isConnectionOK) KzWorldData.LazyPush();
    }

    protected override void Disabled()
    {
        StopAll();
        coTaskUpdateScore = null;
    }

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }
}
