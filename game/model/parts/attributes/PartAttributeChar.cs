using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>A number that a part has from characteristics alone.</summary>
public class PartAttributeIntChar(string descKey, int limit) : PartAttributeLine(descKey)
{
    public int char_;
    public int limit = limit;

    public int total => limit >= 1 && char_ > limit ? limit : char_;

    public void LoadChar(Part part, CharType charTypeAdd) => char_ = part.charList.GetCharGainInt(charTypeAdd);
    public void Clear() => char_ = 0;

    public override string GetValueText() => Highlight(GetTotalText());
    public override string ToTextString() => GetNameText() + PartAttributeConfig.space + Highlight(GetValueText());
    public override string GetTotalText() => Int(total);
    public override string ToDetailDescText(Part part) => Describe(part, Int(total));
}

public class PartAttributeFloatChar(string descKey, float limit) : PartAttributeLine(descKey)
{
    public float char_;
    public float limit = limit;

    public float total => limit > 0 && char_ > limit ? limit : char_;

    public void LoadChar(Part part, CharType charTypeAdd) => char_ = part.charList.GetCharGainFloat(charTypeAdd);
    public void Clear() => char_ = 0;

    public override string GetValueText() => Highlight(GetTotalText());
    public override string ToTextString() => GetNameText() + PartAttributeConfig.space + Highlight(GetValueText());
    public override string GetTotalText() => Float(total);
    public override string ToDetailDescText(Part part) => Describe(part, Float(total));
}

public class PartAttributePercentChar(string descKey, float limit) : PartAttributeFloatChar(descKey, limit)
{
    public override string GetValueText() => Percent(total);
}
