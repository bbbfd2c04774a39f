namespace Lampwarden.Game;

/// <summary>What talents give to ships, by their hull or by a part of their names. The battle itself asks for the others.</summary>
public static class KzTechFunc
{
    record Gift(DefenceType? Hull, string[] Names, CharType[] Chars);

    static Gift ToHull(DefenceType hull, params CharType[] chars) => new(hull, [], chars);

    static readonly Dictionary<KzTalentTechType, Gift> func = new()
    {
        [KzTalentTechType.LightAttackAdd] = ToHull(DefenceType.Light, CharType.WeaponAttackAddPercent),
        [KzTalentTechType.LightHpAdd] = ToHull(DefenceType.Light, CharType.HpAddPercent),
        [KzTalentTechType.LightDodge] = ToHull(DefenceType.Light, CharType.Dodge),
        [KzTalentTechType.LightSpeedUp] = ToHull(DefenceType.Light, CharType.MoveSpeedAdd, CharType.WeaponRateAddPercent),
        [KzTalentTechType.MiddleAttackAdd] = ToHull(DefenceType.Middle, CharType.WeaponAttackAddPercent),
        [KzTalentTechType.MiddleHpAdd] = ToHull(DefenceType.Middle, CharType.HpAddPercent),
        [KzTalentTechType.MiddleDefencePenetrate] = ToHull(DefenceType.Middle, CharType.WeaponDefencePenetrate, CharType.WeaponArmorPenetrate),
        [KzTalentTechType.MiddleCrit] = ToHull(DefenceType.Middle, CharType.WeaponCritProbAdd, CharType.WeaponCritAttackAddPercent),
        [KzTalentTechType.HeavyAttackAdd] = ToHull(DefenceType.Heavy, CharType.WeaponAttackAddPercent),
        [KzTalentTechType.HeavyHpAdd] = ToHull(DefenceType.Heavy, CharType.HpAddPercent),
        [KzTalentTechType.HeavyHP] = ToHull(DefenceType.Heavy, CharType.HpAddPercent, CharType.DefenceAddPercent),
        [KzTalentTechType.HeavyShield] = ToHull(DefenceType.Heavy, CharType.ShieldHpAdd, CharType.ShieldDefenceAddPercent),
        [KzTalentTechType.CommonBasePowerUp] = new(null, ["Base", "Turret"], [CharType.HpAddPercent, CharType.WeaponAttackAddPercent]),
        [KzTalentTechType.CommonReinforceLight] =
            ToHull(DefenceType.Light, CharType.WeaponDefencePenetrate, CharType.WeaponArmorPenetrate, CharType.WeaponResistancePenetrate),
        [KzTalentTechType.CommonReinforceHeavy] = ToHull(DefenceType.Heavy, CharType.ShieldResistanceAll, CharType.ResistanceAll),
    };

    public static void RunTechCharFunc(InfoTalentTech tech, int techLevel, PlayerGlobalChars chars)
    {
        if (tech == null || !func.TryGetValue(tech.type, out var gift)) return;
        var values = new[] { (tech.value, tech.valueLevelUpAdd), (tech.value2, tech.value2LevelUpAdd), (tech.value3, tech.value3LevelUpAdd) };
        foreach (var (type, (value, levelUpAdd)) in gift.Chars.Zip(values))
        {
            var c = new Characteristic(TalentTechCharProvider.inst, type, value * techLevel, levelUpAdd * techLevel,
                0, 1, CharScope.Global, TalentTechCharProvider.Remark(), -1, "", false);
            if (gift.Hull is { } hull) chars.GetDefenceTypeChars(hull).Add(c);
            foreach (var name in gift.Names) chars.GetOrCreateNameMatchChars(name).Add(c);
        }
    }
}

public partial class KzTalentTechDefine
{
    public static void RunTechCharFunc(KzTalentTechType techType, int techLevel, PlayerGlobalChars chars) =>
        KzTechFunc.RunTechCharFunc(Get(techType), techLevel, chars);
}
