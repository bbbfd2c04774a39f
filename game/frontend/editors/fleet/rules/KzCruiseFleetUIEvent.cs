namespace Lampwarden.Game;

/// <summary>The editor that knows cruise fleets only.</summary>
public class KzCruiseFleetUIEvent : FleetEditorHub<CruiseFleetEditor>
{
    /// <summary>The cruise fleet that is edited; set while the editor's panel is open.</summary>
    public static DataCruiseFleet dataFleet { get => editor.dataFleet; set => editor.dataFleet = value; }
}

public class CruiseFleetEditor : FleetEditor
{
    public DataCruiseFleet dataFleet;

    public override bool isValid => dataFleet != null;
    public override bool IsInUse(Kz2GenericSource source) => isValid && source.IsInCruiseUse(dataFleet);

    public override Kz2GenericSource GetInUseSource(GenericType type, int slotId) => !isValid ? null : type switch
    {
        GenericType.Unit => roster.GetUnitSource(dataFleet.units[slotId]),
        GenericType.CustomUnit => roster.GetCustomUnitSource(dataFleet.customUnits[slotId]),
        _ => null,
    };

    public override void SetUse(GenericType type, int slotId, Kz2GenericSource source)
    {
        if (type == GenericType.Unit) dataFleet.LM_SetUnitInUse(source.name, slotId);
        if (type == GenericType.CustomUnit) dataFleet.LM_SetCustomUnitInUse(source.id, slotId);
    }

    public override bool DragCheck(Kz2GenericSource source, out string message)
    {
        message = isValid && source.IsInOtherCruiseUse(dataFleet) ? KzUIUtils.Msg("FleetIsInOtherCruise") : "";
        return isValid && message == "";
    }

    public override List<Kz2GenericSource> Listed() => curItemType is GenericType.Unit or GenericType.CustomUnit ? base.Listed() : [];
}
