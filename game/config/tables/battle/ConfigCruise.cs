using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Rules for fleets that sail on their own.</summary>
[XmlRoot("Cruise")]
public class ConfigCruise
{
    public class FleetInfo
    {
        /// <summary>Minutes that one supply lasts.</summary>
        [XmlAttribute] public float cruiseCostMinutes = 5;
        [XmlAttribute] public int maxBattle = 30;
        [XmlAttribute] public float noSupplyBattleProb;

        // The percentage of the encounters in which each kind of enemy comes; the rest are guerrillas.
        [XmlAttribute] public float battleNormalProb = 10, battleBossProb = 10, battlePVPProb = 10;
    }

    public TavoXmlValueGrowthInt ArrayBuildPointBase;
    public TavoXmlField<int> FleetCount;

    /// <summary>What each fleet may be and cost, by its id, which begins at 1.</summary>
    [XmlArrayItem("Fleet")] public FleetInfo[] FleetInfoList;

    /// <summary>Points for a victory, by the kind of the beaten enemy.</summary>
    [XmlArrayItem("Mode"), Length(5, 5)] public TavoXmlField<int>[] WinPointRewardList;
    public TavoXmlField<float> GiveUpPunishmentWinPointReduceRate;
    public TavoXmlRangeInt GiveUpPunishmentBattleReduceCount;
    public TavoXmlField<int> PVPMFLevel, ReturnCooldownDays;
    public AmountChange PVPDefenceWinReward;

    public static ConfigCruise _;
    public static bool Init() => TableFile.Load<ConfigCruise>("Data/Config", "Cruise", table => _ = table);
    public static FleetInfo GetFleetInfo(int fleetId) => _.FleetInfoList[fleetId];
    public static int GetWinPoint(KzCruiseMode beaten) => _.WinPointRewardList[(int)beaten];
}

/// <summary>Rules for battles of five flagships against five.</summary>
[XmlRoot("P5v5")]
public class ConfigP5v5
{
    /// <summary>One price for each battle beyond the daily ones; there are no more than that.</summary>
    [XmlArrayItem("Item")] public TavoXmlField<int>[] ExtraBattleCountBillCost;
    public TavoXmlField<int> DailyBattleCount, DailyRefreshHour, TonnageLimitBase, TonnageMinRequire;

    public static ConfigP5v5 _;
    public static bool Init() => TableFile.Load<ConfigP5v5>("Data/Config", "P5v5", table => _ = table);
}
