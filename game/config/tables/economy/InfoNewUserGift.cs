using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>What new players get by mail when they reach a level.</summary>
[XmlType("Gift")]
public class InfoNewUserGift
{
    [XmlAttribute] public int level;
    [XmlElement("Reward")] public List<InfoReward> rewards = [];

    [XmlRoot("NewUserGiftList")]
    public class Table
    {
        [XmlElement("Gift")] public List<InfoNewUserGift> gifts = [];
    }

    /// <summary>All gifts, those for the lowest level first.</summary>
    public static List<InfoNewUserGift> all = [];

    public static bool Init() => TableFile.Load<Table>("Data/Define", "NewUserGift", table => all = table.gifts, nameof(InfoNewUserGift));
    public static InfoNewUserGift Get(int tier) => all.ElementAtOrDefault(tier);
}
