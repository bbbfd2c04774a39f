using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Loot and pay of breakthroughs.</summary>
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
