using Lampwarden.Engine;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>A whole number; each step cuts off the fraction.</summary>
public class PartAttributeInt(string name, string descKey, int limit) : PartAttributeNumber<int>(name, descKey, limit)
{
    public virtual int baseIncludeSub => base_ + sub;
    public virtual int total => Limited(base_ + sub + sp + char_);
    protected int Limited(int sum) => limit >= 1 && sum > limit ? limit : sum;

    // ---- base ----

    protected override int Read(XmlNode node, int otherwise) => KzUtils.ReadAttrInt(node, attrName, otherwise);
    protected override void Grow(Part part) => ConfigPartGrowth.GetUp(out levelUp, out starUp, part, base1, levelUp1, starUp1);

    /// <summary>For values that the skill has already raised by its characteristics: base and raise are separated again.</summary>
    public virtual void Load_SkillAttr_UseAttrChar(Part part, SkillAttr attr)
    {
        LoadSkillGrowth(attr);
        if (attrName == "") return;
        base_ = (int)attr.GetBase(attrName);
        char_ = (int)attr.Get(attrName, 0) - base_;
    }

    // ---- what comes on top ----

    public void LoadSp(Unit unit, StatGainType stType) => sp = unit.statPoint.GetGainInt(baseIncludeSub, stType);
    public void LoadSpAttack(Unit unit, DamageType dt) => sp = unit.statPoint.GetAttackGain(baseIncludeSub, dt);

    public void LoadChar(Part part, CharType charTypeAdd, CharType charTypeAddPercent = CharType.Error,
        CharType charTypeAddMaxPercent = CharType.Error) =>
        part.charList.GetCharGain(charTypeAdd, charTypeAddPercent, charTypeAddMaxPercent, out charAdd, out charAddPercent, out charAddMaxPercent);

    /// <summary>Adds another pair of characteristics to what was loaded; None where a pair has no flat half.</summary>
    public void AddChar(Part part, CharType charTypeAdd, CharType charTypeAddPercent)
    {
        part.charList.GetCharGain(charTypeAdd, charTypeAddPercent, out int add, out float percent);
        charAdd += add;
        charAddPercent += percent;
    }

    /// <param name="maxValue">The maximum of which some characteristics give a share, such as the hit points for regeneration.</param>
    public void SumChar(int maxValue) =>
        char_ = charAdd + (int)(charAddPercent * baseIncludeSub * 0.01f) + (int)(charAddMaxPercent * maxValue * 0.01f);

    public void SumChar() => char_ = charAdd + (int)(charAddPercent * baseIncludeSub * 0.01f);

    // ---- texts ----

    public override string GetValueText() => Int(total, Added);
    public override string GetTotalText() => Int(total);
    public override string GetAddText() => IntAddOnly(Added);
    public override string ToDetailDescText(Part part) => Describe(part, Int(total));

    public override string ToTextString(Part part, PartAttributeShowContent content)
    {
        if (content == PartAttributeShowContent.Current) return ToTextString();
        int more;
        if (content == PartAttributeShowContent.LevelUpAdd) ConfigPartGrowth.GetOneLevelUpAdd(out more, part, base1, levelUp1, starUp1);
        else ConfigPartGrowth.GetOneStarUpAdd(out more, part, base1, levelUp1, starUp1);
        return more <= 0 ? "" : $"{GetNameText()}{PartAttributeConfig.space}+{more}";
    }
}

/// <summary>A whole number with a fixed amount of its own, which stat points and percentages raise too: the speed of an engine.</summary>
public class PartAttributeIntInfo(string name, string descKey, int limit) : PartAttributeInt(name, descKey, limit)
{
    /// <summary>The fixed amount. The owner sets it once; a new calculation leaves it.</summary>
    public int info;

    public override int baseIncludeSub => base_ + sub + info;
    public override int total => Limited(sub + base_ + sp + char_ + info);
}

/// <summary>How many projectiles a skill sends: its count, from each of its fire points.</summary>
public class PartAttributeSkillAttackCount(string name, string firePointCountNameInInfo, string descKey, int limit)
    : PartAttributeInt(name, descKey, limit)
{
    public readonly string firePointCountNameInInfo = firePointCountNameInInfo;

    public override void Load_SkillAttr_UseAttrChar(Part part, SkillAttr attr)
    {
        base.Load_SkillAttr_UseAttrChar(part, attr);
        var points = attr.info.GetInt(firePointCountNameInInfo, 1);
        base1 *= points;
        levelUp1 *= points;
        starUp1 *= points;
        levelUp *= points;
        starUp *= points;
        base_ *= points;
        char_ *= points;
    }
}
