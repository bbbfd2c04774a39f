using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Tests.Game.FiringRange;

namespace Lampwarden.Tests.Game;

public sealed class WeaponTests : IDisposable
{
    const string Cast = """duration="1" cooldown="2" """;

    readonly FiringRange range = new();

    public void Dispose() => range.Dispose();

    public static TheoryData<string> Kinds =>
        [.. Registry<Weapon>.Names.Where(name => !Registry<Weapon>.Find(name).IsAssignableTo(typeof(WeaponNone)))];

    [Theory, MemberData(nameof(Kinds))]
    public void Every_kind_hurts_its_target_in_two_lives_and_makes_no_garbage(string kind)
    {
        var bullet = new[] { "Impulse", "Flash", "Flame", "Lance", "Ray" }.FirstOrDefault(kind.StartsWith) switch
        {
            null => "Shell_S", "Flame" => "Flamer", "Ray" => "RayPierce", var same => same,
        };
        var gunner = range.Gunboat(kind, 3, numbers: Cast + """fireRate="2" attackCount="2" """, bullet: bullet);
        var first = DamageIn(4.5f, gunner);

        // It dies in the middle of a salvo or a cast.
        range.OpenFire(gunner, range.Target(0, 250));
        range.Step(1.9f);
        range.CeaseFire();
        range.Lane.Bury(gunner);
        foreach (var other in UnitManager.GetUnits(1).ToArray()) other.ForceFree();
        Assert.Same(gunner, range.Make(0, gunner.unitName, 0, 0));
        var target = range.Target(0, 250);
        range.Step(1);
        Assert.Equal(0, Lost(target));
        target.ForceFree();
        Assert.InRange(DamageIn(4.5f, gunner), first * 0.7, first * 1.3);

        range.OpenFire(gunner, range.Target(0, 250));
        Assert.Equal(0, Enumerable.Range(0, 5).Min(_ => Meter.Garbage(() => range.Step(3.5f))));    // the first rounds fill the pools
    }

    int DamageIn(float seconds, Unit gunner)
    {
        var target = range.Target(0, 250);
        range.OpenFire(gunner, target);
        range.Step(seconds);
        range.CeaseFire();
        var lost = Lost(target);
        target.ForceFree();
        Assert.True(lost > 0, "It has done no damage.");
        return lost;
    }

    [Theory]
    [InlineData(4, 0.1f, 48)]
    [InlineData(4, 0.3f, 40)]    // one a frame at most
    [InlineData(0, 0.1f, 0)]
    public void The_rate_of_fire_holds_over_12_seconds(float rate, float frameTime, int shots)
    {
        range.OpenFire(range.Gunboat(nameof(NormalShooterAA), numbers: $"""fireRate="{rate}" """), null);
        range.Step(12, frameTime);
        Assert.InRange(ProbeShot.Launches.Count, shots, shots + Math.Min(shots, 1));
    }

    [Theory]
    [InlineData(FireControl.Once, 2)]
    [InlineData(FireControl.OnceRightNow, 1)]
    [InlineData(FireControl.Hold, 4)]
    public void An_order_given_while_it_reloads(FireControl order, int shots)
    {
        var gunner = range.Gunboat(nameof(NormalShooterAA));
        gunner.Fire(FireControl.Once);
        range.Step(0.2f);
        gunner.Fire(order);
        range.Step(3);
        Assert.Equal(shots, ProbeShot.Launches.Count);
    }

    [Theory]
    [InlineData(nameof(NormalShooter), 4, "", "0 1 2 3 2 1 0 1")]
    [InlineData(nameof(NormalShooter), 2, "", "0 1 0 1")]
    [InlineData(nameof(NormalShooterAA), 3, """firePointPingPong="false" """, "0 0 0")]
    [InlineData(nameof(NormalShooterDouble), 3, "", "0 2 1 1 2 0 1 1 0 2")]
    [InlineData(nameof(NormalShooterTogether), 3, "", "0 1 2 0 1 2")]
    [InlineData(nameof(MultiShooterSequence), 3, "", "0 1 2 2 1 0 0 1 2")]
    public void Fire_points_take_turns(string kind, int points, string words, string order)
    {
        var shots = range.Shots(range.Gunboat(kind, points, words), order.Split().Length);
        Assert.Equal(order, string.Join(' ', shots.Select(shot => shot.Point)));
    }

    [Theory]
    [InlineData(false, "0 1 0 1")]
    [InlineData(true, "-1 0 -1 0")]
    public void A_broadside_fires_one_side_and_the_keel(bool left, string points)
    {
        var gunner = range.Gunboat(nameof(NormalShooterTwoFace), 3, firstX: -10);
        gunner.Get<NormalShooterTwoFace>().leftOrRightFace = left;
        Assert.Equal(points, string.Join(' ', range.Shots(gunner, 4).Select(shot => shot.Point)));
    }

    [Theory]
    [InlineData(nameof(NormalShooterSalvoUniform), 4, 1, 0.3f, "0 10 20 30")]
    [InlineData(nameof(NormalShooterSalvoUniform), 4, 1, 0, "0 1 2 3")]
    [InlineData(nameof(MultiShooterTogether), 2, 3, 0.2f, "0 0 10 10 20 20")]
    [InlineData(nameof(MultiShooterTogether), 2, 3, 0, "0 0 0 0 0 0")]
    [InlineData(nameof(MultiShooterTogetherMachineGun), 1, 3, 0.2f, "0 10 20")]
    public void Salvos_keep_their_time(string kind, int points, int burst, float duration, string hundredths)
    {
        var gunner = range.Gunboat(kind, points, $"""shootDuration="{duration}" """, $"""fireRate="1" attackCount="{burst}" """);
        var shots = range.Shots(gunner, points * burst);
        Assert.Equal(hundredths, string.Join(' ', shots.Select(shot => Maths.Round((shot.Time - shots[0].Time) * 100))));
    }

    [Fact]
    public void A_salvo_in_disorder_uses_every_fire_point_once_in_changing_order()
    {
        var salvos = range.Shots(range.Gunboat(nameof(NormalShooterSalvoDisorder), 4), 24).Select(shot => shot.Point).Chunk(4).ToList();
        Assert.All(salvos, salvo => Assert.Equal([0, 1, 2, 3], salvo.Order()));
        Assert.True(salvos.DistinctBy(string.Concat).Count() > 2);
    }

    [Fact]
    public void A_fan_of_four_has_one_more_on_the_left()
    {
        var gunner = range.Gunboat(nameof(MultiShooterTogether), 1, """shootPointAngleSpace="5" """, """fireRate="1" attackCount="4" """);
        Assert.Equal([(-2, -10), (-1, -5), (0, 0), (1, 5)], range.Shots(gunner, 4).Select(shot => (shot.Point, Maths.Round(shot.Right))));
    }

    [Fact]
    public void A_machine_gun_sprays_wider_and_wider()
    {
        (int, int)[] bounds = [(0, 0), (-2, 0), (0, 4), (-6, 0), (0, 8), (-5, 0), (5, 10), (-5, 0), (0, 5), (-10, -5)];
        var shots = range.Shots(range.Gunboat(nameof(MultiShooterTogetherMachineGun), numbers: """fireRate="2" attackCount="10" """), 100);
        foreach (var (i, shot) in shots.Index()) Assert.InRange(shot.Right, bounds[i % 10].Item1 - 0.01f, bounds[i % 10].Item2 + 0.01f);
    }

    [Fact]
    public void Strafing_sweeps_across_the_target() => Assert.Equal([0, 3, 6, 3, 0, -3, -6, -9, -6],
        range.Shots(range.Gunboat(nameof(NormalShooterAAStrafe)), 9, range.Target()).Select(shot => Maths.Round(shot.Right)));

    [Fact]
    public void Recoil_scatters_all_but_the_first_shot_after_a_rest()
    {
        var gunner = range.Gunboat(nameof(NormalShooterAARecoil), numbers: """fireRate="2" """);
        range.Step(1.1f);
        var angles = range.Shots(gunner, 20, range.Target()).Select(shot => Maths.Round(shot.Right)).ToList();
        Assert.Equal(0, angles[0]);
        Assert.All(angles, angle => Assert.InRange(angle, -5, 4));
        Assert.True(angles.Distinct().Count() > 4);
    }

    [Theory]
    [InlineData(nameof(NormalShooter), 45, -1)]
    [InlineData(nameof(NormalShooterNA), 170, 0)]
    [InlineData(nameof(NormalShooterAA), 45, 3)]    // its turret turns 15 degrees a second
    [InlineData(nameof(NormalShooterAA), 100, -1)]
    public void When_a_weapon_is_on_a_target_that_the_hull_does_not_face(string kind, float bearing, int second)
    {
        var place = Maths.Direction(bearing) * 400;
        range.OpenFire(range.Gunboat(kind, numbers: """fireRate="10" """), range.Target(place.X, place.Y));
        range.Step(8);
        Assert.Equal(second, ProbeShot.Launches.Count == 0 ? -1 : Maths.Round(ProbeShot.Launches[0].Time));
    }

    [Fact]
    public void A_cast_that_is_broken_off_costs_the_whole_cooldown()
    {
        var (gunner, target) = (range.Gunboat(nameof(LanceShooter), numbers: Cast, bullet: "Lance"), range.Target());
        range.OpenFire(gunner, target);
        range.Step(0.1f);
        range.CeaseFire();
        range.Step(0.01f);
        range.OpenFire(gunner, target);
        range.Step(2.2f);
        Assert.Equal(0, Lost(target));
        range.Step(0.2f);
        Assert.Equal(100, Lost(target));
    }

    [Fact]
    public void A_weapon_in_a_slot_turns_to_an_enemy_and_fires_without_orders()
    {
        var ship = range.Lane.Flagship(0, ai: nameof(KzUnitAI), command: KzUnitAI.Stop);
        var (near, beyond) = (range.Target(150, 420), range.Target(0, 2500));
        range.Step(8);
        Assert.True(Lost(near) > 0);
        Assert.Equal(0, Lost(beyond));
        Assert.Equal(Vector2.UnitY, ship.up);
    }

    [Fact]
    public void A_weapon_prefers_enemies_ahead_and_keeps_its_own_target_against_orders()
    {
        var gunner = range.Gunboat(nameof(NormalShooter));
        var (ahead, behind) = (range.Target(0, 500), range.Target(50, -200));
        var (finder, weapon) = (new TargetFinder_Weapon2Enemy(), gunner.Get<Weapon>());
        Assert.Null(finder.Set(gunner, gunner.Object, weapon, 0, 180, behind));
        Assert.Same(ahead, finder.Find(gunner, gunner.Object, weapon, 0, 360));
        range.Step(0.3f);
        Assert.Same(ahead, finder.Set(gunner, gunner.Object, weapon, 0, 360, behind));
        ahead.ResetPosition(new Vector2(0, 700), 0);
        range.Step(0.3f);
        Assert.Same(behind, finder.Find(gunner, gunner.Object, weapon, 0, 360));
    }

    [Fact]
    public void Aim_is_judged_after_an_object_has_turned_but_before_a_heading_has()
    {
        var gun = new SceneObject();
        range.Step(0.01f);
        var heading = 0f;
        Assert.False(AttackUtils.RotateToTarget(new Vector2(-100, 0), 0, 1, 99999, Vector2.Zero, ref heading));
        Assert.True(AttackUtils.RotateToTarget(new Vector2(-100, 0), 0, 1, gun, 99999));
        Assert.Equal((90, 90), (Maths.Round(heading), Maths.Round(gun.Angle)));

        // The line of fire runs on behind the gun; an angle does not.
        Assert.True(AttackUtils.IsAimInTarget(new Vector2(100, 5), 10, 0, gun));
        Assert.False(AttackUtils.IsAimInTarget(new Vector2(100, 5), 0, 10, gun));
    }

    [Fact]
    public void A_weapon_with_a_cooldown_fires_at_once_and_then_waits_it_out()
    {
        var shots = range.Shots(range.Gunboat(nameof(TestMortar), numbers: """cooldown="2" """), 3);
        Assert.Equal([0, 2, 4], shots.Select(shot => MathF.Round(shot.Time - shots[0].Time, 1)));
    }

    [Theory]
    [InlineData(nameof(NormalShooter), "Shell_M", KzAudio.FireNormal)]
    [InlineData(nameof(NormalShooter), "Missile", KzAudio.FireMissile)]
    [InlineData(nameof(ImpulseShooter), "Impulse_P", KzAudio.FireNeedle)]
    [InlineData(nameof(LanceShooter), "Lance", KzAudio.FireLance)]
    [InlineData(nameof(FlameShooter), "Flamer", KzAudio.FireFlame)]
    public void A_weapon_sounds_like_what_it_fires(string kind, string bullet, KzAudio sound)
    {
        KzOption.Load();
        SystemOptionHelper.Init();
        KzAudioPlayer.Init();
        var player = KzAudioPlayer.instance.Object;
        try
        {
            KzAudioPlayer.battleAudioEnable = true;
            range.OpenFire(range.Gunboat(kind, numbers: Cast + """fireRate="10" """, bullet: bullet), range.Target());
            range.Step(0.15f);
            var heard = player.AllBelow<KzAudioHelper>(inactiveToo: true).Select(helper => helper.source.Clip.Name.Split('/')[^1].Split('_')[0]);
            Assert.Equal([sound.ToString()], heard.Where(name => name.StartsWith("Fire")).Distinct());
        }
        finally
        {
            KzAudioPlayer.battleAudioEnable = false;
            player.Destroy();
        }
    }
}

/// <summary>No shipped weapon has this fire cycle.</summary>
sealed class TestMortar : WeaponCooldown
{
    public override int attackCount => 1;

    protected override bool FireImp()
    {
        Launch(0);
        _fireCDTimer = cooldownBuffed;
        return true;
    }
}
