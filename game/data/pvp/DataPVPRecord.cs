using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a side has seen of a battle between players.</summary>
public static class KzPVPRecordReadState
{
    /// <summary>New has not been read; Notice tells a defender that they were attacked.</summary>
    public const int Normal = 0, New = 8, Notice = 9, Delete = -1;
}

/// <summary>A battle between two players' fleets. Both see the same record, written from the attacker's side.</summary>
public abstract class DataPVPRecord
{
    public readonly string id, userId_raw, userIdOpp_raw;
    public readonly int fleetId_raw, fleetIdOpp_raw;
    public readonly DateTime time;

    /// <summary>For the attacker: a <see cref="KzBattleResult"/>.</summary>
    public readonly int result_raw;
    public int readState_raw, readStateOpp_raw;

    /// <summary>What each side had, as a login would bring it.</summary>
    public readonly Json fleetData_raw, fleetDataOpp_raw;

    protected DataPVPRecord(Json data)
    {
        id = data["id"].Text;
        userId_raw = data["userId"].Text;
        fleetId_raw = data["fleetId"].Int;
        userIdOpp_raw = data["userIdOpp"].Text;
        fleetIdOpp_raw = data["fleetIdOpp"].Int;
        time = TavoDateTime.TimestampToDateTime(data["timeTS"].Text);
        result_raw = data["result"].Int;
        readState_raw = data["readState"].Int;
        readStateOpp_raw = data["readStateOpp"].Int;
        fleetData_raw = data.Find("fleetData");
        fleetDataOpp_raw = data.Find("fleetDataOpp");
    }

    /// <summary>Whether the player attacked.</summary>
    public bool isOffenceOrDefence => userId_raw == DataUser.instance.id;
    public bool isWin => result_raw == (isOffenceOrDefence ? KzBattleResult.Win : KzBattleResult.Lose);
    public int myFleetId => isOffenceOrDefence ? fleetId_raw : fleetIdOpp_raw;
    public Json oppPVPFleetData => isOffenceOrDefence ? fleetDataOpp_raw : fleetData_raw;

    internal int MyReadState
    {
        get => isOffenceOrDefence ? readState_raw : readStateOpp_raw;
        set
        {
            if (isOffenceOrDefence) readState_raw = value;
            else readStateOpp_raw = value;
        }
    }

    /// <summary>Writes down the ids of records by the side on which the player stood.</summary>
    internal static void WriteIds(IEnumerable<DataPVPRecord> records, Json reqData)
    {
        var (defence, offence) = (Json.Array(), Json.Array());
        foreach (var record in records) (record.isOffenceOrDefence ? offence : defence).Add(record.id);
        reqData["defenceRecordIds"] = defence;
        reqData["offenceRecordIds"] = offence;
    }

    internal static bool Delete(IReadOnlyCollection<DataPVPRecord> records, Json reqData)
    {
        WriteIds(records, reqData);
        foreach (var record in records) record.MyReadState = KzPVPRecordReadState.Delete;
        return true;
    }
}

/// <param name="logName">What the log calls the list.</param>
public abstract class DataPVPRecordList<T>(string section, string logName, Func<Json, T> read) : List<T> where T : DataPVPRecord
{
    public bool init;

    /// <summary>Battles that the player has won and lost, including those that are not in the list.</summary>
    public int totalWin, totolLose;

    public void FillDataFromRsp(ITavoRequest request)
    {
        Clear();
        totalWin = TavoJSONObjectReader.ReadInt(request.dataRsp, "win", 0);
        totolLose = TavoJSONObjectReader.ReadInt(request.dataRsp, "lose", 0);
        if (request.dataRsp.Has(section) &&
            KzWorldData.FillEach(request.dataRsp, section, GetType().Name + ".FillDataFromRsp", entry => Add(read(entry)))) init = true;
    }

    public bool AS_DefenceNoticeAck(Json reqData)
    {
        if (!HasAny("AS_DefenceNoticeAck")) return false;
        reqData["recordIds"] = Json.Array(this.Where(record => record.readStateOpp_raw == KzPVPRecordReadState.Notice).Select(record => record.id));
        return true;
    }

    public bool AS_NewRead(Json reqData)
    {
        if (!HasAny("AS_NewRead")) return false;
        DataPVPRecord.WriteIds(this.Where(record => record.MyReadState == KzPVPRecordReadState.New), reqData);
        return true;
    }

    public bool AS_Delete(Json reqData) => HasAny("AS_Delete") && DataPVPRecord.Delete(this, reqData);
    public bool AS_Delete(T record, Json reqData) => HasAny("AS_Delete") && DataPVPRecord.Delete([record], reqData);

    bool HasAny(string operation)
    {
        if (Count == 0) TavoLog.Error($"{logName}.{operation}: Exception to data control,Count <= 0");
        return Count > 0;
    }
}
