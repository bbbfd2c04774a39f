namespace Lampwarden.Game;

/// <summary>The short way to the player's records.</summary>
public static class WorldData
{
    public static DataPlayerBase playerBase => KzWorldData.playerBase;
    public static DataPartList parts => KzWorldData.parts;
    public static DataCustomUnitList customUnits => KzWorldData.customUnits;
}
