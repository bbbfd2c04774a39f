using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How random parts turn out, by content level.</summary>
[XmlRoot("PartRandom")]
public class ConfigPartRandom
{
    public const int MaxILvl = 100;

    /// <summary>A range at content level 0, one at 100, and the most that ever comes out.</summary>
    public class SRange
    {
        [XmlAttribute] public int min, max, clMin, clMax, stMax;

        public int Draw(float cLevel) => Math.Clamp(ConfigPartRandom.Draw(cLevel, min, max, clMin, clMax), 0, stMax);

        /// <summary>The least and the most that can come out at a content level.</summary>
        public (int Least, int Most) At(float cLevel)
        {
            var (least, most) = Span(cLevel, min, max, clMin, clMax);
            return (Math.Clamp(least, 0, stMax), Math.Clamp(most, 0, stMax));
        }
    }

    public class SRType
    {
        [XmlAttribute] public float weight;
        [XmlAttribute] public int qualityRequire;
    }

    public class SAffixRandom
    {
        [XmlAttribute] public float weightReduceD2, weightReduceD1, weightReduceH;
    }

    public SRange Protential;
    [XmlArrayItem("Quality"), Length(10, 10)] public SRange[] Ilvl;
    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<int>[] IlvlSpecial;
    [XmlArrayItem("RType"), Length(6, 6)] public SRType[] ProbRType;
    public SAffixRandom AffixRandom;
    public TavoXmlField<float> AffixPostProb;

    public static ConfigPartRandom _;
    static readonly TavoWeightEvent<PartRType> _weRType = new();

    public static bool Init() => TableFile.Load<ConfigPartRandom>("Data/Config", "PartRandom", table => _ = table);

    /// <summary>A number from the range that lies on the line through those for content levels 0 and 100, up to level 200.</summary>
    internal static int Draw(float cLevel, int min, int max, int minAt100, int maxAt100)
    {
        var (least, most) = Span(cLevel, min, max, minAt100, maxAt100);
        return TavoRandom.Range(least, most + 1);
    }

    static (int Least, int Most) Span(float cLevel, int min, int max, int minAt100, int maxAt100)
    {
        var t = Math.Clamp(cLevel, 0, KzConst.MaxExCLevel) / 100;
        var lowest = (int)(min + (minAt100 - min) * t);
        var highest = (int)(max + (maxAt100 - max) * t);
        return (lowest, Math.Max(lowest, highest));
    }

    public static int RandomGet_Ilvl(int quality, float cLevel) => _.Ilvl[quality].Draw(cLevel);
    public static int RandomGet_Protential(float cLevel) => _.Protential.Draw(cLevel);
    public static int IlvlMax(int quality) => _.Ilvl[quality].stMax;
    public static int IlvlMin(int quality) => _.Ilvl[quality].min;

    /// <summary>The potential of a part that is made without a content level.</summary>
    public static int ProtentialStandard() => 0;

    public static PartRType RandomGet_RType(int quality)
    {
        _weRType.Clear();
        for (var i = 0; i < _.ProbRType.Length; i++)
            if (_.ProbRType[i].qualityRequire <= quality) _weRType.AddEvent((PartRType)i, _.ProbRType[i].weight);
        return _weRType.Get();
    }
}

/// <summary>How many blueprints a reward of a quality holds, by content level.</summary>
[XmlRoot("BlueprintRandom")]
public class ConfigBlueprintRandom
{
    /// <summary>A range at content level 0, one at 100, and the step in which it is given.</summary>
    public class SRewardCount
    {
        [XmlAttribute] public int min, max, clevelMinExp, clevelMaxExp, align;
    }

    [XmlArrayItem("Quality"), Length(10, 10)] public SRewardCount[] RewardCount;

    public static ConfigBlueprintRandom _;
    public static bool Init() => TableFile.Load<ConfigBlueprintRandom>("Data/Config", "BlueprintRandom", table => _ = table);

    /// <summary>The most that can come out at any content level.</summary>
    public static int Most(int quality)
    {
        var row = _.RewardCount[quality];
        return Math.Max(row.max, row.max + (row.clevelMaxExp - row.max) * (KzConst.MaxExCLevel / 100));
    }

    public static int RandomGet_RewardCount(int quality, int cLevel) =>
        RandomGet_RewardCount(quality, cLevel, _.RewardCount[quality].min, _.RewardCount[quality].max);

    public static int RandomGet_RewardCount(int quality, int cLevel, int min, int max)
    {
        var row = _.RewardCount[quality];
        return TavoGrowthFormulaCalc.Align(ConfigPartRandom.Draw(cLevel, min, max, row.clevelMinExp, row.clevelMaxExp), row.align);
    }
}
