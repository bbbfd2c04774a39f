using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The kinds of ships, turrets and base skills that a player knows. What concerns their drivers is in DataGenericUnitList.Drivers.cs.
/// </summary>
public partial class DataGenericUnitList() : ComparedRecords<DataGenericUnitEx>(dataTarget)
{
    public const string dataTarget = "genericUnits";

    public record struct UnitLevelUp(string name, int levelAdd, int moneyCost = 0)
    {
        /// <summary>The ship's level when the plan was made.</summary>
        public readonly int levelBefore = KzWorldData.units.Get(name).level;
    }

    readonly Dictionary<string, DataGenericUnitEx> _dict = [];
    readonly Dictionary<int, DataGenericUnitEx> _idDict = [];

    public ICollection<DataGenericUnitEx> allUnits => _dict.Values;
    public ICollection<string> allUnitNames => _dict.Keys;

    public DataGenericUnitEx Get(string name)
    {
        if (_dict.TryGetValue(name, out var unit)) return unit;
        TavoLog.Error("DataGenericUnitList: unit is not found: " + name);
        return null;
    }

    /// <summary>The kind of ship with this name, or null: the name may be unknown.</summary>
    public DataGenericUnitEx Find(string name) => _dict.GetValueOrDefault(name);

    /// <summary>Whether this kind of ship is unlocked.</summary>
    public bool Has(string name) => _dict.TryGetValue(name, out var unit) && unit.isUnlock;

    // ---- research ----

    public bool HasReady() => _dict.Values.Any(unit => unit.isReadyForUnlock);
    public bool HasReady(GenericType type) => Ready(type).Any();
    public DataGenericUnit FirstReady(GenericType type) => Ready(type).FirstOrDefault();

    /// <param name="unitType">Counts for ships alone.</param>
    public bool HasReady(GenericType type, DefenceType unitType) =>
        Ready(type).Any(unit => type != GenericType.Unit || SimpleUnitDefine.GetDefenceType(unit.name) == unitType);

    /// <summary>One of this type can be unlocked at once: the money for it is there as well.</summary>
    public bool HasAffordable(GenericType type, int money) => Ready(type).Any(unit => unit.research.cost <= money);

    IEnumerable<DataGenericUnitEx> Ready(GenericType type) => _dict.Values.Where(unit => unit.isReadyForUnlock && unit.research.genericType == type);

    // ---- filling ----

    public TavoRequestTask TaskPull() => new(GameClient.IOClient, "genericUnits.pull", GameClient.GenReqJson, FillData, null);

    protected override DataGenericUnitEx Own(int id) => _idDict.GetValueOrDefault(id);

    protected override void Clear()
    {
        _dict.Clear();
        _idDict.Clear();
    }

    protected override void Read(Json entry) => Register(new DataGenericUnitEx(entry));

    void Register(DataGenericUnitEx unit)
    {
        _idDict.Add(unit.id, unit);
        _dict.Add(unit.name, unit);
    }

    /// <summary>Adds a kind of ship for a computer player. The first of a name stays.</summary>
    public void AddInList(DataGenericUnitEx data)
    {
        if (_dict.ContainsKey(data.name)) return;
        if (data.id < 1) for (data.id = 1; _idDict.ContainsKey(data.id);) data.id++;
        Register(data);
    }

    public void Check(bool saveData) { }

    // ---- changes ----

    public void AS_BlueprintAdd(string name, int count, Json data)
    {
        if (count < 1 || Get(name) is not { } unit) return;
        Gains.Add(data, "blueprintAdds", "id", new Json
        {
            { "id", unit.id }, { "name", unit.name }, { "old", unit.blueprint }, { "amount", count },
        });
        unit.blueprint = Gains.Sum(unit.blueprint, count);
    }

    public bool AS_BlueprintCostOne(string name, int count, Json data)
    {
        if (count <= 0) return true;
        if (Get(name) is not { } unit || unit.blueprint < count) return Refused("BlueprintCost");
        data["blueprintCost"] = new Json { { "old", unit.blueprint }, { "id", unit.id }, { "name", unit.name }, { "amount", count } };
        unit.blueprint -= count;
        return true;
    }

    public bool AS_LevelUp(string name, int levelAdd, Json reqData)
    {
        if (LevelUp(name, levelAdd) is not { } record) return Refused("LevelUp");
        reqData["unitLevelUp"] = record;
        KzWorldData.OnUnitChange();
        return true;
    }

    public bool AS_LevelUp(List<UnitLevelUp> unitLevelUps, Json reqData)
    {
        if (unitLevelUps.Count == 0)
        {
            TavoLog.Error("DataGenericUnitList.LevelUp: unitLevelUps.Count == 0");
            return false;
        }
        var records = reqData["unitLevelUps"] = Json.Array();
        foreach (var step in unitLevelUps)
        {
            if (step.levelAdd <= 0) continue;
            if (LevelUp(step.name, step.levelAdd) is not { } record) return Refused("LevelUp");
            records.Add(record);
        }
        KzWorldData.OnUnitChange();
        return true;
    }

    Json LevelUp(string name, int levelAdd)
    {
        if (Get(name) is not { } unit || unit.level + levelAdd > ConfigCommon._.GenericUnitMaxLevel) return null;
        var record = new Json { { "id", unit.id }, { "oldLevel", unit.level }, { "levelAdd", levelAdd } };
        unit.level += levelAdd;
        return record;
    }

    /// <summary>Unlocks a kind of ship. What that costs is paid separately.</summary>
    public bool AS_Unlock(string name, Json reqData)
    {
        if (Get(name) is not { isUnlock: false } unit) return Refused("Unlock");
        unit.level = 1;
        reqData["unitId"] = unit.id;
        KzWorldData.OnUnitChange();
        return true;
    }

    /// <summary>Makes a kind of ship ready for the lesson in which it is unlocked.</summary>
    public bool AS_TutorialSet(string name, Json reqData)
    {
        if (Get(name) is not { } unit) return false;
        unit.level = 0;
        unit.blueprint = 100;
        reqData["unitId"] = unit.id;
        return true;
    }

    static bool Refused(string operation)
    {
        TavoLog.Error($"DataGenericUnitList.{operation}: Exception to data control");
        return false;
    }
}
