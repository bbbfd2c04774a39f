using System.Text.RegularExpressions;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class SkillTextTests : SkillRange
{
    static SkillInfo Carried(string name, int level = 1, int star = 0, int quality = -1, string remark = "") =>
        new(name, new VirtualPartProperty(level, star), 0, 0, quality, remark);

    static string Plain(string text) => Regex.Replace(text, "<.*?>", "");

    // The game's texts of this skill, with numbers that no balancing changes.
    static void Renumber(string name, string generic = "cooldown='20' duration='1'", string more = "")
    {
        var skill = InfoSkill.Get(name);
        Define("T", "", generic + " category='Damage'", attr: "attack='40' attackCount='10' armorIgnore='1'", target: "castDistance='900'",
            more: "<AttrLevelUp attack='4'/>" + more);
        var own = InfoSkill.Get("T");
        skill.generic = own.generic;
        skill.target = own.target;
        skill.attrBase = own.attrBase;
        skill.attrLevelUp = own.attrLevelUp;
        (skill.attrGain, skill.attrStarUp, skill.gainUnitSummaryAttr) = (own.attrGain, own.attrStarUp, own.gainUnitSummaryAttr);
    }

    [Fact]
    public void The_description_has_the_grown_numbers_and_the_details_say_where_they_come_from()
    {
        Renumber("MissileVolley");
        var skill = Carried("MissileVolley", level: 6, remark: "StarUpUnlock.5");
        (skill.attrAddPercentChar, skill.cdReducePointChar) = (10, 25);
        var text = skill.ToInfoText(true, out var details, showName: true, showRemark: true, showCate: true, showLevel: true);
        var name = TavoLocalization.GetCore("Skill", "MissileVolley");
        Assert.Equal($"Opened by stars(5 stars)\n{name} [Damage] Level 6\nSends 10 missiles ahead in a row, 66(+6) damage each.", Plain(text));
        Assert.StartsWith("Numbers\nQuickness 25 (-20%)\nCooldown 16(-4) s\nLasts 1 s\nReach 900\n", Plain(details));
        Assert.EndsWith($"{TavoLocalization.GetCore("Attribute", "ArmorIgnore")}\nWhere they come from\nFrom parts [+10%] Damage+6", Plain(details));
    }

    [Theory]
    [InlineData(20, "Cooldown 20 s", "Cooldown 20 s")]
    [InlineData(9998, "Cooldown 9998 s", "Once a battle")]
    [InlineData(9999, "Once a battle", "Once a battle")]
    public void A_very_long_cooldown_is_once_a_battle(int cooldown, string line, string inDetails)
    {
        Renumber("MissileVolley", $"cooldown='{cooldown}'");
        var skill = Carried("MissileVolley");
        skill.ToInfoText(true, out var details, false, false, false, false);
        Assert.Equal(line, skill.ToCDText(true, ""));
        Assert.Contains(inDetails, details);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void One_more_star_is_worth_the_same_at_every_star(int star)
    {
        Renumber("MissileVolley", more: "<AttrStarUp attack='5'/><GainUnitSummaryAttr type='Hp' factor='0.015'/>");
        ConfigPartGrowth.qualityStarUpSkillLevelFactor[0] = 0.5f;
        var skill = Carried("MissileVolley", star: star);
        Assert.Equal("Damage +7\n", skill.ToAttrStarUpText());
        Assert.Equal("Grows with the ship\nDamage: 1.5% of Hull", Plain(skill.ToSAGainText()));
    }

    [Theory]
    [InlineData("English")]
    [InlineData("ChineseSimplified")]
    public void Every_skill_of_the_game_is_told_without_a_gap(string language)
    {
        InLanguage(language);
        try
        {
            var carrier = lane.Friend();
            (carrier.weapon.attackInfo.defencePenetration, carrier.dodge) = (5, 5);
            foreach (var name in InfoSkill.Names)
            {
                var skill = new SkillInfo(name, carrier.part, 0, 0, 5, "Quality") { attrAddPercentChar = 50, cdReducePointChar = 10 };
                var text = skill.ToInfoText(true, out var details, true, true, true, true) + details + skill.ToAttrStarUpText();
                Assert.DoesNotMatch(@"[{}]|%\d+-|\+0(?![.\d])", text);
                Assert.Equal(language == "ChineseSimplified", text.Any(letter => letter > 0x3000));
            }
        }
        finally { InLanguage("English"); }

        static void InLanguage(string language)
        {
            TavoLocalization.InitEnv(language, ["Story", "Shop", "Book"], "Data/Lang", "List", "BadWord");
            TavoLocalization.LoadFromResources();
        }
    }
}
