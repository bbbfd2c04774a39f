using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class KzFirstLoading
{
    const float connectTime = 10, entryRetryTime = 2;
    const int menuMusic = KzAudioPlayer.BGM_MENU;

    // Starts the services of the machine. When that fails the game goes on without them.
    static void AppBasicInit()
    {
        GameMainCfg.Load();
        TavoURConfig.Load(GameMainCfg.urConfig, "Android");
        TavoAppTool.InitChlCfg();
        try
        {
            TavoAppTool.AnalyticsInit();
            TavoAppTool.InitSystemUtils();
            UserAgentTool.Init();
        }
        catch (Exception error) { TavoLog.Error("KzFirstLoading.AppBasicInit Init chl error :" + error.Message, error.StackTrace); }
        TavoAppTool.AnalyticsEvent("loadpage_init0", "no_use", "true");
        UserSocialPlatform.socialPlatformEnable = false;
        UserSocialPlatform.socialPlatformType = "";
    }

    /// <summary>What every pass through this scene begins with. The order matters, and each line can bear to be done again.</summary>
    static void _GameGlobalInit()
    {
        TavoTimeScaleManager.Clear(1);
        GameClient.Init(Common.OnCreateLoginTask, null, KzWorldData.OnHeart, null, null);
        AppFacade.Init();
        GameClient.InitNetwork();
        AppFacade.instance.AddManager<OnlineSystem>(AppFacade.ManagerName.OnlineSystem);
        OnlineSystem.Clear();    // a former login may still be at it
        OnlineSystem.InitNetwork();
        ServerState.InitNetwork();
        AppFacade.instance.AddManager<CommonNetEventReceiver>(AppFacade.ManagerName.EventReceiver).InitNetwork();
        TavoNetworkTime.disableVersionCheck = false;
        TavoErrorCatch.logSendAPI = HelperAPI.Bug;
        KzWorldData.Init();
        ShopMain.New();
        ForgeMain.New();
        GameClient.Clear();
        LobbyPageManager.ClearHistory();
        GlobalTutorial.Reset();
        HelperNode.Init();
        BulletManager.Init();
        EffectManager.Init();
        UnitManager.Init();
        ModelExhibitNode.Init();
        TavoInstancePool.Init(null);
        QualityEffectManager.Init();
        BattleTextPopManager.Init();
        BuffManager.Init();
    }

    IEnumerator _GameGlobalInit2_FirstLoad()
    {
        if (!firstInit)
        {
            Common.InitOption();
            TavoUISoundPlayer.Init(typeof(KzAudio), KzAudio.None, "GlobalObject/TavoUISoundPlayer")
                .SetUISound(TavoUISoundId.Click, KzAudio.UIButtonClick)
                .SetUISound(TavoUISoundId.Yes, KzAudio.UIButtonClick)
                .SetUISound(TavoUISoundId.No, KzAudio.UIButtonClick)
                .SetUISound(TavoUISoundId.Close, KzAudio.UIButtonClick)
                .SetUISound(TavoUISoundId.Error, KzAudio.UIError);
            KzAudioPlayer.Init();
            Common.InitTexts();
            stateDesc = Text("InitState", "Connecting") + "....";
            yield return null;

            textDoNotQuitTips.Content = TavoLocalization.GetUI("InitUI", "DoNotQuit");
            firstInit = true;
            Tell("basic_init2");
            Done("BasicFirstInit");
        }
        KzAudioPlayer.PlayBGM(menuMusic);
    }

    // ---- where everything is ----

    /// <summary>Waits for the entry server. It may be within this program, and is then ready only after a moment.</summary>
    IEnumerator FindEntryServer()
    {
        if (HomeServer.Address is { } address)
        {
            yield return Wait.For(address);
            if (address.Exception?.InnerException is { } error)
            {
                TavoLog.Warning("The game's own server does not start: " + error.Message);
                Fail(ReasonOf(error, otherwise: "HomeServer"));
                yield break;
            }
            ServerINI.instance.configDict["Entry.URL"] = address.Result;
        }
        var url = ServerINI.instance.Get("Entry.URL", "");
        TavoLog.Debug2($"<color=#00FF00FF>Entry.URL={url}</color>");
        entryServer.Init(url);
    }

    /// <summary>Asks the entry service, again and again until it answers.</summary>
    IEnumerator AskTheWay()
    {
        while (true)
        {
            entryInfo = entryServer.GetEntryInfo();
            yield return entryInfo;
            if (!entryInfo.isRspFailOrError) break;
            if (entryInfo.rspCode is RspCode.ClientError or RspCode.ClientVersionExpired)
            {
                FailWith(RspCode.GetMsg(entryInfo.rspCode));
                yield break;
            }
            stateDesc = Red(Text("InitError", ServerTrust.problem ?? "EntryServer"));
            yield return Wait.RealSeconds(entryRetryTime);
        }
        if (entryInfo.data.clientConfig is { IsObject: true } settings)
        {
            if (settings.Find("appConfig") is { IsObject: true } appConfig) TavoAppTool.cfg.LoadAppConfigJson(appConfig);
            GlobalSystem.Load(settings);
            GlobalVariable.Load(settings);
        }
        Announcement.Init(entryInfo.data.announcementURL);
        Run(Announcement.Load(null));
        DataAnnouncement.Load();
    }

    bool _CheckVersionWithEntryInfo()
    {
        stateDesc = Text("InitState", "VersionCheck");
        progress = -1;
        Tell("version_check");
        if (!TavoURConfig.devMode && entryInfo.rspCode != RspCode.Succ)
        {
            FailWith(RspCode.GetMsg(entryInfo.rspCode));
            return false;
        }
        Done("CheckVersionWithEntryServer");
        Tell("version_check_enter_server");
        return true;
    }

    /// <summary>Tells the player what has happened to the saves, if anything has.</summary>
    static IEnumerator TellNews()
    {
        if (HomeServer.news is not var (key, detail)) yield break;
        HomeServer.news = null;
        var isRead = false;
        TavoModalDialogManager.ShowWindow_MessageBoxOK().ShowLabelWithText(TavoLocalization.GetUI("InitUI", "NewsTitle"))
            .ShowMsgWithText(TavoLocalization.FormatUIType("InitUI", key, detail)).ShowOK("OK").SetExitCallback(_ => isRead = true);
        yield return Wait.Until(() => isRead);
    }

    // ---- the server ----

    IEnumerator _MainServerConnect(string url)
    {
        var cfg = new TavoSocketIOCfg();
        cfg.Load("MainSocketIO", ServerINI.instance);
        TavoLog.Debug2($"#MainServerConnect# OK : url={url},cfg=\n{cfg}");
        var hasError = false;
        void OnSocketError() => hasError = true;

        GameClient.IOClient.onError += OnSocketError;
        GameClient.IOClient.Connect(cfg, url);
        progress = -1;
        for (var time = 0f; !GameClient.isConnectionOK && !hasError && time <= connectTime; time += Clock.RealDelta)
        {
            stateDesc = Text("InitState", "Connecting") + Dots((int)(time / 0.333f));
            yield return null;
        }
        GameClient.IOClient.onError -= OnSocketError;
        if (!GameClient.isConnectionOK)
        {
            GameClient.FreeNetwork();
            Fail("Connecting");
            yield break;
        }
        Done("MainServerConnect");
        Tell("main_server_connect");
    }
}
