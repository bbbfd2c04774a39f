using Lampwarden.Framework;

namespace Lampwarden.Game;

// What changes a five-against-five fleet, here and on the server.
public partial class DataP5v5Fleet
{
    static string Stamp(DateTime time) => TavoDateTime.DateTimeToTimestamp(time);

    public void DP_SaveUnit(Json reqData)
    {
        if (!dirtyUnit) return;
        reqData["p5v5FleetUnit"] = new Json { { "id", id }, { "c", Json.Array(customUnits) } };
        dirtyUnit = false;
    }

    public void DP_SaveScore(Json reqData)
    {
        scoreRemote = score;
        reqData["p5v5FleetScore"] = new Json { { "id", id }, { "r", score } };
    }

    /// <summary>Begins a new day of battles.</summary>
    public bool AS_Refresh(DateTime newRefreshTime, Json reqData)
    {
        if (isLocked) return Refused("AS_Refresh");
        var record = new Json { { "id", id }, { "oldBattleCount", battleCount }, { "oldRefreshTimeTS", Stamp(refreshTime) } };
        battleCount = dailyBattleCount;
        refreshTime = newRefreshTime;
        record.Add("battleCount", battleCount);
        record.Add("refreshTimeTS", Stamp(refreshTime));
        reqData["p5v5Refresh"] = record;
        return true;
    }

    public bool AS_Publish(Json reqData)
    {
        if (isLocked) return Refused("AS_Publish");
        scoreRemote = LM_GetScore(KzWorldData.player);
        reqData["p5v5Publish"] = new Json { { "id", id }, { "score", score } };
        return true;
    }

    public bool AS_BattleUse(Json reqData)
    {
        if (isLocked) return Refused("AS_BattleUse", $":{id}:{battleCount}");
        if (battleCount < 1)
        {
            if (extraBattleCountCost is not { } cost) return Refused("AS_BattleUse", $": consume == null:{id}:{battleCount}");
            if (!cost.AS_ApplyCost(reqData)) return false;
        }
        reqData["p5v5BattleUse"] = new Json { { "id", id }, { "old", battleCount }, { "battleUseCount", 1 } };
        battleCount--;
        return true;
    }

    /// <summary>The start was refused: nobody was there to fight. What was paid for the battle comes back.</summary>
    public void ASRollback_BattleUse()
    {
        battleCount++;
        extraBattleCountCostRollback?.AS_ApplyAdd(new Json());
    }

    public void ASRollback_BattlePlayStart() => battlePlayState = KzBattleResult.Init;

    public bool AS_BattlePlayReset(Json reqData) => SetPlayState(KzBattleResult.Init, "Reset", reqData);
    public bool AS_BattlePlayStart(Json reqData) => SetPlayState(KzBattleResult.NoResult, "Start", reqData);
    public bool AS_BattlePlayWin(Json reqData) => SetPlayState(KzBattleResult.Win, "Win", reqData);
    public bool AS_BattlePlayLose(Json reqData) => SetPlayState(KzBattleResult.Lose, "Lose", reqData);

    bool SetPlayState(int state, string what, Json reqData)
    {
        if (isLocked) return Refused("AS_BattlePlay" + what);
        reqData["p5v5BattlePlay" + what] = new Json { { "id", id }, { "old", battlePlayState }, { "value", state } };
        battlePlayState = state;
        return true;
    }

    static bool Refused(string operation, string more = "")
    {
        TavoLog.Error($"DataP5v5Fleet.{operation}: Exception to data control{more}");
        return false;
    }

    // ---- sending ----

    static bool isInSettle => ServerState.cruiseSettle;

    public void DTRL_LazyPushUnit()
    {
        if (dirtyUnit) DataAPI.P5v5Fleet_PushOneUnit(this);
    }

    public void DTRL_LazyPushScore()
    {
        if (score != scoreRemote) DataAPI.P5v5Fleet_PushOneScore(this);
    }

    public void DTCL_Refresh()
    {
        if (!TavoNetworkTime.isStateOK || !GameClient.isLoginOK || isInSettle) return;
        if (isLocked || !isPublish || battleCount >= dailyBattleCount) return;
        // A second later it is surely the new day for the server as well.
        if (!TavoNetworkTime.HasDayBegun(refreshTime, ConfigP5v5._.DailyRefreshHour, secondsAgo: 1)) return;
        DataAPI.P5v5Fleet_Refresh(this, TavoNetworkTime.time);
    }

    public void DTRL_Publish()
    {
        if (CanPublish(KzWorldData.player)) DataAPI.P5v5Fleet_Publish(this);
    }

    public TavoRequest DTRL_BattlePlayStart() => DataAPI.P5v5Fleet_BattlePlayStart(this);
    public TavoRequest DTRL_BattlePlayReset() => DataAPI.P5v5Fleet_BattlePlayReset(this);
}
