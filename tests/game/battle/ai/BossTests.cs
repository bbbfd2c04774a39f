using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Game;

public class BossTests
{
    const int Hunters = 8, Everlasting = 10_000_000;
    const float Patience = 300;

    // It unfolds where it meets the first enemy, and leaves the way forward to others.
    const string holdsItsLane = "Fortress";

    // Nothing hurts the enemy's turrets while one of its bosses lives. So a battle can only be won when every kind of ship gets the
    // better of every boss, even of one that has long come to rest.
    [Fact]
    public void Every_kind_of_ship_can_beat_every_boss()
    {
        Tables.Load();
        string[] ships = [.. Duels.Roster.Except([holdsItsLane]).Select(name => "Human_" + name), .. ExpectedPlayer.commanders];
        var bosses = KzUnitConfigDefine.Names.Where(KzUtils.IsBoss);
        Assert.Empty(from boss in bosses from three in ships.Chunk(3) from ship in Helpless(three, boss) select $"{ship} against {boss}");
    }

    // Three kinds of ships, one in each lane, each against a boss of its own that waits there.
    static string[] Helpless(string[] ships, string name)
    {
        GameLoop.Rewind(1);
        using var field = new TestLane(turret: "Human_TurretMissile");
        field.Bases[1].LockTurretShield(true);
        Unit[] bosses = [.. ships.Select((_, lane) => field.Launch(1, name, LaneX(lane), KzConst.battleKzStartPosY))];
        field.Step(45);
        foreach (var (lane, ship) in ships.Index())
        {
            for (var i = 0; i < Hunters; i++)
            {
                var hunter = field.Launch(0, ship, LaneX(lane) + 70 * (i - Hunters / 2), -1700);
                hunter.hp = hunter.curHp = Everlasting;
            }
        }
        while (bosses.Any(IsUnbeaten) && KzBattle.gameTimer < Patience) field.Step(1);
        return [.. ships.Where((_, lane) => IsUnbeaten(bosses[lane]))];
    }

    static bool IsUnbeaten(Unit boss) => boss.isAlive && boss.curHp > 0.7f * boss.hp;
    static float LaneX(int lane) => KzConst.battleKzmoveChannelPosX[lane];
}
