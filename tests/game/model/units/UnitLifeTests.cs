using System.Numerics;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class UnitLifeTests : IDisposable
{
    readonly TestLane lane = new(turret: "Human_TurretNormal");

    public void Dispose() => lane.Dispose();

    static void Hit(Unit target, Unit attacker, int damage)
    {
        var pick = new TargetPick { unit = target, ownUnit = target, point = target.position };
        var packet = new AttackInfo { attack = damage, hs = 1_000_000, dodgeIgnore = true };
        target.TakeDamage(attacker, pick, attacker.position, packet, false, damage, false, null);
    }

    // ---- hull ----

    [Fact]
    public void A_killed_ship_dies_in_its_next_frame_and_is_freed_a_moment_later()
    {
        var ship = lane.Friend(hp: 10);
        var deaths = 0;
        ship.onDie += _ => deaths++;
        Hit(ship, lane.Foe(), 150);
        Assert.Equal((0, UnitState.Valid, false), (ship.curHp, ship.state, ship.isAlive));
        lane.Frame();
        Assert.Equal((UnitState.Dying, false), (ship.state, UnitManager.allUnits.Contains(ship)));
        Assert.InRange(lane.Until(() => ship.isFree), 0.24f, 0.28f);
        Assert.Equal((1, false), (deaths, ship.Object.IsActive));
    }

    [Theory]
    [InlineData(1, 100)]      // half a point a tick is cut to none
    [InlineData(3, 104)]
    [InlineData(40, 180)]
    [InlineData(1000, 500)]   // never above the whole
    public void The_hull_mends_twice_a_second(int rate, int after)
    {
        var ship = lane.Friend(hp: 500, curHp: 100);
        ship.hpRps = rate;
        lane.Step(1.9f);
        Assert.Equal(after, ship.curHp);
    }

    [Fact]
    public void A_hit_pauses_the_mending()
    {
        var ship = lane.Friend(hp: 5000);
        ship.hpRps = 20;
        Hit(ship, lane.Foe(), 100);
        var hurt = ship.curHp;
        Assert.Equal(ConfigBattleCalc.unitRecoveryStopOnDamage, lane.Until(() => ship.curHp > hurt), 0.05f);
    }

    [Fact]
    public void A_ship_that_has_not_entered_cannot_be_hurt_and_hears_no_order_to_fire()
    {
        var ship = lane.Launch(0, y: -2300, command: KzUnitAI.KzEnter);
        var orders = 0;
        ship.RegFire(_ => orders++, true);
        ship.Fire(FireControl.Hold);
        Hit(ship, lane.Foe(), 100);
        Assert.Equal((ship.hp, 0), (ship.curHp, orders));
    }

    // ---- the pool ----

    [Fact]
    public void A_freed_ship_rests_three_seconds_and_serves_only_its_own_side()
    {
        var ship = lane.Friend();
        ship.Free();
        Assert.Empty(UnitManager.GetUnits(0));
        lane.Step(2.9f);
        Assert.NotSame(ship, lane.Friend());
        lane.Step(0.2f);
        Assert.NotSame(ship, lane.Foe());
        Assert.Same(ship, lane.Friend());
        Assert.Equal((1, 2), (ship.life, UnitManager.GetUnits(0).Count));
    }

    [Fact]
    public void A_ship_that_is_freed_twice_is_handed_out_once()
    {
        var ship = lane.Friend();
        ship.Die();
        ship.ForceFree();
        lane.Step(4);
        Assert.Equal((true, false), (lane.Friend() == ship, lane.Friend() == ship));
    }

    [Fact]
    public void A_second_life_has_its_new_level_and_whole_plates()
    {
        var tank = lane.Friend("Human_Tank");
        lane.Frame();
        var (hull, plate) = (tank.hp, tank.armor.armorHp);
        (tank.armor.curArmorHp, tank.armor.inRepiar) = (0, true);
        tank.ForceFree();
        Assert.Same(tank, lane.Friend("Human_Tank", level: 11));
        Assert.Equal((2 * hull, 2 * plate, false), (tank.curHp, tank.armor.curArmorHp, tank.armor.inRepiar));
    }

    [Fact]
    public void A_craft_from_the_pool_gets_the_gifts_of_its_new_summoner()
    {
        var gift = new Characteristic(DriverCharProvider.inst, CharType.HpAdd, 1000, CharScope.Self, "", 0, "");
        lane.Players[0].globalChars.GetOrCreateUnitNameChars("Human_Factory").Add(gift);
        var craft = lane.Summon(lane.Friend("Human_Carrier"), "Human_MiniFighter", 0, 0);
        var plain = craft.hp;
        craft.ForceFree();
        Assert.Same(craft, lane.Summon(lane.Friend("Human_Factory"), "Human_MiniFighter", 0, 0));
        Assert.Equal(plain + 1000, craft.hp);
    }

    [Fact]
    public void Previews_and_deleted_ships_never_come_from_the_pool()
    {
        var preview = UnitManager.CreatePrefabUnitNoReg(lane.Players[0], "Human_S0206", 1, 0, UnitHideFlag.Hide);
        var deleted = lane.Flagship(0);
        preview.Free();
        deleted.Delete();
        lane.Step(4);
        var next = lane.Flagship(0);
        Assert.Equal((true, true, 0, false), (preview == null, deleted == null, next.life, next.isError));
    }

    [Fact]
    public void Clearing_frees_the_dying_too_and_leaves_nothing_to_hand_out()
    {
        var (dying, pooled) = (lane.Friend(), lane.Friend());
        dying.Die();
        pooled.ForceFree();
        UnitManager.Clear();
        Assert.True(dying.isFree);
        Assert.Equal(0, UnitManager.CreateSimpleUnit(lane.Players[0], TestLane.PlainShip, 1, 0, false).life);
    }

    [Fact]
    public void A_jump_that_death_cuts_short_leaves_nothing_behind()
    {
        var ship = lane.Friend();
        var size = ship.Object.LocalScale;
        ship.Teleport(new Vector2(0, 900), -Vector2.UnitY);
        lane.Step(0.45f);
        Assert.True(ship.Object.LocalScale.X < size.X);
        ship.ForceFree();
        Assert.Same(ship, lane.Friend());
        lane.Step(1);
        Assert.Equal((size, Vector2.Zero, false), (ship.Object.LocalScale, ship.position, ship.inTelport));
    }

    // ---- searches ----

    [Fact]
    public void Searches_find_the_living_within_the_radius_nearest_first()
    {
        var me = lane.Friend();
        var far = lane.Friend(y: 400);
        var near = lane.Friend(y: -200);
        var nextLane = lane.Friend(x: 450);
        lane.Friend(y: 500);    // on the radius itself
        lane.Friend(hp: 10, curHp: 0, y: 10);
        lane.Foe(y: 50);
        Assert.Equal([near, far, nextLane], UnitManager.GetNearestUnits(me, 0, 500, false));
        Assert.Equal([me, near, far], UnitManager.GetNearestUnits(Vector2.Zero, 0, 500, true, 1));
        Assert.Same(far, UnitManager.GetNearestUnit(me, 0, 500, true, unit => unit != near));
    }

    // ---- bases ----

    [Fact]
    public void The_three_bases_share_one_hull_and_are_open_only_without_their_turrets()
    {
        var (hull, attacker) = (lane.Bases[1], lane.Friend());
        var (left, right) = (hull.GetBase(0), hull.GetBase(2));
        left.turret.curHp = 0;
        lane.Step(0.1f);
        Assert.Equal((true, false), (left.regionCollider.On, right.regionCollider.On));

        Hit(left, attacker, 1000);
        var loss = hull.hp - hull.curHp;
        Hit(right, attacker, 1000);
        Assert.True(loss > 0);
        Assert.Equal((hull.hp - 2 * loss, left.hp), (hull.curHp, left.curHp));
    }

    [Fact]
    public void A_locked_turret_takes_no_damage()
    {
        var (turret, attacker) = (lane.Bases[1].midBase.turret, lane.Friend());
        lane.Bases[1].LockTurretShield(true);
        Hit(turret, attacker, 500);
        Assert.Equal(turret.hp, turret.curHp);
        lane.Bases[1].LockTurretShield(false);
        Hit(turret, attacker, 500);
        Assert.True(turret.curHp < turret.hp);
    }

    [Fact]
    public void A_locked_turret_keeps_its_shield_up_each_time()
    {
        var shield = lane.Bases[1].midBase.turret.shield;
        for (var locks = 0; locks < 2; locks++)
        {
            lane.Bases[1].LockTurretShield(true);
            for (var i = 0; i < 12; i++)
            {
                lane.Step(0.1f);
                Assert.True(shield.Object.IsActive && !shield.inRepiar);
            }
            lane.Bases[1].LockTurretShield(false);
            Assert.False(shield.Object.IsActive);
        }
    }

    // A cruiser is worth three points.
    [Theory]
    [InlineData(0, 1, true, 7)]
    [InlineData(0, 1, false, 7)]     // helping is enough
    [InlineData(0, 0, true, 10)]     // not without the talent
    [InlineData(1, 1, true, 10)]     // and never the enemy's
    public void Turrets_with_the_talent_count_their_kills(int side, int talent, bool isKiller, int left)
    {
        lane.Players[side].talentTech.techs.Add(new DataTalentTech { type = KzTalentTechType.CommonTurretGetSkillPoint, level = talent });
        SimpleUnitTurret.skillPoinGetCounter = 10;
        var (prey, friend) = side == 0 ? (lane.Foe(hp: 100), lane.Friend()) : (lane.Friend(hp: 100), lane.Foe());
        var turret = lane.Bases[side].midBase.turret;
        Hit(prey, turret, 10);
        Hit(prey, isKiller ? turret : friend, 1000);
        Hit(prey, turret, 1000);
        Assert.Equal(left, SimpleUnitTurret.skillPoinGetCounter);
    }

    [Fact]
    public void The_talent_gives_heavy_ships_a_shield()
    {
        lane.Players[0].talentTech.techs.Add(new DataTalentTech { type = KzTalentTechType.HeavyShield, level = 1 });
        Assert.Equal((true, false), (lane.Friend("Human_Tank").shield != null, lane.Friend("Human_Cruiser").shield != null));
    }

    [Fact]
    public void A_ship_without_a_shield_is_covered_by_a_friends()
    {
        var guard = lane.Friend("Human_Guard");
        var (within, outside, foe) = (lane.Friend(x: 100), lane.Friend(y: -600), lane.Foe(y: 100));
        lane.Step(0.1f);
        Assert.Equal([false, true, false, false], new Unit[] { guard, within, outside, foe }.Select(unit => unit.IsProjectByOtherShield()));
    }

    [Fact]
    public void The_registrys_dump_names_the_living_the_dying_and_the_resting()
    {
        var (living, dying, resting) = (lane.Friend(), lane.Foe(), lane.Foe("Alien_Tank"));
        dying.Die();
        resting.Free();
        var dump = UnitManager.Debug();
        Assert.Contains($"~~playerUnits0=1\n{living.id}:{living.unitName}, ", dump);
        Assert.Contains($":id={dying.id}:cl=1:st=Dying", dump);
        Assert.Contains($"~~m_RecycleDelay=1\n{resting.id}:Alien_Tank:time=", dump);
    }
}
