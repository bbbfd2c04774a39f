using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What sets each kind of pilot apart, as it plays out in a lane.</summary>
public sealed class PilotKindTests : IDisposable
{
    const int tough = 1_000_000;

    TestLane lane = new();

    public void Dispose() => lane.Dispose();

    void Begin(GameState battle)
    {
        lane.Dispose();
        lane = new TestLane(battle);
    }

    Unit Escort(Unit summoner, string ai, float x, float y)
    {
        var craft = lane.Launch(0, x: x, y: y, ai: ai);
        var pilot = craft.Get<KzUnitAI>();
        pilot.Init(KzBattle.GetBase(1), 0, pilot.channel, summoner);
        pilot.PushCmd(KzUnitAI.KzMove);
        return craft;
    }

    // ---- who stops where, and who fires ----

    [Theory]
    [InlineData("KzUnitAI", -1990, true)]
    [InlineData("KzUnitAI_NoAttack", -1990, false)]
    [InlineData("KzUnitAI_Medic", -1990, false)]
    [InlineData("KzUnitAI_Guard", -1990, false)]
    [InlineData("KzUnitAI_Stone", -1990, false)]
    [InlineData("KzUnitAI_Carrier", -1990, false)]
    [InlineData("KzUnitAI_Factory", -1990, true)]
    [InlineData("KzUnitAI_Light", -1990, true)]
    [InlineData("KzUnitAI_BossH1", -1990, true)]
    [InlineData("KzUnitAI_BossH2", -1990, true)]
    [InlineData("KzUnitAI_BossH3", -1990, true)]
    [InlineData("KzUnitAI_BossH4", -1900, true)]
    [InlineData("KzUnitAI_BossH5", -1700, true)]
    [InlineData("KzUnitAI_Boss", -1700, false)]
    [InlineData("KzUnitAI_BossAttack", -1700, false)]    // it fires straight ahead, and the enemy lies abeam
    [InlineData("KzUnitAI_BossAttackTarget", -1700, true)]
    [InlineData("KzUnitAI_BossSmallAttackTarget", -1400, true)]
    [InlineData("KzUnitAI_CarrierBoss", -1700, true)]
    public void A_pilot_has_its_own_line_at_which_it_meets_an_enemy(string ai, float stopsAt, bool hits)
    {
        var ship = lane.Launch(0, x: -120, y: -1990, ai: ai);
        var foe = lane.Foe(hp: tough, x: 120, y: -1600);
        lane.Step(15);
        Assert.Equal(stopsAt, ship.position.Y, 4f);
        Assert.Equal(hits, foe.curHp < foe.hp);
    }

    [Theory]
    [InlineData("KzUnitAI_Boss2a", 300)]
    [InlineData("KzUnitAI_Boss3a", 775)]
    [InlineData("KzUnitAI_Boss4a", 300)]
    public void Some_bosses_come_only_so_far(string ai, float line)
    {
        var boss = lane.Launch(1, "Alien_Boss3a", y: 1900, ai: ai);
        lane.Step(35);
        Assert.Equal(line, boss.position.Y, 3f);
    }

    // ---- the line ----

    [Fact]
    public void A_hurt_assassin_doubles_its_speed_until_it_is_mended_and_is_protected_in_every_life()
    {
        for (var life = 0; life < 2; life++)
        {
            var ship = lane.Launch(0, "Human_Assassin");
            ship.curHp = ship.hp / 3;
            lane.Step(0.2f);
            Assert.Equal((KzUnitAI_Assassin.SelfDestruction, 2 * ship.engine.moveSpeed),
                (ship.Get<KzUnitAI>().PeekCmd(), ship.engine.moveSpeedBuffed));
            FiringRange.Hit(ship, FiringRange.Packet(1_000_000));
            Assert.Equal(ship.hp / 3, ship.curHp);
            ship.curHp = ship.hp;
            lane.Step(0.2f);
            Assert.Equal((KzUnitAI.KzMove, ship.engine.moveSpeed), (ship.Get<KzUnitAI>().PeekCmd(), ship.engine.moveSpeedBuffed));
            lane.Bury(ship);
        }
    }

    [Theory]
    [InlineData(1400, 1550)]
    [InlineData(1600, null)]    // under its turret's guns
    public void A_rogue_jumps_behind_the_last_enemy(float last, int? landing)
    {
        var rogue = lane.Launch(0, "Human_Rogue", y: -1000);
        lane.Foe(y: 500);
        var prey = lane.Foe(hp: tough, y: last);
        lane.Step(3);
        if (landing == null) Assert.InRange(rogue.position.Y, -1000, 0);
        else Assert.Equal((landing.Value, true), (Maths.Round(rogue.position.Y), prey.curHp < prey.hp));
    }

    [Theory]
    [InlineData("Human_Cruiser", -800, false)]
    [InlineData("Human_Cruiser", 900, true)]
    [InlineData("Human_Guard", 900, false)]     // another guard is no line
    public void A_guard_waits_for_its_line(string friend, float friendY, bool advances)
    {
        var guard = lane.Launch(0, "Human_Guard");
        lane.Friend(friend, x: 250, y: friendY);
        lane.Step(3);
        Assert.Equal(advances, guard.inMoving);
    }

    [Theory]
    [InlineData(100, true)]
    [InlineData(1500, false)]
    public void A_medic_casts_for_a_worn_shield_nearby(float distance, bool casts)
    {
        var skill = lane.Launch(0, "Human_Medic").skillList.Get("MedicShield");
        lane.Foe(y: 400);
        var patient = lane.Friend("Human_Guard", x: 200, y: -distance);
        lane.Until(() => skill.GetSkillState() == SkillState.Ready && skill.allowCast);
        lane.Step(0.2f);
        Assert.Equal(SkillState.Ready, skill.GetSkillState());
        patient.shield.curHp = 1;
        lane.Step(0.2f);
        Assert.Equal(casts, skill.GetSkillState() != SkillState.Ready);
    }

    [Fact]
    public void A_medic_finds_its_boss_and_trails_it()
    {
        lane.Foe("Alien_Boss1", y: 600);
        var medic = lane.Launch(1, "Alien_MedicToBoss", x: 800, y: 1600);
        lane.Step(10);
        Assert.Equal(1100, medic.position.Y, 3f);
    }

    [Theory]
    [InlineData(false, "arrived")]
    [InlineData(true, "dead")]
    public void A_merchant_tells_once_how_its_journey_ended(bool isShot, string news)
    {
        var told = "";
        var ship = lane.Launch(1, "Human_Merchant");
        ship.Get<KzUnitAI_Merchant>().SetMerchant(new Vector2(-300, 0), new Vector2(300, 100), () => told += "arrived", () => told += "dead");
        if (isShot) ship.curHp = 0;
        lane.Until(() => ship.isFree, atMost: 8);
        lane.Step(1);
        Assert.Equal(news, told);
    }

    // ---- summoners and their craft ----

    [Fact]
    public void Craft_attack_the_carriers_target_and_fly_home_when_it_is_dead()
    {
        var carrier = lane.Launch(0, "Human_Carrier", command: KzUnitAI.Hold);
        var foe = lane.Foe(hp: tough, y: 800);
        lane.Until(() => foe.curHp < foe.hp);
        var hangar = (SkillSummonUnit)carrier.skillList.GetLike("Summon");
        var craft = UnitManager.GetUnits(0).Last.Value;
        var died = false;
        craft.onDie += _ => died = true;
        foe.curHp = 0;
        lane.Until(() => UnitManager.GetUnits(0).Count == 1, atMost: 60);
        Assert.Equal((false, hangar.maxCount), (died, hangar.unitLeftCount));
    }

    [Fact]
    public void Mini_fighters_stay_before_their_target_and_hit_it()
    {
        var fighter = lane.Summon(lane.Friend("Human_Factory", y: -900), "Human_MiniFighter", 0, -700);
        var foe = lane.Foe(hp: tough, y: 600);
        lane.Step(40);
        Assert.InRange(fighter.position.Y, -100, 600);
        Assert.InRange(fighter.position.X, -300, 300);
        Assert.True(foe.curHp < foe.hp);
    }

    [Fact]
    public void Snake_guards_spiral_out_in_opposite_senses()
    {
        var boss = lane.Launch(0, ai: "KzUnitAI_Summoner", command: KzUnitAI.Stop);
        var (left, right) = (Escort(boss, "KzUnitAI_SnakeGuard", -200, 0), Escort(boss, "KzUnitAI_SnakeGuard", 200, 0));
        lane.Step(9);
        Assert.Equal(KzUnitAI_SnakeGuard.radius, left.position.Length(), 1f);
        Assert.True(Vector2.Distance(left.position, right.position * new Vector2(-1, 1)) < 1 && left.position.Y < 0);
    }

    [Fact]
    public void A_zero_turns_to_ships_but_not_to_the_smallest()
    {
        Begin(GameState.BattleCurise);
        var zero = lane.Launch(0, "Human_Fighter", ai: "KzUnitAI_Zero", command: KzUnitAI.FreeAttack);
        lane.Foe("Alien_MiniFighter", x: -300, y: 300);
        var foe = lane.Foe(x: 900, y: 300);
        lane.Until(() => Vector2.Distance(zero.position, foe.position) < 200, atMost: 12);
    }

    [Theory]
    [InlineData("KzUnitAI_Attacker1", true)]
    [InlineData("KzUnitAI_Attacker2", false)]
    [InlineData("KzUnitAI_Attacker3", true)]
    public void Attackers_keep_station_while_their_summoner_lives(string ai, bool keeps)
    {
        var boss = lane.Launch(0, ai: "KzUnitAI_BossH2", command: KzUnitAI.Stop);
        var escort = Escort(boss, ai, 200, 200);
        lane.Step(5);
        Assert.Equal(keeps, escort.position.Y < 310);
        boss.curHp = 0;
        lane.Until(() => escort.position.Y > 400);
    }

    [Fact]
    public void An_attacker_that_dies_while_it_fades_in_is_no_ghost_in_its_next_life()
    {
        var boss = lane.Friend(y: -500);
        var escort = Escort(boss, "KzUnitAI_Attacker2", 0, 0);
        lane.Step(0.1f);
        Assert.True(escort.defenceBuffed > 900_000);
        escort.ForceFree();
        Assert.Same(escort, Escort(boss, "KzUnitAI_Attacker2", 0, 0));
        lane.Step(0.6f);
        Assert.Equal((escort.defence, 1), (escort.defenceBuffed, escort.Get<SpriteRenderer>().Color.A));
    }

    // ---- what stands ----

    [Fact]
    public void A_fortress_unfolds_at_the_enemy_and_turns_each_broadside_to_it()
    {
        var ship = lane.Launch(0, "Human_Fortress");
        var foe = lane.Foe(hp: tough, y: 1200);
        lane.Until(() => ship.Get<KzUnitAI_Fortress>().isDeployed);
        Assert.Equal((ship.hp + ship.hp / 10, false, true), (ship.curHp, ship.Object.Find("WingLeft").IsOn, ship.Object.Find("CannonLeft").IsOn));
        var guns = (NormalShooterTwoFace)ship.weapon;
        foreach (var isLeft in new[] { false, true, false })
        {
            lane.Until(() => guns.leftOrRightFace == isLeft && MathF.Abs(ship.up.X) > 0.97f);
            Assert.Equal(isLeft, ship.up.X > 0);
        }
        Assert.True(foe.curHp < foe.hp);
    }

    [Fact]
    public void An_idle_fortress_is_taken_along_once_by_two_that_pass()
    {
        var ship = lane.Launch(0, "Human_Fortress");
        var pilot = ship.Get<KzUnitAI_Fortress>();
        var foe = lane.Foe(y: 600);
        lane.Until(() => pilot.isDeployed);
        foe.ForceFree();
        lane.Step(8);
        var hull = ship.curHp;
        Assert.True(pilot.isDeployed);
        lane.Launch(0, "Human_Fortress", x: -250, y: -100);
        lane.Launch(0, "Human_Fortress", x: 250, y: -100);
        lane.Step(2);
        Assert.Equal((false, hull + ship.hp / 10), (pilot.isDeployed, ship.curHp));
    }

    [Fact]
    public void A_fortress_that_is_hit_from_afar_does_not_mend_but_is_taken_along()
    {
        var ship = lane.Launch(0, "Human_Fortress");
        var pilot = ship.Get<KzUnitAI_Fortress>();
        var foe = lane.Foe(y: 600);
        lane.Until(() => pilot.isDeployed);
        foe.ForceFree();
        for (var hit = 0; hit < 40; hit++)
        {
            var hull = --ship.curHp;
            lane.Step(0.1f);
            Assert.Equal(hull, ship.curHp);
        }
        lane.Launch(0, "Human_Fortress", x: -250, y: -100);
        lane.Until(() => ship.curHp-- > 0 && !pilot.isDeployed);
    }

    [Theory]
    [InlineData(-400, true)]
    [InlineData(200, false)]    // the ship is behind it
    public void A_tower_shoots_only_ahead(float y, bool hits)
    {
        var tower = lane.Launch(1, "Alien_TowerNormal");
        tower.Get<KzUnitAI_Tower>().Init(1, 1);
        var ship = lane.Friend(hp: tough, x: 150, y: y);
        lane.Step(6);
        Assert.Equal(hits, ship.curHp < ship.hp);
    }

    [Fact]
    public void A_shooting_guard_burns_out_in_its_time()
    {
        var gun = lane.Launch(0, "Human_ShootGuard");
        gun.curHp = gun.hp = 1000;
        gun.Get<KzUnitAI_ShootGuard>().InitShootGuard(10);
        Assert.Equal(10, lane.Until(() => gun.isDie), 0.1f);
    }

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 0)]
    public void A_defence_field_ends_at_the_enemys_base_or_with_its_shield(bool breaks, float seconds)
    {
        var field = lane.Launch(0, "Human_DefenceField", y: 1800);
        field.Get<KzUnitAI_DefenceField>().InitDefenceField(4);
        lane.Frame();
        if (breaks) field.shield.curHp = 0;
        Assert.Equal(seconds, lane.Until(() => field.isDie), 0.1f);
    }

    // ---- flagships ----

    // From the flagship's middle to the enemy's hull, which begins 116 before the enemy's middle.
    [Theory]
    [InlineData("KzUnitAI_Super", 2000, 916)]
    [InlineData("KzUnitAI_SuperMovie", 2000, 1266)]
    [InlineData("KzUnitAI_SuperSimple", 2000, 1316)]
    [InlineData("KzUnitAI_SuperSimple", 1000, 850)]     // nearer, when its guns are short
    public void A_flagship_halts_at_its_distance(string ai, float gunRange, float distance)
    {
        var ship = UnitManager.CreatePrefabUnit(lane.Players[0], "Human_S0206", 1, 0, false);
        foreach (var gun in ship.Object.AllBelow<Weapon>()) gun.fireDistance = gunRange;
        lane.Place(ship, 0, -500, ai, KzUnitAI.KzMove);
        var foe = lane.Foe(hp: tough, y: 1000);
        foe.boundRadius = 116;
        lane.Step(20);
        Assert.Equal(distance, foe.position.Y - ship.position.Y, 3f);
        Assert.Equal(0, KzBattle.statistics.enemy1BossAlive);
    }

    [Theory]
    [InlineData(9, true)]
    [InlineData(10, false)]
    public void A_flagship_leaves_its_course_only_when_few_enemies_are_left(int enemies, bool turns)
    {
        Begin(GameState.BattleCurise);
        var ship = lane.Flagship(0, y: -1500, command: KzUnitAI.FreeAttack);
        for (var i = 0; i < enemies; i++) lane.Foe(x: 1500, y: i * 150);
        lane.Step(3);
        Assert.Equal(turns, ship.position.X > 5);
    }

    [Fact]
    public void The_players_flagship_holds_its_skills_until_it_is_in_sight()
    {
        Begin(GameState.BattleSimpleMission);
        var ship = UnitManager.CreatePrefabUnit(lane.Players[0], "Human_S0206", 1, 10, false);    // its skill slot opens at ten stars
        lane.Place(ship, 0, -3100, "KzUnitAI_SuperSimple", KzUnitAI.KzMove);
        lane.Frame();
        lane.Until(() => ship.skillList.Get(0).allowCast);
        Assert.Equal(KzConst.battleSimpleMainUnitStartPosY, ship.position.Y, 3f);
    }

    [Theory]
    [InlineData(0, KzUnitAI.FreeAttack)]
    [InlineData(3, KzUnitAI.KzMove)]    // the back row reaches farther
    public void One_of_five_leaves_the_formation_when_nothing_is_in_reach(int slot, int command)
    {
        Begin(GameState.BattleP5v5);
        var pilot = lane.Flagship(0, ai: "KzUnitAI_SuperP5v5").Get<KzUnitAI_SuperP5v5>();
        pilot.arraySlotIndex = slot;
        pilot.PushCmd(KzUnitAI.FreeAttack);
        lane.Foe(hp: tough, y: 1300);
        lane.Step(0.5f);
        Assert.Equal(command, pilot.PeekCmd());
    }
}
