namespace Lampwarden.Game;

/// <summary>Who has come and who has fallen. Mini units are not counted.</summary>
public class KzBattleStatistics
{
    /// <summary>How many bosses the mission's events will bring in all.</summary>
    public int enemy1BossTotalCount;
    public int enemy1BossDead, enemy1BossCreated, enemy1BossAlive;
    public int enemy1Dead, enemy1Created, enemy1Alive;
    public int player0Dead, player0Created, player0Alive;

    /// <summary>The build points of a side's living units, without its bosses.</summary>
    public int player0NoBossPoint, enemy1NoBossPoint;

    internal void CountIn(int side, int buildPoint)
    {
        if (side == 0) player0Created++;
        else enemy1Created++;
        CountLiving(side, 1, buildPoint);
    }

    internal void CountOut(int side, int buildPoint)
    {
        if (side == 0) player0Dead++;
        else enemy1Dead++;
        CountLiving(side, -1, buildPoint);
    }

    void CountLiving(int side, int change, int buildPoint)
    {
        var points = change * Math.Max(buildPoint, 0);
        if (side == 0) (player0Alive, player0NoBossPoint) = (player0Alive + change, player0NoBossPoint + points);
        else (enemy1Alive, enemy1NoBossPoint) = (enemy1Alive + change, enemy1NoBossPoint + points);
    }
}
