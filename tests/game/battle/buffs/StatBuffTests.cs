using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class StatBuffTests : SkillRange
{
    // Attack 101, speed 300, defence 45, shield defence 25, armour 35, dodge 30.
    SimpleUnit Measured(float x = 0)
    {
        var ship = lane.Friend("Alien_Tank", x);
        ship.weapon.attackInfo.attack = 101;
        ship.engine.moveSpeed = 300;
        ship.defence = 45;
        ship.shield.defence = 25;
        ship.armor.armor = 35;
        ship.dodge = 30;
        ship.skillList.Clear();
        ship.buffList.Refresh();
        return ship;
    }

    static string Changes(SimpleUnit ship)
    {
        (string Name, float By)[] changes =
        [
            ("attack", ship.weapon.attackInfoBuffed.attack - 101), ("speed", ship.engine.moveSpeedBuffAdd), ("defence", ship.defenceBuffAdd),
            ("shield", ship.shield.defenceBuffAdd), ("armour", ship.armor.armorBuffAdd), ("dodge", ship.dodgeBuffAdd),
        ];
        return string.Join(" ", changes.Where(change => change.By != 0).Select(change => $"{change.Name}{change.By:+0.#;-0.#}"));
    }

    [Theory]
    [InlineData("AttackUp", "attackUpPercent='20' attackUpDuration='3'", "attack+21", 3)]
    [InlineData("AttackDown", "attackDownPercent='20' effectTime='2'", "attack-21", 2)]
    [InlineData("SpeedUp", "speed='10.1' lifeTimeAfterArrive='4'", "speed+31", 4)]
    [InlineData("SpeedDown", "speedDownPercent='10.3' effectTime='2'", "speed-30", 2)]
    [InlineData("EngineTearer", "speedDownPercent='50' effectTime='2'", "speed-150", 2)]
    [InlineData("DefenceDown", "defenceDownPercent='80' effectTime='2'", "defence-22", 2)]
    [InlineData("DefenceDown", "defenceDownPercent='80' defenceDownLimit='90'", "defence-36", 0)]
    [InlineData("DebShieldDefenceDown", "shieldDefenceDownPercent='30' effectTime='2'", "shield-7", 2)]
    [InlineData("DebArmorDown", "armorDownPercent='30' effectTime='2'", "armour-10", 2)]
    [InlineData("AuraAttackUp", "attackUpPercent='30'", "attack+31", 0.5f)]
    [InlineData("AuraAttackSpeedUp", "attackUpPercent='30' speedUpPercent='10.1'", "attack+31 speed+31", 0.5f)]
    [InlineData("AuraSpeedUp", "speedUpPercent='10.1'", "speed+31", 0.5f)]
    [InlineData("AuraDefenceUp", "defenceUpPercent='30'", "defence+13 shield+13", 0.5f)]
    [InlineData("AuraSuperAtDfUp", "attackUpPercent='20' defenceUpPercent='30'", "attack+21 defence+13 shield+7", 0.5f)]
    [InlineData("AuraComprehensiveUp", "upPercent='30'", "attack+31 defence+13 shield+7", 0.5f)]
    [InlineData("EventAttackDown", "", "attack-51", 0)]
    [InlineData("EventDefenceDown", "", "defence-33", 0)]
    [InlineData("EventDefenceUp", "", "defence+90", 0)]
    [InlineData("EventSpeedUp", "speedUpPercent='33.9'", "speed+99", 0)]
    [InlineData("EventSpeedDown", "speedDownPercent='33.9'", "speed-99", 0)]
    [InlineData("EventPirate", "speedDownPercent='40'", "speed-120", 999)]
    [InlineData("Ranger", "speedAdd='40' dodge='25'", "speed+40 dodge+25", 0)]
    [InlineData("PowerSupplyOverload", "", "attack-76", 0)]
    [InlineData("KzBattleSpeedUp", "", "speed+300", 5)]
    [InlineData("KzBattleSpeedUp2", "", "speed+600", 7.5f)]
    [InlineData("KzBattleSimpleSpeedUp", "", "speed+375", 5)]
    public void It_takes_back_exactly_what_it_gave(string kind, string numbers, string changes, float duration)
    {
        var ship = Measured();
        var buff = Bless(ship, kind, numbers);
        Assert.Equal((changes, duration), (Changes(ship), buff.duration));
        ship.engine.moveSpeed = 7;
        ship.defence = 7;
        ship.shield.defence = 7;
        ship.armor.armor = 7;
        ship.buffList.CancelBuff(buff);
        Assert.Equal("", Changes(ship));
    }

    [Fact]
    public void Attack_buffs_add_up_and_only_light_ships_gain_dodge()
    {
        var ship = Measured();
        ship.defenceType = DefenceType.Light;
        Bless(ship, "AttackUp", "attackUpPercent='30'");
        Bless(ship, "AuraComprehensiveUp", "upPercent='20'");
        Assert.Equal("attack+52 defence+9 shield+5 dodge+6", Changes(ship));
    }

    [Theory]
    [InlineData("KzBattleSpeedUp", 0, 1.5f, 300)]
    [InlineData("KzBattleSpeedUp", 0, 4, 90)]
    [InlineData("KzBattleSpeedUp", 1, 1.5f, 150)]
    [InlineData("KzBattleSimpleSpeedUpEnemy", 1, 2, 130)]
    [InlineData("KzBattleSimpleSpeedUpEnemy", 1, 9, 30)]
    [InlineData("KzBattleSimpleSpeedUpOurs", 0, 2, 300)]
    [InlineData("KzBattleSimpleSpeedUpSuper", 0, 1, 230)]    // halfway to its start line
    public void A_sprint_fades(string kind, int side, float seconds, int speedAdd)
    {
        var ship = side == 0 ? lane.Friend(y: -3500) : lane.Foe();
        ship.engine.moveSpeed = 300;
        Buff.CreateAndAdd(ship, null, kind);
        lane.Step(seconds);
        Assert.Equal(speedAdd, ship.engine.moveSpeedBuffAdd, 6f);
    }

    [Theory]
    [InlineData("KzBattleSpeedUp", false)]
    [InlineData("Ranger", false)]
    [InlineData("RangerModule", false)]
    [InlineData("KzBattleSimpleSpeedUpOurs", true)]
    public void The_first_shot_ends_it(string kind, bool stays)
    {
        var ship = lane.Friend();
        var buff = Bless(ship, kind);
        ship.Fire(FireControl.Release);
        Assert.Contains(buff, ship.buffList.buffs);
        ship.Fire(FireControl.Hold);
        Assert.Equal(stays, ship.buffList.buffs.Contains(buff));
    }

    [Theory]
    [InlineData(1, Kz2ChannelCapture.Own.Player, 0, "attack+11", false)]
    [InlineData(1, Kz2ChannelCapture.Own.Enemy, 2, "", false)]
    [InlineData(0, Kz2ChannelCapture.Own.Neutral, 0, "speed+90", false)]
    [InlineData(2, Kz2ChannelCapture.Own.Player, 2, "attack+21 speed+90", true)]
    public void A_lane_serves_its_owner(int way, Kz2ChannelCapture.Own owner, int level, string changes, bool mendsAndCrits)
    {
        var ship = Measured(x: KzConst.battleKzmoveChannelPosX[way]);
        (ship.curHp, ship.hpRps) = (500, 0);
        Buff.CreateAndAdd(ship, null, "KzBattleChannelCapture");
        BuffKzBattleChannelCapture.Note(way, owner, level);
        BuffKzBattleChannelCapture.RefreshBuff();
        Assert.Equal((changes, mendsAndCrits), (Changes(ship), ship.weapon.attackInfoBuffed.fCritProb > ship.weapon.attackInfo.fCritProb));
        lane.Step(0.15f);
        Assert.Equal(mendsAndCrits ? 510 : 500, ship.curHp);
    }

    [Theory]
    [InlineData("EventDamageDPC", 1000, 1000, 997)]
    [InlineData("EventDamageDPC", 99, 99, 99)]
    [InlineData("RestoreHp", 1000, 500, 520)]
    [InlineData("RestoreHp", 1000, 990, 1000)]
    [InlineData("TutorialHpLock", 1000, 1, 1000)]
    public void The_first_tick_comes_at_once(string kind, int hp, int before, int after)
    {
        var ship = lane.Friend(hp, before);
        Bless(ship, kind, "hpRecoverPercent='20.9'");
        lane.Step(0.05f);
        Assert.Equal(after, ship.curHp);
    }

    [Fact]
    public void An_overload_drains_to_a_fifth_and_begins_mildly_each_time()
    {
        var ship = lane.Friend(1000);
        var overload = Buff.CreateAndAdd(ship, null, "PowerSupplyOverload");
        lane.Step(1.05f);
        Assert.Equal(940, ship.curHp);
        lane.Step(11);
        Assert.Equal(200, ship.curHp);
        ship.curHp = 1000;
        lane.Frame();
        Assert.Equal(966, ship.curHp);

        ship.buffList.Free();
        ship.curHp = 1000;
        Assert.Same(overload, Buff.CreateAndAdd(ship, null, "PowerSupplyOverload"));
        lane.Step(1.05f);
        Assert.Equal(940, ship.curHp);
    }

    [Fact]
    public void Two_pushes_give_the_engine_back_and_a_used_one_pushes_again()
    {
        var ship = lane.Friend();
        var speed = ship.engine.moveSpeed;
        for (var round = 0; round < 2; round++)
        {
            var y = ship.position.Y;
            Bless(ship, "DebRepel", "buffDuration='0.5' backSpeed='200'");
            Bless(ship, "DebRepel", "buffDuration='1' backSpeed='0'");
            lane.Step(0.8f);
            Assert.Equal(0, ship.engine.moveSpeed);
            lane.Step(0.3f);
            Assert.Equal(speed, ship.engine.moveSpeed);
            Assert.InRange(y - ship.position.Y, 90, 101);
        }
    }
}
