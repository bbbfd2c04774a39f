using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Swallows all input while it is shown. Whoever shows it first decides how long; any hide ends it. Times are real ones,
/// since the game often stands still meanwhile.
/// </summary>
public class TavoFullScreenBlock : Component
{
    const float longTime = 5;

    protected string mark = "";
    protected float showTimer, autoHideTimer;
    bool inAutoHide;

    public bool shown { get; private set; }

    protected override void Created() => Overlay.Place(this, shown);

    public void Show() => Show("");

    public void Show(float autoHide) => Show("", autoHide);

    /// <param name="mark">Who shows it, for the log.</param>
    public void Show(string mark)
    {
        if (shown) return;
        shown = true;
        this.mark = mark;
        Object.IsOn = true;
    }

    public void Show(string mark, float autoHide)
    {
        if (shown) return;
        Show(mark);
        Tween.Kill(this);
        inAutoHide = true;
        autoHideTimer = autoHide;
        Tween.After(autoHide, Hide).OnRealTime().Tag(this);
    }

    public void Hide()
    {
        if (!shown) return;
        shown = inAutoHide = false;
        mark = "";
        Object.IsOn = false;
        Tween.Kill(this);
    }

    protected override void Disabled()
    {
        showTimer = 0;
        mark = "";
    }

    // Ends a block that outstays its time, since it would lock the player out.
    protected override void Frame()
    {
        showTimer = shown ? showTimer + Clock.RealDelta : 0;
        if (autoHideTimer > 0) autoHideTimer -= Clock.RealDelta;
        if (showTimer <= longTime || mark == "" || !inAutoHide) return;
        TavoLog.Warning($"TavoFullScreenBlock show long time: {mark},TweensByIdCount={Tween.Count(this)}," +
            $"inAutoHide={inAutoHide},autoHideTimer={autoHideTimer:G7}");
        showTimer = 0;
        if (autoHideTimer <= 0) Hide();
    }
}

/// <summary>Swallows input at once, but darkens the screen only when it takes longer.</summary>
public class TavoFullScreenBlockDelay : Component
{
    /// <summary>The dark that is faded in, by its canvas group.</summary>
    public SceneObject viewDelayShow;
    public float delayTime = 1, fadeTime = 0.2f;

    public bool shown { get; private set; }

    CanvasGroup view => viewDelayShow == null ? null : viewDelayShow.Get<CanvasGroup>();

    protected override void Created() => Overlay.Place(this, shown);

    /// <param name="hard">Everything at once; otherwise a negative time means the overlay's own.</param>
    public void Show(float alpha, bool hard, float fadeTime, float delayTime)
    {
        if (shown) return;
        Tween.Kill(this);
        shown = true;
        Object.IsOn = true;
        viewDelayShow.IsOn = hard;
        if (!view.Lives(out var group)) return;
        group.Alpha = hard ? alpha : 0;
        if (!hard) Fade(group, alpha, fadeTime, delayTime).OnBegin(() => viewDelayShow.IsOn = true);
    }

    public void Hide(bool hard, float fadeTime, float delayTime)
    {
        if (!shown) return;
        shown = false;
        Tween.Kill(this);
        if (!hard && view.Lives(out var group)) Fade(group, 0, fadeTime, delayTime).OnDone(() => Object.IsOn = false);
        else Object.IsOn = false;
    }

    Tween Fade(CanvasGroup group, float alpha, float fadeTime, float delayTime) =>
        group.FadeTo(alpha, fadeTime < 0 ? this.fadeTime : fadeTime).Delay(delayTime < 0 ? this.delayTime : delayTime).OnRealTime().Tag(this);
}

static class Overlay
{
    /// <summary>Fills its parent, and waits unseen unless it was woken to be shown.</summary>
    public static void Place(Component overlay, bool isShown)
    {
        var rect = UiRect.Of(overlay.Object);
        rect.LocalPosition = Vector2.Zero;
        rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
        if (!isShown) overlay.Object.IsOn = false;
    }
}
