using Lampwarden.Framework;

namespace Lampwarden.Game;

// How an enemy is found, and how it goes into battle.
public partial class DataCruiseEnemy
{
    /// <summary>Makes a computer's fleet the enemy. Without a script for the mode nobody comes before the next login.</summary>
    public void DTRL_PreparePVE(DataCruiseFleet fleet, KzCruiseMode newMode)
    {
        if (ServerState.cruiseSettle) return;
        inPrepare = true;
        if (Describe(fleet, newMode, "DTRL_PreparePVE") is { } description)
            DataAPI.CruiseEnemies_PreparePVE(fleet, this, newMode, description).AddRspSucc(_ => inPrepare = false);
    }

    /// <summary>Asks for another player's fleet as the enemy. When the server finds none, the place is free for the next attempt.</summary>
    public TavoRequest DTRL_PreparePVP(DataCruiseFleet fleet)
    {
        if (ServerState.cruiseSettle) return null;
        inPrepare = true;
        var request = DataAPI.CruiseEnemies_PreparePVP(fleet, this);
        request.AddRspSucc(reply =>
        {
            if (reply.dataRsp.Find("pvp") is { Count: > 0 } found) FillDataPVP(found);
            else Empty();
            inPrepare = false;
        });
        request.AddRspFail(_ =>
        {
            Empty();
            inPrepare = false;
        });
        return request;
    }

    public void DTRL_Clear(DataCruiseFleet fleet)
    {
        if (isEmpty) return;
        DataAPI.CruiseEnemies_Clear(fleet, this);
        inPrepare = false;
    }

    static KzCruiseFleetPVEInfo Describe(DataCruiseFleet fleet, KzCruiseMode mode, string who)
    {
        var name = "CruiseFleetPVECreate." + mode;
        var create = TavoLuaManager.instance == null ? null : TavoLuaManager.instance.GetFunction(name);
        if (create == null)
        {
            TavoLog.Error($"{who}: lua function no found: {name}");
            return null;
        }
        var description = new KzCruiseFleetPVEInfo();
        create.Call(KzWorldData.player, fleet, description, false);
        description.MFLevel = 0;
        return description;
    }

    // ---- into battle ----

    /// <returns>Null while there is nobody to fight, and for a fleet that cannot be shown.</returns>
    public KzCruiseEnemyInfo CreateEnemyInfo()
    {
        if (!isReady) return null;
        return mode == KzCruiseMode.PVP ? KzCruiseEnemyInfo.OfPlayer(pvp) : KzCruiseEnemyInfo.OfComputer(pve, mode);
    }

    /// <summary>For a fight that is not played, the kind of the enemy is enough.</summary>
    public KzCruiseEnemyInfo CreateEnemyInfoForFastFight() =>
        isReady && mode != KzCruiseMode.PVP ? new() { mode = mode, nameKey = pve.nameKey } : null;

    public static KzCruiseEnemyInfo CreateEnemyInfoForFastFight(DataCruiseFleet fleet, KzCruiseMode mode) =>
        new() { mode = mode, nameKey = Describe(fleet, mode, "GetForFastFight")?.nameKey ?? "" };
}
