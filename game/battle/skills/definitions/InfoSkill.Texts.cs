using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

// How a skill grows with the sums of its ship, in words.
public partial class InfoSkill
{
    /// <summary>A factor as a percent.</summary>
    public static string Float(float value) => $"{Math.Round(value * 100.0, 4)}%";

    /// <summary>Null for a skill that does not grow with its ship.</summary>
    public string GetSAGainText(bool isAssemblyUnit)
    {
        if (gainUnitSummaryAttr is not { Length: > 0 }) return null;
        var lines =
            from gain in gainUnitSummaryAttr
            from key in gain.name == "" ? attrGain.Keys.ToArray() : [gain.name]
            select TavoLocalization.FormatType("SkillText", "SAGainFormula",
                TavoLocalization.GetCore("SkillAttr", key), Highlight2(SumName(gain, isAssemblyUnit)), Float(gain.factor));
        return string.Join("\n", lines.Prepend(TavoLocalization.Get("SkillText", "SAGainTitle"))).Trim();
    }

    /// <summary>The sums that one attribute grows with: "Hullx5%+Defencex10%".</summary>
    public string GetSAList(Unit unit, string attrName)
    {
        var isAssemblyUnit = unit == null || unit.isAssemblyUnit;
        var gains = (gainUnitSummaryAttr ?? []).Where(gain => gain.name == "" ? attrGain.ContainsKey(attrName) : gain.name == attrName);
        return string.Join("+", gains.Select(gain =>
        {
            var sum = SumName(gain, isAssemblyUnit);
            return $"{(gain.name == "" ? sum : Highlight2(sum))}x{Float(gain.factor)}";
        }));
    }

    static string SumName(GainUnitSummaryAttr gain, bool isAssemblyUnit) =>
        TavoLocalization.GetCore(isAssemblyUnit ? "UnitSummaryAttr" : "UnitSummaryAttr_Simple", gain.type.ToString());
}
