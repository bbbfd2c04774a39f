using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class PartRecordTests : Records
{
    const string gun = """{"id":7,"n":"WH_Cannon","q":2,"i":40,"l":5,"s":1,"p":3,"a":"AB01CD02","t":"x","f":"01","baseValue":0,"type":"MainFrame"}""";

    [Fact]
    public void A_part_comes_back_as_it_went_out()
    {
        var part = new DataPart(Json.Parse(gun));
        Assert.Equal(gun, part.ToJsonObject().ToString());
        Assert.Equal("7|WH_Cannon|2|40|5|1|3|AB01CD02|x|01", part.ToSimpleString(true));
        Assert.Equal(gun, new DataPart(part.ToSimpleString(true)).ToJsonObject().ToString());
        Assert.Equal(gun, new DataPart(7, part.ToSimpleString(false)).ToJsonObject().ToString());
        Assert.Equal((false, true), (part.isNew, part.isLock));
    }

    [Theory]
    [InlineData("AB01CD", "AB01")]
    [InlineData("AB0", "")]
    public void A_cut_affix_is_dropped(string text, string kept) =>
        Assert.Equal(kept, new DataPart(Json.Parse("""{"id":1,"n":"x","q":0,"i":0,"l":1,"s":0,"p":0,"a":"TEXT"}""".Replace("TEXT", text))).affixStr);

    [Fact]
    public void The_short_form_may_lack_flags_but_nothing_else()
    {
        Assert.Equal("", new DataPart("7|WH_Cannon||40|5|1|3||").userFlag);
        Assert.ThrowsAny<Exception>(() => new DataPart("7|WH_Cannon|2|40|5|1|3|"));
        Assert.ThrowsAny<Exception>(() => new DataPart("7|WH_Cannon|two|40|5|1|3||"));
    }

    [Theory]
    [InlineData(120, "S+")]
    [InlineData(119, "S")]
    [InlineData(15, "D")]
    [InlineData(14, "D-")]
    [InlineData(-5, "D-")]
    public void Grades(int score, string grade) => Assert.Equal(grade, new DataPart { genericScore = score }.genericScoreLevel);

    [Theory]
    [InlineData("", DataPart.UserFlag_Lock, '1', "01")]
    [InlineData("1", DataPart.UserFlag_Lock, '1', "11")]
    [InlineData("11", DataPart.UserFlag_New, '0', "01")]
    [InlineData("", DataPart.UserFlag_New, '0', "0")]
    public void Flags_keep_their_places(string before, int flag, char value, string after) =>
        Assert.Equal(after, new DataPart { userFlag = before }.CalcUserFlag(flag, value));

    [Theory]
    [InlineData(3, "", true)]
    [InlineData(3, "Special", false)]
    [InlineData(3, "Normal", true)]
    [InlineData(4, "Special", true)]
    [InlineData(4, "Normal", false)]
    public void Each_fifth_star_has_costs_of_its_own(int star, string condition, bool applies) =>
        Assert.Equal(applies, new DataPart { star = star }.StarUpConsumeFilter(new InfoConsume { condition = condition }));

    [Fact]
    public void Value_and_score_follow_the_definition_the_affixes_and_the_growth()
    {
        using var dock = new Drydock();
        dock.Part("T_Worth", "Weapon", "WeaponHeavy", "<Generic baseValue=\"80\"/>");
        Tables.Load();
        var growth = ConfigPartGrowth._;
        growth.BaseValuePartSubFactor[(int)PartSub.WeaponHeavy].value = 1.5f;
        growth.BaseValueRandomQualityFactor.value = 0.5f;
        growth.BaseValueSpecialQualityFactor.value = 2;
        growth.ScoreIlvlAddRate.value = 10;
        (growth.StarUpAddFactor.value, growth.PotentialAttrLevelUpFactor.value, growth.ScoreLevelAddRate.value) = (2, 0.1f, 0.05f);
        (growth.ScoreStarCharAddRate.value, growth.ScoreBaseValueFactor.value) = (0.1f, 1);
        ConfigPartQuality.maxAffixCount[(int)PartSub.WeaponHeavy] = 4;

        // 80 · 1.5 · 0.5 = 60, and 10 % of it for an affix of level 1. 80 / 4 − 10 + 2 · 3 = 16, and 1 + 15 / 4 for the affix.
        var part = new DataPart { name = "T_Worth", quality = 2, level = 5, star = 1, potential = 3, affixIds = ["TH01", "none"] };
        part.CalcMemoryData();
        Assert.Equal((66, 20), (part.baseValue, part.genericScore));
        // ((2 · 1 + 4) · 1.3 · 0.05 + 1) · 66 · 1.1 = 100.9…
        Assert.Equal(101, part.score);

        part.quality = 6;
        part.CalcMemoryData();
        Assert.Equal((240, 80), (part.baseValue, part.genericScore));
        part.name = "T_Gone";
        part.CalcMemoryData();
        Assert.Equal((false, 0, 0), (part.isValid, part.baseValue, part.score));
    }

    [Theory]
    [InlineData(2, 6, 195)]      // 24 + 36 for the stars, and three times 45 for itself
    [InlineData(6, 10, 60)]      // nothing for itself
    public void A_starred_part_gives_its_material_back(int quality, int bills, int material)
    {
        var prices = ConfigPartPrice._;
        prices.ResolvePrice_BillCostPerStar[quality].value = quality == 2 ? 3 : 5;
        prices.StarUp[quality].consumes = [new() { clazz = RewardClazz.PlayerItem, name = "StarDust", growth = new() { basic = 24, addition = 12 } }];
        prices.Resolve[quality].rewards = [new() { clazz = RewardClazz.PlayerItem, name = "StarDust", amount = 45 }];
        var part = Part("WH_Cannon", quality, star: 2);
        part.CalcMemoryData();
        int cost;
        RewardPlayerItem reward;
        if (quality == 2) part.GetResolveStarUp_RandomQuality(out cost, out reward);
        else part.GetResolveStarUp_SpecialQuality(out cost, out reward);
        Assert.Equal((bills, material, "StarDust"), (cost, reward.amount, reward.name));
    }
}
