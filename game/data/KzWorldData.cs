namespace Lampwarden.Game;

/// <summary>Everything the game knows of the player, as the server holds it.</summary>
public static partial class KzWorldData
{
    public static DataPlayerBase playerBase = new();
    public static DataPartList parts = new();
    public static DataCustomUnitList customUnits = new();
}

/// <summary>The player himself.</summary>
public class DataPlayerBase
{
    public int level = 1;
}
