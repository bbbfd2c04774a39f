namespace Lampwarden.Game;

public class BattleEnterInfo
{
    public int id, diffcult;
    public KzGameMode mode;
}
