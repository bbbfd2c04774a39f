namespace Lampwarden.Game;

/// <summary>The editor that the cruise and the five-against-five page slide in.</summary>
public class KzFleetUseEditorUIEvent : FleetEditorHub<ModeFleetEditor>
{
    public static FleetUseType fleetUseType => editor.fleetUseType;
    public static DataCruiseFleet cruiseFleet => editor.cruiseFleet;
    public static DataP5v5Fleet p5v5Fleet => editor.p5v5Fleet;
    public static bool isValid => editor.isValid;

    public static void Init(FleetUseType fleetUseType, int fleetId) => editor.Bind(fleetUseType, fleetId);
    public static void Free() => editor.Free();
    public static bool IsInUse(Kz2GenericSource source) => editor.IsInUse(source);
    public static bool IsInOtherUse(Kz2GenericSource source) => editor.IsInOtherUse(source);
}

/// <summary>Edits a cruise fleet or a five-against-five fleet. A ship serves in only one of all these fleets.</summary>
public class ModeFleetEditor : FleetEditor
{
    public FleetUseType fleetUseType { get; private set; }

    // The fleet that is edited belongs to one mode or the other, so at most one of these is set.
    public DataCruiseFleet cruiseFleet { get; private set; }
    public DataP5v5Fleet p5v5Fleet { get; private set; }

    public override bool isValid => cruiseFleet != null || p5v5Fleet != null;

    public void Bind(FleetUseType useType, int fleetId)
    {
        fleetUseType = useType;
        cruiseFleet = useType == FleetUseType.Cruise ? KzWorldData.player.cruiseFleets.Get(fleetId) : null;
        p5v5Fleet = useType == FleetUseType.P5v5 ? KzWorldData.player.p5v5Fleets.Get(fleetId) : null;
    }

    public void Free()
    {
        cruiseFleet = null;
        p5v5Fleet = null;
    }

    public override bool IsInUse(Kz2GenericSource source) =>
        cruiseFleet != null ? source.IsInCruiseUse(cruiseFleet) : p5v5Fleet != null && source.IsInP5v5Use(p5v5Fleet);

    public bool IsInOtherUse(Kz2GenericSource source) =>
        cruiseFleet != null ? source.IsInOtherCruiseUse(cruiseFleet) || source.isInP5v5Use
        : p5v5Fleet != null && (source.IsInOtherP5v5Use(p5v5Fleet) || source.isInCruiseUse);

    public override Kz2GenericSource GetInUseSource(GenericType type, int slotId) => type switch
    {
        GenericType.Unit when cruiseFleet != null => roster.GetUnitSource(cruiseFleet.units[slotId]),
        GenericType.CustomUnit when cruiseFleet != null => roster.GetCustomUnitSource(cruiseFleet.customUnits[slotId]),
        GenericType.CustomUnit when p5v5Fleet != null => roster.GetCustomUnitSource(p5v5Fleet.customUnits[slotId]),
        _ => null,
    };

    public override void SetUse(GenericType type, int slotId, Kz2GenericSource source)
    {
        if (type == GenericType.Unit) cruiseFleet?.LM_SetUnitInUse(source.name, slotId);
        if (type != GenericType.CustomUnit) return;
        cruiseFleet?.LM_SetCustomUnitInUse(source.id, slotId);
        p5v5Fleet?.LM_SetCustomUnitInUse(source.id, slotId);
    }

    public override bool DragCheck(Kz2GenericSource source, out string message)
    {
        message = "";
        if (IsInOtherUse(source)) message = KzUIUtils.Msg("UnitIsUsedInOtherFleet");
        else if (IsTooHeavy(source)) message = KzUIUtils.Msg("TonnageLimit");
        return isValid && message == "";
    }

    bool IsTooHeavy(Kz2GenericSource source) =>
        p5v5Fleet != null && !IsInUse(source) && p5v5Fleet.GetCurTotalTonnage(KzWorldData.player) + source.tonnage > DataP5v5Fleet.tonnageLimit;

    public override List<Kz2GenericSource> Listed() => isValid && curItemType is GenericType.Unit or GenericType.CustomUnit ? base.Listed() : [];
}
