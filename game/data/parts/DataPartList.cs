using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A player's parts by id. New ones get the lowest free id, which the server takes over. How parts and the ships that
/// carry them find each other after a login is in DataPartList.Ships.cs.
/// </summary>
public partial class DataPartList() : ComparedRecords<DataPart>(dataTarget)
{
    public const string dataTarget = "parts";

    public record struct PartLevelUp(DataPart part, int levelAdd, int moneyCost = 0, int powerCostAdd = 0)
    {
        /// <summary>The part's level when the plan was made.</summary>
        public readonly int levelBefore = part.level;
    }

    public record struct PartUserFlagSet(DataPart part, string userFlag);

    // Place 0 stays empty.
    readonly NumberedList<DataPart> _list = [null];
    readonly Dictionary<int, DataPart> _dict = [];

    public Dictionary<int, DataPart> all => _dict;

    // ---- room: what is on a ship needs none ----

    public int capacity => KzWorldData.totalPartCapacity;
    public int count => _dict.Values.Count(p => !p.isInstalled);
    public bool isFull => count >= capacity;
    public bool IsFull(int add) => count + add > capacity;

    // ---- looking up ----

    public DataPart Get(int id)
    {
        if (_dict.TryGetValue(id, out var part)) return part;
        TavoLog.Error($"part id no found : {id}isInit={init},GameClient.isLoginOK{GameClient.isLoginOK}");
        return null;
    }

    public DataPart Find(string name) => _list.Find(p => p?.name == name);

    // ---- filling ----

    public TavoRequestTask TaskPull() => new(GameClient.IOClient, "parts.pull", GameClient.GenReqJson, FillData, null);

    protected override DataPart Own(int id) => _dict.GetValueOrDefault(id);

    protected override void Clear()
    {
        _dict.Clear();
        _list.Clear();
        _list.Add(null);
    }

    protected override void Read(Json entry)
    {
        var part = entry.IsText ? new DataPart(entry.Text) : new DataPart(entry);
        if (part.id < 1) throw new InvalidDataException($"{part.id} is no id of a part.");
        _list.PutNew(part.id, part);
        _dict.Add(part.id, part);
    }

    public void AddInList(DataPart partData)
    {
        partData.id = _list.FreePlace(1);
        partData.CalcMemoryData();
        _dict[partData.id] = partData;
        _list.Put(partData.id, partData);
    }

    public void RemoveLent()
    {
        foreach (var part in _dict.Values.Where(p => p.isLent).ToArray()) Remove(part);
    }

    void Remove(DataPart part)
    {
        _dict.Remove(part.id);
        _list[part.id] = null;
        part.id = part.installOn = 0;
    }

    // ---- changes ----

    public void AS_Add(DataPart partData, Json data) => AS_Add([partData], true, data);

    public void AS_Add(List<DataPart> partDataList, bool setUserFlagNew, Json data)
    {
        if (!IsInit("AS_Add")) return;
        foreach (var part in partDataList)
        {
            if (!part.isInList) AddInList(part);
            if (setUserFlagNew) part.userFlag = part.CalcUserFlag_New_Set();
        }
        KzWorldData.OnPartChange();
        var adds = data.ArrayOf("partAdds");
        foreach (var part in partDataList) adds.Add(part.ToJsonObject());
    }

    public bool AS_LevelUp(DataPart part, int levelAdd, Json reqData)
    {
        if (!IsInit("AS_LevelUp")) return false;
        if (LevelUp(part, levelAdd) is not { } record) return false;
        reqData["partLevelUp"] = record;
        KzWorldData.OnPartChange();
        return true;
    }

    public bool AS_LevelUp(List<PartLevelUp> partLevelUps, Json reqData)
    {
        if (!IsInit("AS_LevelUp")) return false;
        if (partLevelUps.Count == 0)
        {
            TavoLog.Error("DataPartList.AS_LevelUp: partLevelUps.Count == 0");
            return false;
        }
        var records = reqData["partLevelUps"] = Json.Array();
        foreach (var step in partLevelUps)
        {
            if (step.levelAdd < 1) continue;
            if (LevelUp(step.part, step.levelAdd) is not { } record) return false;
            records.Add(record);
        }
        KzWorldData.OnPartChange();
        return true;
    }

    static Json LevelUp(DataPart part, int levelAdd)
    {
        if (!part.isInList || part.level + levelAdd > ConfigCommon._.PartMaxLevel)
        {
            Refused("AS_LevelUp");
            return null;
        }
        var record = new Json { { "id", part.id }, { "oldLevel", part.level }, { "levelAdd", levelAdd } };
        part.level += levelAdd;
        return record;
    }

    public bool AS_StarUp(DataPart part, int starAdd, Json reqData)
    {
        if (!IsInit("AS_StarUp")) return false;
        if (!part.isInList) return Refused("StarUp");
        reqData["partStarUp"] = new Json
        {
            { "id", part.id }, { "n", part.name }, { "q", part.quality }, { "type", part.type.ToString() },
            { "oldStar", part.star }, { "starAdd", starAdd },
        };
        part.star += starAdd;
        KzWorldData.OnPartChange();
        return true;
    }

    public bool AS_UserFlagSet(DataPart part, string userFlag, Json reqData)
    {
        if (!IsInit("AS_SetUserFlag")) return false;
        if (!part.isInList) return Refused("AS_SetUserFlag");
        reqData["partUserFlagSet"] = SetUserFlag(part, userFlag);
        return true;
    }

    public bool AS_UserFlagSet(List<PartUserFlagSet> partSets, Json reqData)
    {
        if (!IsInit("AS_UserFlagSet")) return false;
        if (partSets.Count == 0)
        {
            TavoLog.Error("DataPartList.AS_UserFlagSet: partSets.Count == 0");
            return false;
        }
        reqData["partUserFlagSets"] = Json.Array(partSets.ConvertAll(set => SetUserFlag(set.part, set.userFlag)));
        return true;
    }

    static Json SetUserFlag(DataPart part, string userFlag)
    {
        part.userFlag = userFlag;
        return new Json { { "id", part.id }, { "userFlag", userFlag } };
    }

    public bool AS_Cost(DataPart part, Json reqData) => AS_Cost([part], reqData);

    /// <summary>Takes the parts from the player, and writes their records into the request.</summary>
    public bool AS_Cost(List<DataPart> parts, Json reqData)
    {
        if (!IsInit("AS_Cost")) return false;
        var costs = reqData.ArrayOf("partCosts");
        foreach (var part in parts)
        {
            if (!part.isInList) return Refused("AS_Cost");
            costs.Add(part.ToJsonObject());
            Remove(part);
        }
        KzWorldData.OnPartChange();
        return true;
    }

    bool IsInit(string operation)
    {
        if (!init) TavoLog.Error($"DataPartList.{operation}: no init");
        return init;
    }

    static bool Refused(string operation)
    {
        TavoLog.Error($"DataPartList.{operation}: Exception to data control");
        return false;
    }
}
