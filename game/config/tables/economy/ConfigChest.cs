using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>What lies in the chests, and when good luck fills them better.</summary>
[XmlRoot("Chest")]
public class ConfigChest
{
    public class Item
    {
        /// <summary>"Part", "Blueprint" or "Money".</summary>
        [XmlAttribute] public string type;
        [XmlAttribute] public float prob;

        // Copies among those that spin by; a negative maximum fills what is left.
        [XmlAttribute] public int showMax = 1, showMin;
        [XmlAttribute] public UnitRarity rarity;
        [XmlAttribute] public int quality = 1;
        [XmlAttribute] public int min, max;

        /// <summary>Money for each level of the player.</summary>
        [XmlAttribute] public float addition;
        [XmlAttribute] public int CLevelReq, CLevelMax = -1;

        public bool IsOpen(int cLevel) => cLevel >= CLevelReq && (CLevelMax < 1 || cLevel < CLevelMax);
    }

    public ConfigGoodLuckOpenChest GoodLuckOpenPartChest, GoodLuckOpenBlueprintChest, GoodLuckOpenPartChestBill, GoodLuckOpenBlueprintChestBill;
    public ConfigGoodLuckOpenChest GoodLuckOpenFreeVedioChest, GoodLuckOpenDoubleRewardChest;

    [XmlArrayItem("Item")] public Item[] GoodLuck, GoodLuckBlueprint;
    [XmlArrayItem("Item")] public Item[] MissionPass, MissionDoubleReward, MissionDoubleRewardFirst, MissionDoubleRewardSpecial;
    [XmlArrayItem("Item")] public Item[] Free, Endless, Pirate, CruiseGuerrilla;
    [XmlArrayItem("Item")] public Item[] ShopPart, ShopBlueprint, ShopEpicPart, ShopEpicBlueprint, ShopBillPart, ShopBillBlueprint;

    public static ConfigChest _;
    public static bool Init() => TableFile.Load<ConfigChest>("Data/Config", "Chest", table => _ = table);
}

/// <summary>As <see cref="ConfigGoodLuckDrop"/>, with the same points for every chest.</summary>
public class ConfigGoodLuckOpenChest
{
    [XmlAttribute] public int point;
    [XmlAttribute] public float prob;
    [XmlAttribute] public int step;
    [XmlAttribute] public float reduceScale = 0.5f;
    [XmlAttribute] public float cdHourMin = 12, cdHourMax = 14;
}
