namespace Lampwarden.Game;

/// <summary>What every attack has on its panel, a weapon's as well as a skill's. Each loads them from its own characteristics.</summary>
public abstract class AttackAttributes
{
    public AttackMode attackMode;
    public float aoeRadius;
    public readonly AntiListInfo antiListInfo = new();

    public readonly PartAttributeInt attackAttr = new("attack", "Attack", 0);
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

    /// <summary>The panel's lines on critical hits and penetration, as far as the attack has any.</summary>
    protected List<PartAttribute> RatingLines()
    {
        List<PartAttribute> lines = critProbAttr.total > 0 ? [critProbAttr, critAttackAddPercentAttr] : [];
        lines.AddRange(new[] { defencePenetration, armorPenetration, resistancePenetration }.Where(rating => rating.total > 0));
        return lines;
    }
}
