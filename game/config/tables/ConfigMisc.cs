using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Single rules of the whole game: what things cost, when they open, how much fits.</summary>
[XmlRoot("Misc")]
public class ConfigMisc
{
    [Range(2, 30)] public TavoXmlField<int> NameMaxLength, NameMaxLengthAlnum;

    // Fuel and tokens for battles.
    [Range(0.1, 1000)] public TavoXmlField<float> FuelIncreaseMinutes;
    [Range(1, 100)] public TavoXmlField<int> BattleFuelCost, BattlePirateFuelCost, BattleEndlessFuelCost;
    public TavoXmlField<int> BattleCruiseFuelCost, BattleSimpleFuelCost;
    [Range(1, 100)] public TavoXmlField<int> BattleFastFightTokenCost, BattleCruiseFastFightTokenCost;

    public TavoXmlField<float> SettlementNextMinuts, SettlementMaxHoursAccumulate;

    // The player's level that opens a mode or a function.
    [Range(1, 60)] public TavoXmlField<int> P5v5ModeOpenLevelCondition, EndlessModeOpenLevelCondition, PirateModeOpenLevelCondition;
    [Range(1, 60)] public TavoXmlField<int> CruiseModeOpenLevelCondition, BaseModeOpenLevelCondition, DriverUpOpenLevelCondition;
    [Range(1, 60)] public TavoXmlField<int> StarUpOpenLevelCondition, ShopBlackMarketOpenLevelCondition;

    public TavoXmlField<int> PartShopBatchSellCount, PartShopBatchResolveCount;
    public TavoXmlField<float> PartShopBatchWaitTime;

    [Range(1, 100_000)] public TavoXmlField<int> PartCapacityBase, CustomUnitCapacityBase, FuelCapacityBase;
    public TavoXmlField<int> FreindCountBase;

    // How far the player's best stage of the endless mode falls each day: from stage 200, 100 and 50 on, and below 50.
    public TavoXmlField<int> EndlessBestReducePerDay200, EndlessBestReducePerDay100, EndlessBestReducePerDay50, EndlessBestReducePerDay;
    public TavoXmlField<int> EndlessBestReduceMinLimit;

    public TavoXmlField<int> ShopBlackMarketMaxRefreshCountBasePerDay, ShopP5v5MaxRefreshCountBasePerDay;
    [Range(1, 1000)] public TavoXmlField<int> MiniHelpTextCount;

    /// <summary>When the computer has ships worth this many points on the field, it sends nothing more but bosses.</summary>
    [Range(10, 1000)] public TavoXmlField<int> BattleKzEnemyMaxPoint;

    // Money above the limit turns into tokens of that amount.
    public TavoXmlField<int> MoneyTokenAmount, MoneyTokenTurnLimit;
    [Range(1, int.MaxValue)] public TavoXmlField<int> AccountLimit, BlueprintLimit;
    [Range(0, 23)] public TavoXmlField<int> MissionRefreshHour, FriendFuelBoxSendRefreshHour;
    [Range(1, 1000)] public TavoXmlField<int> MissionBattleCount;
    public TavoXmlField<int> NewUserMailGiftMaxLevel;
    public TavoXmlField<int> FriendFuelBoxSendCount;

    public static ConfigMisc _;
    public static bool Init() => TableFile.Load<ConfigMisc>("Data/Config", "Misc", table => _ = table);
}

/// <summary>What a ship is worth in the score of a fleet.</summary>
[XmlRoot("GenericUnit")]
public class ConfigGenericUnit
{
    public TavoXmlField<float> ScoreUnitBase, ScoreComputerBossBase, ScoreComputerEliteBase, ScoreComputerUnitBase;
    public TavoXmlField<float> ScoreLevelAddRate, ScoreDriverAddPercent, ScoreDriverLevelAddPercent;

    public static ConfigGenericUnit _;
    public static bool Init() => TableFile.Load<ConfigGenericUnit>("Data/Config", "GenericUnit", table => _ = table);
}
