using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>What one stat point of a ship adds.</summary>
[XmlRoot("StatGain"), XmlType("StatGain")]
public class InfoStatGain
{
    public class Item
    {
        [XmlAttribute] public StatGainType type;
        [XmlAttribute] public float percent, fix;
    }

    [XmlElement("Item")] public Item[] items = [];

    static List<InfoStatGain> gainList = [];
    public static bool Init() => TableFile.Load<InfoStatGainList>("Data/Define", "StatGain", t => gainList = t.gains, nameof(InfoStatGain));
    public static InfoStatGain Get(int stat) => gainList.ElementAtOrDefault(stat) ?? new();
}

[XmlRoot("StatGainList")]
public class InfoStatGainList
{
    [XmlElement("StatGain"), Length(5, 5)] public List<InfoStatGain> gains = [];
}
