namespace Lampwarden.Game;

/// <summary>The editor of the fleet page.</summary>
public class Kz2FleetUIEvent : FleetEditorHub<MainFleetEditor>
{
    public static void ChangeItemTypeInShow(GenericType type) => editor.ChangeItemTypeInShow(type);
}

/// <summary>Edits the fleet of the lane battles. Its ships, skill and turret are replaced, never taken out.</summary>
public class MainFleetEditor : FleetEditor
{
    /// <summary>For the fleet camera, which follows the type without the lists being filled anew.</summary>
    public Action<GenericType> onItemTypeChangeInShow;

    public override bool IsInUse(Kz2GenericSource source) => source.isUse;

    public override Kz2GenericSource GetInUseSource(GenericType type, int slotId) => type switch
    {
        GenericType.Unit => roster.GetUnitInUse(slotId),
        GenericType.CustomUnit => roster.GetCustomInUse(slotId),
        GenericType.BaseSkill => roster.GetSkillInUse(),
        GenericType.Turret => roster.GetTurretInUse(),
        GenericType.Base => roster.GetBase(),
        _ => null,
    };

    public override void SetUse(GenericType type, int slotId, Kz2GenericSource source)
    {
        var fleet = KzWorldData.fleetInUse;
        switch (type)
        {
            case GenericType.Unit: fleet.SetUnitInUse(source.name, slotId); break;
            case GenericType.CustomUnit: fleet.SetCustomUnitInUse(source.id, slotId); break;
            case GenericType.BaseSkill: fleet.SetSkillInUse(source.name); break;
            case GenericType.Turret: fleet.SetTurretInUse(source.name); break;
        }
    }

    public override bool DragCheck(Kz2GenericSource source, out string message)
    {
        var mustStay = source.isGeneric && source.isUse;
        message = mustStay ? KzUIUtils.Msg(source.type + "RemoveForbid") : "";
        return !mustStay;
    }

    public override List<Kz2GenericSource> Listed() => base.Listed().FindAll(source => source.type != GenericType.Unit || PassesFilter(source));

    bool PassesFilter(Kz2GenericSource ship) => curUnitFilter switch
    {
        FleetUnitFilter.Light => roster.lightUnits.Contains(ship),
        FleetUnitFilter.Middle => roster.middleUnits.Contains(ship),
        FleetUnitFilter.Heavy => roster.heavyUnits.Contains(ship),
        FleetUnitFilter.SkillPoint => ship.isSkillPointUnit,
        _ => true,
    };

    public override void Init()
    {
        base.Init();
        onItemTypeChangeInShow = null;
    }

    public void ChangeItemTypeInShow(GenericType type)
    {
        curItemType = type;
        onItemTypeChangeInShow?.Invoke(type);
    }
}
