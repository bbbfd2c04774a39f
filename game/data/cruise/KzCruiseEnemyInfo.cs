namespace Lampwarden.Game;

/// <summary>The enemy of one cruise battle.</summary>
public class KzCruiseEnemyInfo
{
    public KzCruiseMode mode;
    public PlayerData player;
    public int fleetId;
    public string nameKey = "";
    public int MFLevel;

    /// <summary>Of another player.</summary>
    public string userId = "";
}
