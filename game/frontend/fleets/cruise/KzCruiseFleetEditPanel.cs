namespace Lampwarden.Game;

/// <summary>
/// Edits a cruise fleet by the rules of <see cref="CruiseFleetEditor"/>, which know nothing of five against five. The cruise page
/// uses the editor that both modes share.
/// </summary>
public class KzCruiseFleetEditPanel : SlidingFleetEditorPanel
{
    public int fleetId { get; private set; }

    public override FleetEditor editor => KzCruiseFleetUIEvent.editor;

    public void Init(int fleetId)
    {
        this.fleetId = fleetId;
        KzCruiseFleetUIEvent.dataFleet = KzWorldData.cruiseFleets.Get(fleetId);
        editor.ChangeItemType(editor.curItemType);
    }

    /// <summary>Sends the fleet if it has changed, and lets go of it.</summary>
    public void Free()
    {
        if (editor.isValid && Deals.canSend) KzWorldData.cruiseFleets.DTRL_LazyPushOneUnits(KzCruiseFleetUIEvent.dataFleet);
        KzCruiseFleetUIEvent.dataFleet = null;
    }
}
