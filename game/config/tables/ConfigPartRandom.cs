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

        /// <summary>On the line through both ranges, up to content level 200.</summary>
        public int Draw(float cLevel)
        {
            var t = Math.Clamp(cLevel, 0, 200) / 100;
            var lowest = (int)(min + (clMin - min) * t);
            var highest = Math.Max(lowest, (int)(max + (clMax - max) * t));
            return Math.Clamp(TavoRandom.Range(lowest, highest + 1), 0, stMax);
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
    [XmlArrayItem("Quality")] public SRange[] Ilvl;
    [XmlArrayItem("Quality")] public TavoXmlField<int>[] IlvlSpecial;
    [XmlArrayItem("RType")] public SRType[] ProbRType;
    public SAffixRandom AffixRandom;
    public TavoXmlField<float> AffixPostProb;

    public static ConfigPartRandom _;
    static readonly TavoWeightEvent<PartRType> _weRType = new();

    public static bool Init() => TableFile.Load<ConfigPartRandom>("Data/Config", "PartRandom", table => _ = table);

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
