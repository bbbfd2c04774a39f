using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Fuel, and the room that the player has bought. Fuel comes back by itself up to a maximum; boxes and gifts may lift it
/// above. The game does the sum each second and reports every step.
/// </summary>
public class DataPlayerInfo : IPulledData
{
    public const string filename = "PlayerInfo", dataTarget = "playerInfo";

    public int fuel, partCapacity, customUnitCapacity, fuelCapacity;

    /// <summary>When the present interval of the fuel began.</summary>
    public DateTime fuelRefreshTime = TavoDateTime.NO_INIT_DATETIME;
    public DateTime dailyQuestTime = TavoDateTime.NO_INIT_DATETIME;
    public bool init;
    public DateTime lastSendTime;

    static DateTime now => TavoNetworkTime.time;
    static float interval => ConfigMisc._.FuelIncreaseMinutes;
    static bool IsAhead(DateTime time) => now.Since(time) < TimeSpan.Zero;
    string refreshTS => TavoDateTime.DateTimeToTimestamp(fuelRefreshTime);

    public int maxFuel => ConfigMisc._.FuelCapacityBase + fuelCapacity + ConfigPrivilege.fuelCapacityAdd;

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataPlayerInfo.FillDataFromRsp", info =>
    {
        fuel = info["fuel"].Int;
        partCapacity = info["partCapacity"].Int;
        customUnitCapacity = info["customUnitCapacity"].Int;
        fuelCapacity = info["fuelCapacity"].Int;
        fuelRefreshTime = TavoDateTime.TimestampToDateTime(info["fuelRefreshTS"].Text);
        dailyQuestTime = TavoDateTime.TimestampToDateTime(info["dailyQuestTS"].Text);
        init = true;
        lastSendTime = DateTime.Now;
        TavoLog.Debug($"fillData, fuelRefreshTime={fuelRefreshTime}\nts={info["fuelRefreshTS"].Text}");
    });

    // ---- coming back ----

    /// <summary>Puts an unset or impossible state in order.</summary>
    public void Check()
    {
        var isUnset = TavoDateTime.IsNoInitTime(fuelRefreshTime);
        if (fuel < 0) DataAPI.PlayerInfo_FuelRefresh(isUnset ? maxFuel : -fuel, now);
        else if (isUnset) DataAPI.PlayerInfo_FuelRefresh(0, now);
    }

    public void Refresh()
    {
        if (!TavoNetworkTime.isStateOK || !init) return;
        if (TavoDateTime.IsNoInitTime(fuelRefreshTime) || fuel < 0)
        {
            TavoLog.Error("DataPlayerInfo: Refresh: TavoNetworkTime IsNoInitTime");
            Check();
            return;
        }
        if (Recovered(fuel, maxFuel, fuelRefreshTime, now) is not var (added, since)) return;
        if (IsAhead(fuelRefreshTime))
            TavoLog.Error($"DataPlayerInfo: Refresh: time is bad,x={now.StepsSince(fuelRefreshTime, interval).Count}" +
                $"\nfuelRefreshTime={fuelRefreshTime}\nn={now}");
        else TavoLog.Debug2($"DataPlayerInfo: recover fuel: {added},cur={fuel}/{maxFuel}\nfuelRefreshTime={fuelRefreshTime}\nn={now}");
        DataAPI.PlayerInfo_FuelRefresh(added, since);
    }

    /// <summary>The fuel that has come back, and when the present interval began; null as long as the first one lasts.</summary>
    public static (int Fuel, DateTime Since)? Recovered(int fuel, int maxFuel, DateTime since, DateTime now)
    {
        var (intervals, end) = now.StepsSince(since, interval);
        if (intervals == 0) return null;
        if (intervals < 0) return (0, now);
        // The interval that has begun goes on, unless the tank is full. What a box has put above the maximum stays.
        return fuel + intervals < maxFuel ? (intervals, end) : (Math.Max(maxFuel - fuel, 0), now);
    }

    public bool AS_FuelRefresh(int fuelAdd, DateTime refreshTime, Json reqData)
    {
        var record = Before(reqData, "fuelRefresh");
        fuel += fuelAdd;
        fuelRefreshTime = refreshTime;
        if (IsAhead(refreshTime))
        {
            TavoLog.Error($"DataPlayerInfo.AS_FuelRefresh: time is badfuelRefreshTime={refreshTime}\nnetworkTime={now}");
            return false;
        }
        LogTime("AS_FuelRefresh");
        record.Add("fuelAdd", fuelAdd);
        record.Add("fuelRefreshTS", refreshTS);
        return true;
    }

    // ---- spending and gaining ----

    public bool AS_FuelCost(int fuelCost, Json reqData)
    {
        if (fuelCost < 1 || fuel < fuelCost)
        {
            TavoLog.Error("DataPlayerInfo.AS_FuelCost: " + (fuelCost < 1 ? "fuelCost <= 0" : "fuel < fuelCost"));
            return false;
        }
        var record = Before(reqData, "fuelCost");
        var wasFull = fuel == maxFuel;
        if (wasFull)
        {
            fuelRefreshTime = now;
            LogTime("AS_FuelCost");
        }
        fuel -= fuelCost;
        KzWorldData.OnFuelUse(fuelCost);
        record.Add("fuelCost", fuelCost);
        if (wasFull) record.Add("fuelRefreshTS", refreshTS);
        return true;
    }

    public bool AS_FuelAdd(int fuelAdd, Json reqData)
    {
        if (fuelAdd <= 0) return true;
        var record = Before(reqData, "fuelAdd");
        fuel += fuelAdd;
        fuelRefreshTime = now;
        LogTime("AS_FuelAdd");
        record.Add("fuelAdd", fuelAdd);
        record.Add("fuelRefreshTS", refreshTS);
        return true;
    }

    Json Before(Json reqData, string name)
    {
        var record = new Json { { "oldFuel", fuel }, { "oldFuelRefreshTS", refreshTS } };
        reqData.Add(name, record);
        return record;
    }

    void LogTime(string operation) =>
        TavoLog.Debug($"DataPlayerInfo.{operation}fuelRefreshTime={fuelRefreshTime}\nnetworkTime={now}\nts={refreshTS}");

    // ---- for the panel ----

    TimeSpan left => TimeSpan.FromMinutes(interval) - now.Since(fuelRefreshTime);
    bool isFilling => TavoNetworkTime.isStateOK && fuel < maxFuel;

    public string GetFuelAddLeftTime() => isFilling ? $"{(int)left.TotalSeconds / 60}:{(int)left.TotalSeconds % 60:00}" : "--:--";
    public float GetFuelAddLeftRate() => isFilling ? 1 - (float)(left.TotalSeconds / (interval * 60)) : 0;
}
