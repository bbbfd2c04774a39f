using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game's own tables on the game's own ships: a skill whose points, projectile or reach are wrong does nothing, silently.</summary>
public class ShippedSkillTests : SkillRange
{
    [Theory]
    [InlineData("Alien_Boss1", "BossMissileSector")]
    [InlineData("Alien_Boss3", "BossFlash")]
    [InlineData("Alien_Boss4", "BossRayLaser")]
    [InlineData("Alien_Boss_Cruiser", "BossStrafe")]
    [InlineData("Alien_Boss_Shootgun", "BossAutoShooter")]
    [InlineData("Alien_Boss_Bomber", "BossSecondaryMissile")]
    [InlineData("Alien_Boss_Flash", "BossFlashSingle")]
    [InlineData("Alien_Boss_BattleShip", "BossGuideMissile")]
    [InlineData("Alien_Boss_Fortress", "BossGuideMissileCircle")]
    [InlineData(null, "MissileVolley")]
    [InlineData(null, "MissileFan")]
    [InlineData(null, "TorpedoRing")]
    [InlineData(TestLane.PlainShip, "TechMissileShooter")]
    [InlineData("Human_Frigate", "SpareTube")]
    [InlineData("Human_Fortress", "Searchlight")]
    public void An_attack_reaches_the_ships_at_which_its_pilot_halts(string ship, string name)
    {
        Unit caster = ship != null ? lane.Launch(1, ship, y: 1400) : lane.Flagship(1, y: 1400);
        var learned = new SkillInfoList();
        learned.Add(name, 0, 0, -1, "", new VirtualPartProperty(1, 0));
        caster.skillList.Add(caster, caster.Object.GetBelow<Part>(), learned);
        var row = Enumerable.Range(-1, 3).Select(i => Buff.CreateAndAdd<BuffTally>(lane.Friend(1000000, x: i * 200), null, "Tally")).ToArray();
        lane.Step(30);
        foreach (var tally in row) tally.Hits.Clear();
        lane.Step(25);
        Assert.True(row.Any(tally => tally.Hits.Contains(name)), $"Nothing hit from {caster.position.Y} away.");
    }

    [Theory]
    [InlineData("Human_Medic", "MedicShield")]
    [InlineData("Human_Rogue", "Rogue")]
    public void What_a_pilot_casts_needs_no_target_and_never_goes_off_alone(string ship, string name)
    {
        var skill = lane.Friend(ship).skillList.Get(name);
        lane.Foe(y: 400);
        lane.Step(1);
        Assert.True(skill.Cast());
    }

    [Fact]
    public void A_rogues_first_hit_after_the_jump_is_the_heavy_one()
    {
        var prey = lane.Foe(100000, y: 600);
        lane.Launch(0, "Human_Rogue", y: -1000);
        var (first, second) = (NextLoss(prey), NextLoss(prey));
        Assert.InRange(first, 2.5f * second, 3.5f * second);
    }

    int NextLoss(Unit ship)
    {
        var before = ship.curHp;
        lane.Until(() => ship.curHp < before);
        return before - ship.curHp;
    }

    [Theory]
    [InlineData("Human_Flamer", "DefenceDown")]
    [InlineData("Human_BattleShip", "SpeedDown")]
    public void A_ship_weakens_its_own_kind_and_keeps_its_own_trait(string name, string debuff)
    {
        var (ship, twin) = (lane.Launch(0, name), lane.Foe(name, y: 400));
        (twin.hp, twin.curHp) = (100000, 100000);
        var holder = twin.buffList.buffs.Single();
        lane.Until(() => twin.buffList.Get(debuff) != null);
        Assert.Equal((true, null), (twin.buffList.buffs.Contains(holder), ship.buffList.Get(debuff)));
    }

    [Theory]
    [InlineData("Human_Guard")]
    [InlineData("Human_Boss1")]
    [InlineData("Human_Boss3")]
    [InlineData("Human_Boss4")]
    [InlineData("Human_Boss5")]
    public void An_aura_holds_without_a_gap(string name)
    {
        var (aura, near) = (lane.Friend(name).skillList.Get(0).name, lane.Friend(y: -300));
        lane.Until(() => near.buffList.Get(aura) != null);
        var changes = 0;
        near.buffList.onBuffChange += () => changes++;
        lane.Step(2);
        Assert.Equal(0, changes);
    }

    [Theory]
    [InlineData("Human_Ranger", 0, 25, 0)]
    [InlineData("Human_Ranger", 5, 35, 10)]
    [InlineData("Human_Fighter", 5, 10, 10)]
    [InlineData("Human_Fighter", 0, 0, 0)]
    [InlineData("Human_Cruiser", 5, 0, 0)]
    public void Ships_dodge_by_trait_and_talent(string name, int talentLevel, int percent, int percentOnceItHasFired)
    {
        const int shots = 2000;
        if (talentLevel > 0) KzTalentTechDefine.RunTechCharFunc(KzTalentTechType.LightDodge, talentLevel, lane.Players[0].globalChars);
        var (ship, foe) = (lane.Friend(name), lane.Foe());
        Assert.Equal(percent, DodgedPercent(), 3f);
        ship.buffList.OnFire();
        Assert.Equal(percentOnceItHasFired, DodgedPercent(), 3f);
        Assert.Equal(shots, Shots(hit => hit.dodgeIgnore = true));

        float DodgedPercent() => 100f - 100f * Shots() / shots;
        int Shots(Action<AttackInfo> change = null)
        {
            (ship.hp, ship.curHp) = (10 * shots, 10 * shots);
            return Enumerable.Range(0, shots).Sum(_ => Strike(foe, ship, 1, change));
        }
    }

    [Fact]
    public void A_sapper_throws_its_charge_at_the_base_and_a_bomber_takes_its_killer_along()
    {
        var wall = Buff.CreateAndAdd<BuffTally>(KzBattle.GetBase(1, 0), null, "Tally");
        lane.Launch(0, "Human_Sapper", x: -800, y: 1200);
        lane.Until(() => wall.Hits.Contains("WallCharge"));

        var killer = Buff.CreateAndAdd<BuffTally>(lane.Foe(1000, y: 250), null, "Tally");
        lane.Friend("Human_Bomber").curHp = 0;
        lane.Until(() => killer.Hits.Contains("HotCargo"), atMost: 1);
    }

    [Fact]
    public void A_medic_brings_a_broken_shield_back()
    {
        var (medic, near, far) = (lane.Friend("Human_Medic"), lane.Friend("Alien_Tank", y: -300), lane.Friend("Alien_Tank", y: -900));
        foreach (var ship in new[] { near, far }) Strike(lane.Foe(), ship, ship.shield.hp + 1, hit => hit.damageType = DamageType.AntiShield);
        Assert.False(near.shield.IsWork());
        medic.skillList.Get("MedicShield").Cast();
        Assert.Equal((true, false), (near.shield.IsWork(), far.shield.IsWork()));
    }
}

/// <summary>The skill modules of flagships, under the pilots and the ranges of each kind of battle.</summary>
public class ModuleSkillTests
{
    static int HasteOf(Unit ship) => ship.skillList.Get("Haste").attr.GetInt("speedAdd");

    // It has the longest guns, TorpedoRing and, in the slot that opens with ten stars, Haste. Among five it is in the back row.
    static Unit Flagship(TestLane lane, float y, string pilot, int command)
    {
        var ship = UnitManager.CreatePrefabUnit(lane.Players[0], "Human_S0308_1", 1, 10, useAttackDistance2: true);
        return lane.Place(ship, 0, y, pilot, command).unit;
    }

    [Theory]
    [InlineData(GameState.BattleKz, "KzUnitAI_SuperMovie")]
    [InlineData(GameState.BattleSimpleMission, "KzUnitAI_SuperSimple")]
    [InlineData(GameState.BattleP5v5, "KzUnitAI_SuperP5v5")]
    public void Missiles_reach_the_ship_at_which_the_pilot_halts(GameState battle, string pilot)
    {
        using var lane = new TestLane(battle);
        var target = Buff.CreateAndAdd<BuffTally>(lane.Foe(1000000, y: 1200), null, "Tally");
        var command = battle == GameState.BattleP5v5 ? KzUnitAI.FreeAttack : KzUnitAI.KzMove;
        Flagship(lane, -1200, pilot, command);
        lane.Step(30);
        target.Hits.Clear();
        lane.Until(() => target.Hits.Contains("TorpedoRing"));
    }

    [Fact]
    public void Haste_comes_on_top_of_the_sprint_to_the_front()
    {
        using var lane = new TestLane();
        var ship = Flagship(lane, -1800, "KzUnitAI_Super", KzUnitAI.KzMove);
        Buff.CreateAndAdd(ship, null, "KzBattleSpeedUp2");
        lane.Step(1);
        Assert.Equal(2 * ship.engine.moveSpeed + HasteOf(ship), ship.engine.moveSpeedBuffAdd);
    }

    [Fact]
    public void Haste_outlasts_the_rush_onto_an_open_field()
    {
        using var lane = new TestLane(GameState.BattleCurise);
        var ship = Flagship(lane, -2500, "KzUnitAI_Super", KzUnitAI.KzCruiseEnter);
        lane.Until(() => ship.isValid);
        Assert.Equal(HasteOf(ship), ship.engine.moveSpeedBuffAdd);
    }
}

/// <summary>Notes the skills whose attacks reach its unit.</summary>
sealed class BuffTally : Buff
{
    public readonly List<string> Hits = [];

    protected override void OnInit() => damageByEffect = true;
    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Hits.Add(damage.info.srcSkill?.name);
}
