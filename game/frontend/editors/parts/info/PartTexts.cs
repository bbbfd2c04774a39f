using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the part panel says in words.</summary>
static class PartTexts
{
    static readonly PartSub[] countedSlots = [PartSub.WeaponHeavy, PartSub.WeaponLight, PartSub.ModuleSkill, PartSub.ModuleNormal];

    static string Heading(string key) => AttributeValueFmt.Highlight2(TavoLocalization.Get(key));
    static string KindName(DataPart part) => TavoLocalization.Get("PartSub", part.sub.ToString());

    /// <summary>All that stand before the part's name, or all that stand behind it.</summary>
    public static string Affixes(DataPart part, InfoAffix.Category category)
    {
        var format = category == InfoAffix.Category.Pre ? "PreAffixTextFormat" : "PostAffixTextFormat";
        var names = new List<string>();
        foreach (var id in part.affixIds)
        {
            if (InfoAffix.Get(id) is not { active: true } affix) TavoLog.Debug("Load_Affix: affix not found or unactive: " + id);
            else if (affix.cate == category) names.Add(TavoLocalization.Format(format, TavoLocalization.GetCore("Affix", affix.name)));
        }
        return string.Join(' ', names);
    }

    public static string KindLine(DataPart part) => $"{KzUtils.QualityTextColor(part.quality)} {KindName(part)}";

    /// <summary>A hull needs no power; it has a weight instead.</summary>
    public static string PowerLine(Part part) =>
        part.partType == PartType.MainFrame ? $"{TavoLocalization.Get("Tonnage")} <b>{PartDefine.GetTonnage(part.Name)}</b>"
        : part.powerCost >= 1 ? $"{TavoLocalization.Get("PowerCost")} <b>{part.powerCost}</b>"
        : "";

    public static string KindDesc(DataPart part) =>
        $"{Heading("Quality")} {KzUtils.QualityTextColor(part.quality)}\n{Heading("PartSub")} {KindName(part)}"
        + Story(part.subMarkText, part.descText);

    /// <summary>What a thing is good for and where it comes from, to follow its title. Either may be missing.</summary>
    public static string Story(string subMark, string desc) =>
        (subMark == "" ? "" : $"\n\n{Heading("DefinitionHelp")}\n{subMark}") + (desc == "" ? "" : $"\n\n{Heading("Backstory")} \n{desc.Trim()}");

    public static string GenericScoreDesc(DataPart part) => TavoLocalization.FillIn(Kz2GenericSource.CoreText("AttributeDesc", "GenericScore"),
        KzUtils.QualityColor(part.genericScoreLevel, part.quality), KzUtils.QualityColor(part.genericScore.ToString(), part.quality));

    public static string Remark(Part part, string openersRemark, bool withSlots)
    {
        var lines = new List<string>();
        if (withSlots && part.partSub == PartSub.MainFrame) lines.Add(SlotSummary(part));
        lines.Add(PartDefine.GetItem(part.Name).limitMainFrame is { } hulls && hulls.Any() ? FitsOnly(hulls) : openersRemark);
        if (part.dataPart.isLock) lines.Add(TavoLocalization.GetUI("PartFlagLock"));
        return string.Join('\n', lines.Where(line => line != "")).Trim();
    }

    static string FitsOnly(IEnumerable<string> hulls) => TavoLocalization.Format("PartLimitMainFrameTextFormat",
        string.Join(',', hulls.Select(hull => TavoLocalization.GetCore("MainFrameDefaultUnitAgent", hull))));

    static string SlotSummary(Part hull)
    {
        var slots = hull.Object.AllBelow<Slot>();
        var counts = countedSlots.Select(kind =>
            TavoLocalization.FormatType("SlotCountTextFormat", kind.ToString(), slots.Count(slot => slot.slotEnable == kind)));
        return $"{Kz2GenericSource.AssembleUnitSubMarkTextDesc(hull.Name)}\n\n{Heading("SlotInfo")}\n{string.Join('\n', counts)}";
    }
}
