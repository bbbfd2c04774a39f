using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>The attack of a skill as a panel lists it.</summary>
public class SkillAttackInfoHelper : AttackAttributes
{
    public readonly AttackInfo attackInfo = new();
    public readonly PartAttributeSkillAttackCount attackCountAttr = new("attackCount", "firePointCount", "AttackCount", 0);

    public void Load(Part part, SkillAttr attr, InfoSkill infoSkill)
    {
        aoeRadius = attr.Get("aoeRadius");
        attackMode = infoSkill.info.GetEnum("attackMode", AttackMode.Normal);

        attackAttr.Load_SkillAttr_UseAttrChar(part, attr);
        attackCountAttr.Load_SkillAttr_UseAttrChar(part, attr);
        critProbAttr.Load_SkillAttr(part, attr, SkillCritProbAdd);
        critAttackAddPercentAttr.Load_SkillAttr(part, attr, SkillCritAttackAddPercent);
        critAttackAddPercentAttr.base_ += AttackCalc.defaultCritAttackAddPercent;

        armorIgnore.Load_SkillAttr(part, attr, SkillArmorIgnore);
        shieldIgnore.Load_SkillAttr(part, attr, SkillShieldIgnore);
        dodgeIgnore.Load_SkillAttr(part, attr, SkillDodgeIgnore);
        shieldAbsorptivityIgnore.Load_SkillAttr(part, attr, SkillShieldAbsorptivityIgnore);
        armorDeflectionIgnore.Load_SkillAttr(part, attr, SkillArmorDeflectionIgnore);

        if (part == null) return;
        hitStrengthAddPercent.LoadChar(part, SkillHitStrengthAddPercent);
        backHitCrit.LoadChar(part, SkillBackHitCrit);
        backHitCritAttackAddPercent.LoadChar(part, SkillBackHitCritAttackAddPercent);
        armorDestroyAddPercent.LoadChar(part, SkillArmorDestroyAddPercent);
        defencePenetration.LoadChar(part, SkillDefencePenetrate);
        armorPenetration.LoadChar(part, SkillArmorPenetrate);
        resistancePenetration.LoadChar(part, SkillResistancePenetrate);
    }

    public string ToText(bool showAttack)
    {
        List<PartAttribute> lines = [new PartAttributeTextDamageType(attackInfo.damageType)];
        if (antiListInfo.anti.valid) lines.Add(antiListInfo.anti);
        if (showAttack && attackAttr.total > 0) lines.Add(attackAttr);
        if (attackCountAttr.total > 1) lines.Add(attackCountAttr);
        lines.AddRange(RatingLines());
        lines.AddRange(new[] { armorIgnore, shieldIgnore, dodgeIgnore, shieldAbsorptivityIgnore, armorDeflectionIgnore }.Where(f => f.value));
        return string.Join("\n", lines.Select(line => line.ToTextString())).Trim();
    }
}
