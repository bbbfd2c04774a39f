using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class SupportSkillTests : SkillRange
{
    static bool IsLinked(Unit unit) => unit.buffList.Get("MedicLink") != null;

    [Theory]
    [InlineData(1000, 950, 1000)]    // never above the maximum
    [InlineData(999, 500, 649)]      // 149.85 is cut
    [InlineData(1000, 0, 0)]         // the dead stay dead
    public void A_medic_heals_fifteen_percent(int hp, int before, int after)
    {
        var (medic, hurt, far) = (lane.Friend(1000, 500), lane.Friend(hp, before, y: 200), lane.Friend(1000, 500, y: 300));
        Teach(medic, nameof(SkillMedic), attr: "hpRecoverPercent='15' radius='300'").Cast();
        Assert.Equal((after, 500, 500), (hurt.curHp, far.curHp, medic.curHp));
    }

    [Theory]
    [InlineData(nameof(SkillMedicLink), "")]
    [InlineData(nameof(SkillPartMedicLinkModule), "")]
    [InlineData(nameof(SkillLink), "linkName='MedicLink' buffName='MedicLink'")]
    public void Beams_leave_the_healthy_for_the_nearest_hurt_and_end_with_their_medic(string kind, string info)
    {
        var medic = lane.Friend();
        SimpleUnit[] friends =
        [
            lane.Friend(1000, x: 200, y: -50), lane.Friend(1000, x: -250, y: -200), lane.Friend(1000, y: 350), lane.Friend(1000, 1, y: -450),
        ];
        Teach(medic, kind, info: info, attr: "count='1' radius='500' hpRecoverPerSec='20' value='20'");
        lane.Step(1);
        Assert.Equal([false, false, true, false], friends.Select(IsLinked));
        friends[0].curHp = friends[1].curHp = 100;
        lane.Step(3);
        Assert.Equal([true, false, false, false], friends.Select(IsLinked));
        Assert.InRange(friends[0].curHp, 130, 160);
        lane.Bury(medic);
        Assert.DoesNotContain(friends, IsLinked);
    }

    [Theory]
    [InlineData(nameof(SkillMedicLink), false)]
    [InlineData(nameof(SkillPartMedicLinkModule), true)]
    public void Only_the_medic_ship_leaves_the_smallest_alone(string kind, bool isServed)
    {
        var (medic, craft) = (lane.Friend(), lane.Friend(1000, 100, y: 200));
        craft.defenceType = DefenceType.Mini;
        Teach(medic, kind, attr: "count='2' radius='500'");
        lane.Step(1);
        Assert.Equal(isServed, IsLinked(craft));
    }

    [Fact]
    public void A_patient_keeps_its_medics_pace_while_the_sprint_of_both_fades()
    {
        var (medic, second, tank) = (lane.Friend("Human_Medic"), lane.Friend("Human_Medic", x: 100), lane.Friend("Human_Tank", y: 100));
        SimpleUnit[] fleet = [medic, second, tank];
        foreach (var ship in fleet) Bless(ship, "KzBattleSpeedUp");
        lane.Step(1);
        Assert.True(IsLinked(tank) && IsLinked(medic) && IsLinked(second));
        Assert.All(fleet, ship => Assert.Equal(2 * medic.engine.moveSpeed, ship.engine.moveSpeedBuffed));
        lane.Step(5);
        Assert.All(fleet, ship => Assert.Equal(medic.engine.moveSpeed, ship.engine.moveSpeedBuffed));
        lane.Bury(medic);
        lane.Bury(second);
        Assert.Equal(0, tank.engine.moveSpeedBuffAdd);
    }

    [Fact]
    public void Self_repair_begins_below_its_threshold_and_gives_what_it_says()
    {
        var ship = lane.Friend(1000, 300);
        Teach(ship, nameof(SkillPartRestoreHpModule), Triggered(4), attr: "hpRecoverPercent='40' restorePercent='30'");
        lane.Step(1);
        Assert.Equal(300, ship.curHp);
        ship.curHp = 299;
        lane.Step(6);
        Assert.Equal(699, ship.curHp);
    }

    [Fact]
    public void A_boss_mends_below_a_third_for_as_long_as_it_casts()
    {
        var boss = lane.Foe(1000, 330);
        Teach(boss, nameof(SkillBossRestoreHp), Triggered(5), attr: "hpRecoverPercent='25'");
        lane.Step(1);
        Assert.Equal(330, boss.curHp);
        boss.curHp = 329;
        lane.Step(8);
        Assert.InRange(boss.curHp - 329, 240, 255);
    }

    [Theory]
    [InlineData("", "near far")]
    [InlineData("includeSelf='true'", "self near far")]
    [InlineData("auraAreaType='All'", "near far aside")]
    [InlineData("auraAreaType='Radius' auraRadius='500'", "near aside")]
    public void An_aura_holds_its_buff_on_those_in_its_area(string area, string served)
    {
        Dictionary<string, SimpleUnit> ships = new()
        {
            ["self"] = lane.Friend(), ["near"] = lane.Friend(y: -200), ["far"] = lane.Friend(y: -900),
            ["aside"] = lane.Friend(x: 450), ["foe"] = lane.Foe(),
        };
        Define("AuraAttackSpeedUp", nameof(SkillAuraBuff), info: area, attr: "speedUpPercent='10'");
        Learn(ships["self"], "AuraAttackSpeedUp");
        for (var frame = 0; frame < 90; frame++)
        {
            lane.Frame();
            Assert.Equal(served, string.Join(" ", ships.Where(ship => ship.Value.engine.moveSpeedBuffAdd > 0).Select(ship => ship.Key)));
        }
        ships["self"].Die();
        lane.Step(0.55f);
        Assert.Equal(0, ships["near"].engine.moveSpeedBuffAdd);
    }

    SkillSummonUnit Hangar(string kind, int maxCount, string info = "")
    {
        var carrier = lane.Friend();
        AddPoints(carrier, "SummonPoint", -100, 0, 100);
        var numbers = $"maxCount='{maxCount}' unitRenewDuration='2' unitSummonDuation='0'";
        var hangar = (SkillSummonUnit)Teach(carrier, kind, info: $"unitSummonSubType='Fighter' delay='1' {info}", attr: numbers);
        Assert.Null(hangar.Summon());
        lane.Step(1.05f);
        return hangar;
    }

    [Fact]
    public void A_hangar_launches_in_turn_takes_back_at_once_and_replaces_slowly()
    {
        var hangar = Hangar(nameof(SkillSummonUnit), 3);
        Unit[] craft = [hangar.Summon(), hangar.Summon(), hangar.Summon()];
        Assert.Null(hangar.Summon());
        Near([-100, 0, 100], craft.Select(one => hangar.unit.Object.ToLocal(one.position).X));
        Assert.Equal(("Human_Fighter", "KzUnitAI_Summoned"), (craft[0].unitName, craft[0].Get<KzUnitAI>().GetType().Name));

        hangar.Unsummon(craft[0]);
        craft[1].Die();
        Assert.Equal(1, hangar.unitLeftCount);
        Assert.Equal(2, lane.Until(() => hangar.unitLeftCount == 2), 0.05f);
        lane.Step(5);
        Assert.Equal(2, hangar.unitLeftCount);
    }

    [Theory]
    [InlineData(2, "", 0, 0)]
    [InlineData(5, "", 3, 0)]
    [InlineData(5, "destoryUnitOnDie='false'", 3, 3)]
    public void A_wave_is_launched_whole_and_dies_with_its_carrier(int stock, string info, int launched, int survivors)
    {
        var hangar = Hangar(nameof(SkillSummonUnitMulti), stock, info);
        hangar.Summon();
        hangar.Summon();
        Assert.Equal(launched, Craft());
        hangar.unit.Free();
        Assert.Equal(survivors, Craft());

        static int Craft() => UnitManager.GetUnits(0).Count(unit => unit.isAlive && unit.unitName == "Human_Fighter");
    }
}
