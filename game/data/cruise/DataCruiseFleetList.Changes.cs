using System.Runtime.CompilerServices;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What changes a cruise fleet, here and on the server.
public partial class DataCruiseFleetList
{
    static string Stamp(DateTime time) => TavoDateTime.DateTimeToTimestamp(time);

    public bool AS_Unlock(int id, Json reqData)
    {
        if (Has(id)) return Refused();
        if (Get(id) == null) fleets.Put(id, new DataCruiseFleet(id));
        Get(id).level = 1;
        reqData["cruiseFleetUnlock"] = new Json { { "id", id } };
        return true;
    }

    public bool AS_Sail(DataCruiseFleet fleet, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        fleet.scoreRemote = fleet.LM_GetScore(KzWorldData.player);
        fleet.refreshTime = fleet.sailTime = TavoNetworkTime.time;
        fleet.battleCount = fleet.winPoint = fleet.winCount = fleet.battlePlayState = 0;
        reqData["cruiseSail"] = new Json { { "id", fleet.id }, { "score", fleet.score }, { "sailTimeTS", Stamp(fleet.sailTime) } };
        return true;
    }

    public bool AS_Return(DataCruiseFleet fleet, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        reqData["cruiseReturn"] = new Json
        {
            { "id", fleet.id }, { "oldBattle", fleet.battleCount }, { "oldWin", fleet.winCount }, { "oldPoint", fleet.winPoint },
            { "oldBattlePlay", fleet.battlePlayState }, { "oldRefreshTimeTS", Stamp(fleet.refreshTime) }, { "oldSailTimeTS", Stamp(fleet.sailTime) },
        };
        fleet.battleCount = fleet.winPoint = fleet.winCount = fleet.battlePlayState = 0;
        fleet.refreshTime = fleet.sailTime = TavoDateTime.NO_INIT_DATETIME;
        return true;
    }

    public bool AS_Refresh(DataCruiseFleet fleet, int battleAdd, DateTime newRefreshTime, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        reqData["cruiseRefresh"] = new Json
        {
            { "id", fleet.id }, { "oldBattle", fleet.battleCount }, { "oldRefreshTimeTS", Stamp(fleet.refreshTime) },
            { "battleAdd", battleAdd }, { "refreshTimeTS", Stamp(newRefreshTime) },
        };
        fleet.battleCount += battleAdd;
        fleet.refreshTime = newRefreshTime;
        return true;
    }

    public bool AS_BattleUse(DataCruiseFleet fleet, int battleUseCount, Json reqData)
    {
        if (!IsUsable(fleet) || fleet.battleCount < battleUseCount) return Refused($":{fleet?.id}:{fleet?.battleCount}");
        reqData["cruiseBattleUse"] = new Json { { "id", fleet.id }, { "old", fleet.battleCount }, { "battleUseCount", battleUseCount } };
        fleet.battleCount -= battleUseCount;
        return true;
    }

    public bool AS_BattlePlaySet(DataCruiseFleet fleet, int state, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        reqData["cruiseBattlePlaySet"] = new Json { { "id", fleet.id }, { "old", fleet.battlePlayState }, { "value", state } };
        fleet.battlePlayState = state;
        return true;
    }

    public bool AS_WinCountAdd(DataCruiseFleet fleet, int amount, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        reqData["cruiseWinCountAdd"] = Step(fleet, fleet.winCount, amount);
        fleet.winCount += amount;
        return true;
    }

    public bool AS_WinPointAdd(DataCruiseFleet fleet, int amount, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        reqData["cruiseWinPointAdd"] = Step(fleet, fleet.winPoint, amount);
        fleet.winPoint += amount;
        return true;
    }

    public bool AS_WinPointReduce(DataCruiseFleet fleet, int amount, Json reqData)
    {
        if (!IsUsable(fleet)) return Refused();
        if (amount == 0) return true;
        reqData["cruiseWinPointReduce"] = Step(fleet, fleet.winPoint, amount);
        fleet.winPoint -= amount;
        return true;
    }

    static Json Step(DataCruiseFleet fleet, int old, int amount) => new() { { "id", fleet.id }, { "old", old }, { "amount", amount } };

    static bool IsUsable(DataCruiseFleet fleet) => fleet is { isLocked: false };

    static bool Refused(string more = "", [CallerMemberName] string operation = "")
    {
        TavoLog.Error($"DataCruiseFleetList.{operation}: Exception to data control{more}");
        return false;
    }
}
