using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cost as every table writes it.</summary>
[XmlType("Consume")]
public class InfoConsume : INaming
{
    [XmlAttribute("class")] public RewardClazz clazz { get; set; }

    /// <summary>
    /// For parts also "__Bind__", "__BindStarUpMapping__" or "__BindStarUpMapping#Name__": what belongs to the part that the cost is for.
    /// </summary>
    [XmlAttribute] public string name { get; set; } = "";
    [XmlAttribute] public int quality { get; set; } = -1;
    [XmlAttribute] public int amount { get; set; }

    /// <summary>When this cost counts: "Special" for every fifth star, any other word for the rest, no word always.</summary>
    [XmlAttribute] public string condition { get; set; } = "";
    [XmlAttribute] public PartRType partRType = PartRType._Error;
    [XmlAttribute] public PartSub partSub;

    /// <summary>An amount that grows; it takes the place of the plain one.</summary>
    [XmlElement("Growth")] public InfoNumberGrowth growth;

    public IEnumerable<(Type Table, string Name)> Named => [(RewardClazzHelper.TableOf(clazz), name.StartsWith("__") ? "" : name)];

    public int GetAmount(int x, int y) => growth?.Calc(x, y) ?? amount;
}

public class InfoConsumeList
{
    [XmlElement("Consume")] public List<InfoConsume> consumes = [];
}
