namespace Lampwarden.Game;

public static partial class KzWorldData
{
    public static DataTopUp topUp = new();
    public static DataMissionPass missionPass = new();
    public static KzEndlessData endless = new();
}

/// <summary>The endless mode of this player.</summary>
public class KzEndlessData
{
    /// <summary>The stage that was made for him last.</summary>
    public KzMissionList.Mission mission;
}
