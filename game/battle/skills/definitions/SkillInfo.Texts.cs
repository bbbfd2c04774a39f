using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

// What the screens say of a skill. The description with its numbers is put together by SkillDescription.
public partial class SkillInfo
{
    const int colouredNameQuality = 5, colouredOriginQuality = 2;

    /// <summary>The attributes that are listed among the details when the description does not name them.</summary>
    public static readonly string[] commonAttrName = ["cooldownReducePoint", "cooldown", "duration", "castDistance", "auraAreaDesc"];

    /// <summary>The ship of its part; null for a part on the shelf and for a base skill in a menu.</summary>
    internal Unit Ship => ShipOf(partLevel.part);

    // A one-piece unit and its part share their object.
    internal static Unit ShipOf(Part part) => part == null ? null : part.unit != null ? part.unit : part.Get<Unit>();

    public string ToInfoText(bool showAttrDetail, out string textAttrDetail, bool showName, bool showRemark, bool showCate, bool showLevel)
    {
        var description = infoSkill != null ? new SkillDescription(this) : null;
        textAttrDetail = showAttrDetail && description != null ? description.Details() : "";
        var origin = showRemark ? AffixText() : "";
        var text = origin != "" ? origin + "\n" : "";
        if (showName) text += ToNameText(true, showCate, showLevel) + "\n";
        return (text + (description?.Text() ?? TavoLocalization.Get("UnknownSkillDesc"))).Trim();
    }

    public string ToNameText(bool highlight, bool showCate, bool showLevel)
    {
        var text = TavoLocalization.GetCore("Skill", name);
        if (showCate && infoSkill is { generic.category: not SkillCategory.None and var category })
            text += $" [{TavoLocalization.GetCore("SkillCategory", category.ToString())}]";
        if (showLevel && infoSkill is { canLevelUp: true })
        {
            text += levelAdd >= 1 ? $"+{levelAdd} " : " ";
            text += TavoLocalization.Format("LevelText", Int(level, levelCharAdd));
            if (star > 0) text += " " + TavoLocalization.Format("StarText", star);
        }
        if (quality >= colouredNameQuality) return $"<color=#{TavoColor.ColorToHexStr(Common.qualityColors[quality])}>{text} </color>";
        return highlight ? Highlight2(text) : text;
    }

    /// <param name="cooldownStr">The seconds as they are to be written; empty for the skill's own.</param>
    public string ToCDText(bool showLabel, string cooldownStr)
    {
        if (string.IsNullOrEmpty(cooldownStr))
        {
            var plain = infoSkill.generic.cooldown;
            if (plain > KzConst.oneOffSkillCDTime) return TavoLocalization.GetCore("SkillAttr", "cooldown_OneOff");
            var cooldown = GetCooldown(infoSkill, cdReducePointChar);
            cooldownStr = FloatSub(cooldown, plain - cooldown);
        }
        var seconds = TavoLocalization.Format("Second", cooldownStr);
        return showLabel ? $"{TavoLocalization.GetCore("Attribute", "Cooldown")} {seconds}" : seconds;
    }

    /// <summary>What one more star adds, a line for each attribute.</summary>
    public string ToAttrStarUpText()
    {
        var kinds = SkillDescription.PlaceholdersOf(name);
        var partQuality = partLevel.part != null ? partLevel.part.quality : 0;
        var text = "";
        foreach (var key in infoSkill.attrBase.Keys)
        {
            var gain = ConfigPartGrowth.GetOneSkillStarUpAdd(level, star, infoSkill.attrLevelUp.GetFloat(key, 0), partQuality)
                + infoSkill.attrStarUp.GetFloat(key, 0);
            var kind = kinds.GetValueOrDefault(key);
            if (kind == "Int" && gain < 1) kind = "";    // a whole number would be 0
            var number = SkillDescription.Write(gain, kind);
            if (gain > 0 && number != "0") text += $"{TavoLocalization.GetCore("SkillAttr", key)} +{number}\n";
        }
        return text;
    }

    public string ToSAGainText() => infoSkill?.GetSAGainText(Ship == null || Ship.isAssemblyUnit);

    /// <summary>Where the part has the skill from: an affix, its stars or its quality. Empty for what it always has.</summary>
    public string AffixText()
    {
        var text = (remark ?? "").Split('.', 2) switch
        {
            ["Affix", var id] => AffixName(InfoAffix.Get(id)),
            ["StarUpUnlock", var stars] => $"{Remark("StarUpUnlock")}({Remark("StarUpUnlockStarCount", stars)})",
            ["Quality"] => Remark("Quality"),
            _ => "",
        };
        if (text == "") return "";
        var color = quality < colouredOriginQuality ? Common.normalCharColor : Common.qualityColors[quality];
        return $"<size=24><color=#{TavoColor.ColorToHexStr(color)}>{text}</color></size>";
    }

    string AffixName(InfoAffix affix)
    {
        if (affix is not { active: true }) return "";
        var text = Remark(affix.cate == InfoAffix.Category.Pre ? "AffixPre" : "AffixPost", TavoLocalization.GetCore("Affix", affix.name));
        return infoSkill is { canLevelUp: true } ? $"{text} {TavoLocalization.GetCore("AffixLevel", "i" + affix.skillLevelAdd)}" : text;
    }

    static string Remark(string key, params object[] values) => TavoLocalization.FormatType("CharRemark", key, values);
}
