namespace Lampwarden.Game;

/// <summary>Everything the game knows of the player, as the server holds it.</summary>
public static partial class KzWorldData
{
    public static DataPlayerBase playerBase = new();
    public static DataTopUp topUp = new();
    public static DataMissionPass missionPass = new();
    public static DataGenericUnitList units = new();
    public static DataPartList parts = new();
    public static DataCustomUnitList customUnits = new();
    public static KzEndlessData endless = new();
}

/// <summary>The player himself.</summary>
public class DataPlayerBase
{
    public int level = 1;
    public string nickName = "";
}

/// <summary>The endless mode of this player.</summary>
public class KzEndlessData
{
    /// <summary>The stage that was made for him last.</summary>
    public KzMissionList.Mission mission;
}
