using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartKindTests
{
    [Fact]
    public void Qualities_rank_in_their_own_order()
    {
        var ranked = Enumerable.Range(0, 10).OrderBy(q => PartQuality.sort[q]);
        Assert.Equal([0, 1, 2, 3, 6, 8, 5, 9, 4, 7], ranked);
    }

    [Theory]
    [InlineData(PartSub.ArmorBack, PartRType.Armor)]
    [InlineData(PartSub.ModuleNormal, PartRType.ModuleNormal)]
    [InlineData(PartSub.MainFrame, PartRType._MainFrame)]
    public void Parts_are_drawn_by_coarse_kinds(PartSub sub, PartRType type) => Assert.Equal(type, PartRTypeHelper.SubToRandomType(sub));

    [Theory]
    [InlineData(CharType.Dodge, 29)]
    [InlineData(CharType.WeaponArmorDeflectionIgnore, 1025)]
    [InlineData(CharType.WeaponAttackCountAdd, 1303)]
    [InlineData(CharType.WeaponCooldownAttackAddPercent, 1705)]
    [InlineData(CharType.ShieldImmuneQuantum, 2023)]
    [InlineData(CharType.ArmorDeflectionAll, 3023)]
    [InlineData(CharType.SkillModifyCooldownReducePoint, 10108)]
    [InlineData(CharType.SkillArmorDeflectionIgnore, 10323)]
    [InlineData(CharType.SkillTargetAttackCountAdd, 10508)]
    [InlineData(CharType.CommonUnitSP5, 11006)]
    public void A_new_characteristic_never_moves_the_others(CharType lastOfItsKind, int number) =>
        Assert.Equal(number, (int)lastOfItsKind);
}
