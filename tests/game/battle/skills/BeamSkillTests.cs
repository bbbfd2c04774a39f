/*
 * Checks the skills that burn or flash at enemies without a traced bullet: which enemy a lance
 * takes, how many may share it, where missing fire points are put, and how flashes and rays spread
 * their hits. Each test puts a ship and its foes on the lane, adds named fire points, and only
 * then teaches the skill. Results are read from the AppointLance objects below the ship or from
 * the hit points the foes have lost.
 */
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class BeamSkillTests : SkillRange
{
    const string reach = "castDistance='600'";

    /// <summary>
    /// Inactive lances are included, so a lance can be found even before it has a target.
    /// </summary>
    static List<AppointLance> Lances(Unit unit) => unit.Object.AllBelow<AppointLance>(inactiveToo: true);

    /// <summary>
    /// Two points with two lances each make four lances for a single enemy in reach. Level 0 lets
    /// all four burn it, level 1 two of them and level 2 just one.
    /// </summary>
    [Theory]
    [InlineData(nameof(SkillBossLance), 0, 4)]
    [InlineData(nameof(SkillBossLance), 1, 2)]
    [InlineData(nameof(SkillBossLance), 2, 1)]
    [InlineData(nameof(SkillAutoLance), 0, 4)]
    [InlineData(nameof(SkillAutoLance), 1, 2)]
    [InlineData(nameof(SkillAutoLance), 2, 1)]
    public void Two_points_of_two_lances_share_one_enemy(string kind, int sharing, int burning)
    {
        var (ship, foe) = (lane.Friend(), lane.Foe(100000));
        SimpleUnit[] spared = [lane.Foe(1000, x: 420), lane.Foe(1000, y: 700)];    // in the next lane, and too far
        AddPoints(ship, "LancePoint", -20, 20);
        Teach(ship, kind, Triggered(9), $"avoidAttackSameUnitLevel='{sharing}'",
            "attack='10' attackCount='2' lanceCount='2' firePointCount='2'", reach);
        lane.Step(2);
        Assert.Equal(burning, Lances(ship).Count(lance => lance.inAttack && lance.target == foe));
        Assert.All(spared, other => Assert.Equal(1000, other.curHp));
    }

    /// <summary>
    /// Points that exist are used first: one point at 7 with three lances wanted keeps the 7 and
    /// gains 100 and 200. A boss that lacks only one point gets none, so 0 of 1 leaves it without a
    /// lance, and of three points for two lances one stays unused.
    /// </summary>
    [Theory]
    [InlineData(0, 1, new float[0])]
    [InlineData(0, 2, new float[] { 50, 150 })]
    [InlineData(1, 3, new float[] { 7, 100, 200 })]
    [InlineData(3, 2, new float[] { 7, 7 })]
    public void A_boss_that_lacks_two_points_gets_them(int has, int wanted, float[] xs)
    {
        var boss = lane.Friend();
        AddPoints(boss, "LancePoint", [.. Enumerable.Repeat(7f, has)]);
        Teach(boss, nameof(SkillBossLance), attr: $"attackCount='1' lanceCount='{wanted}'");
        Near(xs, Lances(boss).Select(lance => boss.Object.ToLocal(lance.Object.Position2).X).Order());
    }

    [Fact]
    public void A_lance_rests_after_its_target_and_takes_the_next()
    {
        var (ship, first, second) = (lane.Friend(), lane.Foe(1000, x: 100), lane.Foe(1000, x: -100, y: 400));
        Teach(ship, nameof(SkillAutoLance), Triggered(20), "fireCooldown='1'", "attack='1'", reach);
        var lance = Lances(ship).Single();
        lane.Until(() => lance.target == first);
        first.curHp = 0;
        // Until returns the time that passed, so this measures the rest between two targets
        // against the fireCooldown of 1 second.
        Assert.Equal(1, lane.Until(() => lance.target == second), 0.12f);
    }

    [Fact]
    public void Flashes_go_round_the_living_and_then_begin_again()
    {
        var boss = lane.Friend();
        SimpleUnit[] foes = [lane.Foe(1000, x: -150, y: 200), lane.Foe(1000, y: 300), lane.Foe(1000, x: 200, y: 400)];
        AddPoints(boss, "Eye", 0, 0, 0);
        Teach(boss, nameof(SkillBossFlash), "duration='4' cooldown='6'", "skillPointName='Eye' damageType='Real' bulletDistance='900'",
            "attack='10'", reach);
        lane.Step(5.9f);
        // Each hit takes 10, so the hit points tell who was struck and how often: at 5.9 seconds
        // the first foe once, at 7.4 the first twice and the second once. After the other two die,
        // the next hit has to find the only foe still alive.
        Assert.Equal([990, 1000, 1000], foes.Select(foe => foe.curHp));
        lane.Step(1.5f);
        Assert.Equal([980, 990, 1000], foes.Select(foe => foe.curHp));
        (foes[0].curHp, foes[2].curHp) = (0, 0);
        lane.Step(1);
        Assert.Equal(980, foes[1].curHp);
    }

    [Theory]
    [InlineData(nameof(SkillBossRayLaser), 3, 3)]    // through all, once in each third
    [InlineData(nameof(SkillBossRayLance), 6, 0)]    // the first only
    public void Rays_go_straight_ahead(string kind, int hitsOnFirst, int hitsOnSecond)
    {
        var boss = lane.Friend();
        var first = lane.Foe(100);
        var second = lane.Foe(100, y: 500);
        var beside = lane.Foe(100, x: 280);
        AddPoints(boss, "LancePoint", 0);
        // With an attack of 1 and real damage, lost hit points equal the number of hits. The
        // cooldown of 50 keeps a second cast out of the 10.4 seconds measured.
        Teach(boss, kind, "duration='9' cooldown='50'", "skillPointName='LancePoint' damageType='Real' dsc='1.6'", "attack='1'", reach);
        lane.Step(10.4f);
        Assert.Equal((hitsOnFirst, hitsOnSecond, 0), (100 - first.curHp, 100 - second.curHp, 100 - beside.curHp));
    }
}
