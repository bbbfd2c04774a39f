using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A fleet editor that slides in over the page of a game mode.</summary>
public abstract class SlidingFleetEditorPanel : Component, IFleetEditorHost
{
    const float arrivalTime = 0.125f;

    public SceneObject mainPanel;

    bool shown = true;

    public abstract FleetEditor editor { get; }
    public SceneObject editorPanel => mainPanel;

    /// <param name="time">It waits so long, for the panel before it to leave, and then comes from the left.</param>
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

/// <summary>Edits one cruise fleet or one five-against-five fleet.</summary>
public class KzFleetUseEditorMainPanel : SlidingFleetEditorPanel
{
    public FleetUseType fleetUseType;

    public int fleetId { get; private set; }

    public override FleetEditor editor => KzFleetUseEditorUIEvent.editor;

    public virtual void InitAndShow(int fleetId, float showTime)
    {
        this.fleetId = fleetId;
        KzFleetUseEditorUIEvent.Init(fleetUseType, fleetId);
        Show(showTime);
        editor.ChangeItemType(fleetUseType == FleetUseType.P5v5 ? GenericType.CustomUnit : editor.curItemType);    // flagships only
    }

    /// <summary>Sends what was changed, and lets go of the fleet.</summary>
    public void Free()
    {
        if (Deals.canSend) KzWorldData.LazyPush();
        KzFleetUseEditorUIEvent.Free();
    }
}
