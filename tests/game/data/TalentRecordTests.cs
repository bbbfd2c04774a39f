using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class TalentRecordTests : Records
{
    static DataTalentTechList talents => KzWorldData.talentTech;
    static int Count => KzTalentTechDefine.inst.techs.Count;

    [Fact]
    public void Levels_travel_as_digits()
    {
        talents.FillData(Json.Parse("""{"talentTech":"1203"}"""));
        Assert.Equal([1, 2, 0, 3, 0], talents.techs.Take(5).Select(tech => tech.level));
        var body = new Json();
        talents.DP_Save(body);
        Assert.Equal("1203".PadRight(Count, '0'), body["talentTech"].Text);
    }

    [Theory]
    [InlineData("12a")]
    [InlineData("1000000000000000000000000000000000000000")]
    public void An_unreadable_text_is_a_fault(string text)
    {
        talents.FillData(Json.Parse($$"""{"talentTech":"{{text}}"}"""));
        Assert.False(talents.init);
    }

    [Fact]
    public void Points_are_spent_and_come_back()
    {
        KzWorldData.playerBase.level = 12;
        KzWorldData.playerBase.talentTechPoint = 3;
        talents.FillData(Json.Parse("""{"talentTech":"22"}"""));
        talents.Check(KzWorldData.playerBase);
        Assert.Equal(11, talents.techPointLeft);
        talents.LevelUpTech(talents.techs[2].type);
        Assert.Equal((10, 1, true), (talents.techPointLeft, talents.GetTech(talents.techs[2].type), talents.dirty));
        talents.AS_Reset(new Json());
        Assert.Equal((15, 0, false), (talents.techPointLeft, talents.GetTechPointUsed(), talents.dirty));
    }

    [Theory]
    [InlineData("", 9, true, "")]
    [InlineData("ClassifyAll", 6, true, "")]
    [InlineData("ClassifyAll", 7, false, "")]
    [InlineData("ClassifyLightUnit", 3, true, "")]
    [InlineData("ClassifyLightUnit", 4, false, "")]
    [InlineData("HeavyHpAdd", 3, true, "")]
    [InlineData("HeavyHpAdd", 4, false, "")]
    [InlineData("ClassifyNobody", 1, false, "DataTalentTech: invaild data: ")]
    [InlineData("Nothing", 0, false, "DataTalentTech: invaild data: ")]
    public void A_talent_waits_for_others(string front, int points, bool isOpen, string complaint)
    {
        talents.FillData(Json.Parse("""{"talentTech":""}"""));
        talents.techs.Find(t => t.type == KzTalentTechType.LightHpAdd).level = 3;
        talents.techs.Find(t => t.type == KzTalentTechType.HeavyHpAdd).level = 3;
        var info = KzTalentTechDefine.Get(KzTalentTechType.CommonBuildPointInit);
        (info.front, info.frontParam) = (front, points);
        Assert.Equal(isOpen, talents.IsTechEnable(KzTalentTechType.CommonBuildPointInit));
        Assert.StartsWith(complaint, Complaint);
    }

    [Fact]
    public void Talents_strengthen_ships_by_hull_and_by_name()
    {
        talents.FillData(Json.Parse("""{"talentTech":""}"""));
        var speed = KzTalentTechDefine.Get(KzTalentTechType.LightSpeedUp);
        (speed.value, speed.value2, speed.value2LevelUpAdd) = (2, 5, 1);
        talents.techs.Find(t => t.type == KzTalentTechType.LightSpeedUp).level = 3;
        talents.techs.Find(t => t.type == KzTalentTechType.CommonBasePowerUp).level = 1;
        var chars = new PlayerGlobalChars();
        talents.SetGlobal(chars);
        Assert.Equal([(CharType.MoveSpeedAdd, 6f, 0f), (CharType.WeaponRateAddPercent, 15f, 3f)],
            chars.GetDefenceTypeChars(DefenceType.Light).Select(c => (c.type, c.valueBase, c.valueLevelUpAdd)));
        Assert.Equal(["Base", "Turret"], chars.nameMatchChars.Select(entry => entry.name));
    }
}
