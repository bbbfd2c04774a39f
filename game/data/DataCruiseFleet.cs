namespace Lampwarden.Game;

/// <summary>A fleet that sails on its own, the player's or one that it meets.</summary>
public class DataCruiseFleet
{
    /// <summary>Ships of one's own design by slot, 0 for none.</summary>
    public int[] customUnits = new int[KzConst.battleCruiseUnitArraySlotCount];

    /// <summary>Of a computer's fleet: the key of its name.</summary>
    public string name = "";
    public KzCruiseMode fleetMode;
}
