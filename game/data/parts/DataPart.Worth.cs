namespace Lampwarden.Game;

// What a part is worth: its value in money, its score in a fleet, its grade among parts of all kinds.
public partial class DataPart
{
    const int postAffixBonus = 20;

    // Grades of the generic score, best first.
    static readonly (int From, string Grade)[] genericScoreLevels =
    [
        (120, "S+"), (110, "S"), (100, "S-"), (95, "A+"), (90, "A"), (80, "A-"), (75, "B+"), (70, "B"), (60, "B-"),
        (55, "C+"), (50, "C"), (40, "C-"), (30, "D+"), (15, "D"), (0, "D-"),
    ];

    // Follow from the definition; see CalcMemoryData.
    public PartType type { get; private set; }
    public PartSub sub { get; private set; }
    public bool isValid = true;
    public int baseValue { get; set; }
    public int genericScore { get; set; }

    public string genericScoreLevel => Array.Find(genericScoreLevels, l => genericScore >= l.From).Grade ?? "D-";

    public int powerCost => GetPowerCost(level, star);
    public int GetPowerCost(int level, int star) => Part.CalcPowerCost(PartDefine.GetPowerCost(name), level, star);

    public int score
    {
        get
        {
            var c = ConfigPartGrowth._;
            return (int)MathF.Ceiling(
                ((c.StarUpAddFactor * star + (level - 1)) * (c.PotentialAttrLevelUpFactor * potential + 1) * c.ScoreLevelAddRate + 1)
                * baseValue * (c.ScoreStarCharAddRate * star + 1) * c.ScoreBaseValueFactor);
        }
    }

    /// <summary>Takes from the definition what the record does not store. Affixes and potential count, so they must be set first.</summary>
    public void CalcMemoryData() => Calc(null);

    /// <summary>How the two values come about, for whoever balances the game.</summary>
    public string DebugScore()
    {
        var terms = new List<string>();
        Calc(terms);
        return string.Join('\n', terms);
    }

    void Calc(List<string> terms)
    {
        PartDefine.GetPartTypeInfo(name, out var newType, out var newSub);
        type = newType;
        sub = newSub;
        isValid = type != PartType.Error;
        var defined = PartDefine.GetBaseValue(name);
        var value = ConfigPartGrowth._.BaseValuePartSubFactor[(int)sub] * defined;
        if (quality > PartQuality.Epic3)
        {
            baseValue = (int)(value * ConfigPartGrowth._.BaseValueSpecialQualityFactor);
            genericScore = defined;
            terms?.Add($"Fix:{genericScore}, value {baseValue}");
            return;
        }

        value *= ConfigPartGrowth._.BaseValueRandomQualityFactor;
        float levels = 0, more = 0;
        var count = 0;
        foreach (var affixId in affixIds)
        {
            if (InfoAffix.Get(affixId) is not { active: true } affix) continue;
            levels += affix.ilvl + (affix.cate == InfoAffix.Category.Post ? postAffixBonus : 0);
            more += value * affix.ilvl / 100 * ConfigPartGrowth._.ScoreIlvlAddRate;
            count++;
        }
        var own = defined * 0.25f - 10 + 2 * potential;
        var fromAffixes = count == 0 ? 0 : levels / count + count * PointsForAffix(sub);
        genericScore = (int)(own + fromAffixes);
        baseValue = (int)(value + more);
        terms?.Add($"Base:{value}+{more}");
        terms?.Add($"Affix AVG:{fromAffixes} for {count}");
        terms?.Add($"GSBase:{own}");
    }

    // The fewer a part can have, the more each counts.
    static int PointsForAffix(PartSub sub) => ConfigPartQuality.maxAffixCount[(int)sub] is > 0 and var most ? (int)(15f / most) : 0;
}
