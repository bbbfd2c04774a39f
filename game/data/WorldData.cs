namespace Lampwarden.Game;

/// <summary>The short way to the player's records, for game code and scripts.</summary>
public static partial class WorldData
{
    public static DataPlayerBase playerBase => KzWorldData.playerBase;
    public static DataAccount account => KzWorldData.account;
    public static DataTopUp topUp => KzWorldData.topUp;
    public static DataUserState userState => KzWorldData.userState;
    public static DataPartList parts => KzWorldData.parts;
    public static DataCustomUnitList customUnits => KzWorldData.customUnits;
}
