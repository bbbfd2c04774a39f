using Lampwarden.Game;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Tests.Game;

public class CharacteristicTests : IClassFixture<Drydock>
{
    static Characteristic Make(ICharProvider provider, CharType type, float value, float levelUp = 0,
        float starUp = 0, float factor = 1, bool fixedStar = false) =>
        new(provider, type, value, levelUp, starUp, factor, CharScope.Self, "Fix", -1, "", fixedStar);

    [Theory]
    [InlineData(1, 0, 7.9f, 0, 0, 1, false, 7.9f, 7)]
    [InlineData(1, 0, -7.9f, 0, 0, 1, false, -7.9f, -7)]
    [InlineData(1, 0, 2.25f, 0, 0, 1, false, 2.2f, 2)]
    [InlineData(1, 0, 2.75f, 0, 0, 1, false, 2.8f, 2)]
    [InlineData(3, 0, 10, 2, 5, 1, false, 14, 14)]
    [InlineData(3, 2, 10, 2, 0, 1, false, 22.4f, 22)]        // (10 + 2·2 + 2·2·2) + 2 %
    [InlineData(3, 2, 10, 2, 0, 0, false, 14.3f, 14)]
    [InlineData(3, 2, 10, 2, 5, 1, false, 32.6f, 32)]
    [InlineData(3, 2, 10, 2, 5, 1, true, 14, 14)]
    public void Its_value_follows_level_and_stars(int level, int star, float value, float levelUp, float starUp,
        float factor, bool fixedStar, float expected, int whole)
    {
        var c = Make(new VirtualPartProperty(level, star), HpAddPercent, value, levelUp, starUp, factor, fixedStar);
        Assert.Equal((expected, whole), (c.valueFloat, c.valueInt));
    }

    [Fact]
    public void A_copy_follows_the_same_provider()
    {
        var provider = new VirtualPartProperty(1, 0);
        var copy = new Characteristic(Make(provider, HpAdd, 10, levelUp: 3));
        provider.level = 5;
        Assert.Equal(22, copy.valueInt);
    }

    [Fact]
    public void Types_are_whole_numbers_switches_or_real_numbers()
    {
        var types = Enum.GetValues<CharType>().Where(t => t > 0 && !Enum.GetNames<CharType>().Any(n => n[0] == '_' && Enum.Parse<CharType>(n) == t))
            .ToArray();
        Assert.Equal(184, types.Length);
        var provider = new VirtualPartProperty(1, 0);
        Assert.Equal((62, 30, 92), (
            types.Count(t => CharTypeValueHelper.Format(t, 1.5f) == "1" && CharTypeValueHelper.IsNumber(Make(provider, t, 1))),
            types.Count(t => !CharTypeValueHelper.IsNumber(Make(provider, t, 1))),
            types.Count(t => CharTypeValueHelper.Format(t, 1.5f) == "1.5")));
    }

    [Theory]
    [InlineData(ArmorRpsAddMaxPercent, 3.5f, 1.5f, "3", 5)]
    [InlineData(ShieldRpsAddMaxPercent, 3.5f, 1.5f, "3.5", 5.2f)]
    [InlineData(WeaponEnergyShieldAbsorptivityIgnore, 1, 2.5f, "1", 2)]
    [InlineData(WeaponKineticShieldAbsorptivityIgnore, 1.5f, 2, "1.5", 3)]
    public void Some_keep_a_fraction(CharType type, float value, float factor, string text, float product) =>
        Assert.Equal((text, product), (CharTypeValueHelper.Format(type, value), CharTypeValueHelper.Factor(type, value, factor)));

    [Theory]
    [InlineData(HpAdd, 1, 0, 1, false, true)]
    [InlineData(HpAdd, 1, 0, 0, false, false)]
    [InlineData(HpAdd, 0, 1, 0, false, true)]
    [InlineData(HpAdd, 1, 1, 1, true, false)]
    [InlineData(ImmuneKinetic, 1, 1, 1, false, false)]
    public void Some_get_better_with_levels_and_stars(CharType type, float levelUp, float starUp, float factor, bool fixedStar, bool better) =>
        Assert.Equal(better, CharTypeValueHelper.HasLevelOrStarUp(Make(null, type, 1, levelUp, starUp, factor, fixedStar)));

    [Theory]
    [InlineData("T_Gun", WeaponHeavyAttackAdd, false)]
    [InlineData("T_Cannon", WeaponHeavyAttackAdd, true)]
    [InlineData("T_Hull", WeaponHeavyAttackAdd, false)]
    [InlineData("T_Hull", Dodge, true)]
    [InlineData("T_Shield", ShieldImmuneQuantum, true)]
    [InlineData("T_Plate", ShieldImmuneQuantum, false)]
    [InlineData("T_Module", HpAdd, false)]
    [InlineData("T_Gun", HpAdd, false)]
    [InlineData("T_Gun", WeaponRateAdd, true)]
    [InlineData("T_Cannon", WeaponRateAdd, false)]
    [InlineData("T_Cannon", WeaponCooldownReduce, true)]
    [InlineData("T_Lamp", WeaponCooldownReduce, false)]
    [InlineData("T_Rack", WeaponCooldownReduce, true)]
    [InlineData("T_Rack", WeaponDurationAdd, false)]
    [InlineData("T_Cannon", WeaponDurationAdd, true)]
    [InlineData("T_Gun", WeaponKineticAttackAddPercent, true)]
    [InlineData("T_Cannon", WeaponKineticAttackAddPercent, false)]
    [InlineData("T_Cannon", WeaponEnergyAttackAddPercent, true)]
    [InlineData("T_Gun", WeaponFastAttackAddPercent, true)]
    [InlineData("T_Cannon", WeaponFastAttackAddPercent, false)]
    [InlineData("T_Cannon", WeaponDPCAttackAddPercent, true)]
    [InlineData("T_Module", SkillLevelAdd, false)]
    [InlineData("T_Module", CommonLevelAdd, true)]
    [InlineData("T_Skills", SkillLevelAdd, true)]
    [InlineData("T_Skills", SkillCooldownReducePoint, true)]
    [InlineData("T_Skills", SkillAntiShield, true)]
    [InlineData("T_Skills", SkillAttrSpecialUp, true)]
    [InlineData("T_Skills", SkillDurationAdd, true)]
    [InlineData("T_Skills", SkillTargetCooldownReducePoint, false)]
    [InlineData("T_Skills", SkillTargetCooldownReducePoint, false, "Haste")]
    [InlineData("T_Skills", SkillTargetCooldownReducePoint, true, "T_Mend")]    // any skill with a cooldown will do
    [InlineData("T_Skills", _SkillAttrAddStart, false)]
    public void It_acts_only_where_it_can(string partName, CharType type, bool acts, string target = "")
    {
        var part = Shipyard.OnShelf(partName);
        Assert.Equal(acts, CharAppliable.ApplyCheck(part, type, target));
        part.Object.Destroy();
    }
}
