using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Single rules of the whole game: what things cost, when they open, how much fits.</summary>
[XmlRoot("Misc")]
public class ConfigMisc
{
    public TavoXmlField<int> NameMaxLength, NameMaxLengthAlnum;

    // Fuel and tokens for battles.
    public TavoXmlField<float> FuelIncreaseMinutes;
    public TavoXmlField<int> BattleFuelCost, BattlePirateFuelCost, BattleCruiseFuelCost, BattleEndlessFuelCost, BattleSimpleFuelCost;
    public TavoXmlField<int> BattleFastFightTokenCost, BattleCruiseFastFightTokenCost;

    public TavoXmlField<float> SettlementNextMinuts, SettlementMaxHoursAccumulate;

    // The player's level that opens a mode or a function.
    public TavoXmlField<int> P5v5ModeOpenLevelCondition, EndlessModeOpenLevelCondition, PirateModeOpenLevelCondition;
    public TavoXmlField<int> CruiseModeOpenLevelCondition, BaseModeOpenLevelCondition, DriverUpOpenLevelCondition;
    public TavoXmlField<int> StarUpOpenLevelCondition, ShopBlackMarketOpenLevelCondition;

    public TavoXmlField<int> PartShopBatchSellCount, PartShopBatchResolveCount;
    public TavoXmlField<float> PartShopBatchWaitTime;

    public TavoXmlField<int> PartCapacityBase, CustomUnitCapacityBase, FuelCapacityBase, FreindCountBase;

    // Stages that the best endless one falls a day: from 200, 100 and 50 on, and below.
    public TavoXmlField<int> EndlessBestReducePerDay200, EndlessBestReducePerDay100, EndlessBestReducePerDay50, EndlessBestReducePerDay;
    public TavoXmlField<int> EndlessBestReduceMinLimit;

    public TavoXmlField<int> ShopBlackMarketMaxRefreshCountBasePerDay, ShopP5v5MaxRefreshCountBasePerDay;
    public TavoXmlField<int> MiniHelpTextCount;

    /// <summary>With so many points on the field the computer sends nothing more but bosses.</summary>
    public TavoXmlField<int> BattleKzEnemyMaxPoint;

    // Money above the limit turns into tokens of that amount.
    public TavoXmlField<int> MoneyTokenAmount, MoneyTokenTurnLimit;
    public TavoXmlField<int> AccountLimit, BlueprintLimit;
    public TavoXmlField<int> MissionBattleCount, MissionRefreshHour, NewUserMailGiftMaxLevel;
    public TavoXmlField<int> FriendFuelBoxSendCount, FriendFuelBoxSendRefreshHour;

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
