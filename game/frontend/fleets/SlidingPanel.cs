using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Slides in over the page of a game mode, and out to the right.</summary>
public abstract class SlidingPanel : Component
{
    const float arrivalTime = 0.125f;

    public SceneObject mainPanel;

    bool shown = true;

    /// <param name="time">It waits this long for the panel before it to leave, and then comes from the left.</param>
    public void Show(float time)
    {
        if (shown && Object.IsOn) return;
        shown = Object.IsOn = mainPanel.IsOn = true;
        PlaceAt(time > 0 ? -Screen.Width : 0);
        if (time > 0) mainPanel.MoveLocalX(0, arrivalTime).Delay(time).Ease(Ease.Linear).OnRealTime().Tag(this);
    }

    public void Hide(float time)
    {
        if (!shown) return;
        shown = false;
        PlaceAt(0);
        if (time > 0) mainPanel.MoveLocalX(Screen.Width, time).OnRealTime().Tag(this).OnDone(() => Object.IsOn = false);
        else Object.IsOn = false;
    }

    void PlaceAt(float x)
    {
        Tween.Kill(this);
        mainPanel.LocalPosition = mainPanel.LocalPosition with { X = x };
        mainPanel.GetOrAdd<CanvasGroup>().CatchesHits = shown;    // on its way out it has no fleet any more
    }
}
