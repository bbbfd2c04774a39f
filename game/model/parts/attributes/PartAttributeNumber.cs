using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A number of a part: its base with level and stars, and what other parts (sub), stat points (sp) and characteristics (char_) add. The
/// last two take their percentages of base and sub. Whole numbers and fractions add up alike and are rounded differently.
/// </summary>
/// <param name="name">Its attribute in part definitions and skills; empty for one that is always the default.</param>
/// <param name="limit">The most that the total can be; 0 is no limit.</param>
public abstract class PartAttributeNumber<T>(string name, string descKey, T limit) : PartAttributeLine(descKey) where T : struct, INumber<T>
{
    public T base_, char_, sp, sub;
    public T base1, levelUp1, starUp1, levelUp, starUp;
    public T charAdd;
    public float charAddPercent, charAddMaxPercent;
    public readonly string attrName = name;
    public T limit = limit;

    protected T Added => char_ + sp + sub;

    protected abstract T Read(XmlNode node, T otherwise);

    /// <summary>What level and stars add to the base, into the fields.</summary>
    protected abstract void Grow(Part part);

    public void LoadBase(Part part, XmlNode e_base, XmlNode e_levelup, XmlNode e_starup, T baseDefault)
    {
        if (attrName == "")
        {
            base_ = base1 = baseDefault;
            levelUp1 = starUp1 = levelUp = starUp = T.Zero;
            return;
        }
        base1 = Read(e_base, baseDefault);
        levelUp1 = Read(e_levelup, T.Zero);
        starUp1 = Read(e_starup, T.Zero);
        Grow(part);
        base_ = base1 + levelUp + starUp;
    }

    public void CopyBaseFrom(PartAttributeNumber<T> src)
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
        base_ = T.CreateTruncating(attr.Get(attrName, 0));
        char_ = part == null ? T.Zero : T.CreateTruncating(part.charList.GetCharGainInt(charTypeAdd));
    }

    protected void LoadSkillGrowth(SkillAttr attr)
    {
        Clear();
        if (attrName == "") return;
        base1 = T.CreateTruncating(attr.GetBase1(attrName));
        levelUp1 = T.CreateTruncating(attr.GetLevelUp1(attrName));
        starUp1 = T.CreateTruncating(attr.GetStarUp1(attrName));
        levelUp = T.CreateTruncating(attr.GetLevelUp(attrName));
        starUp = T.CreateTruncating(attr.GetStarUp(attrName));
    }

    public void Clear()
    {
        base_ = char_ = sp = sub = base1 = levelUp1 = starUp1 = levelUp = starUp = charAdd = T.Zero;
        charAddPercent = charAddMaxPercent = 0;
    }
}
