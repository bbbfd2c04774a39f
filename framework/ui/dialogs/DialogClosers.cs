using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Closes the top dialog with the answer that the button stands for.</summary>
[Needs(typeof(Button))]
public class TavoModalDialogButton : Component
{
    public ModalDialogExitCode mb;
    public string audioName = "";
    public AudioClip clipAudio;

    TavoModalDialog dialog;

    protected override void Created() => Get<Button>().Click += OnClicked;

    protected override void Start()
    {
        if (dialog == null) dialog = Object.GetAbove<TavoModalDialog>();
    }

    public void OnClicked()
    {
        ExitSound.Play(dialog, mb, audioName, clipAudio);
        if (dialog != null && dialog.manager != null) dialog.manager.Exit(mb);    // a page has a manager of its own
        else TavoModalDialogManager.ExitWindow(mb);
    }
}

/// <summary>Closes its dialog when the player touches something else. A touch that opened it does not count.</summary>
public abstract class DialogOutsideCloser : Component
{
    const float armingTime = 0.75f;

    public ModalDialogExitCode defaultExitCode;
    public TavoModalDialog modalDialog;

    bool enableClose;

    protected override void Enabled()
    {
        enableClose = false;
        Tween.Kill(this);
        Tween.After(armingTime, () => enableClose = true).OnRealTime().Tag(this);
    }

    protected override void Start()
    {
        if (modalDialog == null) modalDialog = Object.GetAbove<TavoModalDialog>();
    }

    protected bool mayClose => enableClose && (modalDialog == null || modalDialog.shown);

    protected void Close()
    {
        ExitSound.Play(modalDialog, defaultExitCode);
        if (modalDialog != null) modalDialog.ExitEx(defaultExitCode);
        else if (Object.GetAbove<TavoModalDialogManager>() is { } manager) manager.Exit(defaultExitCode);
        else TavoModalDialogManager.ExitWindow(defaultExitCode);
    }
}

/// <summary>On the window itself: a touch that begins beside it closes the dialog. No screen uses it at present.</summary>
public class TavoModalDialogAutoExit : DialogOutsideCloser
{
    protected override void Frame()
    {
        if (mayClose && OutsideTouch.Began(Object)) Close();
    }
}

/// <summary>On the dim that lies behind the window.</summary>
public class TavoModalDialogBlockExit : DialogOutsideCloser, IPointerDown
{
    public virtual void OnPointerDown(PointerEvent data)
    {
        if (mayClose && data.Hit == Object) Close();
    }
}

static class OutsideTouch
{
    /// <summary>A touch begins in this frame, and not on the object or anything below it.</summary>
    public static bool Began(SceneObject window)
    {
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began) return !Pointer.HitsAt(touch.Position).Exists(hit => hit.IsOrIsBelow(window));
        return false;
    }
}

static class ExitSound
{
    /// <summary>What the caller of the dialog wanted to hear for the answer, else the closer's own, else the usual.</summary>
    public static void Play(TavoModalDialog dialog, ModalDialogExitCode code, string ownName = "", AudioClip ownClip = null)
    {
        if (dialog != null && dialog.audioDict?.GetValueOrDefault(code) is { } wanted) TavoUISoundPlayer.Play(wanted);
        else if (ownName != "") TavoUISoundPlayer.Play(ownName);
        else if (ownClip != null) TavoUISoundPlayer.Play(ownClip);
        else TavoUISoundPlayer.Play(code switch
        {
            ModalDialogExitCode.Yes => TavoUISoundId.Yes,
            ModalDialogExitCode.No => TavoUISoundId.No,
            ModalDialogExitCode.Close => TavoUISoundId.Close,
            _ => TavoUISoundId.Click,
        });
    }
}
