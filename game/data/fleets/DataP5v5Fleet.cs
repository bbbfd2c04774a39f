using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A fleet of own designs that others fight while it is published, and with which its owner fights theirs a few times a
/// day. More battles can be bought; they are counted below 0.
/// </summary>
public partial class DataP5v5Fleet
{
    public const int SlotCount = 6;

    /// <summary>The points for a victory, which come by mail on the next day.</summary>
    public const int WinPointsOfVictory = 10;

    public int id;

    /// <summary>0 while it is locked.</summary>
    public int level;
    public List<int> customUnits = FleetSlots.Ids(SlotCount);

    /// <summary>When the day's battles were counted anew; unset while the fleet is not published.</summary>
    public DateTime refreshTime = TavoDateTime.NO_INIT_DATETIME;
    public readonly List<DataMedal> medals = [];
    public int battleCount;

    /// <summary>How its last battle stands, until the player has been told: a <see cref="KzBattleResult"/>.</summary>
    public int battlePlayState;
    public bool init, dirtyUnit;

    /// <summary>The fleet's score, and the one that the server knows.</summary>
    public int score = -1, scoreRemote = -1;

    public DataP5v5Fleet(Json data)
    {
        id = data["id"].Int;
        level = data["l"].Int;
        refreshTime = TavoJSONObjectReader.ReadDateTimeTS(data, "t");
        battleCount = data["b"].Int;
        battlePlayState = data["y"].Int;
        foreach (var (unit, slot) in data["c"].Take(SlotCount).Select((unit, slot) => (unit.Int, slot))) customUnits[slot] = unit;
        init = true;
    }

    public bool isLocked => level == 0;
    public bool isPublish => !TavoDateTime.IsNoInitTime(refreshTime);

    // ---- rules ----

    /// <summary>The fleet stands in two rows of three, the first slots in front.</summary>
    public static bool IsBackRow(int slot) => slot >= SlotCount / 2;

    public static int dailyBattleCount => ConfigP5v5._.DailyBattleCount;
    public static int tonnageLimit => ConfigP5v5._.TonnageLimitBase;
    public static int tonnageMinRequire => ConfigP5v5._.TonnageMinRequire;
    public static int extraBattleCount => ConfigP5v5._.ExtraBattleCountBillCost.Length;

    /// <summary>The price of the next battle in bills, when the day's own are used up; null when it cannot be bought.</summary>
    public static int? ExtraBattlePrice(int battleCount) =>
        battleCount < 1 && -battleCount < extraBattleCount ? ConfigP5v5._.ExtraBattleCountBillCost[-battleCount].value : null;

    public bool canExtraBattle => ExtraBattlePrice(battleCount) != null;
    public ConsumeAccount extraBattleCountCost => ExtraBattlePrice(battleCount) is { } price ? new(AccountType.Bill, price, -1) : null;
    public RewardAccount extraBattleCountCostRollback => ExtraBattlePrice(battleCount) is { } price ? new(AccountType.Bill, price, -1) : null;

    // ---- who is in it ----

    IEnumerable<DataCustomUnit> Units(DataCustomUnitList owned) => customUnits.Where(unit => unit > 0).Select(owned.Get).OfType<DataCustomUnit>();

    public int GetCurTotalTonnage(PlayerData player) => Units(player.customUnits).Sum(unit => unit.GetTonnage(player));
    public bool CanPublish(PlayerData player) => GetCurTotalTonnage(player) > tonnageMinRequire;
    public List<int> GetCustomUnitIds() => customUnits.FindAll(unit => unit != 0);
    public List<int> GetCustomUnitPartIds() => FleetSlots.PartIds(customUnits);
    public bool IsCustomUnitInUse(int unitId) => customUnits.Contains(unitId);

    public void LM_SetCustomUnitInUse(int unitId, int slot)
    {
        customUnits[slot] = unitId;
        dirtyUnit = true;
    }

    public void RemoveLostUnits(DataCustomUnitList owned)
    {
        if (FleetSlots.RemoveLost(customUnits, owned)) dirtyUnit = true;
    }

    public int LM_GetScore(PlayerData player) => score = Units(player.customUnits).Sum(unit => unit.GetScore(player));
    public void LM_OnScoreUpdate(PlayerData player) => score = Units(player.customUnits).Sum(unit => unit.scoreNew);

    /// <summary>Takes the fleet's battles and its publication back at the end of the week. The server does the same on its side.</summary>
    public void DTRL_OnEvent_SettleStart()
    {
        battleCount = battlePlayState = 0;
        refreshTime = TavoDateTime.NO_INIT_DATETIME;
    }
}
