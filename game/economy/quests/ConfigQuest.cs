using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Random quests: how many a player has, and what they pay at each level.</summary>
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
