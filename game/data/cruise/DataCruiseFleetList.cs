using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The cruise fleets of a player. What changes them is in DataCruiseFleetList.Changes.cs.</summary>
public partial class DataCruiseFleetList : IPulledData, ISettledData
{
    public const string dataTarget = "cruiseFleets", dataTargetScore = "cruiseFleetsScore";

    /// <summary>By fleet id, which begins at 1.</summary>
    public readonly NumberedList<DataCruiseFleet> fleets = [null];
    public bool init;

    // The fleets that were looked after last: each turn of the clock is for one.
    int __lastRefreshId, __lastRefresh20Id;

    public static bool isInSettle => ServerState.cruiseSettle;
    static int fleetCount => ConfigCruise._.FleetCount;

    IEnumerable<DataCruiseFleet> present => fleets.Where(fleet => fleet != null);
    IEnumerable<DataCruiseFleet> unlocked => present.Where(fleet => !fleet.isLocked);

    // ---- filling ----

    void IPulledData.FillData(ITavoRequest request)
    {
        FillData(request);
        FillData_Score(request);
    }

    public void FillData(ITavoRequest request) => FillData(request.dataRsp);

    public void FillData(Json data)
    {
        if (!data.Has(dataTarget)) return;
        fleets.Clear();
        fleets.Reach(0);
        if (!KzWorldData.FillEach(data, dataTarget, "DataCruiseFleetList.FillData(OneData)", entry =>
        {
            var fleet = new DataCruiseFleet(entry);
            fleets.Put(fleet.id, fleet);
        })) return;
        fleets.Reach(fleetCount);
        init = true;
    }

    public void FillData_Score(ITavoRequest request) => KzWorldData.FillEach(request.dataRsp, dataTargetScore,
        "DataCruiseFleetList.FillData_Score(OneData)", entry =>
    {
        if (Get(entry["id"].Int) is { } fleet) fleet.score = fleet.scoreRemote = entry["r"].Int;
    });

    /// <summary>Gives the fleet the highest free place.</summary>
    public void AddInList(DataCruiseFleet data)
    {
        data.id = fleets.FindLastIndex(fleet => fleet == null) is > 0 and var free ? free : fleets.Count;
        fleets.Put(data.id, data);
    }

    // ---- looking up ----

    public DataCruiseFleet Get(int id) => fleets.At(id);

    /// <summary>The only fleet that an opponent shows.</summary>
    public DataCruiseFleet Get() => unlocked.FirstOrDefault();
    public bool Has(int id) => id >= 1 && Get(id) is { isLocked: false };
    public bool IsUnitInUse(string unit) => present.Any(fleet => fleet.IsUnitInUse(unit));
    public bool IsCustomUnitInUse(int unit) => present.Any(fleet => fleet.IsCustomUnitInUse(unit));
    public bool IsPrefabUnitInUse(string unit) => present.Any(fleet => fleet.IsPrefabUnitInUse(unit));

    // ---- by the clock ----

    /// <summary>Once a second: does what is due for the next fleet. One that the player may have, but has not yet, is unlocked first.</summary>
    public void DTRL_Refresh()
    {
        if (!TavoNetworkTime.isStateOK || isInSettle || !init) return;
        fleets.Reach(fleetCount + 1);
        for (var tried = 0; tried <= fleets.Count; tried++)
        {
            __lastRefreshId = (__lastRefreshId + 1) % (fleetCount + 1);
            if (Unlock(__lastRefreshId)) return;
            if (Get(__lastRefreshId) is not { } fleet) continue;
            TavoNetworkTime.StartRoutineTask(fleet.DTCL_Refresh());
            return;
        }
    }

    bool Unlock(int id)
    {
        if (id == 0 || Has(id) || !ConfigPrivilege.GetCruiseFleetUnlock(id)) return false;
        DataAPI.CruiseFleets_Unlock(id);
        return true;
    }

    /// <summary>Called twenty times a second; every fourth time an enemy is looked for, for one fleet.</summary>
    public void DTRL_Refresh20(int counter)
    {
        if (!TavoNetworkTime.isStateOK || counter % 4 != 0 || isInSettle || !init) return;
        __lastRefresh20Id = (__lastRefresh20Id + 1) % (fleetCount + 1);
        if (Has(__lastRefresh20Id)) Get(__lastRefresh20Id).DTCL_RefreshEnemy();
    }

    public void DTRL_LazyPush()
    {
        foreach (var fleet in unlocked)
        {
            DTRL_LazyPushOneUnits(fleet);
            fleet.DTRL_LazyPushScore();
        }
    }

    public void DTRL_LazyPushOneUnits(DataCruiseFleet fleet)
    {
        if (fleet.dirtyUnit) DataAPI.CruiseFleets_PushOneUnits(fleet);
    }

    public void OnScoreUpdate(PlayerData player)
    {
        foreach (var fleet in unlocked) fleet.LM_OnScoreUpdate(player);
    }

    public void RemoveLostUnits(DataCustomUnitList owned)
    {
        foreach (var fleet in present) fleet.RemoveLostUnits(owned);
    }

    public void DTRL_OnEvent_SettleStart()
    {
        foreach (var fleet in present) fleet.DTRL_OnEvent_SettleStart();
    }
}
