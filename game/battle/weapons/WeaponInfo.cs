using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>
/// A weapon's definition and attributes. The projectile's table gives most of it, the weapon's own words come on top.
/// The lines of its panel are in WeaponInfo.Text.cs.
/// </summary>
public partial class WeaponInfo : AttackAttributes
{
    public DamageType damageType;
    public DamageMode damageMode;
    public float dsc = AttackInfo.DEFAULT_DSC;
    public float bulletSpeed = -1, bulletRotateSpeed = -1, bulletDistance = -1;
    public int bulletDistanceFlag;
    public MissileType missileType = MissileType.Normal;
    public float fireDistance;
    public int fireDistanceFlag;
    public float attackArc = 60;
    public string hitEffect, aoeEffect;
    public string fireEffect = "", fireGuildingEffect = "";

    /// <summary>The sound of a shot; None leaves it to the kind of weapon.</summary>
    public KzAudio fireSound;
    public float rotateSpeed = 45, fireRotateStopCD;
    public UnitType ignoreUnitType;
    public string[] critUnitKeys;
    public string debuffName = "", bulletType = "";
    public int dps, dpsSingle, dph;
    public AttackModeDesc attackModeDesc;
    public AttackHSType hsType;

    public readonly PartAttributeInt attackCountAttr = new("attackCount", "AttackCount", 0);
    public readonly PartAttributeFloat fireRateAttr = new PartAttributeFloat2("fireRate", "FireRate", 0);
    public readonly PartAttributeFloatReduce cooldownAttr = new("cooldown", "Cooldown", 0);
    public readonly PartAttributeFloat durationAttr = new("duration", "Duration", 0);

    public int attackCountChar => attackCountAttr.char_;

    // ---- the definition ----

    public void LoadInfo(string name, Weapon weapon) =>
        LoadInfo(weapon, PartDefine.GetInfo(name), PartDefine.GetInfoAttrBase(name), isSteady: rate => rate < KzConst.WeaponFastFireRate);

    /// <summary>A one-piece unit's weapon is made to hunt one class of ships, whatever it shoots.</summary>
    public void LoadInfoSimpleUnit(string name, Weapon weapon, DefenceType defenceType)
    {
        LoadInfo(weapon, SimpleUnitDefine.GetInfo(name, PartType.Weapon), SimpleUnitDefine.GetInfoAttrBase(name, PartType.Weapon),
            isSteady: rate => rate <= KzConst.WeaponFastFireRate);
        damageType |= defenceType switch
        {
            DefenceType.Light => DamageType.AntiHeavy,
            DefenceType.Middle => DamageType.AntiLight,
            DefenceType.Heavy => DamageType.AntiMiddle,
            _ => DamageType.Normal,
        };
    }

    void LoadInfo(Weapon weapon, XmlNode info, XmlNode attributes, Func<float, bool> isSteady)
    {
        attackMode = weapon.attackMode;
        damageMode = weapon.defaulDamageMode;
        Read(info);
        var rate = KzUtils.ReadAttrFloat(attributes, "fireRate", 0);
        attackModeDesc = attackMode switch
        {
            AttackMode.DPC => AttackModeDesc.DPC,
            AttackMode.Cooldown => AttackModeDesc.Cooldown,
            _ => rate < KzConst.WeaponSlowFireRate ? AttackModeDesc.Slow : isSteady(rate) ? AttackModeDesc.Normal : AttackModeDesc.Fast,
        };
        // Characteristics ask for it before the first calculation.
        weapon.cooldown = KzUtils.ReadAttrFloat(attributes, "cooldown", 0);
    }

    void Read(XmlNode e)
    {
        bulletType = KzUtils.ReadAttrStr(e, "bullet", "");
        if (bulletType != "" && InfoBullet.Get(bulletType) is { } bullet) Read(bullet.param);

        missileType = TavoXmlUtils.ReadAttrEnum(e, "missileType", missileType);
        ignoreUnitType = TavoXmlUtils.ReadAttrEnumCombin(e, "ignoreUnitType", ignoreUnitType);
        critUnitKeys = TavoXmlUtils.ReadAttrStrList(e, "critUnitKeys", ',', null);
        debuffName = TavoXmlUtils.ReadAttrStr(e, "debuffName", "");
        damageType = TavoXmlUtils.ReadAttrEnumCombin(e, "damageType", damageType);
        bulletSpeed = TavoXmlUtils.ReadAttrFloat(e, "bulletSpeed", bulletSpeed);
        bulletRotateSpeed = TavoXmlUtils.ReadAttrFloat(e, "bulletRotateSpeed", bulletRotateSpeed);
        bulletDistance = TavoXmlUtils.ReadAttrFloat(e, "bulletDistance", bulletDistance);
        bulletDistanceFlag = TavoXmlUtils.ReadAttrInt(e, "bulletDistanceFlag", bulletDistanceFlag);
        attackArc = TavoXmlUtils.ReadAttrFloat(e, "bulletAttackArc", attackArc);
        fireDistance = TavoXmlUtils.ReadAttrFloat(e, "fireDistance", fireDistance);
        fireDistanceFlag = TavoXmlUtils.ReadAttrInt(e, "fireDistanceFlag", fireDistanceFlag);
        fireEffect = TavoXmlUtils.ReadAttrStr(e, "fireEffect", fireEffect);
        fireGuildingEffect = TavoXmlUtils.ReadAttrStr(e, "fireGuildingEffect", fireGuildingEffect);
        rotateSpeed = TavoXmlUtils.ReadAttrFloat(e, "rotateSpeed", rotateSpeed);
        fireRotateStopCD = TavoXmlUtils.ReadAttrFloat(e, "fireRotateStopCD", fireRotateStopCD);
        hsType = TavoXmlUtils.ReadAttrEnum(e, "hsType", hsType);
        dsc = KzUtils.ReadAttrFloat(e, "dsc", dsc);
        if (fireDistance <= 0) fireDistance = bulletDistance;
    }

    void Read(Param bullet)
    {
        aoeEffect = bullet.GetStr("aoeEffect", "");
        hitEffect = bullet.GetStr("hitEffect", "");
        damageType = bullet.GetEnumCombin("damageType", DamageType.Normal);
        missileType = bullet.GetEnum("missileType", missileType);
        damageMode = bullet.GetEnum("damageMode", damageMode);
        bulletSpeed = bullet.GetFloat("speed", bulletSpeed);
        bulletRotateSpeed = bullet.GetFloat("rotateSpeed", bulletRotateSpeed);
        bulletDistance = bullet.GetFloat("distance", bulletDistance);
        bulletDistanceFlag = bullet.GetInt("distanceFlag", 0);
        attackArc = bullet.GetFloat("attackArc", attackArc);
        fireEffect = bullet.GetStr("weaponFireEffect", "");
        fireGuildingEffect = bullet.GetStr("weaponFireGuildingEffect", "");
        fireSound = bullet.GetEnum("fireSound", KzAudio.None);
        fireRotateStopCD = bullet.GetFloat("weaponFireRotateStopCD", fireRotateStopCD);
        rotateSpeed = bullet.GetFloat("weaponRotateSpeed", rotateSpeed);
        fireDistance = bullet.GetFloat("weaponFireDistance", 0);
        fireDistanceFlag = bullet.GetInt("weaponFireDistanceFlag", 0);
    }

    // ---- the numbers ----

    public void Load(Part part, Weapon weapon, Unit unit, AttackInfo attackInfo)
    {
        LoadBase(part, PartDefine.GetInfoAttrBase(part.Name), PartDefine.GetInfoAttrLevelUp(part.Name),
            PartDefine.GetInfoAttrStarUp(part.Name));
        if (unit != null && unit.statPoint != null) attackAttr.LoadSpAttack(unit, damageType);
        antiListInfo.LoadChar(part);
        Finish(part, weapon, unit, attackInfo);
    }

    public void LoadSimpleUnit(string name, Weapon weapon, Unit unit, AttackInfo attackInfo)
    {
        var part = weapon.part;
        LoadBase(part, SimpleUnitDefine.GetInfoAttrBase(name, PartType.Weapon), SimpleUnitDefine.GetInfoAttrLevelUp(name, PartType.Weapon),
            SimpleUnitDefine.GetInfoAttrStarUp(name, PartType.Weapon));
        antiListInfo.LoadCharSimpleUnit(part, damageType);
        Finish(part, weapon, unit, attackInfo);
    }

    void Finish(Part part, Weapon weapon, Unit unit, AttackInfo attackInfo)
    {
        antiListInfo.LoadBase(damageType);
        LoadChar(part);
        Apply(attackInfo, part, weapon, unit);
        CalDPS(weapon);
    }

    void LoadBase(Part part, XmlNode e_base, XmlNode e_levelup, XmlNode e_starup)
    {
        if (e_base == null) return;
        attackAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        fireRateAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        durationAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        cooldownAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        attackCountAttr.LoadBase(part, e_base, e_levelup, e_starup, 1);
        critProbAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        critAttackAddPercentAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        critAttackAddPercentAttr.base1 += AttackCalc.defaultCritAttackAddPercent;
        critAttackAddPercentAttr.base_ += AttackCalc.defaultCritAttackAddPercent;
        aoeRadius = KzUtils.ReadAttrFloat(e_base, "aoeRadius", 0);
    }

    void LoadChar(Part part)
    {
        attackAttr.LoadChar(part, WeaponAttackAdd, WeaponAttackAddPercent);
        if (part.partSub == PartSub.WeaponHeavy) attackAttr.AddChar(part, WeaponHeavyAttackAdd, WeaponHeavyAttackAddPercent);
        if (part.partSub == PartSub.WeaponLight) attackAttr.AddChar(part, WeaponLightAttackAdd, WeaponLightAttackAddPercent);
        if (attackModeDesc != AttackModeDesc._None) attackAttr.AddChar(part, None, _WeaponAttackModeStart + (int)attackModeDesc);

        Switch(armorIgnore, WeaponArmorIgnore);
        Switch(shieldIgnore, WeaponShieldIgnore);
        Switch(dodgeIgnore, WeaponDodgeIgnore);
        Switch(shieldAbsorptivityIgnore, WeaponShieldAbsorptivityIgnore);
        Switch(armorDeflectionIgnore, WeaponArmorDeflectionIgnore);

        // Each kind of damage has its block of 20: more attack, and a way through absorbing shields.
        const int block = _WeaponDamageTypeEnergyStart - _WeaponDamageTypeKineticStart;
        for (var i = 0; i < ResistanceListInfo.length; i++)
        {
            if (((int)damageType & (int)DamageType.Kinetic << i) == 0) continue;
            attackAttr.AddChar(part, None, WeaponKineticAttackAddPercent + i * block);
            shieldAbsorptivityIgnore.LoadChar(part, WeaponKineticShieldAbsorptivityIgnore + i * block);
        }

        attackCountAttr.LoadChar(part, WeaponAttackCountAdd);
        critProbAttr.LoadChar(part, WeaponCritProbAdd);
        critAttackAddPercentAttr.LoadChar(part, WeaponCritAttackAddPercent);
        fireRateAttr.LoadChar(part, WeaponRateAdd, WeaponRateAddPercent);
        durationAttr.LoadChar(part, WeaponDurationAdd, WeaponDurationAddPercent);
        cooldownAttr.LoadChar(part, WeaponCooldownReduce, WeaponCooldownReducePercent);
        defencePenetration.LoadChar(part, WeaponDefencePenetrate);
        armorPenetration.LoadChar(part, WeaponArmorPenetrate);
        resistancePenetration.LoadChar(part, WeaponResistancePenetrate);
        hitStrengthAddPercent.LoadChar(part, WeaponHitStrengthAddPercent);
        backHitCrit.LoadChar(part, WeaponBackHitCrit);
        backHitCritAttackAddPercent.LoadChar(part, WeaponBackHitCritAttackAddPercent);
        armorDestroyAddPercent.LoadChar(part, WeaponArmorDestroyAddPercent);

        void Switch(PartAttributeBool ignore, CharType type)
        {
            ignore.Clear();
            ignore.LoadChar(part, type);
        }
    }

    void Apply(AttackInfo info, Part part, Weapon weapon, Unit unit)
    {
        attackAttr.SumChar();
        attackCountAttr.SumChar();
        critProbAttr.SumChar();
        critAttackAddPercentAttr.SumChar();
        fireRateAttr.SumChar();
        durationAttr.SumChar();
        cooldownAttr.SumChar();
        antiListInfo.Apply(info.antiList);

        info.damageType = damageType;
        info.damageMode = damageMode;
        info.attackModeDesc = attackModeDesc;
        info.hsType = hsType;
        info.attack = attackAttr.total;
        info.dsc = dsc;
        info.defencePenetration = defencePenetration.total;
        info.armorPenetration = armorPenetration.total;
        info.resistancePenetration = resistancePenetration.total;
        info.critProb = critProbAttr.total;
        info.critAttackAddPercent = critAttackAddPercentAttr.total;
        info.hitStrengthAddPercent = hitStrengthAddPercent.total;
        info.armorDestroyAddPercent = armorDestroyAddPercent.total;
        info.armorIgnore = armorIgnore.value;
        info.shieldIgnore = shieldIgnore.value;
        info.dodgeIgnore = dodgeIgnore.value;
        info.shieldAbsorptivityIgnore = shieldAbsorptivityIgnore.value;
        info.armorDeflectionIgnore = armorDeflectionIgnore.value;
        info.bulletSpeed = bulletSpeed;
        info.bulletRotateSpeed = bulletRotateSpeed;
        info.missileType = missileType;
        info.aoeRadius = aoeRadius;
        info.hitEffect = hitEffect;
        info.aoeEffect = aoeEffect;
        info.ignoreUnitType = ignoreUnitType;
        info.genericLevel = part.genericLevel;
        info.CalcF();

        weapon.bulletType = bulletType;
        weapon.cooldown = cooldownAttr.total;
        weapon.duration = durationAttr.total;
        weapon.fireRate = fireRateAttr.total;
        weapon.infoAttackCount = attackCountAttr.total;
        weapon.rotateSpeed = rotateSpeed;
        weapon.fireRotateStopCD = fireRotateStopCD;
        weapon.fireEffect = fireEffect;
        weapon.fireGuidingEffect = fireGuildingEffect;
        ReloadFireDistance(weapon, unit, info);
    }

    public void ReloadFireDistance(Weapon weapon, Unit unit, AttackInfo attackInfo)
    {
        weapon.fireDistance = GlobalCore.GetAttackDistance(fireDistance, fireDistanceFlag, unit);
        attackInfo.bulletDistance = GlobalCore.GetAttackDistance(bulletDistance, bulletDistanceFlag, unit);
    }

    void CalDPS(Weapon weapon) =>
        CalDPS(weapon.attackMode, damageMode, attackAttr.total, weapon.attackCount, fireRateAttr.total, durationAttr.total,
            cooldownAttr.total, dsc, critProbAttr.total, critAttackAddPercentAttr.total, out dph, out dpsSingle, out dps);

    /// <summary>What players compare weapons by: damage per hit and per second, with the crits that are to be expected.</summary>
    public static void CalDPS(AttackMode attackMode, DamageMode damageMode, int attack, int attackCount, float fireRate, float duration,
        float cooldown, float dsc, int critProb, float critAttackAddPercent, out int dph, out int dpsSingle, out int dps)
    {
        dph = attack;
        dpsSingle = (attackMode, damageMode) switch
        {
            (AttackMode.DPC, DamageMode.DPC) => (int)(attack / dsc * duration / (duration + cooldown)),
            (AttackMode.Normal, DamageMode.DPC) => (int)(attack / dsc),
            (AttackMode.Normal, DamageMode.Normal) => (int)(attack * fireRate),
            _ => 0,
        };
        var critPercent = (float)critProb / (AttackCalc.critProbFactor + critProb) * 100;
        dpsSingle += (int)(dpsSingle * critAttackAddPercent * 0.01f * (critPercent * 0.01f));
        dps = attackCount * dpsSingle;
    }
}
