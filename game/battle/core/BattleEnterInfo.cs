namespace Lampwarden.Game;

/// <summary>Which battle the player has chosen.</summary>
public class BattleEnterInfo
{
    public int id, diffcult;
    public KzGameMode mode;
}
