using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using static Lampwarden.Tests.Game.FiringRange;

namespace Lampwarden.Tests.Game;

public sealed class ProjectileTests : IDisposable
{
    readonly FiringRange range = new();
    readonly SimpleUnit gunner;

    public ProjectileTests() => gunner = range.Friend();
    public void Dispose() => range.Dispose();

    public static TheoryData<string> Shipped => [.. Resources.NamesIn("Data/Info/Bullet", ".xml")];

    static AttackInfo Shot(MissileType guidance = MissileType.Normal, Unit target = null, float reach = 1000) => new()
    {
        attack = 100, bulletSpeed = 500, bulletRotateSpeed = 180, bulletDistance = reach, missileType = guidance, targetLocked = target,
        aoeRadius = 200, aoeEffect = "AOE", hitEffect = "Hit",
    };

    Bullet Fire(string name, AttackInfo packet = null) =>
        (Bullet)BulletManager.CreateBullet(name, Vector2.UnitY, gunner.position, gunner, packet ?? Shot());

    T Mount<T>(string name) where T : Projectile
    {
        var made = BulletManager.CreateUnmanaged<T>(name, gunner, gunner.Object);
        made.OnInit(gunner.position, Vector2.UnitY, gunner, 0, Shot());
        return made;
    }

    static int InPool => BulletManager.manager.Object.ChildCount;
    static int InFlight => BulletManager.manager.Object.Children.Count(child => child.IsOn);

    // ---- the pool ----

    [Theory, MemberData(nameof(Shipped))]
    public void Every_projectile_does_in_its_second_life_what_it_did_in_its_first(string name)
    {
        var target = range.Target(0, 300);
        var trial = new ProjectileTrial(name, gunner, target);
        var first = Life();
        var made = InPool;
        Assert.Equal(first, Life());
        Assert.Equal((made, 0), (InPool, InFlight));

        var harmless = name.Contains("Link") || name is "MissileViewOnly" or "MissileEngineTearer";
        Assert.Equal(harmless, first == 0);

        int Life()
        {
            Dice.Seed(5);
            target.curHp = target.hp;
            trial.Fire();
            range.Step(12);
            return Lost(target);
        }
    }

    [Fact]
    public void The_pool_hands_out_each_spent_projectile_once_and_only_to_its_faction()
    {
        var first = Fire("Shell_S");
        first.Free();
        first.Free();
        Assert.NotSame(first, BulletManager.CreateBullet("Shell_S", Vector2.UnitY, default, range.Target(), Shot()));
        Assert.Same(first, Fire("Shell_S"));
        Assert.NotSame(first, Fire("Shell_S"));
    }

    [Fact]
    public void The_end_of_a_battle_stops_what_flies_and_drops_what_was_not_needed_for_long()
    {
        var (old, recent, flying) = (Fire("Shell_S"), Fire("Shell_S"), Fire("Missile"));
        old.Free();
        recent.Free();
        (old.freeTime, recent.freeTime) = (Clock.RealNow - 901, Clock.RealNow - 899);
        BulletManager.Clear();
        Assert.Equal((true, false, true), (old == null, recent == null, flying.isFree));
        Assert.Same(recent, Fire("Shell_S"));
    }

    [Theory]
    [InlineData("Shield", "there is no controller")]
    [InlineData("BulletBaseLua", "there is no controller")]
    [InlineData("Lua_", "there is no controller")]
    [InlineData("Lua_Missing", "Create lua bullet controller fail: Lua_Missing")]
    public void A_projectile_that_cannot_be_steered_leaves_nothing_behind(string controller, string error)
    {
        StartScripts();
        range.Define("T_Odd", "Shell_S", controller);
        Assert.Null(Fire("T_Odd"));
        Assert.Equal(0, InPool);
        Assert.Contains(error, range.Log.Lines[^1]);
        range.Log.Lines.Clear();
    }

    // ---- shells and missiles ----

    [Theory]
    [InlineData("Shell_S", 100, 0)]
    [InlineData("Sting", 100, 100)]
    public void A_shell_strikes_enemies_only_and_each_once(string name, int firstLoss, int secondLoss)
    {
        var (friend, first, second) = (range.Friend(0, 150), range.Target(0, 400, shield: 1000), range.Target(0, 700));
        Fire(name);
        range.Step(3, frameTime: 0.3f);
        Assert.Equal((0, firstLoss, 0, secondLoss), (Lost(friend), 1000 - first.shield.curHp, Lost(first), Lost(second)));
    }

    [Theory]
    [InlineData(MissileType.Normal, 300, 500, false)]
    [InlineData(MissileType.Guide, 300, 500, true)]
    [InlineData(MissileType.Guide, 400, -300, false)]
    [InlineData(MissileType.Trace, 400, -300, true)]
    public void Guidance(MissileType guidance, float x, float y, bool hits)
    {
        var target = range.Target(x, y);
        Fire("Missile", Shot(guidance, target, reach: 2000));
        range.Step(5);
        Assert.Equal(hits ? 100 : 0, Lost(target));
    }

    [Fact]
    public void A_self_guiding_missile_takes_the_nearest_enemy_of_its_lane_when_its_target_dies()
    {
        var (first, far, near) = (range.Lane.Foe(10, y: 900), range.Lane.Foe(10, x: 600, y: 1500), range.Lane.Foe(10, x: -500, y: 900));
        var packet = Shot(MissileType.GuideAuto, first);
        var missile = (Missile)BulletManager.CreateBullet("Missile", Vector2.UnitY, default, range.Lane.Friend(), packet);
        first.curHp = 0;
        range.Step(0.05f);
        Assert.Same(near, missile.destTarget);
    }

    [Fact]
    public void A_cruise_missile_wanders_then_pounces_and_forgets_its_target_in_the_pool()
    {
        var missile = (MissileCruise)Fire("MissileCruise", Shot(MissileType.Trace, range.Target(0, 9000), reach: 5000));
        range.Step(1.5f);
        Assert.Equal((false, true), (missile.attackState, Math.Abs(missile.Object.Position.X) > 1));
        range.Step(0.52f);
        var left = missile.leftDistance;
        range.Step(0.1f);
        Assert.Equal(150, left - missile.leftDistance, 0.1f);

        missile.Free();
        Assert.Same(missile, Fire("MissileCruise"));
        Assert.Null(missile.destTarget);
    }

    [Theory]
    [InlineData("MissileCruise")]
    [InlineData("MissileDelayAOE")]
    public void A_missile_that_waits_has_a_light_which_changes_when_it_attacks(string name)
    {
        var missile = Fire(name, Shot(MissileType.Trace, range.Target(0, 9000), reach: 5000));
        var light = missile.Object.GetBelow<SpriteDrone>().Get<SpriteRenderer>();
        var alarm = Common.factions[gunner.faction].focusColor;
        range.Step(0.4f);
        Assert.NotEqual(alarm, light.Color.WithAlpha(1));
        range.Step(1.7f);
        Assert.Equal(alarm, light.Color.WithAlpha(1));
    }

    [Fact]
    public void A_missile_sent_to_a_place_flies_over_ships_and_bursts_there()
    {
        var (onTheWay, there) = (range.Target(0, 300), range.Target(150, 900));
        var packet = Shot();
        packet.positionDest = new Vector2(0, 900);
        Fire("PositionAOEMissile", packet);
        range.Step(3);
        Assert.Equal((0, 100), (Lost(onTheWay), Lost(there)));
    }

    [Fact]
    public void A_missile_breaks_into_a_ring_of_weaker_pieces()
    {
        var missile = (MissileSecondary)Fire("MissileShort", Shot(reach: 100));
        (missile.flyerTypeName, missile.attackCount, missile.attackDistance2) = ("T_Probe", 6, 900);
        var target = range.Target(0, 600);
        range.Step(2);
        Assert.Equal([0, 60, 120, 180, 240, 300], ProbeShot.Launches.Select(piece => (360 - Maths.Round(piece.Right)) % 360));
        Assert.Equal(50, Lost(target));
    }

    [Fact]
    public void An_ion_ball_pulses_harder_before_it_bursts_wider()
    {
        var (inside, rim) = (range.Target(0, 300), range.Target(330, 300));
        var packet = Shot(target: inside);
        var pulses = new List<int>();
        Fire("Ion", packet);
        for (var frame = 0; frame < 500; frame++)
        {
            range.Step(0.01f);
            if (Lost(inside) > 0) pulses.Add(Lost(inside));
            inside.curHp = inside.hp;
        }
        Assert.Equal([150, 200, 200], pulses.SkipWhile(pulse => pulse == 100).Take(2).Append(pulses[^1]));
        Assert.Equal((200, 100), (Lost(rim), packet.attack));
    }

    [Theory]
    [InlineData("Ion")]
    [InlineData("MissileShort")]
    [InlineData("AOE_Demolition")]
    public void What_bursts_leaves_no_garbage(string name)
    {
        var packet = Shot(reach: 100);
        range.Friend(50, 0);
        Assert.Equal(0, Enumerable.Range(0, 4).Min(_ => Meter.Garbage(Burst)));    // the first ones fill the pools

        void Burst()
        {
            if (BulletManager.CreateBullet(name, Vector2.UnitY, gunner.position, gunner, packet) is MissileSecondary shell)
                (shell.flyerTypeName, shell.attackCount, shell.attackDistance2) = ("Shell_S", 6, 300);
            range.Step(6);
        }
    }

    // ---- areas ----

    [Theory]
    [InlineData("AOE")]
    [InlineData("AOE_Big")]
    [InlineData("AOE_Shockwave")]
    public void A_blast_hits_shields_before_hulls_and_spares_the_sheltered(string name)
    {
        var (guard, sheltered) = (range.Target(0, 300, shield: 1000), range.Target(60, 300));
        var (bare, outside) = (range.Target(-220, 300), range.Target(-260, 420));
        var blast = BulletManager.CreateAOE(name, guard.position, Shot(), gunner, gunner.faction, 0);
        range.Step(0.1f);
        Assert.Equal(0, Lost(bare));
        range.Step(1);
        Assert.Equal((900, 0, 0, 100, 0), (guard.shield.curHp, Lost(guard), Lost(sheltered), Lost(bare), Lost(outside)));
        Assert.True(blast.isFree);
    }

    [Fact]
    public void Demolition_charges_go_off_in_a_chain()
    {
        SimpleUnit[] charges = [range.Friend(200, 0), range.Friend(420, 0), range.Friend(900, 0)];
        foreach (var charge in charges)
        {
            var holder = charge.Object.Add<AOEHolder>();
            (holder.aoeName, holder.attackInfo.aoeRadius) = ("AOE_Demolition", 200);
        }
        BulletManager.CreateAOE("AOE_Demolition", gunner.position, Shot(), gunner, gunner.faction, 0);
        range.Step(1);
        Assert.Equal([false, false, true, true], charges.Append(gunner).Select(unit => unit.isAlive));
    }

    [Fact]
    public void A_cone_that_is_renewed_keeps_its_beat_and_its_arc()
    {
        var (ahead, beside) = (range.Target(0, 200), range.Target(200, 0));
        var cone = Mount<FixAOESustainedAngle>("FieldCone");
        cone.Attack(Shot(), 0.8f, 60);
        range.Step(0.7f);
        cone.Attack(Shot(), 0.9f, 360);
        range.Step(3);
        Assert.Equal((300, 0), (Lost(ahead), Lost(beside)));
    }

    [Fact]
    public void A_flame_eats_shields_five_times_as_fast_as_hulls_and_goes_out_on_nothing()
    {
        var flamer = Mount<RangeFlamer>("Flamer");
        flamer.Attack(Shot(), 5, 60);
        range.Step(0.7f);
        Assert.False(flamer.IsAttacking());

        var (shielded, bare, behind) = (range.Target(-130, 300, shield: Hull), range.Target(100, 250), range.Target(0, -200));
        flamer.Attack(Shot(), 0.95f, 60);
        range.Step(2);
        Assert.Equal((1000, 200, 0), (Hull - shielded.shield.curHp, Lost(bare), Lost(behind)));
    }

    // ---- beams ----

    [Fact]
    public void A_lance_ticks_in_the_middle_of_its_intervals_and_stops_at_any_shield()
    {
        var target = range.Target(0, 600);
        var lance = Mount<AppointLance>("Lance");
        Assert.True(lance.Attack(target, Shot(), 2));
        range.Step(0.2f);
        Assert.Equal(0, Lost(target));
        range.Step(0.7f);
        Assert.Equal(200, Lost(target));
        Assert.False(lance.Attack(target, Shot(), 2));

        var guard = range.Target(80, 300, shield: 1000);
        range.Step(0.5f);
        Assert.Equal((200, 900), (Lost(target), guard.shield.curHp));
    }

    [Fact]
    public void A_lance_refuses_what_it_cannot_reach_in_every_frame()
    {
        var (lance, far) = (Mount<AppointLance>("Lance"), range.Target(0, 1200));
        for (var frame = 0; frame < 3; frame++)
        {
            range.Step(0.01f);
            Assert.False(lance.Attack(far, Shot(), 1));
        }
    }

    [Theory]
    [InlineData(0, 3)]    // four forks, of which one goes to the target itself
    [InlineData(Hull, 0)]
    public void A_lance_forks_to_the_neighbours_unless_a_shield_stops_it(int shield, int struck)
    {
        var target = range.Target(0, 500, shield);
        var neighbours = new[] { -200, -130, 130, 200, 215 }.Select(x => range.Target(x, 380)).ToList();
        Mount<AppointLance>("LanceSplash").Attack(target, Shot(), 2);
        range.Step(1.5f);
        Assert.Equal(struck, neighbours.Count(ship => Lost(ship) > 0));
    }

    [Theory]
    [InlineData("Flash", false, 0, 200)]
    [InlineData("Flash_N", false, 200, 0)]
    [InlineData("Flash_N", true, 0, 200)]
    public void Two_flashes_land_each_after_its_play_time(string name, bool shieldIgnore, int shieldLoss, int hullLoss)
    {
        var (target, flash, packet) = (range.Target(shield: 1000), Mount<AppointFlash>(name), Shot());
        packet.shieldIgnore = shieldIgnore;
        flash.Attack(gunner, target, packet);
        range.Step(0.1f);
        flash.Attack(gunner, target, packet);
        range.Step(flash.effectDuration - 0.05f);
        Assert.Equal(100, 1000 - target.shield.curHp + Lost(target));
        range.Step(0.1f);
        Assert.Equal((shieldLoss, hullLoss), (1000 - target.shield.curHp, Lost(target)));
    }

    [Fact]
    public void An_impulse_hurts_halfway_even_when_the_shield_has_broken_meanwhile()
    {
        var (target, impulse) = (range.Target(shield: 10), Mount<AppointImpulse>("Impulse_L"));
        impulse.Attack(gunner, target, Shot());
        range.Step(0.29f);
        Hit(target, Packet(10));
        Assert.Equal(0, Lost(target));
        range.Step(0.02f);
        Assert.Equal(100, Lost(target));
    }

    [Fact]
    public void A_ray_strikes_all_in_its_line_once_and_drops_a_shot_while_it_is_seen()
    {
        var (first, shielded, aside) = (range.Target(0, 200), range.Target(0, 600, shield: 1000), range.Target(100, 900));
        var ray = Mount<RayPierce>("RayPierce");
        ray.Attack(Shot());
        range.Step(0.1f);
        ray.Attack(Shot());
        Assert.Equal(0, Lost(first));
        range.Step(1);
        Assert.Equal((100, 900, 0, 0), (Lost(first), shielded.shield.curHp, Lost(shielded), Lost(aside)));
    }

    [Fact]
    public void A_medic_heals_through_shields_and_is_not_disturbed_by_a_second_one()
    {
        var patient = range.Target(0, 300, shield: 100, side: 0);
        patient.curHp -= 19;
        var (link, rival) = (Mount<MedicLink>("MedicLink"), Mount<MedicLink>("MedicLink"));
        link.Init(gunner, 15, 0);
        rival.Init(range.Friend(100, 0), 15, 0);
        Assert.True(link.Link(patient));
        Assert.False(rival.Link(patient));
        Assert.NotNull(patient.buffList.Get("MedicLink"));

        range.Step(0.45f);
        Assert.Equal(19, Lost(patient));
        range.Step(0.7f);
        Assert.Equal((5, true), (Lost(patient), link.inMedic));
        range.Step(0.5f);
        Assert.Equal((0, false, true), (Lost(patient), link.inMedic, link.inLink));

        patient.ResetPosition(new Vector2(0, 900), 0);
        range.Step(0.02f);
        Assert.False(link.inLink);
        Assert.Null(patient.buffList.Get("MedicLink"));
    }

    [Fact]
    public void A_link_tells_its_holder_and_stands_still_once_the_battle_has_stopped()
    {
        var (link, target, told) = (Mount<AppointLink>("Link"), range.Target(), "");
        (link.onStartLink, link.onEndLink, link.onTakeLink) = (_ => told += "(", _ => told += ")", _ => (told += ".") != "");
        link.Link(target);
        range.Step(1.2f);
        link.EndLink();
        link.Link(target);
        KzBattle.StopGame();
        link.EndLink();
        Assert.Equal(("(..)(", true, false), (told, link.inLink, link.Link(target)));
    }

    // ---- scripts ----

    static void StartScripts()
    {
        TavoURConfig.devMode = true;    // scripts are read from loose files
        new SceneObject("Scripts").Add<TavoLuaManager>().Init();
    }

    [Fact]
    public void A_script_flies_a_projectile_of_its_own()
    {
        range.Script("Dart", """
            Dart = { told = "" }
            function Dart.New(class) return setmetatable({}, { __index = class }) end
            function Dart.Told() return Dart.told end
            function Dart:OnNew() Dart.told = Dart.told .. "new " end
            function Dart:OnInit(dart, p, dir) dart.Object.Position2 = p; self.dir = dir end
            function Dart:Update(dart) dart.Object.Position2 = dart.Object.Position2 + self.dir * 10 end
            function Dart:OnCollisionEnter2D(dart) Dart.told = Dart.told .. "hit "; dart:Free() end
            function Dart:OnFree() Dart.told = Dart.told .. "free " end
            function Dart:OnDelete() Dart.told = Dart.told .. "gone" end
            """);
        StartScripts();
        range.Define("T_Dart", "Shell_S", "Lua_Dart");
        range.Target();
        for (var life = 0; life < 2; life++)
        {
            BulletManager.CreateBullet("T_Dart", Vector2.UnitY, default, gunner, Shot());
            range.Step(0.5f);
        }
        BulletManager.manager.Object.Destroy();
        Assert.Equal("new hit free hit free gone", TavoLuaManager.instance.Invoke<string>("Dart.Told"));
    }

    [Fact]
    public void A_script_makes_a_missile_burst_where_it_likes()
    {
        range.Script("Fused", """
            Fused = { bridge = "MissileAOELua", callBaseOnCollisionEnter2D = false }
            function Fused.New(class) return setmetatable({}, { __index = class }) end
            function Fused:OnCollisionEnter2D() end
            function Fused:Update(missile) if missile.Object.Position2.Y > 700 then missile:SelfDestory() end end
            """);
        StartScripts();
        range.Define("T_Fused", "Rocket", "Lua_Fused");
        var (passed, there) = (range.Target(0, 300), range.Target(150, 700));
        Fire("T_Fused", Shot(reach: 3000));
        range.Step(2);
        Assert.Equal((0, 100), (Lost(passed), Lost(there)));
    }

    // ---- for show ----

    [Fact]
    public void A_burning_home_keeps_exploding_around_itself_and_stops_with_it()
    {
        gunner.Object.Add<KzHome>();
        var places = new HashSet<Vector2>();
        for (var step = 0; step < 100; step++)
        {
            range.Step(0.1f);
            places.UnionWith(BulletManager.manager.Object.AllBelow<AOE>().Select(blast => blast.Object.Position2));
        }
        Assert.InRange(places.Count, 12, 60);    // three at a time, each after 0.5 to 2 s
        Assert.All(places, place => Assert.InRange(Vector2.Distance(place, new Vector2(0, 100)), 0, 50));
        gunner.ForceFree();
        range.Step(3);
        Assert.Equal(0, InFlight);
    }

    [Fact]
    public void A_laser_grows_stays_and_leaves_from_its_near_end()
    {
        var beam = new SceneObject("Laser", gunner.Object);
        beam.Add<SpriteRenderer>().Sprite = Resources.Load<Sprite>("Effect/Glow");
        var laser = beam.Add<Laser>();
        laser.m_EndlessLen = 50;
        range.Step(1);
        Assert.Equal(51, beam.LocalScale.Y, 1f);
        var farEnd = FarEnd();
        laser.End();
        range.Step(0.25f);
        Assert.Equal(26, beam.LocalScale.Y, 1.5f);
        Assert.Equal(farEnd, FarEnd(), 1f);
        range.Step(0.3f);
        Assert.True(beam == null);

        float FarEnd() => beam.LocalPosition.Y + beam.LocalScale.Y * beam.Get<SpriteRenderer>().Sprite.Area.Size.Y;
    }
}
