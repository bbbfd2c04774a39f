using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class VolleyTests : SkillRange
{
    const string tracer = "bullet='T_Tracer'";

    static List<Tracer.Shot> Shots => Tracer.Shots;
    static IEnumerable<float> Times => Shots.Select(shot => shot.Time - Shots[0].Time);

    // Plays from the first shot for some seconds; returns when that came.
    float Watch(float seconds)
    {
        var first = lane.Until(() => Shots.Count > 0);
        lane.Step(seconds);
        return first;
    }

    [Theory]
    [InlineData(nameof(SkillPartMissileArray), "", 4, 3, new[] { -45, -22.5f, 0, 22.5f })]
    [InlineData(nameof(SkillPartMissileArray), "", 5, 3, new float[] { -36, -18, 0, 18, 36 })]
    [InlineData(nameof(SkillPartTorpedoNormalModule), "", 3, 3, new float[] { 0, 120, -120 })]
    [InlineData(nameof(SkillBossGuideMissileCircle), "", 3, 3, new float[] { 0, 120, -120 })]
    [InlineData(nameof(SkillTechMissileShooter), "", 2, 0, new float[] { 10, -10 })]
    [InlineData(nameof(SkillPartMissileLauncher), "firePointCount='3'", 1, 0, new float[] { 0, 0, 0 })]
    [InlineData(nameof(SkillPartMissileLauncher), "firePointCount='3' attackAngleDelta='10' fireDirForward='no' shootDuration='0'", 3, 0,
        new float[] { -70, -60, -50, 10, 0, -10, 50, 60, 70 })]
    public void Shots_leave_at_their_angles(string kind, string info, int count, float heldBack, float[] angles)
    {
        var ship = lane.Friend();
        AddPoints(ship, "CirclePoint", 0);
        Teach(ship, kind, Triggered(), $"{tracer} {info}", $"attackCount='{count}'");
        Assert.Equal(heldBack, Watch(1), 0.05f);
        Near(angles, Shots.Select(shot => shot.Angle));
        Assert.All(Shots, shot => Assert.InRange(shot.Attack.bulletDistance, 800, 1200));
    }

    [Theory]
    [InlineData(nameof(SkillBossGuideMissile), 0, new float[] { 0, 0, 0, 0, 0, 0 }, new float[] { 144, 132, 120, 108, 96, 108 })]
    [InlineData(nameof(SkillBossMissile), 3, new float[] { 0, 0, 1, 2, 3, 3 }, new float[] { 144, 96, 138, 132, 126, 108 })]
    [InlineData(nameof(SkillStone), 3, new float[] { 0, 1, 2, 3 }, new float[] { 144, 138, 132, 126 })]
    public void Rows_of_points_fire_over_the_cast_each_with_its_own_turn_rate(string kind, float duration, float[] times, float[] turnRates)
    {
        var ship = lane.Friend();
        AddPoints(ship, "Port", 1, 2, 3, 4);
        AddPoints(ship, "Keel", 5, 6);
        Teach(ship, kind, Triggered(duration), $"{tracer} firePoint='Port' firePoint2='Keel' angleDiff='true'");
        Watch(4);
        Near(times, Times);
        Near(turnRates, Shots.Select(shot => shot.Attack.bulletRotateSpeed));
    }

    [Theory]
    [InlineData(1, new float[] { -200 })]
    [InlineData(4, new float[] { -200, -67, 66, 199 })]
    public void A_sector_is_rows_that_fly_straight_down(int count, float[] xs)
    {
        var boss = lane.Foe();
        AddPoints(boss, "SectorPoint", 0);
        Teach(boss, nameof(SkillBossMissileSector), Triggered(2), tracer, $"attackCount='{count}' circleCount='2'");
        Watch(0.6f);
        Near(xs, Shots.Select(shot => shot.From.X).Order());
        lane.Step(2);
        Assert.Equal(2 * count, Shots.Count(shot => Math.Abs(shot.Angle) > 179.9f));
    }

    [Fact]
    public void A_strafe_sweeps_to_and_fro()
    {
        var boss = lane.Friend();
        AddPoints(boss, "Strafe", 0);
        Teach(boss, nameof(SkillBossStrafe), "duration='3'", tracer, "attackCount='4'");
        Assert.Equal(1, Watch(5.5f), 0.05f);
        Near([0, 1, 2, 3, 3, 4, 5], Times);
        Near([-45, -15, 15, 45, 45, 15, -15], Shots.Select(shot => shot.Angle));
        Near([80, 27, -26, -79, -79, -26, 27], Shots.Select(shot => shot.From.X));
    }

    [Fact]
    public void Rings_come_in_turn_and_one_more_when_the_shield_breaks()
    {
        var boss = lane.Foe("Alien_Cruiser");
        AddPoints(boss, "CirclePoint", 0);
        Teach(boss, nameof(SkillBossGuideMissileCircleHuman), Triggered(6), tracer, "attackCount='1' circleCount='3' circleTimeInterval='2'");
        Assert.Equal(1, Watch(6), 0.05f);
        boss.shield.curHp = 0;
        lane.Step(2);
        Near([0, 2, 4, 6], Times);
    }

    [Theory]
    [InlineData(nameof(SkillBossGuideMissile), 2)]       // a boss's volley outlives it, but the third shot would be its next life's
    [InlineData(nameof(SkillPartMissileLauncher), 1)]
    public void No_volley_reaches_the_next_life(string kind, int shots)
    {
        var ship = lane.Friend();
        AddPoints(ship, "Port", 1, 2, 3);
        var skill = Teach(ship, kind, Triggered(5), $"{tracer} firePoint='Port' shootDuration='5'", "attackCount='3'");
        Watch(0);
        skill.autoCast = false;
        Reborn(ship);
        lane.Step(5);
        Assert.Equal(shots, Shots.Count);
    }

    [Fact]
    public void Each_life_waits_for_the_whole_delay()
    {
        var ship = lane.Friend();
        AddPoints(ship, "Port", 0);
        Teach(ship, nameof(SkillStone), Triggered(), $"{tracer} firePoint='Port' delay='6'");
        Reborn(ship);
        Assert.Equal(6, Watch(0), 0.05f);
    }

    [Theory]
    [InlineData(1, 5)]
    [InlineData(2, 10)]
    public void The_auto_shooter_gives_each_point_its_own_enemy(int enemies, int shots)
    {
        var boss = lane.Friend();
        AddPoints(boss, "AutoFire", -10, 10);
        for (var i = 0; i < enemies; i++) lane.Foe(y: 300 + 200 * i);
        lane.Foe(x: 800);
        Teach(boss, nameof(SkillBossAutoShooter), info: tracer, attr: "fireRate='2'", target: "castDistance='500'");
        lane.Step(2.2f);
        Assert.Equal(shots, Shots.Count);
    }

    [Theory]
    [InlineData(1200, 0)]
    [InlineData(1800, 2)]
    public void The_sapper_fires_only_on_the_base(float y, int shots)
    {
        var ship = lane.Friend(y: y);
        lane.Foe(y: y + 150);
        AddPoints(ship, "SkillPoint", -10, 10);
        Teach(ship, nameof(SkillSapper), Triggered(), tracer, target: "castDistance='400'");
        lane.Step(1);
        Assert.Equal(shots, Shots.Count(shot => shot.Attack.targetLocked == KzBattle.GetBase(1, 1)));
    }

    [Theory]
    [InlineData(nameof(SkillMakeAOE), "aoeEffect='AOE'", 150, true)]
    [InlineData(nameof(SkillMakeAOE), "aoeEffect='AOE'", 900, false)]
    [InlineData(nameof(SkillFixAOESustained), "bullet='Field'", -150, true)]
    [InlineData(nameof(SkillFixAOESustainedAngle), "bullet='FieldCone'", 150, true)]
    [InlineData(nameof(SkillFixAOESustainedAngle), "bullet='FieldCone'", -150, false)]
    public void Areas_hurt_enemies_inside(string kind, string info, float y, bool isHurt)
    {
        var (ship, foe) = (lane.Friend(), lane.Foe(1000, y: y));
        Teach(ship, kind, Triggered(2), info, "attack='50' aoeRadius='300' attackArc='90'", "castDistance='200'");
        lane.Step(2);
        Assert.Equal((isHurt, isHurt && kind == nameof(SkillMakeAOE)), (foe.curHp < 1000, ship.isDie));
    }

    [Fact]
    public void A_charge_goes_up_with_its_ship_and_a_tearer_slows()
    {
        var (ship, foe) = (lane.Friend(), lane.Foe(1000));
        Teach(ship, nameof(SkillDemolition), attr: "attack='500' aoeRadius='400'");
        Teach(ship, nameof(SkillEngineTearer), Triggered(), "bullet='MissileEngineTearer'", "aoeRadius='100' speedDownPercent='50' effectTime='9'",
            "type='SingleEnemy' finder='STFinder_DistanceInAllEnemyNoTB' castDistance='500'");
        lane.Until(() => foe.engine.moveSpeedBuffAdd == -40, 3);
        ship.Die();
        lane.Until(() => foe.curHp < 900, 1);
    }
}
