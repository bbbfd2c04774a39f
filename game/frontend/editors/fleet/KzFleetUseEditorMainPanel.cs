using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A fleet editor that slides in over the page of a game mode.</summary>
public abstract class SlidingFleetEditorPanel : SlidingPanel, IFleetEditorHost
{
    public abstract FleetEditor editor { get; }
    public SceneObject editorPanel => mainPanel;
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
