using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Random quests: how many a player has, and what they pay at his level.</summary>
[XmlRoot("Quest")]
public class ConfigQuest
{
    public TavoXmlField<int> RandomQuestCount;
    public TavoXmlValueGrowthRangeInt RandomQuestPlayerBaseExpReward, RandomQuestMoneyReward;
    [XmlArrayItem("Quality")] public TavoXmlProb<int>[] RandomQuestBlueprintRewardQualityProb, RandomQuestPartRewardQualityProb;

    TavoWeightEvent<int> weBlueprintQuality, wePartQuality;

    public static ConfigQuest _;
    public static bool Init() => TableFile.Load<ConfigQuest>("Data/Config", "Quest", table =>
    {
        table.weBlueprintQuality = TavoXmlProb<int>.CreateWeightEvent(table.RandomQuestBlueprintRewardQualityProb);
        table.wePartQuality = TavoXmlProb<int>.CreateWeightEvent(table.RandomQuestPartRewardQualityProb);
        _ = table;
    });

    public static int RandomGet_PartDropQuality() => _.wePartQuality.Get();
    public static int RandomGet_BlueprintDropQuality() => _.weBlueprintQuality.Get();
}

/// <summary>Loot and pay of simple missions.</summary>
[XmlRoot("SimpleDrop")]
public class ConfigSimpleDrop : ConfigLoot
{
    public ConfigRewardRandom FastRewardNormalRandom, FastRewardBossRandom;
    [XmlArrayItem("FleetId")] public TavoXmlField<int>[] FleetMFLevel;
    public TavoXmlValueGrowthInt QuestMoneyBase;

    public static ConfigSimpleDrop _;
    public static bool Init() => TableFile.Load<ConfigSimpleDrop>("Data/Config", "SimpleDrop", table => _ = table);
    public static int GetQuestMoneyBase(int level) => _.QuestMoneyBase.Get(level, 0);
}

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
