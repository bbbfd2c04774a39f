using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A tap on it only opens a popup, so the player may go straight from one popup to the next.</summary>
public interface IOpensPopup;

/// <summary>
/// A small window beside what it belongs to. It stays within its parent and closes when the player touches something
/// else, together with the popups that it was opened from.
/// </summary>
public class TavoModalDialogPopup : TavoModalDialog
{
    const float enableCloseTime = 0.15f;

    /// <summary>The panel that fades; the popup itself when there is none.</summary>
    public SceneObject mainPanel;

    /// <summary>Room to keep to the parent's edges.</summary>
    public Vector2 edgePadding;

    /// <summary>Frames until its size is settled: one for each list within a list.</summary>
    public int autoSizeHierarchicalLevelCount = 2;
    public bool showFade = true;
    public float showFadeTime = 0.25f;

    bool inShown, enableClose;

    protected override void Created()
    {
        if (mainPanel == null) mainPanel = Object;
        Object.GetOrAdd<CanvasGroup>();
    }

    protected override void Disabled()
    {
        Tween.Kill(this);
        inShown = enableClose = false;
    }

    public SceneObject GetMainPanel() => mainPanel != null ? mainPanel : Object;

    /// <param name="upperOrDownInScreen">True lets it hang below the point, false stand on it.</param>
    public SceneObject Show(Vector2 screenPoint, bool upperOrDownInScreen)
    {
        Object.IsOn = true;
        inShown = true;
        var rect = UiRect.Of(Object);
        rect.Pivot = new Vector2(0, upperOrDownInScreen ? 1 : 0);
        rect.LocalPosition = rect.Parent.FromScreen(screenPoint);
        Run(BecomeVisible(mainPanel.GetOrAdd<CanvasGroup>()));
        Arm(enableCloseTime);
        return mainPanel;
    }

    /// <summary>Fades out, lets its content be changed, and comes back.</summary>
    public void Refresh(Action onHide, float hideTime)
    {
        var group = mainPanel.GetOrAdd<CanvasGroup>();
        if (showFade) group.FadeTo(0, hideTime).OnRealTime().Tag(this).OnDone(Change);
        else Change();
        Arm(showFade ? hideTime + enableCloseTime : enableCloseTime);

        void Change()
        {
            group.Alpha = 0;
            onHide?.Invoke();
            Run(BecomeVisible(group));
        }
    }

    IEnumerator BecomeVisible(CanvasGroup group)
    {
        // Unseen and not yet in its place, it takes no taps.
        group.Alpha = 0;
        group.CatchesHits = false;
        for (var i = 0; i < autoSizeHierarchicalLevelCount; i++) yield return null;
        ClampToWindow();
        group.CatchesHits = true;
        if (showFade) group.FadeTo(1, showFadeTime).OnRealTime().Tag(this).OnStep(_ => ClampToWindow());
        else group.Alpha = 1;
    }

    Tween arming;

    void Arm(float time)
    {
        enableClose = false;
        arming?.Kill();
        arming = Tween.After(time, () => enableClose = true).OnRealTime().Tag(this);
    }

    public void ClampToWindow() => Placing.KeepInParent(UiRect.Of(Object), edgePadding);

    protected override void Frame()
    {
        if (!inShown || !enableClose || !TavoUIGuide.LetsPopupsClose || !OutsideTouch.Began(Object) || !isTop) return;
        TavoLog.MDebug2("TavoModalDialogPopup", Name + ": ExitPopup");
        ExitPopup();
        // The touch was meant to close the popup, and must not buy whatever lies there. What a lesson points at is meant, though.
        if (!TavoUIGuide.isGuiding) Pointer.CancelClicks(isSpared: target => target.Get<IOpensPopup>() != null);
    }

    /// <summary>Closes it and every popup that lies right below.</summary>
    public virtual void ExitPopup() => manager.ExitPopup(this, defaultExitCode);
}

static class Placing
{
    /// <summary>Pushes a rectangle back into its parent's. One that is too large goes to one side, and with the next call to the other.</summary>
    public static void KeepInParent(UiRect rect, Vector2 padding = default)
    {
        var room = rect.Parent.Area;
        var own = rect.Area;
        var (low, high) = (room.Min - own.Min + padding, room.Max - own.Max - padding);
        rect.LocalPosition = new Vector2(Keep(rect.LocalPosition.X, low.X, high.X), Keep(rect.LocalPosition.Y, low.Y, high.Y));
    }

    static float Keep(float value, float low, float high) => value < low ? low : value > high ? high : value;
}
