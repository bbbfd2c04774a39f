using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Stops the battle while the connection or the login is lost, so that its result can reach the server.</summary>
public class NetProblemGameStop : Component
{
    const float graceTime = 0.1f;

    /// <summary>After this many seconds without a connection the player may give up, although the game goes on trying.</summary>
    const float patience = 10;

    /// <summary>A machine that has slept wakes with a frame as long as its sleep, in which nobody has waited.</summary>
    const float longestFrame = 0.5f;

    public static NetProblemGameStop instance;

    public SceneObject panelErrorMain, panelReloginWaiting, panelQuit;
    public Button buttonQuit;
    public Text textErrMsg;
    public float timer;
    public bool errorShown;
    TavoTimeScaleSetting timeScaleSetting;

    static bool hasProblem => !GameClient.isConnectionOK || !GameClient.isLoginOK;
    static bool isLoggingIn => GameClient.loginState is LoginState.Logining or LoginState.NoLogin;

    /// <summary>While this is so, the battle waits before it shows how it ended.</summary>
    public static bool isInError => instance != null && instance.errorShown;

    protected override void Created()
    {
        instance = this;
        if (Object.Rect is { } rect) rect.LocalPosition = Vector2.Zero;
        panelErrorMain.IsOn = false;
        errorShown = false;
        if (buttonQuit != null) buttonQuit.Click += OnClickQuit;
        Object.IsOn = false;
    }

    public static void Show()
    {
        if (instance != null) instance.Object.IsOn = true;
    }

    public static void Hide()
    {
        if (instance != null) instance.Object.IsOn = false;
    }

    protected override void Frame()
    {
        if (!hasProblem)
        {
            timer = 0;
            GoOn();
            return;
        }
        timer += Math.Min(Clock.RealDelta, longestFrame);
        if (timer <= graceTime && !errorShown) return;

        // Asked again in every frame: the game client notices a lost line later, and a login that was under way may fail for good.
        var isHopeful = GameClient.errorRspCodeAllowRelogin && GameClient.errorHandlingType != ErrorHandlingType.ReturnToFirstMenu;
        var mayComeBack = GameClient.isLoginOK || isLoggingIn || isHopeful;
        Stop(mayComeBack && timer < patience);
    }

    /// <summary>At the end of a battle there is no time of grace.</summary>
    public static void EndErrorCheck()
    {
        if (instance != null) instance.CheckAtEnd();
    }

    void CheckAtEnd()
    {
        if (!hasProblem) GoOn();
        else if (!errorShown)
        {
            var policy = GameClient.errorHandlingType;
            if (GameClient.loginState != LoginState.Error) Stop(isLoggingIn, canQuit: false);
            else Stop(policy == ErrorHandlingType.AutoRelogin, policy == ErrorHandlingType.ReturnToFirstMenu);
        }
    }

    void Stop(bool isComingBack) => Stop(isComingBack, !isComingBack);

    void Stop(bool isComingBack, bool canQuit)
    {
        timeScaleSetting ??= TavoTimeScaleManager.Set(0);
        panelErrorMain.IsOn = true;
        panelReloginWaiting.IsOn = isComingBack;
        panelQuit.IsOn = canQuit;
        errorShown = true;
        if (textErrMsg != null && GameClient.errorMsg != "") textErrMsg.Content = GameClient.errorMsg;
    }

    void GoOn()
    {
        if (!errorShown) return;
        TavoTimeScaleManager.Unset(timeScaleSetting);
        timeScaleSetting = null;
        panelErrorMain.IsOn = false;
        errorShown = false;
    }

    // Otherwise the next scene would stand still, too.
    protected override void Destroyed() => GoOn();

    public void OnClickQuit() => GameClient.ReturnToFirstMenu();
}
