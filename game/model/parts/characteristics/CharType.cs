namespace Lampwarden.Game;

/// <summary>
/// What a characteristic modifies. The ranges decide which parts it fits; names with an underscore are their bounds.
/// A name is also the key of its text.
/// </summary>
public enum CharType
{
    Error = -1,
    None = 0,

    // Types that act on a hull.
    _MainFrameStart = 1,
    HpAdd = 2, HpAddPercent, DefenceAdd, DefenceAddPercent, HpRpsAdd, HpRpsAddMaxPercent, MoveSpeedAdd, MoveSpeedAddPercent,
    PowerSupplyAdd, PowerSupplyAddPercent, ResistanceKinetic, ResistanceEnergy, ResistanceExplosive, ResistanceParticle,
    ResistanceQuantum, ResistanceAll, ImmuneKinetic, ImmuneEnergy, ImmuneExplosive, ImmuneParticle, ImmuneQuantum,
    ResistKinetic, ResistEnergy, ResistExplosive, ResistParticle, ResistQuantum, ResistAll, Dodge,
    _MainFrameEnd = 1000,

    // Types that act on weapons of every kind.
    _WeaponStart = 1000,
    WeaponAttackAdd = 1001, WeaponAttackAddPercent, WeaponArmorPenetrate, WeaponArmorIgnore, WeaponArmorDestroyAddPercent,
    WeaponDefencePenetrate, WeaponCritProbAdd, WeaponCritAttackAddPercent, WeaponHitStrengthAddPercent, WeaponBackHitCrit,
    WeaponBackHitCritAttackAddPercent, WeaponAntiMini, WeaponAntiLight, WeaponAntiMiddle, WeaponAntiHeavy, WeaponAntiSuper,
    WeaponAntiBuilding, WeaponAntiShield, WeaponAntiArmor, WeaponAntiAllHull, WeaponResistancePenetrate, WeaponShieldIgnore,
    WeaponDodgeIgnore, WeaponShieldAbsorptivityIgnore, WeaponArmorDeflectionIgnore,
    _WeaponCommonEnd = 1100,

    _WeaponHeavyStart = 1100,
    WeaponHeavyAttackAdd = 1101, WeaponHeavyAttackAddPercent,
    _WeaponHeavyEnd = 1200,

    _WeaponLightStart = 1200,
    WeaponLightAttackAdd = 1201, WeaponLightAttackAddPercent,
    _WeaponLightEnd = 1300,

    // Types that act on weapons that fire at a rate.
    _WeaponNormalStart = 1300,
    WeaponRateAdd = 1301, WeaponRateAddPercent, WeaponAttackCountAdd,
    _WeaponNormalEnd = 1400,

    _WeaponCooldownStart = 1400,
    WeaponCooldownReduce = 1401, WeaponCooldownReducePercent,
    _WeaponCooldownEnd = 1500,

    _WeaponDurationStart = 1500,
    WeaponDurationAdd = 1501, WeaponDurationAddPercent,
    _WeaponDurationEnd = 1600,

    // Types that act on weapons of one damage kind.
    _WeaponDamageTypeStart = 1600, _WeaponDamageTypeKineticStart = 1600,
    WeaponKineticAttackAddPercent = 1601, WeaponKineticShieldAbsorptivityIgnore,
    _WeaponDamageTypeKineticEnd = 1620,

    _WeaponDamageTypeEnergyStart = 1620,
    WeaponEnergyAttackAddPercent = 1621, WeaponEnergyShieldAbsorptivityIgnore,
    _WeaponDamageTypeEnergyEnd = 1640,

    _WeaponDamageTypeExplosiveStart = 1640,
    WeaponExplosiveAttackAddPercent = 1641, WeaponExplosiveShieldAbsorptivityIgnore,
    _WeaponDamageTypeExplosiveEnd = 1660,

    _WeaponDamageTypeParticleStart = 1660,
    WeaponParticleAttackAddPercent = 1661, WeaponParticleShieldAbsorptivityIgnore,
    _WeaponDamageTypeParticleEnd = 1680,

    _WeaponDamageTypeQuantumStart = 1680,
    WeaponQuantumAttackAddPercent = 1681, WeaponQuantumShieldAbsorptivityIgnore,
    _WeaponDamageTypeQuantumEnd = 1700, _WeaponDamageTypeEnd = 1700,

    // Types that act on weapons of one fire-speed class: 1700 + AttackModeDesc.
    _WeaponAttackModeStart = 1700,
    WeaponFastAttackAddPercent = 1701, WeaponNormalAttackAddPercent, WeaponSlowAttackAddPercent, WeaponDPCAttackAddPercent,
    WeaponCooldownAttackAddPercent,
    _WeaponAttackModeEnd = 1800, _WeaponEnd = 2000,

    _ShieldStart = 2000,
    ShieldHpAdd = 2001, ShieldHpAddPercent, ShieldDefenceAdd, ShieldDefenceAddPercent, ShieldRpsAdd, ShieldRpsAddMaxPercent,
    ShieldResistanceKinetic, ShieldResistanceEnergy, ShieldResistanceExplosive, ShieldResistanceParticle,
    ShieldResistanceQuantum, ShieldResistanceAll, ShieldAbsorptivityKinetic, ShieldAbsorptivityEnergy,
    ShieldAbsorptivityExplosive, ShieldAbsorptivityParticle, ShieldAbsorptivityQuantum, ShieldAbsorptivityAll,
    ShieldImmuneKinetic, ShieldImmuneEnergy, ShieldImmuneExplosive, ShieldImmuneParticle, ShieldImmuneQuantum,
    _ShieldEnd = 3000,

    _ArmorStart = 3000,
    ArmorAdd = 3001, ArmorAddPercent, ArmorHpAdd, ArmorHpAddPercent, ArmorRpsAdd, ArmorRpsAddMaxPercent,
    ArmorResistanceKinetic, ArmorResistanceEnergy, ArmorResistanceExplosive, ArmorResistanceParticle, ArmorResistanceQuantum,
    ArmorResistanceAll, ArmorImmuneKinetic, ArmorImmuneEnergy, ArmorImmuneExplosive, ArmorImmuneParticle, ArmorImmuneQuantum,
    ArmorDeflectionKinetic, ArmorDeflectionEnergy, ArmorDeflectionExplosive, ArmorDeflectionParticle, ArmorDeflectionQuantum,
    ArmorDeflectionAll,
    _ArmorEnd = 4000,

    // Types that act on skills. Plain names act on every skill of the part, the others on one category or one skill.
    _SkillStart = 10000, _SkillLevelUpStart = 10000,
    SkillLevelAdd = 10001, SkillDamageLevelAdd, SkillSupportLevelAdd, SkillModifyLevelAdd, SkillAttackEffectLevelAdd,
    _SkillLevelUpEnd = 10100,

    _SkillCDReduceStart = 10100,
    SkillCooldownReducePercent = 10101, SkillDamageCooldownReducePercent, SkillSupportCooldownReducePercent,
    SkillModifyCooldownReducePercent, SkillCooldownReducePoint, SkillDamageCooldownReducePoint,
    SkillSupportCooldownReducePoint, SkillModifyCooldownReducePoint,
    _SkillCDReduceEnd = 10200,

    _SkillAttrAddStart = 10200,
    SkillAttrAddPercent = 10201, SkillDamageAttrAddPercent, SkillSupportAttrAddPercent, SkillModifyAttrAddPercent,
    SkillAttackEffectAttrAddPercent,
    _SkillAttrAddEnd = 10300,

    _SkillAttackStart = 10300,
    SkillArmorPenetrate = 10301, SkillArmorIgnore, SkillArmorDestroyAddPercent, SkillDefencePenetrate, SkillCritProbAdd,
    SkillCritAttackAddPercent, SkillHitStrengthAddPercent, SkillBackHitCrit, SkillBackHitCritAttackAddPercent, SkillAntiMini,
    SkillAntiLight, SkillAntiMiddle, SkillAntiHeavy, SkillAntiSuper, SkillAntiBuilding, SkillAntiShield, SkillAntiArmor,
    SkillAntiAllHull, SkillResistancePenetrate, SkillShieldIgnore, SkillDodgeIgnore, SkillShieldAbsorptivityIgnore,
    SkillArmorDeflectionIgnore,
    _SkillAttackEnd = 10400,

    _SkillSpecialAttrStart = 10400,
    SkillAttrSpecialAddPercent = 10401, SkillAttrSpecialUp,
    _SkillSpecialAttrEnd = 10500,

    // Types that act on the skill that the characteristic names as its target.
    _SkillTargetStart = 10500,
    SkillTargetCooldownReducePercent = 10501, SkillTargetCooldownReducePoint, SkillTargetLevelAdd, SkillTargetAttrAddPercent,
    SkillTargetAttrSpecialUp, SkillTargetAttrSpecialAddPercent, SkillTargetDurationAdd, SkillTargetAttackCountAdd,
    _SkillTargetEnd = 10600,

    SkillAttackCountAdd = 10601, SkillDurationAdd,
    _SkillEnd = 11000,

    // Types that act on every part.
    _CommonStart = 11000,
    CommonLevelAdd = 11001, CommonUnitSP1, CommonUnitSP2, CommonUnitSP3, CommonUnitSP4, CommonUnitSP5,
}
