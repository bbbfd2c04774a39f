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
    public void A_medic_brings_a_broken_shield_back()
    {
        var (medic, near, far) = (lane.Friend("Human_Medic"), lane.Friend("Alien_Tank", y: -300), lane.Friend("Alien_Tank", y: -900));
        foreach (var ship in new[] { near, far }) Strike(lane.Foe(), ship, ship.shield.hp + 1, hit => hit.damageType = DamageType.AntiShield);
        Assert.False(near.shield.IsWork());
        medic.skillList.Get("MedicShield").Cast();
        Assert.Equal((true, false), (near.shield.IsWork(), far.shield.IsWork()));
    }
}

/// <summary>Notes the skills whose attacks reach its unit.</summary>
sealed class BuffTally : Buff
{
    public readonly List<string> Hits = [];

    protected override void OnInit() => damageByEffect = true;
    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Hits.Add(damage.info.srcSkill?.name);
}
