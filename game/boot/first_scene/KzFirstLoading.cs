using System.Collections;
using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The first scene: brings the player from a cold start, or from a sign-out, into the lobby. The way is
/// <see cref="StartUp"/>; its single steps are in KzFirstLoading.Steps.cs, what they load in KzFirstLoading.Resources.cs,
/// signing in is in KzFirstLoading.SignIn.cs.
/// The panels of the scene show the static fields, and a later scene may read them.
/// </summary>
[Order(-100)]
[Needs(typeof(EntryServer))]
public partial class KzFirstLoading : Component
{
    public enum State { BasicInit, URUpdate, UserSignAuto, UserSignInput, ServerSelect, UserLogin, OK }

    public const string sceneName = nameof(KzFirstLoading), lobbyScene = "KzLobby";

    public static State state;

    /// <summary>The share of the bar, 0 to 1; below 0 there is no bar to show.</summary>
    public static float progress = -1;

    /// <summary>What happens just now, in the player's words.</summary>
    public static string stateDesc = "";

    // What is done once for as long as the program runs; a later pass skips it.
    public static bool firstInit, urInit, resDataInit;

    /// <summary>The player has not seen the first battle yet; the lobby leads there.</summary>
    public static bool enterTutorial;
    public static bool gameInitAndLoginOK;

    /// <summary>The start has failed; only a new beginning helps.</summary>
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
        TavoPersistentFile.defaultMode = TavoFile.EncryptionMode.Normal;
        TavoLog.level = TavoLogLevel.Info;
        entryServer = Get<EntryServer>();
        LiteServer.Create(Object);
        KzMsgBoxUserInfo.registerTipsShown = false;
        Tween.KillAll();
        state = State.BasicInit;
        isGameStartError = false;
        progress = -1;
        stateDesc = "";
        textDoNotQuitTips.Object.IsOn = false;
    }

    protected override void Start() => Run(UntilItFails(StartUp()));

    protected override void Frame() =>
        Window.IsInHurry = !isGameStartError && state is State.BasicInit or State.URUpdate or State.UserSignAuto or State.UserLogin;

    IEnumerator StartUp()
    {
        // Players see where they are before the work begins.
        yield return null;
        if (DataFolder.Fault is { } fault)
        {
            Fail(ReasonOf(fault));
            yield break;
        }
        FileKey.CheckAll();
        newInstall.Load(true);
        newInstallForEvent = true;
        if (!firstInit) AppBasicInit();
        Done("BasicFirstInit");

        _GameGlobalInit();
        yield return _GameGlobalInit2_FirstLoad();
        yield return FindEntryServer();
        yield return AskTheWay();
        if (!_CheckVersionWithEntryInfo()) yield break;
        UserServer.Create(entryInfo.data.userURL, GameClient.gameObject);

        state = State.URUpdate;
        yield return _URUpdate(entryInfo.data.urdataURL, entryInfo.data.urDownloadConcurrency);
        yield return _LoadAB();
        if (!entryInfo.HasValidServer)
        {
            Fail("NoValidServer");
            yield break;
        }
        yield return TellNews();
        while (state != State.OK) yield return SignInAndLogin();
    }

    // Every step runs in here. One that fails ends the start with a sentence, even if nobody has thought of that failure.
    static IEnumerator UntilItFails(IEnumerator steps)
    {
        while (!isGameStartError)
        {
            object next;
            try
            {
                if (!steps.MoveNext()) yield break;
                next = steps.Current;
            }
            catch (Exception error)
            {
                var reason = ReasonOf(error);
                if (reason == unknownReason) TavoLog.Error("The game could not start: " + error.Message, error.StackTrace);
                else TavoLog.Warning("The game cannot start here: " + error.Message);
                Fail(reason);
                yield break;
            }
            yield return next is IEnumerator inner ? UntilItFails(inner) : next;
        }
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
    static string Red(string text) => Palette.Red.Write(text);

    /// <summary>"." to "...", so that something moves while nothing else does.</summary>
    static string Dots(int step) => new('.', step % 3 + 1);

    const string unknownReason = "GameInit";

    /// <summary>The key of the text that explains it.</summary>
    static string ReasonOf(Exception error, string otherwise = unknownReason) => error switch
    {
        HomeServerFault fault => fault.textKey,
        UnauthorizedAccessException => "Access",
        _ => DataFolder.HasRoom ? otherwise : "Disk",
    };

    static void Fail(string errorKey)
    {
        try
        {
            if (!TavoLocalization.initialize) Common.InitForScene();
            Stop(string.Format(Text("InitError", errorKey), DataFolder.Path));
        }
        catch (Exception error)
        {
            // Without texts there is only this one.
            TavoLog.Error("No texts: " + error.Message, error.StackTrace);
            Stop("The game's files are damaged. Please install it again.");
        }
    }

    static void FailWith(string message) => Stop(Red(message));

    static void Stop(string text)
    {
        stateDesc = text;
        isGameStartError = true;
    }

    /// <summary>Since the last step and since the beginning; the next step counts anew.</summary>
    public string elapsedTime
    {
        get
        {
            var text = $" time: {watchTemp.ElapsedMilliseconds / 1000f} total: {watch.ElapsedMilliseconds / 1000f}";
            ResetTempWatch();
            return text;
        }
    }

    public void ResetTempWatch() => watchTemp.Restart();

    void Done(string step, string more = "") => TavoLog.Debug2($"<color=#00FF00FF>#{step}# OK{more}: {elapsedTime}</color>");

    internal static void Tell(string step)
    {
        if (newInstallForEvent) TavoAppTool.AnalyticsEvent("loadpage_" + step, "newInstall", "true");
    }
}
