namespace Lampwarden.Game;

/// <summary>The short way to the player's records.</summary>
public static class WorldData
{
    public static DataPlayerBase playerBase => KzWorldData.playerBase;
    public static DataTopUp topUp => KzWorldData.topUp;
    public static DataGenericUnitList units => KzWorldData.units;
    public static DataPartList parts => KzWorldData.parts;
    public static DataCustomUnitList customUnits => KzWorldData.customUnits;
}
