using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Tests.Game;

public class CharacteristicsListTests(Drydock dock) : IClassFixture<Drydock>
{
    static CharacteristicsList List(params (CharType Type, float Value)[] chars)
    {
        var provider = new VirtualPartProperty(1, 0);
        foreach (var (type, value) in chars) Add(provider, type, value);
        return provider.charList;
    }

    static void Add(VirtualPartProperty provider, CharType type, float value, string target = "") =>
        provider.charList.Add(new Characteristic(provider, type, value, CharScope.Self, "Fix", 0, target));

    static string Show(Characteristic c) => $"{c.remark} {c.type} {c.valueFloat} q{c.quality}";

    [Fact]
    public void Sums_cut_each_whole_number_and_count_an_entry_once()
    {
        var list = List((HpAdd, 10.9f), (HpAddPercent, 2.5f), (HpAdd, 5.9f), (HpRpsAddMaxPercent, 0.5f), (ImmuneKinetic, 0));
        list.GetCharGain(HpAdd, HpAddPercent, HpRpsAddMaxPercent, out int add, out var percent, out var max);
        Assert.Equal((15, 2.5f, 0.5f), (add, percent, max));
        list.GetCharGain(HpAdd, HpAdd, out float real, out percent);
        Assert.Equal((16.8f, 0), (real, percent));
        Assert.Equal((17, 3), (list.GetCharGain2Int(HpAdd, HpAddPercent), list.GetCharGain2Float(HpAddPercent, HpRpsAddMaxPercent)));
        Assert.Equal((true, false), (list.GetCharBool(ImmuneKinetic), list.GetCharBool(ImmuneEnergy)));
    }

    [Fact]
    public void Stat_points_add_up_by_index()
    {
        int[] points = [1, 0, 0, 0, 0];
        List((CommonUnitSP1, 2.9f), (CommonUnitSP5, 3), (CommonLevelAdd, 9)).GetCharSPAdd(points);
        Assert.Equal([3, 0, 0, 0, 3], points);
    }

    // T_Volley: damage, with cooldown, levels and a count. T_Mend: support, with duration and a special attribute.
    [Theory]
    [InlineData("T_Volley", SkillLevelAdd, "level 2")]
    [InlineData("T_Volley", SkillDamageLevelAdd, "level 2")]
    [InlineData("T_Volley", SkillSupportLevelAdd, "")]
    [InlineData("T_Mend", SkillLevelAdd, "")]
    [InlineData("T_Volley", SkillCooldownReducePoint, "cooldown 2")]
    [InlineData("T_Volley", SkillDamageCooldownReducePoint, "cooldown 2")]
    [InlineData("T_Volley", SkillCooldownReducePercent, "")]
    [InlineData("T_Volley", SkillDamageAttrAddPercent, "gain 2.5")]
    [InlineData("T_Volley", SkillAttackCountAdd, "count 2")]
    [InlineData("T_Volley", SkillDurationAdd, "")]
    [InlineData("T_Mend", SkillDurationAdd, "duration 2.5")]
    [InlineData("T_Mend", SkillAttrSpecialUp, "special 2")]
    [InlineData("T_Mend", SkillAttrSpecialAddPercent, "special 2.5%")]
    [InlineData("T_Volley", SkillTargetLevelAdd, "level 2", "T_Volley")]
    [InlineData("T_Volley", SkillTargetLevelAdd, "", "T_Mend")]
    [InlineData("T_Mend", SkillTargetDurationAdd, "duration 2.5", "T_Mend")]
    public void Skills_gain_what_they_can_use(string name, CharType type, string gain, string target = "")
    {
        var provider = new VirtualPartProperty(1, 0);
        Add(provider, type, 2.5f, target);
        var skill = new SkillInfo(name, provider, 0, 0, -1, "") { levelCharAdd = 9, durationAddChar = 9 };
        provider.charList.GetCharSkillGain(skill);

        var gains = new (string Text, float Value)[]
        {
            ("level {0}", skill.levelCharAdd), ("star {0}", skill.starCharAdd), ("cooldown {0}", skill.cdReducePointChar),
            ("gain {0}", skill.attrAddPercentChar),
            ("count {0}", skill.attackCountAddChar), ("duration {0}", skill.durationAddChar),
            ("special {0}", skill.specialUp), ("special {0}%", skill.specialAddPercent),
        };
        Assert.Equal(gain, string.Join(", ", gains.Where(g => g.Value != 0).Select(g => string.Format(g.Text, g.Value))));
    }

    // ---- what a part's definition and affixes give ----

    [Theory]
    [InlineData(0, 20, "")]
    [InlineData(4, 4, "Quality HpAdd 1 q0|Quality DefenceAdd 2.1 q4")]
    [InlineData(5, 0, "Quality HpAdd 1 q0|Quality Dodge 3 q5")]          // rare ranks below peerless
    [InlineData(7, 0, "Quality HpAdd 1 q0|Quality DefenceAdd 2 q4|Quality Dodge 3 q7")]
    [InlineData(4, 6, "Quality HpAdd 1.1 q0|Quality DefenceAdd 2.1 q4|StarUpUnlock.5 HpAddPercent 10 q4")]
    [InlineData(4, 9, "Quality HpAdd 1.1 q0|Quality DefenceAdd 2.2 q4|StarUpUnlock.5 HpAddPercent 10 q4|StarUpUnlock.9 HpRpsAdd 20 q4")]
    public void A_part_has_what_its_quality_and_stars_open(int quality, int star, string expected)
    {
        dock.Part("T_Lists", "MainFrame", "MainFrame", """
            <ModelRef name="Hull/Warden"/>
            <FixCharList>
                <Characteristic name="HpAdd" base="50"/>
                <Characteristic base="1"/>
                <Characteristic name="WeaponAttackAdd" base="5" scope="Global"/>
            </FixCharList>
            <QualityCharList>
                <Characteristic name="HpAdd" base="1"/>
                <Characteristic name="DefenceAdd" base="2" quality="4+"/>
                <Characteristic name="Dodge" base="3" quality="5,7"/>
                <Characteristic name="MoveSpeedAdd" base="4" quality="6"/>
            </QualityCharList>
            <StarUpUnlockCharList>
                <Characteristic name="HpAddPercent" base="5" condition="1"/>
                <Characteristic name="HpRpsAdd" base="10" condition="3"/>
                <Characteristic name="Dodge" base="10" condition="4"/>
                <Characteristic name="Dodge" base="10"/>
            </StarUpUnlockCharList>
            """);
        PartDefine.Init();
        using var log = new LogWatch();
        var record = new DataPart { name = "T_Lists", quality = quality, level = 1, star = star, ilvl = ConfigPartRandom.IlvlMax(quality) };
        var part = Part.CreateSinglePartForShow(record);
        Assert.Equal([HpAdd, WeaponAttackAdd], part.charList.charList.Take(2).Select(c => c.type));
        Assert.Equal(expected, string.Join("|", part.charList.charList.Skip(2).Select(Show)));
        if (star > 4 && quality > 0) log.Expect("part[T_Lists] _StarUpUnlock condition error, condition=[0]");
        part.Object.Destroy();
    }

    [Fact]
    public void What_cannot_act_is_left_out_and_reported()
    {
        dock.Part("T_Wrong", "Module", "ModuleNormal", """
            <FixCharList><Characteristic name="HpAdd" base="50"/><Characteristic name="HpAdd" base="50" scope="DirectedChild"/></FixCharList>
            """);
        PartDefine.Init();
        using var log = new LogWatch();
        var part = Shipyard.OnShelf("T_Wrong", 2, 1, 0, "TH01", "TG01", "TX01", "none");
        log.Expect("part[T_Wrong] cannot apply char[HpAdd]", "part[T_Wrong.0] cannot apply char[HpAdd][Sturdy1]",
            "part[T_Wrong.0] cannot apply char[HpAdd][Keen1]");
        Assert.Equal(["Fix HpAdd 50 q-1", "Affix.TG01 WeaponAttackAddPercent 8 q1"], part.charList.charList.Select(Show));
        part.Object.Destroy();
    }

    [Fact]
    public void Affixes_bring_characteristics_and_skills()
    {
        var hull = Shipyard.OnShelf("T_Hull", 2, 1, 0, "TH01");
        Assert.Equal(["Affix.TH01 HpAdd 100 q1", "Affix.TH01 DefenceAdd 5 q1"], hull.charList.charList.Select(Show));
        var module = Shipyard.OnShelf("T_Skills", 2, 1, 0, "TV01");
        Assert.Equal(("T_Volley", 3, "Affix.TV01", 2),
            (module.skillInfoList[2].name, module.skillInfoList[2].level, module.skillInfoList[2].remark, module.skillInfoList[2].quality));
        hull.Object.Destroy();
        module.Object.Destroy();
    }

    // ---- the part panel ----

    [Fact]
    public void The_panel_shows_a_block_for_each_source()
    {
        var part = Shipyard.OnShelf("T_Hull", 2, 1, 0, "TH01");
        part.charList.Add(new Characteristic(part, Dodge, 3, CharScope.Self, "StarUpUnlock.5", 2, ""));
        part.charList.Add(new Characteristic(part, WeaponAttackAdd, 4, CharScope.Global, "StarUpUnlock.7", 2, ""));
        part.charList.ApplyFromOther(new Characteristic(DriverCharProvider.inst, HpAddPercent, 6.5f, CharScope.Global, "Driver", -1, ""));
        part.charList.ApplyFromOther(new Characteristic(TalentTechCharProvider.inst, HpAdd, 7, CharScope.Self, "Tech", -1, ""));

        var panel = new PartShowContentCollector();
        part.charList.ToInfoText(panel);
        var lines = panel.charList.SelectMany(b => Enumerable.Range(0, b.count).Select(b.ToTextString).Prepend(b.TitleTextString()));
        Assert.Equal(
        [
            Paint(2, "Sturdy"), Paint(2, "Hull +100"), Paint(2, "Hull defence +5"),
            Paint(3, "Opened by stars"), Paint(3, "Dodge +3% (5 stars)"), Paint(3, "Attack +4 [all weapons] (7 stars)"),
            Tint(Common.normalCharColor, "From others"), Tint(Common.normalCharColor, "Hull +6.5% [from Driver]"),
            Tint(Common.normalCharColor, "Hull +7 [from Talents]"),
        ], lines);
        part.Object.Destroy();

        static string Paint(int quality, string text) => Tint(Common.qualityColors[quality], text);
        static string Tint(Color color, string text) => $"<color=#{TavoColor.ColorToHexStr(color)}>{text}</color>";
    }
}
