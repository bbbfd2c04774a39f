using System.Runtime.CompilerServices;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The enemy that waits for a cruise fleet: a computer's fleet or another player's. The server knows it, too. Where it comes
/// from is in DataCruiseEnemy.Search.cs.
/// </summary>
public partial class DataCruiseEnemy
{
    /// <summary>The other player's data, as a login would bring it.</summary>
    public Json pvp;
    public KzCruiseFleetPVEInfo pve;
    public KzCruiseMode mode;

    /// <summary>The id of the fleet that the enemy waits for.</summary>
    public int id;

    /// <summary>Whether the server has been asked for the enemy, and has not answered yet.</summary>
    public bool inPrepare;

    public DataCruiseEnemy(int id) => this.id = id;

    public DataCruiseEnemy(Json data) : this(data["id"].Int)
    {
        pvp = data.Find("pvp");
        if (data.Find("pve") is { Count: > 0 } description) GameClient.TryRead(() => pve = KzCruiseFleetPVEInfo.Load(description));
        mode = TavoStrReader.ReadEnum(data["mode"].Text, KzCruiseMode._None);
        if (mode == KzCruiseMode._None || isReady) return;
        TavoLog.Error(mode == KzCruiseMode.PVP ? "DataCruiseEnemy: mode=PVP but pvp is null" : "DataCruiseEnemy: mode=PVE but pve is null");
        Empty();
    }

    public bool isEmpty => mode == KzCruiseMode._None && !inPrepare;
    public bool isReady => !inPrepare && (mode == KzCruiseMode.PVP ? pvp is { Count: > 0 } : mode != KzCruiseMode._None && pve != null);

    void Empty()
    {
        mode = KzCruiseMode._None;
        pvp = null;
        pve = null;
    }

    public void FillDataPVP(Json pvp) => this.pvp = Json.Parse(pvp.ToString());
    public void DTRL_OnEvent_SettleStart() => Empty();

    // ---- changes ----

    /// <summary>Asks the server to choose another player.</summary>
    public bool RW_PreparePVP(DataCruiseFleet fleet, Json reqData)
    {
        if (!IsUsable(fleet)) return false;
        reqData["cruisePreparePVP"] = new Json
        {
            { "id", fleet.id }, { "playerLevel", KzWorldData.playerBase.level }, { "mode", nameof(KzCruiseMode.PVP) }, { "score", fleet.scoreRemote },
        };
        Empty();
        mode = KzCruiseMode.PVP;
        return true;
    }

    public bool AS_PreparePVE(DataCruiseFleet fleet, KzCruiseMode newMode, KzCruiseFleetPVEInfo description, Json reqData)
    {
        if (!IsUsable(fleet)) return false;
        reqData["cruisePreparePVE"] = new Json { { "id", fleet.id }, { "pve", description.ToJSONObject() }, { "mode", newMode.ToString() } };
        pvp = null;
        pve = description;
        mode = newMode;
        return true;
    }

    public bool AS_Clear(DataCruiseFleet fleet, Json reqData)
    {
        if (!IsUsable(fleet)) return false;
        reqData["cruiseEnemyClear"] = new Json { { "id", fleet.id } };
        Empty();
        return true;
    }

    /// <summary>The battle against the other player begins; from now on the server has a record of it.</summary>
    public bool AS_PVPRecordAdd(DataCruiseFleet fleet, Json reqData)
    {
        if (!IsUsable(fleet)) return false;
        reqData["cruisePVPRecordAdd"] = new Json { { "id", fleet.id }, { "enemyUserId", pvp["id"].Text } };
        Empty();
        return true;
    }

    static bool IsUsable(DataCruiseFleet fleet, [CallerMemberName] string operation = "")
    {
        if (fleet is { isLocked: false }) return true;
        TavoLog.Error($"DataCruiseEnemy.{operation}: Exception to data control");
        return false;
    }
}
