using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A few words at a point of the screen that vanish with the next touch. They stop nothing. There is one window of each kind
/// in a scene; shown again, it moves, and without one nothing happens.
/// </summary>
public abstract class TipWindow<TKind> : Component where TKind : TipWindow<TKind>
{
    const float armingTime = 0.25f;
    static readonly Vector2 margin = new(100, 60);

    public Text textMsg;

    bool inShown, enableClose;

    public static TKind inst { get; private set; }

    protected override void Created()
    {
        inst = (TKind)this;
        Object.IsOn = false;
    }

    /// <param name="position">On the screen.</param>
    public static void ShowMsg(string msg, Vector2 position)
    {
        if (inst != null) inst.Show(msg, position);
    }

    public static void HideMsg()
    {
        if (inst != null) inst.Hide();
    }

    public void Show(string msg, Vector2 position)
    {
        Object.IsOn = true;
        inShown = true;
        textMsg.Content = msg;
        var window = UiRect.Of(Object);
        FitToText(window);
        window.LocalPosition = window.Parent.FromScreen(position) + MiddleFromPoint(window);
        Placing.KeepInParent(window);
        enableClose = false;
        Tween.Kill(this);
        Tween.After(armingTime, () => enableClose = true).OnRealTime().Tag(this);
    }

    public void Hide()
    {
        Object.IsOn = false;
        inShown = enableClose = false;
    }

    protected virtual float TextWidth => textMsg.Rect.Width;
    protected virtual Vector2 MiddleFromPoint(UiRect window) => textMsg.Rect.Size / 2;

    protected virtual void FitToText(UiRect window)
    {
        textMsg.Rect.Width = TextWidth;
        textMsg.Rect.Height = textMsg.PreferredHeight;
        window.Size = textMsg.Rect.Size + margin;
    }

    protected override void Frame()
    {
        if (inShown && enableClose && IsTouchedAway) Hide();
    }

    // Whether a touch ends the tip. Only a new one does: the tip that refuses a drag comes while the finger is still down.
    protected virtual bool IsTouchedAway => Input.Touches.Any(touch => touch.Phase == TouchPhase.Began) && TavoUIGuide.LetsPopupsClose;
}

/// <summary>An explanation, as wide as its template and as tall as it needs.</summary>
public class TavoPopupFixWidthWindow : TipWindow<TavoPopupFixWidthWindow>;

/// <summary>An explanation in a window that keeps its size.</summary>
public class TavoPopupFixWindow : TipWindow<TavoPopupFixWindow>
{
    protected override void FitToText(UiRect window) { }
    protected override Vector2 MiddleFromPoint(UiRect window) => Vector2.Zero;
}

/// <summary>An explanation with icons and links: touching those does not close it.</summary>
public class TavoPopupHyperFixWidthWindow : TipWindow<TavoPopupHyperFixWidthWindow>
{
    protected override bool IsTouchedAway => OutsideTouch.Began(Object);
}

/// <summary>An explanation in a long text, with icons and links.</summary>
public class TavoPopupHyperFixWidthLongWindow : TipWindow<TavoPopupHyperFixWidthLongWindow>
{
    protected override bool IsTouchedAway => OutsideTouch.Began(Object);
}

/// <summary>A short notice above what it is about. It vanishes by itself.</summary>
public class TavoPopupTextWindow : TipWindow<TavoPopupTextWindow>
{
    const float usualTime = 3;
    const string texts = "Msg";

    float mostWidth;

    protected override void Created()
    {
        mostWidth = textMsg.Rect.Width;
        base.Created();
    }

    protected override float TextWidth
    {
        get
        {
            textMsg.Rect.Width = mostWidth;
            return MathF.Min(mostWidth, MathF.Ceiling(textMsg.PreferredWidth));
        }
    }

    protected override Vector2 MiddleFromPoint(UiRect window) => new(0, window.Height / 2);

    public static bool IsShown() => inst != null && inst.Object.IsActive;

    public static void ShowMsg(string msg, Vector2 position, float showTime)
    {
        if (inst != null) inst.Show(msg, position, showTime);
    }

    /// <summary>Shows a text of the scene's messages at a point of the screen.</summary>
    public static void ShowMsgWithKey(string msgKey, Vector2 position, float showTime) =>
        ShowMsg(TavoLocalization.GetScene(texts, msgKey), position, showTime);

    /// <summary>Shows it above the control that was pressed last.</summary>
    public static void ShowMsgWithKey(string msgKey) => ShowMsgWithKey(msgKey, AboveSelected, usualTime);

    static Vector2 AboveSelected => !Pointer.Selected.Lives(out var control) ? new Vector2((int)Screen.Width / 2, Screen.Height * 0.25f) :
        control.Position2 + new Vector2(0, control.Rect == null ? 0 : control.Rect.SizeDelta.Y / 2);

    public void Show(string msg, Vector2 position, float showTime)
    {
        Show(msg, position);
        Tween.After(showTime, Hide).OnRealTime().Tag(this);
    }
}
