using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class HitBuffTests : SkillRange
{
    const string real = "damageType='Real'";

    [Theory]
    [InlineData("SecondaryDamage", "attack='7'", 7)]
    [InlineData("SecondaryDamagePercent", "attackPercent='25'", 25)]    // of the first hit, even after a stronger one
    public void Each_hit_is_followed_by_a_second_on_its_own_target(string kind, string numbers, int second)
    {
        var (ship, first, other) = (lane.Friend(), lane.Foe(1000), lane.Foe(1000, x: 200));
        Bless(ship, kind, numbers, real);
        Strike(ship, first, 100);
        Strike(ship, other, 200);
        Strike(ship, other, 300, hit => hit.srcPart = null);
        lane.Step(1);
        Assert.Equal((900 - second, 500 - second), (first.curHp, other.curHp));
    }

    [Fact]
    public void A_used_buff_forgets_its_last_owner_and_nothing_follows_into_the_next_battle()
    {
        var (weak, strong, foe) = (lane.Friend(), lane.Friend(x: 200), lane.Foe(1000));
        var buff = Bless(weak, "SecondaryDamage", "attack='7'", real);
        Strike(weak, foe, 10);
        weak.buffList.Free();
        Assert.Same(buff, Bless(strong, "SecondaryDamage", "attack='50'", real));
        Strike(strong, foe, 10);
        lane.Step(0.2f);
        Assert.Equal(1000 - 17 - 60, foe.curHp);

        Strike(strong, foe, 10);
        BuffManager.Clear();
        lane.Step(0.2f);
        Assert.Equal(1000 - 17 - 60 - 10, foe.curHp);
    }

    [Theory]
    [InlineData("", true, 500, 511)]
    [InlineData("", true, 995, 1000)]
    [InlineData("", false, 500, 500)]
    [InlineData("effectiveRange='global'", false, 500, 511)]
    [InlineData("damageType='Real'", true, 500, 511)]
    [InlineData("damageType='Kinetic,Energy'", true, 500, 500)]
    public void A_vampire_drinks_from_the_hits_that_its_table_names(string info, bool isOwnPart, int before, int after)
    {
        var ship = lane.Friend(1000, before);
        Bless(ship, "Vampire", "hpVampirePercent='10'", info);
        Strike(ship, lane.Foe(1000), 101, hit => hit.srcPart = isOwnPart ? ship.part : null);
        Assert.Equal(after, ship.curHp);
    }

    [Fact]
    public void Shield_and_armour_drink_too_and_a_later_plate_no_more_than_the_one_before()
    {
        var (ship, other) = (lane.Friend("Alien_Tank"), lane.Friend("Human_Tank", x: 300));
        ship.armors = [ship.armor, null, other.armor];
        (ship.armor.curArmorHp, other.armor.curArmorHp, ship.shield.curHp) = (ship.armor.armorHp - 4, 100, 100);
        Bless(ship, "VampireToArmor", "armorHpVampirePercent='10'");
        Bless(ship, "VampireToShield", "shieldHpVampirePercent='20'");
        Strike(ship, lane.Foe(1000), 100);
        Assert.Equal((ship.armor.armorHp, 104, 120), (ship.armor.curArmorHp, other.armor.curArmorHp, ship.shield.curHp));
    }

    [Theory]
    [InlineData(490, 150)]
    [InlineData(500, 100)]
    public void A_finisher_hits_the_weak_harder(int curHp, int damage)
    {
        var ship = lane.Friend();
        Bless(ship, "AttackAddTHL", "attackAddPercent='50.9' targetHpLessPerent='50'");
        Assert.Equal(damage, Strike(ship, lane.Foe(1000, curHp), 100));
    }

    [Theory]
    [InlineData("Alien_TurretNormal", 100)]
    [InlineData("Alien_Cruiser", 0)]
    public void Structures_are_always_hit_critically(string name, float critChance)
    {
        var (ship, foe) = (lane.Friend(), lane.Foe(1000));
        foe.unitName = name;
        Bless(ship, "Dehead");
        AttackInfo struck = null;
        Strike(ship, foe, 10, hit => struck = hit);
        Assert.Equal(critChance, struck.infoAE.fCritProb);
    }

    [Theory]
    [InlineData(0, 100, 12)]
    [InlineData(0, 0, 0)]
    [InlineData(1, 100, 0)]
    public void Only_the_player_knocks_money_loose(int side, int prob, int money)
    {
        SimpleUnit[] ships = [lane.Friend(1000), lane.Foe(1000)];
        Bless(ships[side], "Greed", $"money='12' prob='{prob}'");
        KzBattle.loot = new KzBattleLoot(isBattleKz: true);
        Strike(ships[side], ships[1 - side], 10);
        Assert.Equal(money, KzBattle.loot.lootDict.GetValueOrDefault(KzBattleLoot.money)?.count ?? 0);
    }

    [Theory]
    [InlineData(nameof(SkillAttackPassiveDebuff), "", true, true)]
    [InlineData(nameof(SkillAttackPassiveDebuff), "", false, false)]
    [InlineData(nameof(SkillOnDamagePassiveDebuff), "", false, true)]
    [InlineData(nameof(SkillOnDamagePassiveDebuff), "", true, false)]
    [InlineData(nameof(SkillOnDamagePassiveDebuff), "holderBuff='OnShieldDamageByDebuffHolder'", false, false)]    // it has no shield
    public void A_holder_hands_its_debuff_on(string kind, string holder, bool strikes, bool isFoeSlowed)
    {
        var (ship, foe) = (lane.Friend(1000), lane.Foe(1000));
        Teach(ship, kind, info: $"debuff='SpeedDown' {holder}", attr: "speedDownPercent='50' effectTime='1'");
        Strike(strikes ? ship : foe, strikes ? foe : ship, 10);
        Assert.Equal(isFoeSlowed, foe.engine.moveSpeedBuffAdd < 0);
    }

    [Theory]
    [InlineData(299, 1)]
    [InlineData(300, 0)]
    public void Thorns_answer_whoever_is_near_along_the_lane(float y, int answers)
    {
        var ship = lane.Friend(1000);
        Teach(ship, nameof(SkillThorns), info: "bullet='T_Tracer'", attr: "radius='300'");
        Strike(lane.Foe(x: 800, y: y), ship, 10);
        Assert.Equal(answers, Tracer.Shots.Count(shot => shot.Attack is { missileType: MissileType.Trace, triggerAttackEffect: false }));
    }

    [Fact]
    public void A_dodger_evades_all_for_a_while_which_blasts_shorten()
    {
        var (ship, foe) = (lane.Friend(1000), lane.Foe());
        Bless(ship, "Dodge");
        Assert.Equal(10, Strike(foe, ship, 10, hit => hit.dodgeIgnore = true));
        lane.Step(5);
        Assert.Equal(0, Strike(foe, ship, 10));
        lane.Step(0.6f);
        Assert.Equal(0, Strike(foe, ship, 10, hit => hit.damageType = DamageType.Explosive));
        lane.Step(0.15f);
        Assert.Equal(10, Strike(foe, ship, 10));
        lane.Step(1);
        Assert.Equal(0, Strike(foe, ship, 10));
    }

    [Fact]
    public void Without_a_phase_of_its_own_the_buff_only_tests_the_ships_chance()
    {
        var (ship, foe) = (lane.Friend(1000), lane.Foe());
        Bless(ship, "Dodge", attr: "allDodgeTime='0'");
        Assert.Equal(10, Strike(foe, ship, 10));
        lane.Step(5);
        Assert.Equal(10, Strike(foe, ship, 10));
        ship.dodge = 100;
        Assert.InRange(Enumerable.Range(0, 100).Count(_ => Strike(foe, ship, 1) == 0), 70, 90);    // the most that anybody can
    }

    [Fact]
    public void The_assassin_is_safe_for_a_moment()
    {
        var (ship, foe) = (lane.Friend(1000), lane.Foe());
        Buff.CreateAndAdd<BuffAssassin>(ship, null, "Assassin").StartInvincible();
        Assert.Equal(1.5f, lane.Until(() => Strike(foe, ship, 10) > 0), 0.04f);
    }

    [Theory]
    [InlineData(false, 960)]
    [InlineData(true, 1000)]
    public void A_last_strike_hits_all_enemies_unless_the_battle_is_over(bool isOver, int left)
    {
        var (ship, friend) = (lane.Friend(), lane.Friend(1000, x: 200));
        SimpleUnit[] foes = [lane.Foe(1000), lane.Foe(1000, x: 800, y: 1500)];
        Teach(ship, nameof(SkillSelfBuffAttackInfo), info: $"buff='DeathAllDamage' {real}", attr: "attack='40'");
        ship.Die();
        KzBattle.isGameStop = isOver;
        lane.Step(1);
        Assert.Equal((left, left, 1000), (foes[0].curHp, foes[1].curHp, friend.curHp));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_dying_ship_fires_while_the_owner_of_its_aura_lives(bool ownerLives, int shots)
    {
        var (owner, friend) = (lane.Friend(), lane.Friend(x: 200));
        Teach(owner, nameof(SkillAuraBuffAttackInfo), info: "buff='AuraDeathAttack' bullet='T_Tracer'");
        lane.Step(0.5f);
        if (!ownerLives) owner.Die();
        friend.Die();
        Assert.Equal(shots, Tracer.Shots.Count);
    }
}
