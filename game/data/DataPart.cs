using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A part that a player owns, or one that he is about to get.</summary>
public class DataPart
{
    // Grades of the generic score, best first.
    static readonly (int From, string Grade)[] genericScoreLevels =
    [
        (120, "S+"), (110, "S"), (100, "S-"), (95, "A+"), (90, "A"), (80, "A-"), (75, "B+"), (70, "B"), (60, "B-"),
        (55, "C+"), (50, "C"), (40, "C-"), (30, "D+"), (15, "D"), (0, "D-"),
    ];

    /// <summary>From 1 in the player's inventory; 0 for a part that belongs to nobody.</summary>
    public int id;
    public string name { get; set; } = "";
    public int quality { get; set; }
    public int ilvl { get; set; }
    public int level { get; set; }
    public int star { get; set; }
    public int potential { get; set; }
    public string state { get; set; } = "";
    public string userFlag = "";
    public List<string> affixIds = [];

    /// <summary>The custom unit that carries it, 0 for none.</summary>
    public int installOn;

    // Follow from the definition; see CalcMemoryData.
    public PartType type { get; private set; }
    public PartSub sub { get; private set; }
    public bool isValid = true;
    public int baseValue { get; set; }
    public int genericScore { get; set; }

    public bool isInList => id > 0;
    public bool isInstalled => installOn > 0;
    public string affixStr => string.Concat(affixIds);
    public string genericScoreLevel => Array.Find(genericScoreLevels, l => genericScore >= l.From).Grade ?? "D-";

    public int powerCost => GetPowerCost(level, star);
    public int GetPowerCost(int level, int star) => Part.CalcPowerCost(PartDefine.GetPowerCost(name), level, star);

    public int score
    {
        get
        {
            var c = ConfigPartGrowth._;
            return (int)MathF.Ceiling(((c.StarUpAddFactor * star + (level - 1)) * (c.PotentialAttrLevelUpFactor * potential + 1) * c.ScoreLevelAddRate + 1)
                * baseValue * (c.ScoreStarCharAddRate * star + 1) * c.ScoreBaseValueFactor);
        }
    }

    /// <summary>Takes from the definition what the record does not store. Affixes and potential count, so they come first.</summary>
    public void CalcMemoryData()
    {
        PartDefine.GetPartTypeInfo(name, out var newType, out var newSub);
        (type, sub) = (newType, newSub);
        isValid = type != PartType.Error;
        var defined = PartDefine.GetBaseValue(name);
        var value = ConfigPartGrowth._.BaseValuePartSubFactor[(int)sub] * defined;
        if (quality > PartQuality.Epic3)
        {
            baseValue = (int)(value * ConfigPartGrowth._.BaseValueSpecialQualityFactor);
            genericScore = defined;
            return;
        }

        value *= ConfigPartGrowth._.BaseValueRandomQualityFactor;
        float levels = 0, more = 0;
        var count = 0;
        foreach (var affixId in affixIds)
        {
            if (InfoAffix.Get(affixId) is not { active: true } affix) continue;
            levels += affix.ilvl + (affix.cate == InfoAffix.Category.Post ? 20 : 0);
            more += value * affix.ilvl / 100 * ConfigPartGrowth._.ScoreIlvlAddRate;
            count++;
        }
        var score = defined * 0.25f - 10 + 2 * potential;
        if (count > 0) score += levels / count + count * (int)(15f / Math.Max(1, ConfigPartQuality.maxAffixCount[(int)sub]));
        genericScore = (int)score;
        baseValue = (int)(value + more);
    }

    /// <summary>Whether the part is of a quality that a definition asks for: "3", "1,2" or "4+", which means ranked at least as high.</summary>
    public bool QualityTest(string name, string qualityStr, out int q)
    {
        try
        {
            if (qualityStr.Contains(','))
            {
                foreach (var item in qualityStr.Split(','))
                    if ((q = int.Parse(item)) == quality) return true;
                q = 0;
                return false;
            }
            var isAtLeast = qualityStr.EndsWith('+');
            q = int.Parse(qualityStr.TrimEnd('+'));
            var passes = isAtLeast ? PartQuality.sort[quality] >= PartQuality.sort[q] : q == quality;
            if (!passes) q = 0;
            return passes;
        }
        catch (Exception)
        {
            Log.Error($"装备[{name}]品质Char的quality配置有误:quality=[{qualityStr}]");
            q = 0;
            return false;
        }
    }

    public bool HasAffix(string affixId) => affixIds.Contains(affixId);

    /// <summary>Affixes of one group differ only in their rank; a part takes one of them.</summary>
    public bool HasAffixGroup(string affixId)
    {
        try
        {
            var group = GroupOf(affixId);
            return affixIds.Exists(id => InfoAffix.Get(id) != null && GroupOf(id) == group);
        }
        catch (Exception error)
        {
            TavoLog.Error($"Part.HasAffixGroup: exception: targetAffixId={affixId} :{error.Message}");
            return false;
        }
    }

    static string GroupOf(string affixId)
    {
        var affix = InfoAffix.Get(affixId);
        return affix.name[..^(affix.cate == InfoAffix.Category.Post ? 3 : 1)];
    }
}
