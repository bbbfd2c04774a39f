using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>Builds the damage packet of a skill: from its projectile, its table, its attributes and its part's characteristics.</summary>
public static class SkillAttackInfoLoader
{
    static readonly AntiListInfo cacheListInfo = new();

    public static AttackInfo LoadAttackInfo(Skill skill) => CreateAttackInfo(skill);

    public static AttackInfo CreateAttackInfo(Skill skill)
    {
        var packet = new AttackInfo { srcSkill = skill, srcPart = skill.part, genericLevel = skill.genericLevel };
        Load(packet, cacheListInfo, skill.attr, skill.part, skill.unit);
        packet.CalcF();
        packet.infoAE = packet.Copy();
        packet.infoOrign = packet.infoAE.infoOrign = packet.Copy();
        return packet;
    }

    /// <summary>The same packet with the lines that a panel shows of it.</summary>
    public static SkillAttackInfoHelper CreateAttackInfoHelper(SkillInfo skillInfo, SkillAttr attr, Part part)
    {
        var helper = new SkillAttackInfoHelper();
        Load(helper.attackInfo, helper.antiListInfo, attr, part, SkillInfo.ShipOf(part));
        helper.Load(part, attr, skillInfo.infoSkill);
        helper.attackInfo.CalcF();
        return helper;
    }

    static void Load(AttackInfo packet, AntiListInfo anti, SkillAttr attr, Part part, Unit unit)
    {
        LoadInfo(attr.info, packet, unit);
        anti.Clear();
        anti.LoadBase(packet.damageType);
        if (part != null) anti.LoadCharSkill(part);
        anti.Apply(packet.antiList);
        LoadAttr(attr, packet);
        if (part != null) LoadChar(part, packet);
    }

    /// <summary>The projectile gives the defaults; the skill's own words win.</summary>
    public static void LoadInfo(Param info, AttackInfo attackInfo, Unit unit)
    {
        var bulletName = info.GetStr("bullet", "");
        var bullet = bulletName != "" ? InfoBullet.Get(bulletName)?.param : null;
        var looks = bullet ?? info;
        attackInfo.hitEffect = looks.GetStr("hitEffect", "");
        attackInfo.aoeEffect = looks.GetStr("aoeEffect", "");
        attackInfo.damageType = looks.GetEnumCombin("damageType", DamageType.Normal);
        attackInfo.damageMode = looks.GetEnum("damageMode", attackInfo.damageMode);
        if (bullet != null)
        {
            attackInfo.missileType = bullet.GetEnum("missileType", attackInfo.missileType);
            attackInfo.bulletSpeed = bullet.GetFloat("speed", 0);
            attackInfo.bulletRotateSpeed = bullet.GetFloat("rotateSpeed", 0);
            attackInfo.bulletDistance = GlobalCore.GetAttackDistance(bullet.GetFloat("distance", 0), bullet.GetInt("distanceFlag", 0), unit);
        }

        attackInfo.missileType = info.GetEnum("missileType", attackInfo.missileType);
        attackInfo.ignoreUnitType = info.GetEnumCombin("ignoreUnitType", attackInfo.ignoreUnitType);
        attackInfo.damageType = info.GetEnumCombin("damageType", attackInfo.damageType);
        attackInfo.bulletSpeed = info.GetFloat("bulletSpeed", attackInfo.bulletSpeed);
        attackInfo.bulletRotateSpeed = info.GetFloat("bulletRotateSpeed", attackInfo.bulletRotateSpeed);
        var distance = info.GetFloat("bulletDistance", attackInfo.bulletDistance);
        attackInfo.bulletDistance = GlobalCore.GetAttackDistance(distance, info.GetInt("bulletDistanceFlag", 0), unit);
        attackInfo.dsc = info.GetFloat("dsc", attackInfo.dsc);
        attackInfo.hsType = info.GetEnum("hsType", attackInfo.hsType);
    }

    public static void LoadAttr(SkillAttr attr, AttackInfo attackInfo)
    {
        attackInfo.dsc = attr.Get("dsc", attackInfo.dsc);
        attackInfo.attack = attr.GetInt("attack");
        attackInfo.aoeRadius = attr.Get("aoeRadius");
        attackInfo.critProb = attr.GetInt("critProb");
        attackInfo.critAttackAddPercent = attr.GetInt("critAttackAddPercent");
        attackInfo.defencePenetration = attr.GetInt("defencePenetration");
        attackInfo.armorPenetration = attr.GetInt("armorPenetration");
        attackInfo.resistancePenetration = attr.GetInt("resistancePenetration");
        attackInfo.hitStrengthAddPercent = attr.Get("hitStrengthAddPercent");
        attackInfo.armorDestroyAddPercent = attr.Get("armorDestroyAddPercent");
        attackInfo.armorIgnore = attr.GetInt("armorIgnore") > 0;
        attackInfo.shieldIgnore = attr.GetInt("shieldIgnore") > 0;
        attackInfo.dodgeIgnore = attr.GetInt("dodgeIgnore") > 0;
        attackInfo.shieldAbsorptivityIgnore = attr.GetInt("shieldAbsorptivityIgnore") > 0;
        attackInfo.armorDeflectionIgnore = attr.GetInt("armorDeflectionIgnore") > 0;
    }

    public static void LoadChar(Part part, AttackInfo attackInfo)
    {
        var chars = part.charList;
        attackInfo.critProb += chars.GetCharGainInt(SkillCritProbAdd);
        attackInfo.critAttackAddPercent += AttackCalc.defaultCritAttackAddPercent + chars.GetCharGainFloat(SkillCritAttackAddPercent);
        attackInfo.defencePenetration += chars.GetCharGainInt(SkillDefencePenetrate);
        attackInfo.armorPenetration += chars.GetCharGainInt(SkillArmorPenetrate);
        attackInfo.resistancePenetration += chars.GetCharGainInt(SkillResistancePenetrate);
        attackInfo.hitStrengthAddPercent += chars.GetCharGainFloat(SkillHitStrengthAddPercent);
        attackInfo.armorDestroyAddPercent += chars.GetCharGainFloat(SkillArmorDestroyAddPercent);
        attackInfo.armorIgnore |= chars.GetCharBool(SkillArmorIgnore);
        attackInfo.shieldIgnore |= chars.GetCharBool(SkillShieldIgnore);
        attackInfo.dodgeIgnore |= chars.GetCharBool(SkillDodgeIgnore);
        attackInfo.shieldAbsorptivityIgnore |= chars.GetCharBool(SkillShieldAbsorptivityIgnore);
        attackInfo.armorDeflectionIgnore |= chars.GetCharBool(SkillArmorDeflectionIgnore);
    }

    /// <summary>Gives a skill's packet its plain numbers back and lets the unit's present buffs change them.</summary>
    public static void ApplyBuffs(AttackInfo attackInfo, Unit unit)
    {
        attackInfo.infoOrign.MiniCopyTo(attackInfo);
        unit.buffList.OnCalcSkillAttackInfo(attackInfo);
    }
}
