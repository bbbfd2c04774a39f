using Lampwarden.Engine;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>
/// A whole number of a part. First its base with level and stars, then the shares of other parts (sub), of stat points
/// (sp) and of characteristics (char_), in this order: each counts what came before.
/// </summary>
/// <param name="name">Its attribute in part definitions and skills; empty for one that is always the default.</param>
/// <param name="limit">The most that <see cref="total"/> can be; below 1 there is none.</param>
public class PartAttributeInt(string name, string descKey, int limit) : PartAttributeLine(descKey)
{
    public int base_, char_, sp, sub;
    public int base1, levelUp1, starUp1, levelUp, starUp;
    public int charAdd;
    public float charAddPercent, charAddMaxPercent;
    public readonly string attrName = name;
    public int limit = limit;

    public virtual int baseIncludeSub => base_ + sub;
    public virtual int total => Limited(base_ + sub + sp + char_);
    protected int Limited(int sum) => limit >= 1 && sum > limit ? limit : sum;

    // ---- base ----

    public void LoadBase(Part part, XmlNode e_base, XmlNode e_levelup, XmlNode e_starup, int baseDefault)
    {
        if (attrName == "")
        {
            base_ = base1 = baseDefault;
            levelUp1 = starUp1 = levelUp = starUp = 0;
            return;
        }
        base1 = KzUtils.ReadAttrInt(e_base, attrName, baseDefault);
        levelUp1 = KzUtils.ReadAttrInt(e_levelup, attrName, 0);
        starUp1 = KzUtils.ReadAttrInt(e_starup, attrName, 0);
        ConfigPartGrowth.GetUp(out levelUp, out starUp, part, base1, levelUp1, starUp1);
        base_ = base1 + levelUp + starUp;
    }

    public void CopyBaseFrom(PartAttributeInt src)
    {
        base_ = src.base_;
        base1 = src.base1;
        levelUp1 = src.levelUp1;
        levelUp = src.levelUp;
        starUp = src.starUp;
        starUp1 = src.starUp1;
    }

    public void Load_SkillAttr(Part part, SkillAttr attr, CharType charTypeAdd)
    {
        LoadSkillGrowth(attr);
        if (attrName == "") return;
        base_ = (int)attr.Get(attrName, 0);
        char_ = part == null ? 0 : part.charList.GetCharGainInt(charTypeAdd);
    }

    /// <summary>For values whose characteristics the skill has worked in already: they are told apart again.</summary>
    public virtual void Load_SkillAttr_UseAttrChar(Part part, SkillAttr attr)
    {
        LoadSkillGrowth(attr);
        if (attrName == "") return;
        base_ = (int)attr.GetBase(attrName);
        char_ = (int)attr.Get(attrName, 0) - base_;
    }

    void LoadSkillGrowth(SkillAttr attr)
    {
        Clear();
        if (attrName == "") return;
        base1 = (int)attr.GetBase1(attrName);
        levelUp1 = (int)attr.GetLevelUp1(attrName);
        starUp1 = (int)attr.GetStarUp1(attrName);
        levelUp = (int)attr.GetLevelUp(attrName);
        starUp = (int)attr.GetStarUp(attrName);
    }

    // ---- what comes on top ----

    public void LoadSp(Unit unit, StatGainType stType) => sp = unit.statPoint.GetGainInt(baseIncludeSub, stType);
    public void LoadSpAttack(Unit unit, DamageType dt) => sp = unit.statPoint.GetAttackGain(baseIncludeSub, dt);

    public void LoadChar(Part part, CharType charTypeAdd, CharType charTypeAddPercent = CharType.Error, CharType charTypeAddMaxPercent = CharType.Error) =>
        part.charList.GetCharGain(charTypeAdd, charTypeAddPercent, charTypeAddMaxPercent, out charAdd, out charAddPercent, out charAddMaxPercent);

    /// <summary>Stacks another pair on what was loaded; None where a pair has no flat half.</summary>
    public void AddChar(Part part, CharType charTypeAdd, CharType charTypeAddPercent)
    {
        part.charList.GetCharGain(charTypeAdd, charTypeAddPercent, out int add, out float percent);
        charAdd += add;
        charAddPercent += percent;
    }

    /// <param name="maxValue">The maximum of which some characteristics give a share, such as the hit points of a regeneration.</param>
    public void SumChar(int maxValue) =>
        char_ = charAdd + (int)(charAddPercent * baseIncludeSub * 0.01f) + (int)(charAddMaxPercent * maxValue * 0.01f);

    public void SumChar() => char_ = charAdd + (int)(charAddPercent * baseIncludeSub * 0.01f);

    public void Clear()
    {
        base_ = char_ = sp = sub = base1 = levelUp1 = starUp1 = levelUp = starUp = charAdd = 0;
        charAddPercent = charAddMaxPercent = 0;
    }

    // ---- texts ----

    int Added => char_ + sp + sub;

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

/// <summary>One with a fixed amount of its own, which stat points and percentages raise too: the speed of an engine.</summary>
public class PartAttributeIntInfo(string name, string descKey, int limit) : PartAttributeInt(name, descKey, limit)
{
    /// <summary>Set once by the owner; a new calculation leaves it.</summary>
    public int info;

    public override int baseIncludeSub => base_ + sub + info;
    public override int total => Limited(sub + base_ + sp + char_ + info);
}

/// <summary>How many projectiles a skill sends: its count, from each of its fire points.</summary>
public class PartAttributeSkillAttackCount(string name, string firePointCountNameInInfo, string descKey, int limit) : PartAttributeInt(name, descKey, limit)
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
