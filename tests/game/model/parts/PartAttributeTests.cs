using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartAttributeTests : IClassFixture<Drydock>
{
    static readonly string[] kinds = ["Kinetic", "Energy", "Explosive", "Particle", "Quantum"];
    static readonly string[] targets =
    [
        "AntiHull", "AntiMini", "AntiLight", "AntiMiddle", "AntiHeavy", "AntiSuper", "AntiBuilding", "AntiShield", "AntiArmor",
    ];

    public PartAttributeTests()
    {
        ConfigInlineIcon._ = [];
        foreach (var name in kinds.Concat(targets).Append("Heavy")) ConfigInlineIcon._[name] = $"<{name}>";
    }

    // ---- numbers ----

    // T_Gun: attack 100, 10 a level, 5 a star; a star is also worth two levels, three at quality 4.
    [Theory]
    [InlineData(0, 1, 0, 100)]
    [InlineData(0, 4, 0, 130)]
    [InlineData(0, 4, 2, 180)]
    [InlineData(4, 4, 2, 200)]
    public void The_base_grows_with_level_and_stars(int quality, int level, int star, int attack)
    {
        var part = Shipyard.OnShelf("T_Gun", quality, level, star);
        Assert.Equal(attack, ((Weapon)part.partImp).attackInfo.attack);
        part.Object.Destroy();
    }

    [Fact]
    public void One_that_no_table_names_is_its_default()
    {
        var part = Shipyard.OnShelf("T_Gun", level: 40, star: 9);
        var count = new PartAttributeInt("", "AttackCount", 0);
        count.LoadBase(part, PartDefine.GetInfoAttrBase("T_Gun"), PartDefine.GetInfoAttrLevelUp("T_Gun"), null, 1);
        Assert.Equal((1, 1), (count.base1, count.total));
        part.Object.Destroy();
    }

    [Theory]
    [InlineData(333, 3, 15, 0, 52)]
    [InlineData(333, 3, -15, 0, -46)]
    [InlineData(333, 0, 15, 10, 59)]        // each share is cut on its own: 49.95 and 10.5
    public void Whole_characteristic_shares_are_cut(int basis, int add, float percent, float maxPercent, int expected)
    {
        var hp = new PartAttributeInt("hp", "Hp", 0) { base_ = basis, charAdd = add, charAddPercent = percent, charAddMaxPercent = maxPercent };
        hp.SumChar(105);
        Assert.Equal(expected, hp.char_);
    }

    [Theory]
    [InlineData(0.25f, 0.2f, 0.25f)]
    [InlineData(0.75f, 0.8f, 0.75f)]
    [InlineData(1.25f, 1.2f, 1.25f)]
    public void Real_ones_are_rounded(float add, float oneDecimal, float twoDecimals)
    {
        var one = new PartAttributeFloat("fireRate", "FireRate", 0) { charAdd = add };
        var two = new PartAttributeFloat2("fireRate", "FireRate", 0) { charAdd = add };
        one.SumChar();
        two.SumChar();
        Assert.Equal((oneDecimal, twoDecimals), (one.char_, two.char_));
    }

    public static TheoryData<string, float, float> Totals => new()
    {
        { "no limit", new PartAttributeInt("", "Hp", 0) { base_ = 101 }.total, 101 },
        { "at the limit", new PartAttributeInt("", "Hp", 100) { base_ = 90, sp = 10 }.total, 100 },
        { "above it", new PartAttributeInt("", "Hp", 100) { base_ = 90, sp = 11 }.total, 100 },
        { "a real one above it", new PartAttributeFloat("", "Hp", 5) { base_ = 5.0001f }.total, 5 },
        { "reduced to nothing", new PartAttributeFloatReduce("", "Cooldown", 0) { base_ = 10, sp = 3, char_ = 8 }.total, 0 },
        { "reduced to the limit", new PartAttributeFloatReduce("", "Cooldown", 2) { base_ = 10, sp = 3, char_ = 8 }.total, 2 },
        { "reduced", new PartAttributeFloatReduce("", "Cooldown", 2) { base_ = 10, sp = 1, char_ = 2 }.total, 7 },
        { "from characteristics", new PartAttributeIntChar("Hp", 5) { char_ = 7 }.total, 5 },
        { "with a fixed amount", Summed(new PartAttributeIntInfo("", "MoveSpeed", 0) { base_ = 100, info = 20, charAddPercent = 10 }).total, 132 },
    };

    static PartAttributeInt Summed(PartAttributeInt attribute)
    {
        attribute.SumChar();
        return attribute;
    }

    [Theory]
    [MemberData(nameof(Totals))]
    public void Totals_keep_their_limits(string what, float total, float expected) => Assert.True(total == expected, $"{what}: {total}");

    // ---- texts ----

    public static TheoryData<Func<string>, string> Lines => new()
    {
        { () => new PartAttributeInt("", "Hp", 0) { base_ = 100, char_ = 20 }.ToTextString(), "Hull 120[(+20)]" },
        { () => new PartAttributeInt("", "Hp", 0) { char_ = 20 }.ToTextString(), "Hull [20]" },
        { () => new PartAttributeInt("", "Hp", 0).GetValueText(), "0" },
        { () => new PartAttributePercent("", "Dodge", 0) { base_ = 10, char_ = 2.5f }.ToTextString(), "Dodge 12.5%[(+2.5%)]" },
        { () => new PartAttributeFloatReduce("", "Cooldown", 0) { base_ = 10, char_ = 2 }.ToTextString(), "Cooldown 8[(-2)]" },
        { () => new PartAttributeIntChar("Armor", 5) { char_ = 7 }.GetValueText(), "[5]" },
        { () => new PartAttributePercentChar("Armor", 0) { char_ = 7 }.GetValueText(), "7%" },
        { () => new PartAttributeIntShow("DPS", 80, 30).GetValueText(), "80[(+30)]" },
        { () => new PartAttributeFloatWrapTwoValue("Duration", Real(2.5f), Real(10), "").GetValueText(), "2.5/10" },
        { () => new PartAttributeFloatWrapTwoValue("Duration", Real(2.5f), Real(10), "SecondShort").ToTextString(), "Duration 2.5/10 s" },
        { () => new PartAttributeTextDamageType(DamageType.Kinetic | DamageType.AntiHeavy).GetValueText(), "<Kinetic>Kinetic <AntiHeavy>anti-heavy" },
        { () => new PartAttributeTextDamageType(0).GetValueText(), "Plain" },
        { () => new PartAttributeTextIcon("DefenceType") { type = "DefenceType", key = "Heavy" }.ToTextString(), "Class <Heavy>Heavy" },
        { () => Array([0, 0, 0, 0, 0], 0).ToTextString(), "Resistance " },
        { () => Array([10, 0, 0, 0, 0], 5).ToTextString(), "Resistance <Kinetic>10 <Energy>[5] " },
        { () => Anti(20, 20, 20, 20, 20, 50), "Against <AntiHull>+20% <AntiBuilding>+50% " },
        { () => Anti(10, 20, 30, 40, 50), "Against <AntiMini>+10% <AntiLight>+20% <AntiMiddle>+30% <AntiHeavy>+40% <AntiSuper>+50% " },
        { () => Anti(10, 10, 20, 20, 30), "Against <AntiHull>+10% <AntiMiddle>+20% <AntiHeavy>+20% <AntiSuper>+30% " },
        { () => Anti(0, 0, 0, 15, 0, 0, 25), "Against <AntiHeavy>+15% <AntiShield>+25% " },
        { () => Anti(20, 20, 20, 20, 20, 0, 20, -10), "Against <AntiHull>+20% <AntiArmor>-10% " },
    };

    static PartAttributeFloat Real(float value) => new("", "Duration", 0) { base_ = value };

    static PartAttributeIntArray Array(int[] values, int energyChar)
    {
        var array = new PartAttributeIntArray("resistance", "Resistance", "", kinds);
        values.CopyTo(array.baseArray, 0);
        array.charArray[1] = energyChar;
        Assert.Equal(values.Any(v => v != 0) || energyChar != 0, array.valid);
        return array;
    }

    static string Anti(params float[] values)
    {
        var anti = new PartAttributePercentArrayAnti(0);
        values.CopyTo(anti.baseArray, 0);
        return anti.ToTextString();
    }

    [Theory]
    [MemberData(nameof(Lines))]
    public void Panels_show_a_line(Func<string> line, string expected) => Assert.Equal(expected, Green.In(line()));

    [Fact]
    public void Panels_show_what_the_next_level_and_star_bring()
    {
        var part = Shipyard.OnShelf("T_Gun");
        var attack = ((Weapon)part.partImp).weaponInfo.attackAttr;
        var rate = ((Weapon)part.partImp).weaponInfo.fireRateAttr;
        Assert.Equal(("Attack +10", "Attack +25", ""), (
            attack.ToTextString(part, PartAttributeShowContent.LevelUpAdd),
            attack.ToTextString(part, PartAttributeShowContent.StarUpAdd),
            rate.ToTextString(part, PartAttributeShowContent.StarUpAdd)));
        part.Object.Destroy();
    }

    [Fact]
    public void A_switch_is_green_when_a_characteristic_has_set_it()
    {
        var part = Shipyard.OnShelf("T_Gun");
        part.charList.Add(new Characteristic(part, CharType.WeaponShieldIgnore, 1, CharScope.Self, "Fix", -1, ""));
        var byChar = new PartAttributeBool("", "ShieldIgnore");
        var byItself = new PartAttributeBool("", "ShieldIgnore") { value = true };
        byChar.LoadChar(part, CharType.WeaponShieldIgnore);
        byItself.LoadChar(part, CharType.WeaponShieldIgnore);
        Assert.Equal((true, true, true, false), (byChar.value, byItself.value, byChar.isChar, byItself.isChar));
        part.Object.Destroy();
    }

    // ---- long descriptions ----

    public static TheoryData<string, object, string> Descriptions => new()
    {
        { "Resistance", new[] { 0, 50, 100, 0, 0 }, "0 50 100 0 0 0% 33.3% 50% 0% 0%" },
        { "Deflection", new[] { 0, 45, 0, 0, 0 }, "0 45 0 0 0 0% 34.5% 0% 0% 0%" },
        { "Immune", null, "40" },
        { "DamageType", DamageType.Kinetic | DamageType.Explosive, "Explosive Kinetic" },
        { "DefenceType", "Heavy", "Heavy" },
        { "Resist", null, "" },
        { "ResistancePenetration", "7", "" },
        { "Hp", "120", "120" },
    };

    [Theory]
    [MemberData(nameof(Descriptions))]
    public void Descriptions_say_what_a_number_is_worth(string key, object argument, string numbers)
    {
        var text = PartAttributeConfig.GetAttribueDesc(null, key, argument);
        if (numbers == "") Assert.Equal("", text);
        foreach (var number in numbers.Split(' ')) Assert.Contains(number, text);
    }
}
