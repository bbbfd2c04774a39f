using Lampwarden.Framework;

namespace Lampwarden.Game;

public class DataPlayerState
{
    public int id, valueInt;
    public string valueStr = "";

    public Json ToJsonObject() => new() { { "id", id }, { "i", valueInt }, { "s", valueStr } };
}

/// <summary>
/// A number and a text under each name that the tables define: where quests, pity draws and the like keep what they must not forget.
/// </summary>
public class DataPlayerStateList : IPulledData
{
    public const string dataTarget = "playerStates";

    readonly Dictionary<string, DataPlayerState> states = [];

    public bool init;

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataPlayerStateList.FillDataFromRsp", section =>
    {
        states.Clear();
        foreach (var entry in section)
        {
            var state = new DataPlayerState { id = entry["id"].Int, valueInt = entry["i"].Int, valueStr = entry["s"].Text };
            states.Add(InfoPlayerState.Get(state.id).name, state);
        }
        init = true;
    });

    public DataPlayerState Get(string name)
    {
        if (states.TryGetValue(name ?? "", out var state)) return state;
        GameClient.SetClientDataLogicError("DataPlayerState.Get: no data found, name=" + name);
        return null;
    }

    public int GetInt(string name) => Get(name)?.valueInt ?? 0;
    public string GetStr(string name) => Get(name)?.valueStr ?? "";

    /// <summary>What must be set so that the state holds both values; nothing where it does already.</summary>
    public PlayerStateValueSet ChangeTo(string name, int valueInt, string valueStr) => new(name)
    {
        setInt = valueInt != GetInt(name), valueInt = valueInt,
        setStr = valueStr != GetStr(name), valueStr = valueStr,
    };

    public bool AS_SetValue(PlayerStateValueSet set, Json reqData)
    {
        if (Change(set) is not { } record) return false;
        reqData.ArrayOf("playerStateValues").Add(record);
        return true;
    }

    public bool AS_SetValue(List<PlayerStateValueSet> setList, Json reqData)
    {
        reqData.ArrayOf("playerStateValues");
        var any = false;
        foreach (var set in setList) any |= AS_SetValue(set, reqData);
        return any;
    }

    public bool AS_SetValueOne(PlayerStateValueSet set, Json reqData)
    {
        if (Change(set) is not { } record) return false;
        reqData["playerStateValue"] = record;
        return true;
    }

    Json Change(PlayerStateValueSet set)
    {
        if (Get(set.name) is not { } state) return null;
        var record = new Json { { "id", state.id } };
        if (set.setInt)
        {
            record.Add("oldi", state.valueInt);
            record.Add("i", state.valueInt = set.valueInt);
        }
        if (set.setStr)
        {
            record.Add("olds", state.valueStr);
            record.Add("s", state.valueStr = set.valueStr);
        }
        return record;
    }

    public bool AS_SetValueOne(string name, string valueStr, int valueInt, Json reqData) => Set(name, "playerStateValue", reqData, state =>
    {
        var record = new Json { { "id", state.id }, { "s", valueStr }, { "i", valueInt }, { "olds", state.valueStr }, { "oldi", state.valueInt } };
        state.valueStr = valueStr;
        state.valueInt = valueInt;
        return record;
    });

    public bool AS_SetIntOne(string name, int valueInt, Json reqData) => Set(name, "playerStateInt", reqData, state =>
    {
        var record = new Json { { "id", state.id }, { "i", valueInt }, { "old", state.valueInt } };
        state.valueInt = valueInt;
        return record;
    });

    public bool AS_SetStrOne(string name, string valueStr, Json reqData) => Set(name, "playerStateStr", reqData, state =>
    {
        var record = new Json { { "id", state.id }, { "s", valueStr }, { "old", state.valueStr } };
        state.valueStr = valueStr;
        return record;
    });

    public bool AS_New(string name, Json reqData) => Set(name, "playerStateNew", reqData, state => state.ToJsonObject());

    bool Set(string name, string key, Json reqData, Func<DataPlayerState, Json> change)
    {
        if (Get(name) is not { } state) return false;
        reqData[key] = change(state);
        return true;
    }
}
