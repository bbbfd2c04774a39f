using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>The attack of a skill as a panel lists it.</summary>
public class SkillAttackInfoHelper
{
    public float aoeRadius;
    public AttackMode attackMode;
    public readonly AttackInfo attackInfo = new();
    public readonly AntiListInfo antiListInfo = new();

    public readonly PartAttributeInt attackAttr = new("attack", "Attack", 0);
    public readonly PartAttributeSkillAttackCount attackCountAttr = new("attackCount", "firePointCount", "AttackCount", 0);
    public readonly PartAttributeInt critProbAttr = new("critProb", "CritProb", 0);
    public readonly PartAttributePercent critAttackAddPercentAttr = new("critAttackAddPercent", "CritAttackAddPercent", 0);

    public readonly PartAttributeIntChar defencePenetration = new("DefencePenetration", 0);
    public readonly PartAttributeIntChar resistancePenetration = new("ResistancePenetration", 0);
    public readonly PartAttributeIntChar armorPenetration = new("ArmorPenetration", 0);
    public readonly PartAttributeIntChar backHitCrit = new("BackHitCrit", 0);
    public readonly PartAttributePercentChar backHitCritAttackAddPercent = new("BackHitCritAttackAddPercent", 0);
    public readonly PartAttributePercentChar hitStrengthAddPercent = new("HitStrengthAddPercent", 0);
    public readonly PartAttributePercentChar armorDestroyAddPercent = new("ArmorDestroyAddPercent", 0);

    public readonly PartAttributeBool armorIgnore = new("armorIgnore", "ArmorIgnore");
    public readonly PartAttributeBool shieldIgnore = new("shieldIgnore", "ShieldIgnore");
    public readonly PartAttributeBool dodgeIgnore = new("dodgeIgnore", "DodgeIgnore");
    public readonly PartAttributeBool shieldAbsorptivityIgnore = new("shieldAbsorptivityIgnore", "ShieldAbsorptivityIgnore");
    public readonly PartAttributeBool armorDeflectionIgnore = new("armorDeflectionIgnore", "ArmorDeflectionIgnore");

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
        if (critProbAttr.total > 0) lines.AddRange(critProbAttr, critAttackAddPercentAttr);
        lines.AddRange(new[] { defencePenetration, armorPenetration, resistancePenetration }.Where(rating => rating.total > 0));
        lines.AddRange(new[] { armorIgnore, shieldIgnore, dodgeIgnore, shieldAbsorptivityIgnore, armorDeflectionIgnore }.Where(f => f.value));
        return string.Join("\n", lines.Select(line => line.ToTextString())).Trim();
    }
}
