using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A gain as every table writes it. Which words count depends on the class; see the reward factory.</summary>
[XmlType("Reward")]
public class InfoReward : INaming
{
    [XmlAttribute("class")] public RewardClazz clazz { get; set; }
    [XmlAttribute] public string name { get; set; } = "";
    [XmlAttribute] public int quality { get; set; } = -1;
    [XmlAttribute] public int amount { get; set; }
    [XmlAttribute] public int partStar { get; set; }
    [XmlAttribute, Names(typeof(InfoPartTemplate))] public string partTemplate { get; set; } = "";
    [XmlAttribute] public RewardPartMode partMode = RewardPartMode._Error;
    [XmlAttribute] public PartRType partRType = PartRType._Error;
    [XmlElement("PartData")] public InfoPartData partData;

    public IEnumerable<(Type Table, string Name)> Named => [(RewardClazzHelper.TableOf(clazz), name)];

    /// <summary>A copy. The part that it may describe is shared with the original.</summary>
    public InfoReward Clone() => (InfoReward)MemberwiseClone();
}

public class InfoRewardList
{
    [XmlElement("Reward")] public List<InfoReward> rewards = [];
}
