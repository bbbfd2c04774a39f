using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>What a dialog was closed with.</summary>
public enum ModalDialogExitCode { Ok = 1, Yes, No, Close, Cancel, Redirect, Other, User1 = 101, User2, User3, User4 }

public delegate void ModalDialogExitCallback(TavoModalDialog md);

/// <summary>
/// A window that the player has to answer. It is shown by name and then told what it is about:
/// <c>TavoModalDialogManager.ShowWindow("MessageBoxMore").SetExitCallback(ModalDialogExitCode.Yes, Sell)</c>.
/// While it is open the game stands still; when it closes it waits in its manager to be shown again.
/// </summary>
public class TavoModalDialog : Component
{
    // What happens to game time while the dialog is open.
    public bool changeTimeScale = true;
    public float timeScale;
    public bool changeGamePause = true, gamePause = true;

    public ModalDialogExitCode defaultExitCode = ModalDialogExitCode.Close;

    /// <summary>Seconds for its closing animation, before its callers are told and the game runs on.</summary>
    public float hideAnimDelay;

    /// <summary>What the dialog was last closed with, for those who are told of its end.</summary>
    [NotAuthored] public ModalDialogExitCode exitCode;
    [NotAuthored] public Dictionary<ModalDialogExitCode, ModalDialogExitCallback> callDict;
    [NotAuthored] public Dictionary<ModalDialogExitCode, Enum> audioDict;
    [NotAuthored] public ModalDialogExitCallback exitCall;

    /// <summary>Called in place of <see cref="Show()"/> and <see cref="Hide"/>.</summary>
    [NotAuthored] public Action<TavoModalDialog> onShow, onHide;

    /// <summary>What the dialog is about, for those who want to find it again.</summary>
    [NotAuthored] public object id;
    [NotAuthored] public bool shown;
    [NotAuthored] public TavoModalDialogManager manager;
    [NotAuthored] public TavoTimeScaleSetting timeScaleSetting;
    [NotAuthored] public TavoPauseSetting pauseSetting;

    public virtual bool isTop => manager != null && manager.IsTop(this);

    /// <summary>The concrete dialog, or anything else that its object carries.</summary>
    public new virtual T Get<T>() where T : class => base.Get<T>();

    public virtual void Hide()
    {
        shown = false;
        Object.IsOn = false;
    }

    public virtual void Show()
    {
        shown = true;
        Object.IsOn = true;
    }

    /// <summary>Forgets what the last caller wanted, except how it is shown.</summary>
    public void Reset(TavoModalDialogManager manager)
    {
        this.manager = manager;
        callDict = null;
        audioDict = null;
        exitCall = null;
        onHide = null;
        id = null;
    }

    // ---- what the caller wants ----

    public TavoModalDialog GetMD(ref TavoModalDialog v) => v = this;

    public TavoModalDialog SetId(object id)
    {
        this.id = id;
        return this;
    }

    /// <summary>Adds what follows one answer. Several callbacks may follow; they are called in their order.</summary>
    public TavoModalDialog SetExitCallback(ModalDialogExitCode code, ModalDialogExitCallback callback)
    {
        callDict ??= [];
        callDict[code] = callDict.GetValueOrDefault(code) + callback;
        return this;
    }

    public TavoModalDialog SetExitCallback(ModalDialogExitCode[] code, ModalDialogExitCallback callback)
    {
        foreach (var one in code) SetExitCallback(one, callback);
        return this;
    }

    /// <summary>Adds what follows any answer.</summary>
    public TavoModalDialog SetExitCallback(ModalDialogExitCallback callback)
    {
        exitCall += callback;
        return this;
    }

    public TavoModalDialog OnHide(Action<TavoModalDialog> action)
    {
        onHide = action;
        return this;
    }

    public TavoModalDialog OnShow(Action<TavoModalDialog> action)
    {
        onShow = action;
        return this;
    }

    public TavoModalDialog SetExitAudio(ModalDialogExitCode code, Enum audio)
    {
        (audioDict ??= [])[code] = audio;
        return this;
    }

    // ---- closing; false when something else lies above ----

    public bool Exit(ModalDialogExitCode result) => manager.Exit(this, result);
    public bool Exit() => Exit(defaultExitCode);
    public virtual bool ExitEx(ModalDialogExitCode result) => manager.Exit(this, result);
    public virtual bool ExitEx() => ExitEx(defaultExitCode);

    /// <summary>Closes all dialogs that lie above this one, and then this one.</summary>
    public bool ExitIncludeAbove(ModalDialogExitCode result) => manager.ExitIncludeAbove(this, result);
    public bool ExitIncludeAbove() => ExitIncludeAbove(defaultExitCode);

    // ---- for the manager ----

    internal void LetGameRun()
    {
        if (pauseSetting != null) TavoPauseManager.Unset(pauseSetting);
        if (timeScaleSetting != null) TavoTimeScaleManager.Unset(timeScaleSetting);
        pauseSetting = null;
        timeScaleSetting = null;
    }

    // A dialog may end with its scene while it is open; then the game must run on.
    protected override void Destroyed() => LetGameRun();

    internal void Appear()
    {
        if (onShow != null) onShow(this);
        else Show();
    }

    internal void Disappear()
    {
        if (onHide != null) onHide(this);
        else Hide();
    }

    internal void TellEnd()
    {
        // Read before anybody is told: the first callback may show this dialog again, for another caller.
        var afterThisAnswer = callDict?.GetValueOrDefault(exitCode);
        var afterAny = exitCall;
        afterThisAnswer?.Invoke(this);
        afterAny?.Invoke(this);
    }
}
