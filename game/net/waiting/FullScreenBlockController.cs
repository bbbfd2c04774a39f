using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Covers the screen while the game is connecting, logging in, waiting for a slow answer or stopped by an error, and
/// around single requests that must be over before the player goes on.
/// </summary>
public class FullScreenBlockController : Component
{
    const float quitTime = 5;

    public static FullScreenBlockController instance;

    public TavoFullScreenBlock logining, connecting, rspWaiting, error, inputBlock, greyBlockMask;
    public TavoFullScreenBlockDelay rspWaitingDelay, blackMask;

    // In the error overlay; each may be missing.
    public Text errorMsg;
    public TavoTextLocalize errorTitle;
    public Button buttonQuit;
    public SceneObject quitApplicationTips, reloginTips;

    /// <summary>Off in battles, which have an overlay of their own.</summary>
    public bool showGameClientState = true;
    public float faultQuitTimer = quitTime;

    bool wasWatching;

    protected override void Created()
    {
        instance = this;
        ProgressButton.inputBlock = static () => instance != null ? instance.inputBlock : null;
        if (buttonQuit == null) return;
        buttonQuit.Click += OnClickQuit;
        buttonQuit.Object.IsOn = false;
    }

    protected override void Frame()
    {
        // No overlay stays behind when a battle takes over the watch.
        if (wasWatching && !showGameClientState) ShowOnly(null);
        wasWatching = showGameClientState;
        if (!showGameClientState) return;
        var state = GameClient.loginState;
        if (state == LoginState.Error)
        {
            ShowOnly(error);
            ShowError();
            return;
        }
        if (!GameClient.isConnectionOK || state == LoginState.NoLogin) ShowOnly(connecting);
        else if (state == LoginState.Logining) ShowOnly(logining);
        else if (state == LoginState.OK) ShowOnly(GameClient.ANRequestManager.inBusy ? rspWaiting : null);
        else return;
        if (errorMsg != null) errorMsg.Content = "";
    }

    void ShowOnly(TavoFullScreenBlock one)
    {
        foreach (var block in (ReadOnlySpan<TavoFullScreenBlock>)[logining, connecting, rspWaiting, error])
        {
            if (block == one) block.Show();
            else block.Hide();
        }
    }

    void ShowError()
    {
        var policy = GameClient.errorHandlingType;
        if (errorMsg != null) errorMsg.Content = GameClient.errorMsg;
        if (errorTitle != null) errorTitle.Set(TavoLocalization.UI, "Network", GameClient.wasDoubted ? "NoReward" : "Problem", "");
        if (buttonQuit != null) buttonQuit.Object.IsOn = policy == ErrorHandlingType.ReturnToFirstMenu;
        if (quitApplicationTips != null) quitApplicationTips.IsOn = policy == ErrorHandlingType.FaultForceQuit;
        if (reloginTips != null) reloginTips.IsOn = policy == ErrorHandlingType.AutoRelogin;
        if (policy != ErrorHandlingType.FaultForceQuit) return;
        faultQuitTimer -= Clock.RealDelta;
        if (faultQuitTimer >= 0) return;
        faultQuitTimer = quitTime;
        GameLoop.Quit();
    }

    public void OnClickQuit() => GameClient.ReturnToFirstMenu();

    // ---- around one request ----

    public static void ShowCommonRspWaitingScreen(ITavoRequest r, bool hard = false, float fadeTime = -1, float delayTime = -1)
    {
        if (instance != null) instance.ShowCommonRspWaiting(r, hard, fadeTime, delayTime);
    }

    public void ShowCommonRspWaiting(ITavoRequest r, bool hard, float fadeTime, float delayTime)
    {
        if (GameClient.loginState is LoginState.OK or LoginState.Init) Cover(rspWaitingDelay, r, 1, hard, fadeTime, delayTime, hideDelay: 0);
    }

    public static void ShowBlackMaskScreen(ITavoRequest r, float alpha, bool hard, float fadeTime, float delayTime)
    {
        if (instance != null) instance.ShowBlackMask(r, alpha, hard, fadeTime, delayTime);
    }

    public void ShowBlackMask(ITavoRequest r, float alpha, bool hard, float fadeTime, float delayTime) =>
        Cover(blackMask, r, alpha, hard, fadeTime, delayTime, delayTime);

    static void Cover(TavoFullScreenBlockDelay block, ITavoRequest r, float alpha, bool hard, float fadeTime, float delayTime, float hideDelay)
    {
        if (block.shown || IsNeverAnswered(r)) return;
        block.Show(alpha, hard, fadeTime, delayTime);
        r.AddRspSucc(Uncover).AddRspFail(Uncover);

        void Uncover(ITavoRequest _) => block.Hide(hard, fadeTime, hideDelay);
    }

    public static void ShowInputBlockRspWaitingScreen(ITavoRequest r)
    {
        if (instance != null) instance.ShowInputBlockRspWaiting(r);
    }

    public void ShowInputBlockRspWaiting(ITavoRequest r)
    {
        if (inputBlock.shown || IsNeverAnswered(r)) return;
        inputBlock.Show();
        r.AddRspSucc(_ => inputBlock.Hide()).AddRspFail(_ => inputBlock.Hide());
    }

    // Nobody would take the overlay away again.
    static bool IsNeverAnswered(ITavoRequest r) => r is null or TavoRequestError;

    public static void Clear()
    {
        if (instance == null) return;
        instance.inputBlock.Hide();
        instance.rspWaitingDelay.Hide(true, -1, -1);
        instance.blackMask.Hide(true, -1, -1);
        instance.greyBlockMask.Hide();
    }
}
