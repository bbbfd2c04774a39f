using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A fleet that sails on its own, the player's or one that it meets. While it sails it gathers battles, up to a maximum,
/// and each can be fought against the enemy that is prepared for it. What it does by the clock is in
/// DataCruiseFleet.Clock.cs.
/// </summary>
public partial class DataCruiseFleet
{
    const int slotCount = KzConst.battleCruiseUnitArraySlotCount;

    /// <summary>From 1; also its place among the settings of the fleets.</summary>
    public int id;

    /// <summary>0 while it is locked.</summary>
    public int level;

    // By slot: a ship type, or a design of one's own. Fleets of computers have ready-made ships instead, and several of each.
    public List<string> units { get; set; } = FleetSlots.Names(slotCount);
    public List<int> customUnits { get; set; } = FleetSlots.Ids(slotCount);
    public List<string> prefabUnits { get; set; }
    public List<int> counts { get; set; }

    /// <summary>Of a computer's fleet: the key of its name.</summary>
    public string name = "";
    public KzCruiseMode fleetMode;

    /// <summary>Up to when battles have been gathered. Unset, like sailTime, while the fleet lies in the dock.</summary>
    public DateTime refreshTime = TavoDateTime.NO_INIT_DATETIME;
    public DateTime sailTime = TavoDateTime.NO_INIT_DATETIME;
    public List<DataMedal> medals { get; set; } = [];
    public int battleCount { get; set; }
    public int winPoint { get; set; }
    public int winCount { get; set; }

    /// <summary>How its last battle stands, until the player has been told: a <see cref="KzBattleResult"/>.</summary>
    public int battlePlayState;
    public bool battleIsPVP;
    public bool init { get; set; } = true;
    public bool dirtyUnit { get; set; }
    public int score, scoreRemote;

    /// <summary>The kind of enemy that a sweep has met and left for the player.</summary>
    public KzCruiseMode nextModeSuggest;

    /// <summary>Requests on their way that clear the enemy. Until they are answered no new one is prepared.</summary>
    public int lockRefreshEnemy;

    /// <summary>Makes a locked fleet.</summary>
    public DataCruiseFleet(int id) => this.id = id;

    public DataCruiseFleet(Json data) : this(data["id"].Int)
    {
        level = data["l"].Int;
        refreshTime = TavoJSONObjectReader.ReadDateTimeTS(data, "t");
        sailTime = TavoJSONObjectReader.ReadDateTimeTS(data, "a");
        battleCount = data["b"].Int;
        winPoint = data["p"].Int;
        winCount = data["w"].Int;
        battlePlayState = data["y"].Int;
        battleIsPVP = TavoJSONObjectReader.ReadBool(data, "v", false);
        var slot = 0;
        foreach (var unit in data["u"]) units[slot++] = unit.Text;
        slot = 0;
        foreach (var unit in data["c"]) customUnits[slot++] = unit.Int;
    }

    /// <summary>Makes a computer's fleet.</summary>
    public DataCruiseFleet(int id, KzCruiseMode mode, string name, List<string> units, List<string> prefabUnits, List<int> counts) : this(id)
    {
        level = 1;
        fleetMode = mode;
        this.name = name;
        this.units = units;
        this.prefabUnits = prefabUnits;
        this.counts = counts;
        customUnits = null;
    }

    public bool isLocked => level == 0;
    public bool isInCruising => !TavoDateTime.IsNoInitTime(refreshTime);
    public bool isFull => Enumerable.Range(0, slotCount).All(slot => customUnits[slot] != 0 || units[slot] != "");

    // ---- settings of this fleet ----

    ConfigCruise.FleetInfo info => ConfigCruise.GetFleetInfo(id);
    public float cruiseMinutesPerSupply => info.cruiseCostMinutes;
    public int maxBattle => info.maxBattle;
    public float noSupplyBattleProb => info.noSupplyBattleProb;
    public float battleNormalProb => info.battleNormalProb;
    public float battleBossProb => info.battleBossProb;
    public float battlePVPProb => info.battlePVPProb;

    public static int returnCooldownDays => ConfigCruise._.ReturnCooldownDays;
    public bool isReturnCooldownOK => TavoDateTime.IsNoInitTime(sailTime) || TavoNetworkTime.time.Since(sailTime).TotalDays >= returnCooldownDays;

    public DataCruiseEnemy cruiseEnemy => KzWorldData.cruiseEnemies.Get(id);

    // ---- how good its loot is ----

    public int MFLevel => ConfigCruiseDrop._.FleetMFLevel[id] + KzWorldData.player.GetCruiseMFLevelAdd(this);
    public int RollCLevel(KzCruiseMode enemy) => ConfigCLevel.GetRandom_Cruise(enemy) + KzWorldData.player.GetCruiseCLevelAdd(this);

    // ---- who is in it ----

    public List<string> GetUnitNames() => units.FindAll(unit => unit != "");
    public List<int> GetUnitIds() => [.. GetUnitNames().Select(KzWorldData.units.Get).OfType<DataGenericUnitEx>().Select(unit => unit.id)];
    public List<int> GetCustomUnitIds() => customUnits.FindAll(unit => unit != 0);
    public List<int> GetCustomUnitPartIds() => FleetSlots.PartIds(customUnits);
    public bool IsUnitInUse(string unit) => units.Contains(unit);
    public bool IsCustomUnitInUse(int unit) => customUnits?.Contains(unit) == true;
    public bool IsPrefabUnitInUse(string unit) => prefabUnits?.Contains(unit) == true;

    /// <summary>How many ships of its type sail in a place: as many as a computer has chosen, or as the place's build points buy.</summary>
    public int ShipCount(int slot) => counts?.ElementAtOrDefault(slot) > 0
        ? counts[slot]
        : KzUtils.GetArrayCount(units[slot], ConfigCruise._.ArrayBuildPointBase.Get(level, 0));

    /// <summary>Whether the fleet has a ship at all, and its owner has every one that it names.</summary>
    public bool IsFitToFight(PlayerData owner)
    {
        var types = GetUnitNames();
        var designs = customUnits == null ? [] : GetCustomUnitIds();
        var hasShips = types.Count > 0 || designs.Count > 0 || prefabUnits?.Exists(unit => unit != "") == true;
        var hasTypes = types.TrueForAll(type => KzUnitConfigDefine.Has(type) && owner.units.Has(type));
        return hasShips && hasTypes && designs.TrueForAll(design => owner.customUnits.unitIdList.Contains(design));
    }

    public void LM_SetUnitInUse(string unit, int slot)
    {
        units[slot] = unit;
        dirtyUnit = true;
    }

    public void LM_SetCustomUnitInUse(int unit, int slot)
    {
        customUnits[slot] = unit;
        dirtyUnit = true;
    }

    public void RemoveLostUnits(DataCustomUnitList owned)
    {
        if (FleetSlots.RemoveLost(customUnits, owned)) dirtyUnit = true;
    }

    // ---- score ----

    public int LM_GetScore(PlayerData player)
    {
        score = Own(player).Sum(unit => unit.GetScore(player));
        for (var slot = 0; slot < (prefabUnits?.Count ?? 0); slot++)
            if (prefabUnits[slot] != "" && player.prefabUnits.Get(prefabUnits[slot]) is { } unit)
                score += unit.GetScore(player) * Math.Max(1, counts?[slot] ?? 1);
        for (var slot = 0; slot < units.Count; slot++)
            if (units[slot] != "" && player.units.Get(units[slot]) is { } unit)
                score += unit.GetScore(player, player.playerType == PlayerType.Computer ? Math.Max(0, counts?[slot] ?? 0) : 0);
        return score;
    }

    public void LM_OnScoreUpdate(PlayerData player) =>
        score = Own(player).Sum(unit => unit.scoreNew)
            + GetUnitNames().Select(player.units.Get).OfType<DataGenericUnitEx>().Sum(unit => unit.scoreNew);

    IEnumerable<DataCustomUnit> Own(PlayerData player) =>
        customUnits == null ? [] : customUnits.Where(unit => unit > 0).Select(player.customUnits.Get).OfType<DataCustomUnit>();

    // ---- for the server ----

    public void DP_SaveUnits(Json reqData)
    {
        if (!dirtyUnit) return;
        reqData["cruiseFleetUnits"] = new Json
        {
            { "id", id }, { "u", Json.Array(units) }, { "c", Json.Array(customUnits) },
            { "r", LM_GetScore(KzWorldData.player) },
        };
        dirtyUnit = false;
    }

    public void DP_SaveScore(Json reqData)
    {
        scoreRemote = score;
        reqData["cruiseFleetScore"] = new Json { { "id", id }, { "r", score } };
    }

    public void DTRL_Sail() => DataAPI.CruiseFleets_Sail(this, cruiseEnemy);
    public void DTRL_Return() => DataAPI.CruiseFleets_Return(this, cruiseEnemy, null);
    public void DTRL_GivpUp(int winPointReduce, int battleUseCount) => DataAPI.CruiseFleets_GivpUp(this, cruiseEnemy, winPointReduce, battleUseCount);
    public TavoRequest DTRL_BattlePlayStart(int fuelCost) => DataAPI.CruiseFleets_BattlePlayStart(this, cruiseEnemy, fuelCost);
    public TavoRequest DTRL_BattlePlayReset() => DataAPI.CruiseFleets_BattlePlayReset(this);
}
