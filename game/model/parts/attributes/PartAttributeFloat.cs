using Lampwarden.Engine;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>A number like <see cref="PartAttributeInt"/>, but with one decimal.</summary>
public class PartAttributeFloat(string name, string descKey, float limit) : PartAttributeNumber<float>(name, descKey, limit)
{
    public float baseIncludeSub => base_ + sub;

    public virtual float total
    {
        get
        {
            var sum = base_ + sub + sp + char_;
            return limit > 0 && sum > limit ? limit : sum;
        }
    }

    // ---- base ----

    protected override float Read(XmlNode node, float otherwise) => KzUtils.ReadAttrFloat(node, attrName, otherwise);
    protected override void Grow(Part part) => ConfigPartGrowth.GetUp(out levelUp, out starUp, part, base1, levelUp1, starUp1);

    // ---- what comes on top ----

    public virtual void LoadSp(Unit unit, StatGainType stType) => sp = unit.statPoint.GetGainFloat(base_ + sub, stType);

    public virtual void LoadChar(Part part, CharType charTypeAdd, CharType charTypeAddPercent = CharType.Error,
        CharType charTypeAddMaxPercent = CharType.Error) =>
        part.charList.GetCharGain(charTypeAdd, charTypeAddPercent, charTypeAddMaxPercent, out charAdd, out charAddPercent, out charAddMaxPercent);

    public void SumChar(float maxValue) =>
        char_ = Round(charAdd + (base_ + sub) * charAddPercent * 0.01f + charAddMaxPercent * maxValue * 0.01f);

    public void SumChar() => char_ = Round(charAdd + (base_ + sub) * charAddPercent * 0.01f);

    // ---- texts ----

    // What the kinds below show differently.
    protected virtual float Round(float v) => F(v);
    protected virtual string Text(float v) => Float(v);
    protected virtual string Text(float total, float added) => Float(total, added);
    protected virtual string AddedText(float added) => FloatAddOnly(added);
    protected virtual string Sign => "+";

    public override string GetValueText() => Text(total, Added);
    public override string GetTotalText() => Text(total);
    public override string GetAddText() => AddedText(Added);
    public override string ToDetailDescText(Part part) => Describe(part, total);

    public override string ToTextString(Part part, PartAttributeShowContent content)
    {
        if (content == PartAttributeShowContent.Current) return ToTextString();
        float more;
        if (content == PartAttributeShowContent.LevelUpAdd) ConfigPartGrowth.GetOneLevelUpAdd(out more, part, base1, levelUp1, starUp1);
        else ConfigPartGrowth.GetOneStarUpAdd(out more, part, base1, levelUp1, starUp1);
        return more <= 0 ? "" : GetNameText() + PartAttributeConfig.space + Sign + Text(more);
    }
}

public class PartAttributeFloat2(string name, string descKey, float limit) : PartAttributeFloat(name, descKey, limit)
{
    protected override float Round(float v) => F2(v);
    protected override string Text(float v) => Float2(v);
    protected override string Text(float total, float added) => Float2(total, added);
    protected override string AddedText(float added) => Float2AddOnly(added);
    public override string ToDetailDescText(Part part) => Describe(part, Float2(total));
}

/// <summary>Nothing uses it at present.</summary>
public class PartAttributeFloat3(string name, string descKey, float limit) : PartAttributeFloat(name, descKey, limit)
{
    protected override float Round(float v) => F3(v);
    protected override string Text(float v) => Float3(v);
    protected override string Text(float total, float added) => Float3(total, added);
    protected override string AddedText(float added) => Float3AddOnly(added);
    public override string GetTotalText() => Float(total);
    public override string ToDetailDescText(Part part) => Describe(part, Float3(total));
}

/// <summary>A number in percent: 15 means 15 %.</summary>
public class PartAttributePercent(string name, string descKey, float limit) : PartAttributeFloat(name, descKey, limit)
{
    protected override string Text(float v) => Percent(v);
    protected override string Text(float total, float added) => Percent(total, added);
    protected override string AddedText(float added) => PercentAddOnly(added);
    public override string ToDetailDescText(Part part) => Describe(part, Percent(total));
}

/// <summary>A number that bonuses lower, such as a cooldown. Its limit is a floor.</summary>
public class PartAttributeFloatReduce(string name, string descKey, float limit) : PartAttributeFloat(name, descKey, limit)
{
    public override float total
    {
        get
        {
            var left = MathF.Max(base_ - sp - char_, 0);
            return limit > 0 && left < limit ? limit : left;
        }
    }

    protected override string Sign => "-";
    public override string ToTextString() => GetNameText() + PartAttributeConfig.space + FloatSub(total, char_ + sp);
}
