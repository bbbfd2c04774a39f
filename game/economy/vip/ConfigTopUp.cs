using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The way to the next VIP level, and when contracts can be renewed.</summary>
[XmlRoot("TopUp")]
public class ConfigTopUp
{
    public TavoXmlField<int> ContractExtensionAdvanceDay, Contract1PointRequire, Contract2PointRequire;

    /// <summary>The points for level 1 come first.</summary>
    [XmlArrayItem("Level")] public TavoXmlField<int>[] VipLevelRequire;

    public static ConfigTopUp _;
    public static bool Init() => TableFile.Load<ConfigTopUp>("Data/Config", "TopUp", table => _ = table);
}
