using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A player's own designs by id.</summary>
public class DataCustomUnitList() : ComparedRecords<DataCustomUnit>(dataTarget)
{
    public const string dataTarget = "customUnits";

    /// <summary>The ship with which a player begins.</summary>
    const string firstUnit = "Human_Mini";

    public readonly List<int> unitIdList = [];
    readonly Dictionary<int, DataCustomUnit> _dict = [];

    public Dictionary<int, DataCustomUnit> all => _dict;
    public int count => unitIdList.Count;

    public DataCustomUnit Get(int id)
    {
        if (_dict.TryGetValue(id, out var unit)) return unit;
        TavoLog.Error("DataCustomUnitList: unit not found:" + id);
        return null;
    }

    // ---- filling ----

    public TavoRequestTask TaskPull() => new(GameClient.IOClient, "customUnits.pull", GameClient.GenReqJson, FillData, null);

    protected override DataCustomUnit Own(int id) => _dict.GetValueOrDefault(id);

    protected override void Clear()
    {
        _dict.Clear();
        unitIdList.Clear();
    }

    protected override void Read(Json entry) => Register(new DataCustomUnit(entry));

    void Register(DataCustomUnit unit)
    {
        _dict.Add(unit.id, unit);
        unitIdList.Add(unit.id);
    }

    /// <summary>Gives the unit the first free id.</summary>
    public void AddInList(DataCustomUnit unit)
    {
        unit.id = 1;
        while (_dict.ContainsKey(unit.id)) unit.id++;
        Register(unit);
    }

    // ---- changes ----

    public void AS_Add(DataCustomUnit unit, Json reqData)
    {
        if (unit.id < 1) AddInList(unit);
        reqData.ArrayOf(dataTarget).Add(unit.ToJsonObject());
    }

    public void AS_Add_Old(DataCustomUnit unit, Json reqData)
    {
        if (unit.id < 1) AddInList(unit);
        reqData["customUnit"] = unit.ToJsonObject();
    }

    /// <summary>The parts become free, and the places in fleets too: the next unit may get the same id.</summary>
    public void AS_Remove(List<DataCustomUnit> units, Json reqData)
    {
        reqData[dataTarget] = Json.Array(units.ConvertAll(unit => new Json { { "id", unit.id } }));
        foreach (var unit in units)
        {
            foreach (var id in unit.partIds)
                if (KzWorldData.parts.all.TryGetValue(id, out var part)) part.installOn = 0;
            unitIdList.Remove(unit.id);
            _dict.Remove(unit.id);
            unit.id = unit.rootId = 0;
            unit.slots.Clear();
        }
        KzWorldData.parts.CalcMemoryData(this, false, false);
        KzWorldData.CheckFleets();
    }

    public void LazyPush()
    {
        var changed = _dict.Values.Where(unit => unit.dirty).ToList();
        if (changed.Count > 0) DataAPI.CustomUnits_PushSub(changed);
    }

    /// <summary>Gives the first ship to a player who has none.</summary>
    public void Check(bool isMyData)
    {
        if (!isMyData || count > 0 || CustomUnitTemplateDefine.CreateUnit(firstUnit, out var parts) is not { } unit) return;
        DataAPI.CustomUnits_Add(unit, parts);
        KzWorldData.fleetSimpleInUse.LM_SetCustomUnitInUse(unit.id, 0);
        KzWorldData.fleetSimpleInUse.DTRL_LazyPush();
    }
}
