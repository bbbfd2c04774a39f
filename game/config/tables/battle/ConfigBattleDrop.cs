using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What battles leave behind: the numbers that all modes with loot have in common.</summary>
public abstract class ConfigLoot
{
    /// <summary>A boss drops this share of what the mission's quests pay.</summary>
    public TavoXmlField<float> BossDropMoneyBasedQuestFactor;
    public TavoXmlField<int> LootMoneyAmountMaxLimit;
    public TavoXmlField<float> LoseLootFactor;
    public TavoXmlField<int> DropBlueprintTypeMaxCount;
    public TavoXmlValueGrowthFloat PointForDrop;

    // When several bosses fall, and how many small ones a human opponent stands for.
    public TavoXmlField<float> MultiBossDropRandom;
    public TavoXmlField<int> MultiBossDropMaxCount, HumanLittleBossCountAssumed;
    public TavoXmlField<int> QuestPlayerBaseExp;

    public ConfigRewardRandom DropRandom, BossDropRandom, GoodLuckDropRandom, FastRewardRandom;
    public ConfigGoodLuckDrop GoodLuckDrop;

    /// <summary>The most money that enemies leave in a battle.</summary>
    public virtual int GetLootMoneyLimit(KzGameMode mode, int diffcult, int missionId) => LootMoneyAmountMaxLimit;
}

/// <summary>Loot and pay of missions, pirates and endless stages.</summary>
[XmlRoot("BattleDrop")]
public class ConfigBattleDrop : ConfigLoot
{
    /// <summary>Percent of the won missions that give their own drop, too.</summary>
    public TavoXmlField<float> MissionDropRewardProb;
    public TavoXmlField<float> LootMoneyPirateFactor;

    /// <summary>
    /// The most money that enemies leave, as a multiple of the pay: of a mission, by difficulty, or of an endless stage. They come as long
    /// as the battle lasts, and letting them come must not earn the most.
    /// </summary>
    [XmlArrayItem("Diffcult"), Length(3, 3)] public TavoXmlValueGrowthFloat[] LootMoneyMissionMaxFactor;
    public TavoXmlField<float> LootMoneyEndlessMaxFactor;

    // A mission's magic-find level and its pay, by difficulty and then by mission.
    [XmlArrayItem("Diffcult"), Length(3, 3)] public TavoXmlValueGrowthFloat[] MFLevelMission;
    [XmlArrayItem("Diffcult"), Length(3, 3)] public TavoXmlValueGrowthInt[] QuestMissionMoneyBase;
    public TavoXmlValueGrowthFloat MFLevelEndless, MFLevelPirate;
    public TavoXmlValueGrowthInt QuestPirateMoneyBase, QuestEndlessMoneyBase;
    public TavoXmlValueGrowthFloat QuestEndlessWinPoint;

    const int moneyBaseOfOtherModes = 200;

    public static ConfigBattleDrop _;
    public static bool Init() => TableFile.Load<ConfigBattleDrop>("Data/Config", "BattleDrop", table => _ = table);

    public static int GetQuestMoneyBase(KzGameMode mode, int diffcult, int missionId) => mode switch
    {
        KzGameMode.Mission => _.QuestMissionMoneyBase[diffcult].Get(missionId, 0),
        KzGameMode.Pirate => _.QuestPirateMoneyBase.Get(missionId, diffcult),
        KzGameMode.Endless => _.QuestEndlessMoneyBase.Get(missionId, 0),
        _ => moneyBaseOfOtherModes,
    };

    public override int GetLootMoneyLimit(KzGameMode mode, int diffcult, int missionId)
    {
        var factor = mode switch
        {
            KzGameMode.Mission when !HasMerchants(missionId) => LootMoneyMissionMaxFactor[diffcult].basic,
            KzGameMode.Endless => LootMoneyEndlessMaxFactor,
            _ => float.PositiveInfinity,
        };
        return (int)Math.Min(factor * GetQuestMoneyBase(mode, diffcult, missionId), LootMoneyAmountMaxLimit);
    }

    // Merchants who are brought through pay, too.
    static bool HasMerchants(int missionId) => KzMissionDefine.missionList.missions[missionId].eventList.Contains(nameof(MEMyMerchant));

    public static int GetMFLevel(KzGameMode mode, int diffcult, int missionId) => Math.Clamp(mode switch
    {
        KzGameMode.Mission => _.MFLevelMission[diffcult].GetInt(missionId, 0),
        KzGameMode.Endless => _.MFLevelEndless.GetInt(missionId, 0),
        KzGameMode.Pirate => _.MFLevelPirate.GetInt(missionId, diffcult),
        _ => 0,
    }, 0, KzConst.MaxMFLevel);
}

/// <summary>Loot and pay of cruise battles.</summary>
[XmlRoot("CruiseDrop")]
public class ConfigCruiseDrop : ConfigLoot
{
    public ConfigRewardRandom FastRewardNormalRandom, FastRewardBossRandom;
    [XmlArrayItem("FleetId")] public TavoXmlField<int>[] FleetMFLevel;
    public TavoXmlValueGrowthInt QuestGuerrillaMoneyBase, QuestNormalMoneyBase, QuestBossMoneyBase, QuestPVPMoneyBase;

    public static ConfigCruiseDrop _;
    public static bool Init() => TableFile.Load<ConfigCruiseDrop>("Data/Config", "CruiseDrop", table => _ = table);

    public static int GetQuestMoneyBase(KzCruiseMode mode) => GetQuestMoneyBase(mode, KzWorldData.playerBase.level);

    public static int GetQuestMoneyBase(KzCruiseMode mode, int playerLevel) => mode switch
    {
        KzCruiseMode.Guerrilla => _.QuestGuerrillaMoneyBase.Get(playerLevel, 0),
        KzCruiseMode.Normal => _.QuestNormalMoneyBase.Get(playerLevel, 0),
        KzCruiseMode.Boss => _.QuestBossMoneyBase.Get(playerLevel, 0),
        KzCruiseMode.PVP => _.QuestPVPMoneyBase.Get(playerLevel, 0),
        _ => 0,
    };
}

/// <summary>
/// Luck that is gathered: every battle gives points, and from a number of points on a special drop may come. Then it
/// rests for some hours.
/// </summary>
public class ConfigGoodLuckDrop
{
    [XmlAttribute] public int point;

    /// <summary>The chance in percent with just enough points; more points raise it.</summary>
    [XmlAttribute] public float prob;

    // Points for a battle at the lower and the upper end of a window around the player's own content level.
    [XmlAttribute] public int stepMin, stepMax;
    [XmlAttribute] public float CLevelRelativeReqMin, CLevelRelativeMax;
    [XmlAttribute] public float reduceScale = 0.5f;
    [XmlAttribute] public float cdHourMin = 12, cdHourMax = 14;
}
