using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>How windows come in from the left and leave to the right.</summary>
static class Slide
{
    const float time = 0.25f;

    public static void In(SceneObject panel, float width, object tag)
    {
        SetX(panel, -width);
        panel.MoveLocalX(0, time).OnRealTime().Tag(tag);
    }

    public static void Out(SceneObject panel, float width, object tag, Action gone)
    {
        SetX(panel, 0);
        panel.MoveLocalX(width, time).OnRealTime().Tag(tag).OnDone(gone);
    }

    public static void SetX(SceneObject panel, float x) => panel.LocalPosition = panel.LocalPosition with { X = x };
}

/// <summary>Lets the window of a page slide in and out.</summary>
public class WindowShow : Component
{
    /// <summary>Its width is how far the window slides.</summary>
    public Vector2 referenceResolution = new(1080, 2160);
    [NotAuthored] public bool shown;

    /// <param name="time">0 shows it at once; a slide always takes as long as all others.</param>
    public void Show(float time)
    {
        if (shown) return;
        shown = true;
        Tween.Kill(this);
        Object.IsOn = true;
        if (time <= 0)
        {
            Slide.SetX(Object, 0);
            return;
        }
        Slide.In(Object, referenceResolution.X, this);
        if (Get<TavoModalDialogBlockExit>() is { } blocker) LetRest(blocker);
    }

    // For a second, no touch closes a dialog that flies in: the touch that called it must not. The blocker comes back even when the
    // window has gone by then.
    static void LetRest(TavoModalDialogBlockExit blocker)
    {
        blocker.On = false;
        Tween.Kill(blocker);
        Tween.After(1, () => blocker.On = true).OnRealTime().Tag(blocker);
    }

    public void Hide(float time)
    {
        shown = false;
        Tween.Kill(this);
        if (time > 0)
        {
            Slide.Out(Object, referenceResolution.X, this, () => Object.IsOn = false);
            return;
        }
        Slide.SetX(Object, referenceResolution.X);
        Object.IsOn = false;
    }
}

/// <summary>A dialog whose panel slides in and out.</summary>
public class ModalDialogMoveShow : TavoModalDialog
{
    public SceneObject mainPanel;

    public override void Show()
    {
        base.Show();
        SlideIn(this, mainPanel);
    }

    public override void Hide() => SlideOut(this, mainPanel);

    // The same for dialogs that already have another base class.

    public static void SlideIn(TavoModalDialog dialog, SceneObject panel)
    {
        Tween.Kill(dialog);
        panel.LocalPosition = default;
        Slide.In(panel, Screen.Width, dialog);
    }

    public static void SlideOut(TavoModalDialog dialog, SceneObject panel)
    {
        dialog.shown = false;
        Tween.Kill(dialog);
        panel.LocalPosition = default;
        Slide.Out(panel, Screen.Width, dialog, () => dialog.Object.IsOn = false);
    }
}
