namespace Lampwarden.Game;

// In which fleets an item serves. What the player does not own serves in none.
public partial class Kz2GenericSource
{
    bool isOwnShipType => isInFleet && type == GenericType.Unit;
    bool isOwnDesign => isInFleet && type == GenericType.CustomUnit;

    /// <summary>In the fleet of the lane battles.</summary>
    public bool isUse => isInFleet && type switch
    {
        GenericType.BaseSkill => player.fleetInUse.IsSkillInUse(name),
        GenericType.Turret => player.fleetInUse.IsTurretInUse(name),
        GenericType.Base => true,
        _ => IsIn(player.fleetInUse),
    };

    public bool isInSimpleUse => IsIn(player?.fleetInSimpleUse);

    bool IsIn(DataFleet fleet) => isOwnShipType ? fleet.IsUnitInUse(name) : isOwnDesign && fleet.IsCustomUnitInUse(id);

    public bool isInCruiseUse => isOwnShipType ? player.cruiseFleets.IsUnitInUse(name) : isOwnDesign && player.cruiseFleets.IsCustomUnitInUse(id);
    public bool IsInCruiseUse(DataCruiseFleet fleet) => isOwnShipType ? fleet.IsUnitInUse(name) : isOwnDesign && fleet.IsCustomUnitInUse(id);
    public bool IsInOtherCruiseUse(DataCruiseFleet fleet) => isInCruiseUse && !IsInCruiseUse(fleet);

    public bool isInP5v5Use => isOwnDesign && player.p5v5Fleets.IsCustomUnitInUse(id);
    public bool IsInP5v5Use(DataP5v5Fleet fleet) => isOwnDesign && fleet.IsCustomUnitInUse(id);
    public bool IsInOtherP5v5Use(DataP5v5Fleet fleet) => isInP5v5Use && !IsInP5v5Use(fleet);
}
