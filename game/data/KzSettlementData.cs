using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>Settlements on the planets that were won, and the money that waits in them.</summary>
[XmlRoot("KzSettlementData")]
public class KzSettlementData
{
    [XmlType("Settlement")]
    public class Settle
    {
        /// <summary>The mission that switches it on.</summary>
        [XmlAttribute] public int missionId;
        [XmlAttribute] public bool isOn;
        [XmlAttribute] public int money;

        /// <summary>Money an hour.</summary>
        [XmlAttribute] public int moneyAdd;
    }

    [XmlElement("Settlement")] public List<Settle> settlements = [];

    /// <summary>Until then their money is counted.</summary>
    [XmlElement("LastMoneyAdd")] public DateTime lastMoneyAdd;

    /// <summary>Those of a new player.</summary>
    public static KzSettlementData initial;
    public static bool Init() => TableFile.Load<KzSettlementData>("Data/Init", "KzSettlement", table => initial = table);
}
