using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How often a mission was fought today.</summary>
public class DataMissionCounter
{
    const int nobody = -1;

    /// <summary>Its place in the list.</summary>
    public readonly int id;
    public readonly TavoDataValue<int> missionId = new(nobody), counter = new(0);
    public readonly TavoDataValue<DateTime> time = new(TavoDateTime.NO_INIT_DATETIME);

    /// <summary>Makes a free counter.</summary>
    public DataMissionCounter(int id) => this.id = id;

    public DataMissionCounter(Json data) : this(data["id"].Int)
    {
        missionId.init = data["m"].Int;
        time.init = TavoDateTime.TimestampToDateTime(data["t"].Text);
        counter.init = data["c"].Int;
    }

    public bool isFree => missionId.value == nobody;
    public bool isChange => missionId.isChange || time.isChange || counter.isChange;

    public void Free()
    {
        missionId.value = nobody;
        time.value = TavoDateTime.NO_INIT_DATETIME;
        counter.value = 0;
    }

    /// <summary>What has changed since the last time, each with its old value.</summary>
    public Json Save()
    {
        var json = new Json { { "id", id } };
        Write(missionId, "m", v => v);
        Write(counter, "c", v => v);
        Write(time, "t", v => TavoDateTime.DateTimeToTimestamp(v));
        return json;

        void Write<T>(TavoDataValue<T> value, string key, Func<T, Json> form)
        {
            if (!value.isChange) return;
            json.Add(key, form(value.value));
            json.Add("old" + key, form(value.old));
            value.Save();
        }
    }
}

/// <summary>The counters of the missions that were fought today. They end at a certain hour of the server's day.</summary>
public class DataMissionCounterList : IPulledData
{
    public const string dataTarget = "missionCounters";

    readonly NumberedList<DataMissionCounter> _list = [];
    public bool init;

    public void FillData(ITavoRequest request)
    {
        if (!request.dataRsp.Has(dataTarget)) return;
        _list.Clear();
        if (KzWorldData.FillEach(request.dataRsp, dataTarget, "DataMissionCounterList.FillData", entry =>
        {
            var counter = new DataMissionCounter(entry);
            _list.Put(counter.id, counter);
        })) init = true;
    }

    public int Get(int missionId) => Find(missionId)?.counter.value ?? 0;
    DataMissionCounter Find(int missionId) => _list.Find(counter => counter?.missionId.value == missionId);

    static bool IsStale(DataMissionCounter counter) => TavoNetworkTime.HasDayBegun(counter.time.value, ConfigMisc._.MissionRefreshHour);

    /// <summary>Counts battles of a mission.</summary>
    public void AS_Set(int missionId, int countAdd, Json reqData)
    {
        if (Find(missionId) is not { } counter)
        {
            // A counter that has become free is used again: it still knows what the server believes of it.
            var place = _list.FindIndex(c => c == null || c.isFree);
            if (place < 0) place = _list.Count;
            counter = _list.At(place) ?? new DataMissionCounter(place);
            _list.Put(place, counter);
        }
        counter.counter.value = IsStale(counter) ? countAdd : counter.counter.value + countAdd;
        counter.missionId.value = missionId;
        counter.time.value = TavoNetworkTime.time;
        reqData.ArrayOf("missionCounterSets").Add(counter.Save());
    }

    public void AS_Set(List<DataMissionCounter> counters, Json reqData)
    {
        var sets = reqData.ArrayOf("missionCounterSets");
        foreach (var counter in counters)
            if (counter.isChange) sets.Add(counter.Save());
    }

    public void PutTimesRight(DateTime now)
    {
        // The server has done the same: there is nothing to tell.
        foreach (var counter in _list)
            if (counter != null && WrongClock.DoneAt(counter.time.value, now) is var time && time != counter.time.value) counter.time.init = time;
    }

    /// <summary>Frees the counters whose day is over, and tells the server when there is nothing more important to say.</summary>
    public void Refresh()
    {
        if (TavoNetworkTime.isStateOK && GameClient.isLoginOK)
        {
            foreach (var counter in _list)
                if (counter != null && counter.missionId.value > 0 && counter.counter.value > 0 && IsStale(counter)) counter.Free();
        }
        if (GameClient.ANRequestManager.inRspWaiitingAndManyTask) return;
        var changed = _list.FindAll(counter => counter?.isChange == true);
        if (changed.Count > 0) DataAPI.MissionCounters_Set(changed);
    }
}
