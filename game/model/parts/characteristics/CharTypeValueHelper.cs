using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>Which characteristics are whole numbers, which are switches, and how their values are shown.</summary>
public static class CharTypeValueHelper
{
    // Similar types differ in places. Values that players already own depend on it, so the differences stay.
    static CharValueType KindOf(CharType type) => type switch
    {
        HpAdd or DefenceAdd or MoveSpeedAdd or PowerSupplyAdd or >= ResistanceKinetic and <= ResistanceAll => CharValueType.Int,
        WeaponAttackAdd or WeaponArmorPenetrate or WeaponDefencePenetrate or WeaponCritProbAdd or WeaponBackHitCrit
            or WeaponResistancePenetrate or WeaponHeavyAttackAdd or WeaponLightAttackAdd or WeaponAttackCountAdd => CharValueType.Int,
        ShieldHpAdd or ShieldDefenceAdd or >= ShieldResistanceKinetic and <= ShieldAbsorptivityAll => CharValueType.Int,
        ArmorAdd or ArmorHpAdd or >= ArmorRpsAddMaxPercent and <= ArmorResistanceAll
            or >= ArmorDeflectionKinetic and <= ArmorDeflectionAll => CharValueType.Int,
        >= SkillLevelAdd and <= SkillAttackEffectLevelAdd or SkillArmorPenetrate or SkillDefencePenetrate or SkillCritProbAdd
            or SkillBackHitCrit or SkillResistancePenetrate or SkillTargetLevelAdd or SkillTargetAttrSpecialUp
            or SkillAttackCountAdd or CommonLevelAdd => CharValueType.Int,

        >= ImmuneKinetic and <= ResistAll => CharValueType.Bool,
        WeaponArmorIgnore or WeaponShieldIgnore or WeaponShieldAbsorptivityIgnore or WeaponArmorDeflectionIgnore
            or WeaponEnergyShieldAbsorptivityIgnore => CharValueType.Bool,
        >= ShieldImmuneKinetic and <= ShieldImmuneQuantum or >= ArmorImmuneKinetic and <= ArmorImmuneQuantum => CharValueType.Bool,
        SkillArmorIgnore or SkillShieldIgnore or SkillShieldAbsorptivityIgnore or SkillArmorDeflectionIgnore => CharValueType.Bool,

        _ => CharValueType.Float,
    };

    public static string Format(Characteristic c) =>
        KindOf(c.type) == CharValueType.Float ? AttributeValueFmt.Float(c.valueFloat) : AttributeValueFmt.Int(c.valueInt);

    public static string Format(CharType type, float value) =>
        KindOf(type) == CharValueType.Float ? AttributeValueFmt.Float(value) : AttributeValueFmt.Int(value);

    public static float Factor(CharType type, float value, float factor) =>
        KindOf(type) == CharValueType.Float ? AttributeValueFmt.F(value * factor) : MathF.Round(value * factor);

    public static bool IsNumber(Characteristic c) => KindOf(c.type) != CharValueType.Bool;

    /// <summary>Whether another level or star makes it better.</summary>
    public static bool HasLevelOrStarUp(Characteristic c) =>
        IsNumber(c) && !c.disableStarUp && (c.valueLevelUpAdd > 0 && c.starLevelFactor > 0 || c.valueStarUpAdd > 0);
}
