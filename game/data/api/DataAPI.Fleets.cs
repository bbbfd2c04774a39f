using Lampwarden.Framework;

namespace Lampwarden.Game;

// Fleets that are out by themselves: cruises and their enemies, and the fleets of five against five.
public static partial class DataAPI
{
    static DataCruiseFleetList cruises => KzWorldData.cruiseFleets;

    public static TavoRequest CruiseFleets_PushOneUnits(DataCruiseFleet fleet) =>
        Arrange("cruiseFleets.pushOneUnits", fleet.DP_SaveUnits, () => fleet.dirtyUnit = true);
    public static TavoRequest CruiseFleets_PushOneScore(DataCruiseFleet fleet) => Tell("cruiseFleets.pushOneScore", fleet.DP_SaveScore);
    public static TavoRequest CruiseFleets_Refresh(DataCruiseFleet fleet, int battleAdd, DateTime newRefreshTime) =>
        Tell("cruiseFleets.refresh", body => cruises.AS_Refresh(fleet, battleAdd, newRefreshTime, body));
    public static TavoRequest CruiseFleets_Unlock(int fleetId) => Tell("cruiseFleets.unlock", body => cruises.AS_Unlock(fleetId, body));
    public static TavoRequest CruiseFleets_BattlePlayReset(DataCruiseFleet fleet) =>
        Tell("cruiseFleets.battlePlayReset", body => cruises.AS_BattlePlaySet(fleet, KzBattleResult.Init, body));

    // ---- operations after which the fleet's enemy is gone ----

    public static TavoRequest CruiseFleets_Sail(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy) =>
        ChangeEnemy("cruiseFleets.sail", fleet, body => cruises.AS_Sail(fleet, body), body => cruiseEnemy.AS_Clear(fleet, body));

    public static TavoRequest CruiseFleets_Return(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy, IEnumerable<IReward> rewards) =>
        ChangeEnemy("cruiseFleets.return", fleet, body => cruises.AS_Return(fleet, body), body =>
        {
            cruiseEnemy.AS_Clear(fleet, body);
            Grant(rewards, body);
        });

    public static TavoRequest CruiseFleets_GivpUp(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy, int winPointReduce, int battleUseCount) =>
        ChangeEnemy("cruiseFleets.giveUp", fleet,
            body => cruises.AS_BattleUse(fleet, battleUseCount, body) && cruises.AS_WinPointReduce(fleet, winPointReduce, body),
            body => cruiseEnemy.AS_Clear(fleet, body), How.RefusalIsRequest);

    public static TavoRequest CruiseFleets_BattlePlayStart(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy, int fuelCost)
    {
        return ChangeEnemy("cruiseFleets.battlePlayStart", fleet, Pay, body =>
        {
            cruises.AS_BattlePlaySet(fleet, KzBattleResult.NoResult, body);
            fleet.battleIsPVP = cruiseEnemy.mode == KzCruiseMode.PVP;
            body.Add("isPVP", fleet.battleIsPVP);
            if (fleet.battleIsPVP) cruiseEnemy.AS_PVPRecordAdd(fleet, body);
            else cruiseEnemy.AS_Clear(fleet, body);
        });

        bool Pay(Json body) => (fuelCost == 0 || KzWorldData.playerInfo.AS_FuelCost(fuelCost, body)) && cruises.AS_BattleUse(fleet, 1, body);
    }

    public static TavoRequest CruiseEnemies_Clear(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy) =>
        ChangeEnemy("cruiseEnemies.clear", fleet, _ => true, body => cruiseEnemy.AS_Clear(fleet, body));

    // Until the server knows that the enemy is gone, no new one is prepared for the fleet.
    static TavoRequest ChangeEnemy(string ev, DataCruiseFleet fleet, Func<Json, bool> check, Action<Json> change, How how = How.Queued)
    {
        var request = Change(ev, body =>
        {
            if (!check(body)) return false;
            fleet.lockRefreshEnemy++;
            change(body);
            return true;
        }, how);
        request?.AddRspSucc(_ => fleet.lockRefreshEnemy--);
        return request;
    }

    // ---- new enemies ----

    /// <summary>Another player's fleet, if the server finds one.</summary>
    public static TavoRequest CruiseEnemies_PreparePVP(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy) =>
        Tell("cruiseEnemies.preparePVP", body => cruiseEnemy.RW_PreparePVP(fleet, body), How.AtOnce | How.MayFail);

    public static TavoRequest CruiseEnemies_PreparePVE(DataCruiseFleet fleet, DataCruiseEnemy cruiseEnemy,
        KzCruiseMode mode, KzCruiseFleetPVEInfo pve) =>
        Tell("cruiseEnemies.preparePVE", body => cruiseEnemy.AS_PreparePVE(fleet, mode, pve, body));

    // ---- five against five ----

    public static TavoRequest P5v5Fleet_PushOneUnit(DataP5v5Fleet fleet) =>
        Arrange("p5v5Fleet.pushOneUnit", fleet.DP_SaveUnit, () => fleet.dirtyUnit = true);
    public static TavoRequest P5v5Fleet_PushOneScore(DataP5v5Fleet fleet) => Tell("p5v5Fleet.pushOneScore", fleet.DP_SaveScore);
    public static TavoRequest P5v5Fleet_Refresh(DataP5v5Fleet fleet, DateTime refreshTime) =>
        Tell("p5v5Fleet.refresh", body => fleet.AS_Refresh(refreshTime, body));

    /// <summary>From now on others can meet the fleet. The day's battles begin anew.</summary>
    public static TavoRequest P5v5Fleet_Publish(DataP5v5Fleet fleet) => Tell("p5v5Fleet.publish", body =>
    {
        fleet.AS_Refresh(TavoNetworkTime.time, body);
        fleet.AS_Publish(body);
    });

    public static TavoRequest P5v5Fleet_BattlePlayReset(DataP5v5Fleet fleet) =>
        Tell("p5v5Fleet.battlePlayReset", body => fleet.AS_BattlePlayReset(body));

    /// <summary>Fails when nobody can be met; the fleet then takes back what it has paid.</summary>
    public static TavoRequest P5v5Fleet_BattlePlayStart(DataP5v5Fleet fleet) =>
        Change("p5v5Fleet.battlePlayStart", body => fleet.AS_BattlePlayStart(body) && fleet.AS_BattleUse(body), How.MayFail | How.RefusalIsRequest);
}
