namespace Lampwarden.Game;

/// <summary>The endless mode of this player.</summary>
public class KzEndlessData
{
    /// <summary>The stage that was made for him last.</summary>
    public KzMissionList.Mission mission;
}
