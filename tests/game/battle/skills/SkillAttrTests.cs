using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class SkillAttrTests(Drydock dock) : IClassFixture<Drydock>
{
    // Each star is worth half a level.
    SkillAttr Load(string definition, int level = 1, int star = 0, Action<SkillInfo> with = null, Unit unit = null)
    {
        dock.Add("Info/Skill/T_Skill", $"<Skill>{definition}</Skill>");
        Assert.True(InfoSkill.Init());
        ConfigPartGrowth.qualityStarUpSkillLevelFactor = [0.5f, 0.5f, 0.5f, 0.5f, 9, 9, 9, 9, 9, 9];
        var skill = new SkillInfo("T_Skill", new VirtualPartProperty(level, star), 0, 0, -1, "");
        with?.Invoke(skill);
        var attr = new SkillAttr();
        attr.Load(skill, unit, detail: true);
        return attr;
    }

    [Theory]
    [InlineData(1, 0, 100)]
    [InlineData(3, 0, 120)]
    [InlineData(3, 2, 130)]         // two levels and two stars: 20 + 2 · 5
    public void Numbers_grow_with_level_and_stars(int level, int star, float attack)
    {
        var attr = Load("""<AttrBase attack="100"/><AttrLevelUp attack="10" hp="5"/>""", level, star);
        Assert.Equal((attack, attack, attack - 100, false),
            (attr.Get("attack", 0), attr.GetBase("attack"), attr.GetLevelUp("attack"), attr.attr.ContainsKey("hp")));
    }

    [Fact]
    public void Every_gain_is_a_share_of_the_grown_number()
    {
        const string skill = """<AttrBase attack="150" attackCount="3"/><AttrLevelUp attack="25" attackCount="0"/><AttrSpecialUp attack="2"/>""";
        var attr = Load(skill, level: 3, with: s =>
        {
            s.attrAddPercentChar = 10;
            s.attackCountAddChar = 2;
            s.specialUp = 5;
            s.specialAddPercent = 50;
        });
        // 200 grown: a tenth is 20, five points are 10, half of 210 is 105.
        Assert.Equal((335, 20, 115, 135), (attr.Get("attack", 0), attr.GetCharNormal("attack"), attr.GetSpecial("attack"), attr.GetChar("attack")));
        Assert.Equal((5, 3, 5), (attr.attackCount, attr.attackCountBase, attr.Get("attackCount", 0)));
    }

    [Fact]
    public void A_ship_adds_spare_power_and_what_it_is()
    {
        using var ship = new TestShip(("L1", "T_Gun"));
        ship.Unit.summaryAttr[(int)UnitSummaryAttrType.Hp] = 1000;
        ConfigPartGrowth._.SkillAttrAddPercentByPowerLeft.value = 0.5f;
        const string skill = """
            <AttrBase attack="200" radius="50"/><AttrLevelUp attack="1"/>
            <GainUnitSummaryAttr type="Hp" factor="0.02"/><GainUnitSummaryAttr type="Hp" name="radius" factor="0.01"/>
            """;
        var attr = Load(skill, unit: ship.Unit);
        // 93 of 100 power to spare, half a percent each; 20 for the hull.
        Assert.Equal((93, 93, 20), (ship.Unit.leftPower, attr.GetPowerLeft("attack"), attr.GetSA("attack")));
        Assert.Equal((313, 60), (attr.Get("attack", 0), attr.Get("radius", 0)));
    }

    [Theory]
    [InlineData(0, 10, 0)]
    [InlineData(100, 5, 50)]
    [InlineData(900, 4, 90)]        // never sooner than its least
    public void Quickness_shortens_the_wait(int points, float cooldown, float percent)
    {
        var attr = Load("""<Generic cooldown="10" minCooldown="4"/><AttrBase attack="1"/>""", with: s => s.cdReducePointChar = points);
        Assert.Equal((cooldown, percent, cooldown), (attr.cooldown, attr.cooldownCharSubPointPercent, attr.Get("cooldown", 0)));
    }

    [Theory]
    [InlineData(80, 50, 50)]
    [InlineData(40, 50, 40)]
    [InlineData(1, -3, 3)]
    [InlineData(80, 0, 80)]
    public void Limits_are_maxima_or_if_negative_minima(float value, float limit, float expected) =>
        Assert.Equal(expected, Load($"""<AttrBase count="{value}"/><AttrLimit count="{limit}"/>""").Get("count", 0));
}
