using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>One titled group in a part's panel: what it always has, one affix, its set, or what others give it.</summary>
public class CharInfoBlock
{
    // Sets and the best affixes have colours of their own.
    const int highAffixQuality = 6;

    /// <summary>"Fix", "Quality", "StarUpUnlock.5", "Affix.AB12", "PartSet.Choir" or "Other".</summary>
    public string key = "";
    public int quality;
    public int providerQuality;
    public List<Characteristic> chars = [];

    // Only for sets, an entry for each characteristic.

    /// <summary>0: too few members; 1: reached, but it does nothing for this part; 2: it acts.</summary>
    public List<int> partSetCharState = [];
    public List<int> partSetCharCount = [];
    public int partSetCountInstall;
    public int partSetCountTotal;
    public int partSetTotalStar;

    public int count => chars.Count;

    public void Sort() => chars.Sort((a, b) => b.quality.CompareTo(a.quality));

    public string TitleTextString()
    {
        if (Is("Affix"))
        {
            var affix = InfoAffix.Get(AfterPoint(key));
            if (affix is not { active: true }) return KzUtils.TextColor("", BlockColor);
            var title = affix.cate == InfoAffix.Category.Post ? "AffixPost" : "AffixPre";
            return KzUtils.TextColor(Remark(title, TavoLocalization.GetCore("Affix", affix.name)),
                affix.quality is 4 or 5 ? Common.qualityColors[highAffixQuality] : BlockColor);
        }
        if (Is("PartSet"))
        {
            var text = $"{Remark("PartSet", TavoLocalization.GetCore("PartSet", AfterPoint(key)))} {partSetCountInstall}/{partSetCountTotal}";
            if (partSetCountInstall > 1 && partSetTotalStar > 0) text += " " + Remark("PartSetTotalStar", partSetTotalStar);
            return KzUtils.TextColor(text, BlockColor);
        }
        return KzUtils.TextColor(TavoLocalization.Get("CharRemark", Is("StarUpUnlock") ? "StarUpUnlock" : key), BlockColor);
    }

    public string ToTextString(int index)
    {
        var c = chars[index];
        var text = TavoLocalization.FormatCore("Char", c.type.ToString(), CharTypeValueHelper.Format(c));
        var color = BlockColor;
        if (key == "Other")
            return KzUtils.TextColor($"{text} [{TavoLocalization.Get("CharScope", "From")} {c.provider.GetCharProviderName()}]", color);

        if (c.scope != CharScope.Self && ScopeLabel(c) is { } label) text += $" [{label}]";
        if (Is("PartSet"))
        {
            text += $" ({Remark("PartSetCount", partSetCharCount[index])})";
            color = partSetCharState[index] switch
            {
                0 => Common.diableCharColor,
                1 => new Color(color.R * 0.75f, color.G * 0.75f, color.B * 0.75f),
                _ => color,
            };
        }
        if (Is("StarUpUnlock")) text += $" ({Remark("StarUpUnlockStarCount", AfterPoint(c.remark))})";
        return KzUtils.TextColor(text, color);
    }

    Color BlockColor =>
        Is("Affix") ? Common.qualityColors[quality > 3 ? highAffixQuality : providerQuality]
        : Is("PartSet") ? Common.qualityColors[PartQuality.Set8]
        : Is("StarUpUnlock") ? Common.qualityColors[PartQuality.next[providerQuality]]
        : Is("Fix") ? Common.qualityColors[providerQuality]
        : quality < 2 ? Common.normalCharColor
        : Common.qualityColors[quality];

    // Says on what a characteristic acts, besides the part that carries it.
    static string ScopeLabel(Characteristic c)
    {
        if (c.type is > _SkillTargetStart and < _SkillTargetEnd)
            return TavoLocalization.GetNullIfNull(2, "Skill", c.target) ?? TavoLocalization.Get("Default", "UnknownSkillName");
        var key = c.type switch
        {
            > _MainFrameStart and < _MainFrameEnd => "GlobalMainFrame",
            > _WeaponStart and < _WeaponCommonEnd => "GlobalWeapon",
            >= _WeaponCommonEnd and < _WeaponEnd => "SpecifiedWeapon",
            > _ShieldStart and < _ShieldEnd => "GlobalShieldGen",
            > _ArmorStart and < _ArmorEnd => "GlobalArmor",
            SkillLevelAdd or SkillCooldownReducePercent or SkillAttrAddPercent => "GlobalSkill",
            > _SkillAttackStart and < _SkillAttackEnd => "AttackSkill",
            > _SkillStart and < _SkillEnd => "SpecifiedSkill",
            _ => null,
        };
        return key == null ? null : TavoLocalization.Get("CharScope", key);
    }

    bool Is(string kind) => key.StartsWith(kind, StringComparison.Ordinal);
    static string AfterPoint(string text) => text[(text.IndexOf('.') + 1)..];
    static string Remark(string key, object argument) => TavoLocalization.FormatType("CharRemark", key, argument);
}
