using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum GameState
{
    BattleKz, BattleCurise, BattleMovie, Lobby, Loading, UnitEditor, WorldMap, MainMenu, Lab, Sector, BattleSimpleMission, BattleP5v5,
}

/// <summary>What every scene shares.</summary>
public static partial class Common
{
    public static GameState gameState { get; private set; }

    /// <summary>By part quality; the part quality table fills them.</summary>
    public static List<Color> qualityColors;
    public static Color normalCharColor = new(0, 1, 0);
    public static Color diableCharColor = new(0.6862745f, 0.6862745f, 0.6862745f);
    public static Dictionary<int, InfoFaction> factions;
}
