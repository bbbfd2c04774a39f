using System.Collections;
using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The first scene: brings the player from a cold start, or from a sign-out, into the lobby. The way is
/// <see cref="StartUp"/>; its single steps are in KzFirstLoading.Steps.cs, signing in is in KzFirstLoading.SignIn.cs.
/// The panels of the scene show the static fields, and a later scene may read them.
/// </summary>
[Order(-100)]
[Needs(typeof(EntryServer))]
public partial class KzFirstLoading : Component
{
    public enum State { BasicInit, URUpdate, UserSignAuto, UserSignInput, ServerSelect, UserLogin, OK }

    public const string sceneName = nameof(KzFirstLoading), lobbyScene = "KzLobby";

    const float entryRetryTime = 2;

    public static State state;

    /// <summary>0 to 1; below 0 there is none to show.</summary>
    public static float progress = -1;

    /// <summary>What happens just now, in the player's words.</summary>
    public static string stateDesc = "";

    // Done once for as long as the program runs; a later pass skips it.
    public static bool firstInit, urInit, resDataInit;

    /// <summary>The player has not seen the first battle yet; the lobby leads him there.</summary>
    public static bool enterTutorial;
    public static bool gameInitAndLoginOK;

    /// <summary>It has come to an end; only a new beginning helps.</summary>
    public static bool isGameStartError;
    public static bool newInstallForEvent;

    public Text textDoNotQuitTips;
    public KzFirstLoadingUserSignInPanel userSignInPanel;
    public KzFirstLoadingMainPanel serverSelectPanel;

    readonly TavoPerfBool newInstall = new("FirstLoading_newInstall");
    readonly Stopwatch watch = Stopwatch.StartNew(), watchTemp = Stopwatch.StartNew();

    EntryServer entryServer;
    EntryInfoRequest entryInfo;
    SceneLoad sceneLoadAsync;

    protected override void Created()
    {
        ScreenSaver.IsOff = true;
        TavoPersistentFile.defaultMode = TavoFile.EncryptionMode.Normal;
        entryServer = Get<EntryServer>();
        entryServer.Init(ServerINI.instance.Get("Entry.URL", ""));
        LiteServer.Create(Object);
        TavoLog.level = TavoLogLevel.Info;
        if (!firstInit)
        {
            GameMainCfg.Load();
            TavoURConfig.Load(GameMainCfg.urConfig, "Linux");
            AppBasicInit();
        }
        KzMsgBoxUserInfo.registerTipsShown = false;
        Tween.KillAll();
        stateDesc = "";
        textDoNotQuitTips.Object.IsOn = false;
        Done("BasicFirstInit");
    }

    // The services of the machine are no reason not to play.
    static void AppBasicInit()
    {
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

    protected override void Start() => Run(StartUp());

    protected override void Frame() =>
        Window.IsInHurry = !isGameStartError && state is State.BasicInit or State.URUpdate or State.UserSignAuto or State.UserLogin;

    IEnumerator StartUp()
    {
        state = State.BasicInit;
        isGameStartError = false;
        progress = -1;
        newInstall.Load(true);
        newInstallForEvent = true;

        _GameGlobalInit();
        yield return _GameGlobalInit2_FirstLoad();
        yield return AskTheWay();
        if (isGameStartError || !_CheckVersionWithEntryInfo()) yield break;
        UserServer.Create(entryInfo.data.userURL, GameClient.gameObject);

        state = State.URUpdate;
        yield return _URUpdate(entryInfo.data.urdataURL, entryInfo.data.urDownloadConcurrency);
        if (!isGameStartError) yield return _LoadAB();
        if (isGameStartError) yield break;
        if (!entryInfo.HasValidServer)
        {
            Fail("NoValidServer");
            yield break;
        }
        while (state != State.OK && !isGameStartError) yield return SignInAndLogin();
    }

    /// <summary>Asks the entry service where everything is, again and again until it answers.</summary>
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
            stateDesc = Red(Text("InitError", "EntryServer"));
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

    protected override void Destroyed()
    {
        Window.IsInHurry = false;
        // A lobby that was loaded beside a login that failed.
        if (state != State.OK) sceneLoadAsync?.GiveUp();
        TavoLog.Debug2("KzFirstLoading destroyed");
    }

    // ---- telling ----

    static string Text(string category, string key) => TavoLocalization.Get(category, key);
    static string Red(string text) => $"<color=#FF0000FF>{text}</color>";

    /// <summary>"." to "...", so that something moves while nothing else does.</summary>
    static string Dots(int step) => new('.', step % 3 + 1);

    static void Fail(string errorKey) => Stop(Text("InitError", errorKey));
    static void FailWith(string message) => Stop(Red(message));

    static void Stop(string text)
    {
        stateDesc = text;
        isGameStartError = true;
    }

    void Done(string step, string more = "")
    {
        TavoLog.Debug2($"<color=#00FF00FF>#{step}# OK{more}: {watch.Elapsed.TotalSeconds:0.00} s, {watchTemp.Elapsed.TotalSeconds:0.00} s for itself</color>");
        watchTemp.Restart();
    }

    internal static void Tell(string step)
    {
        if (newInstallForEvent) TavoAppTool.AnalyticsEvent("loadpage_" + step, "newInstall", "true");
    }
}
