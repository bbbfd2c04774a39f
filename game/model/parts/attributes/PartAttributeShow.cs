using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>A number that its owner has computed, only to be shown: a weapon's damage a second.</summary>
public class PartAttributeIntShow(string descKey, int total, int char_) : PartAttributeLine(descKey)
{
    public readonly int total = total, char_ = char_;

    public override string GetValueText() => Int(total, char_);
    public override string GetTotalText() => Int(total);
    public override string GetAddText() => IntAddOnly(char_);
    public override string ToDetailDescText(Part part) => Describe(part, total);
}

/// <summary>Shows another attribute with a unit, such as "2 a second".</summary>
public class PartAttributeFloatWrapValue(string descKey, PartAttributeFloat v1, string unitKeyTextFormat) : PartAttributeLine(descKey)
{
    public readonly PartAttributeFloat v1 = v1;
    public readonly string unitKeyTextFormat = unitKeyTextFormat;

    public override string GetValueText() => v1.GetValueText();
    public override string GetTotalText() => v1.GetTotalText();
    public override string GetAddText() => v1.GetAddText();
    public override string ToTextString() => GetNameText() + PartAttributeConfig.space + WithUnit(GetValueText());
    public override string ToTextString(Part part, PartAttributeShowContent content) =>
        content == PartAttributeShowContent.Current ? ToTextString() : v1.ToTextString(part, content);
    public override string ToDetailDescText(Part part) => Describe(part, v1.total);

    protected string WithUnit(string value) =>
        string.IsNullOrEmpty(unitKeyTextFormat) ? value : TavoLocalization.FormatType("Default", unitKeyTextFormat, value);
}

/// <summary>Shows two attributes in one line: how long a cast lasts, and how long the weapon then rests.</summary>
public class PartAttributeFloatWrapTwoValue(string descKey, PartAttributeFloat v1, PartAttributeFloat v2, string unitKeyTextFormat)
    : PartAttributeFloatWrapValue(descKey, v1, unitKeyTextFormat)
{
    public readonly PartAttributeFloat v2 = v2;

    public override string GetValueText() => v1.GetValueText() + "/" + v2.GetValueText();
    public override string GetTotalText() => v1.GetTotalText() + "/" + v2.GetTotalText();
    public override string GetAddText() => v1.GetAddText() + "/" + v2.GetAddText();
    public override string ToTextString(Part part, PartAttributeShowContent content) =>
        content == PartAttributeShowContent.Current ? ToTextString() : v1.ToTextString(part, content) + " " + v2.ToTextString(part, content);
    public override string ToDetailDescText(Part part) => Describe(part, WithUnit(Float(v1.total)), WithUnit(Float(v2.total)));
}

/// <summary>A switch; owners list it only when it is on.</summary>
public class PartAttributeBool(string name, string descKey) : PartAttributeLine(descKey)
{
    public bool value;

    /// <summary>Whether a characteristic has switched it on.</summary>
    public bool isChar;
    public readonly string attrName = name;

    public void LoadBase(Part part, XmlNode e, bool baseDefault) =>
        value = attrName == "" ? baseDefault : KzUtils.ReadAttrBool(e, attrName, baseDefault);

    /// <summary>For definitions that write it as a number: on when above 0.</summary>
    public void LoadBaseAsValue(Part part, XmlNode e, bool baseDefault) =>
        value = attrName == "" ? baseDefault : KzUtils.ReadAttrFloat(e, attrName, baseDefault ? 1 : 0) > 0;

    public void Load_SkillAttr(Part part, SkillAttr attr, CharType charTypeBool)
    {
        value = attrName != "" && attr.Get(attrName, 0) > 0;
        if (attrName != "" && part != null) LoadChar(part, charTypeBool);
    }

    public void LoadChar(Part part, CharType c)
    {
        if (value || !part.charList.GetCharBool(c)) return;
        value = isChar = true;
    }

    public void Clear() => value = false;

    public override string GetValueText() => "";
    public override string ToTextString() => isChar ? Highlight(GetNameText()) : GetNameText();
    public override string ToDetailDescText(Part part) => GetNameText();
}
