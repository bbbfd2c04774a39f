using System.Collections.ObjectModel;
using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a quality means for parts: its colour, its affixes, what opens with stars, what may be done with the part.</summary>
[XmlRoot("PartQuality")]
public class ConfigPartQuality
{
    /// <summary>The star at which each of the five conditions opens; below 1 never.</summary>
    public class StarCondition
    {
        [XmlAttribute] public int c1, c2, c3, c4, c5;
    }

    public class SAffixCount
    {
        [XmlAttribute] public int pre, post, random;
    }

    public class SSubAffixCount
    {
        [XmlElement("Quality"), Length(10, 10)] public SAffixCount[] qualities;
    }

    public class SOperEnable
    {
        [XmlAttribute] public bool resolve, starUp, sell;
    }

    public class STypeOperEnable
    {
        [XmlElement("Quality"), Length(10, 10)] public SOperEnable[] qualities;
    }

    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<string>[] Color;
    [XmlArrayItem("Quality"), Length(10, 10)] public StarCondition[] StarUpUnlockCharCondition;
    [XmlArrayItem("PartSub"), Length(10, 10)] public SSubAffixCount[] AffixCount;
    [XmlArrayItem("Type"), Length(2, 2)] public STypeOperEnable[] OperEnable;

    public static ConfigPartQuality _;
    public static ReadOnlyCollection<Color> color { get; private set; } = ReadOnlyCollection<Color>.Empty;

    /// <summary>The most affixes that a part of each sub-kind can have.</summary>
    public static int[] maxAffixCount = [];

    public static bool Init() => TableFile.Load<ConfigPartQuality>("Data/Config", "PartQuality", table =>
    {
        var colors = table.Color.Select(c => TavoColor.HexStrToColor(c.value)).ToArray().AsReadOnly();
        var counts = table.AffixCount.Select(sub => sub.qualities.Max(q => q.pre + q.post + q.random)).ToArray();
        counts[(int)PartSub._Error] = 0;
        color = colors;
        maxAffixCount = counts;
        _ = table;
    });

    static SAffixCount Count(PartSub sub, int quality) => _.AffixCount[(int)sub].qualities[quality];
    public static int Get_AffixCountPre(PartSub sub, int quality) => Count(sub, quality).pre;
    public static int Get_AffixCountPost(PartSub sub, int quality) => Count(sub, quality).post;
    public static int Get_AffixCountRandom(PartSub sub, int quality) => Count(sub, quality).random;

    public static Color Get_Color(int quality) => color[quality];

    /// <summary>What may be done with a part of this quality. Hulls have rules of their own, all other parts share theirs.</summary>
    public static SOperEnable Get_TypeOperEnable(PartType type, int quality) => _.OperEnable[type == PartType.MainFrame ? 0 : 1].qualities[quality];
}
