namespace Lampwarden.Game;

/// <summary>The editor of the fleet for breakthroughs.</summary>
public class KzSimpleFleetUIEvent : FleetEditorHub<SimpleFleetEditor>;

/// <summary>Edits the fleet for breakthroughs. What stands in a slot is replaced, never taken out.</summary>
public class SimpleFleetEditor : FleetEditor
{
    static DataFleetSimpleInUse fleet => KzWorldData.player.fleetInSimpleUse;

    public override bool IsInUse(Kz2GenericSource source) => source.isInSimpleUse;

    public override Kz2GenericSource GetInUseSource(GenericType type, int slotId) => type switch
    {
        GenericType.Unit => roster.GetUnitSource(fleet.units[slotId]),
        GenericType.CustomUnit => roster.GetCustomUnitSource(fleet.customUnits[slotId]),
        _ => null,
    };

    public override void SetUse(GenericType type, int slotId, Kz2GenericSource source)
    {
        if (type == GenericType.Unit) fleet.LM_SetUnitInUse(source.name, slotId);
        if (type == GenericType.CustomUnit) fleet.LM_SetCustomUnitInUse(source.id, slotId);
    }

    public override bool DragCheck(Kz2GenericSource source, out string message)
    {
        message = IsInUse(source) ? KzUIUtils.Msg("UnitRemoveForbid") : "";
        return message == "";
    }
}
