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
    [InlineData(null, "TechMissileShooter")]
    public void An_attack_reaches_the_ships_ahead(string boss, string name)
    {
        var caster = lane.Foe(boss ?? TestLane.PlainShip, y: 600);
        var skill = boss != null ? caster.skillList.Get(name) : Learn(caster, name);
        var row = Enumerable.Range(-2, 5).Select(i => lane.Friend(10000, x: i * 110)).ToArray();
        lane.Step(12);
        Assert.InRange(row.Sum(ship => ship.hp - ship.curHp), skill.attr.Get("attack") / 2, 10000);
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
