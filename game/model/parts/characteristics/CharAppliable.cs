using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>Whether a characteristic can do anything on a part.</summary>
public static class CharAppliable
{
    /// <summary>One-piece units take every characteristic.</summary>
    public static bool ApplyCheckSimpleUnit(Unit unit, CharType type) => true;

    /// <param name="target">The skill that the characteristic aims at, for the types that aim at one.</param>
    public static bool ApplyCheck(Part part, CharType type, string target) => type switch
    {
        > _CommonStart => true,
        > _SkillStart => part.skillInfoList.Count > 0 && FitsSkills(part.skillInfoList, type, target),
        _ when part.partType != PartType.Weapon => (int)part.partType == (int)type / 1000,
        _ => part.partImp is Weapon weapon && FitsWeapon(weapon, part.partSub, type),
    };

    // The ranges leave out their own first value, which is a marker.
    static bool FitsSkills(SkillInfoList skills, CharType type, string target) => type switch
    {
        > _SkillLevelUpStart and < _SkillLevelUpEnd => skills.ContainSkillCanLevelUp(),
        > _SkillCDReduceStart and < _SkillCDReduceEnd => skills.ContainSkillHasCooldown(),
        > _SkillAttrAddStart and < _SkillAttrAddEnd => skills.ContainSkillCanAttrGain(),
        > _SkillAttackStart and < _SkillAttackEnd => skills.ContainSkillIsAttack(),
        > _SkillSpecialAttrStart and < _SkillSpecialAttrEnd => skills.ContainSkillCanSpecialUp(),
        > _SkillTargetStart and < _SkillTargetEnd => skills.ContainCharTarget(target) && type switch
        {
            SkillTargetCooldownReducePercent or SkillTargetCooldownReducePoint => skills.ContainSkillHasCooldown(),
            SkillTargetLevelAdd => skills.ContainSkillCanLevelUp(),
            SkillTargetAttrAddPercent => skills.ContainSkillCanAttrGain(),
            SkillTargetAttrSpecialUp or SkillTargetAttrSpecialAddPercent => skills.ContainSkillCanSpecialUp(),
            SkillTargetDurationAdd => skills.ContainSkillIsDuration(),
            SkillTargetAttackCountAdd => skills.ContainSkillIsAttackCount(),
            _ => false,
        },
        SkillAttackCountAdd => skills.ContainSkillIsAttackCount(),
        SkillDurationAdd => skills.ContainSkillIsDuration(),
        _ => false,
    };

    static bool FitsWeapon(Weapon weapon, PartSub sub, CharType type) => type switch
    {
        >= _WeaponStart and < _WeaponCommonEnd => true,
        > _WeaponHeavyStart and < _WeaponHeavyEnd => sub == PartSub.WeaponHeavy,
        > _WeaponLightStart and < _WeaponLightEnd => sub == PartSub.WeaponLight,
        > _WeaponNormalStart and < _WeaponNormalEnd => weapon.attackMode == AttackMode.Normal,
        > _WeaponCooldownStart and < _WeaponCooldownEnd => weapon.attackMode == AttackMode.Cooldown || CastsWithCooldown(weapon),
        > _WeaponDurationStart and < _WeaponDurationEnd => CastsWithCooldown(weapon),
        > _WeaponDamageTypeKineticStart and < _WeaponDamageTypeKineticEnd => Deals(weapon, DamageType.Kinetic),
        > _WeaponDamageTypeEnergyStart and < _WeaponDamageTypeEnergyEnd => Deals(weapon, DamageType.Energy),
        > _WeaponDamageTypeExplosiveStart and < _WeaponDamageTypeExplosiveEnd => Deals(weapon, DamageType.Explosive),
        > _WeaponDamageTypeParticleStart and < _WeaponDamageTypeParticleEnd => Deals(weapon, DamageType.Particle),
        > _WeaponDamageTypeQuantumStart and < _WeaponDamageTypeQuantumEnd => Deals(weapon, DamageType.Quantum),
        > _WeaponAttackModeStart and < _WeaponAttackModeEnd => type - _WeaponAttackModeStart == (int)weapon.weaponInfo.attackModeDesc,
        _ => false,
    };

    static bool CastsWithCooldown(Weapon weapon) => weapon.attackMode == AttackMode.DPC && weapon.cooldown > 0;
    static bool Deals(Weapon weapon, DamageType kind) => (weapon.weaponInfo.damageType & kind) != 0;
}
