using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A fleet that is sent whole when it has changed.</summary>
public abstract class DataFleet(string dataTarget) : IPulledData
{
    protected const int unitCount = 4, customUnitCount = 3;

    public readonly List<string> units = [];
    public readonly List<int> customUnits = [];
    public bool init;
    public bool dirty { get; protected set; }

    // ---- filling ----

    protected abstract void Read(Json fleet);
    protected abstract void Write(Json fleet);

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, GetType().Name + ".FillDataFromRsp", fleet =>
    {
        units.Clear();
        customUnits.Clear();
        Read(fleet);
        init = true;
        dirty = false;
    });

    public void DP_Save(Json reqData)
    {
        var fleet = new Json
        {
            { "units", Json.Array(units) }, { "customUnits", Json.Array(customUnits) },
        };
        Write(fleet);
        reqData[dataTarget] = fleet;
        dirty = false;
    }

    public void DP_Dirty() => dirty = true;

    // ---- putting in order after a login ----

    public virtual void Check(DataGenericUnitList dataUnits, bool saveData)
    {
        var changed = units.Count < unitCount || customUnits.Count < customUnitCount;
        while (units.Count < unitCount) units.Add("");
        while (customUnits.Count < customUnitCount) customUnits.Add(0);
        for (var slot = 0; slot < units.Count; slot++)
        {
            if (units[slot] == "" || dataUnits.Has(units[slot])) continue;
            units[slot] = "";
            changed = true;
        }
        if (changed && saveData) dirty = true;
    }

    public void RemoveLostUnits(DataCustomUnitList owned)
    {
        if (FleetSlots.RemoveLost(customUnits, owned)) dirty = true;
    }

    // ---- the editor ----

    protected void SetUnit(string name, int slot)
    {
        units[slot] = name;
        dirty = true;
    }

    protected void SetCustomUnit(int id, int slot)
    {
        while (customUnits.Count <= slot) customUnits.Add(0);    // a new player's fleet has no places yet
        customUnits[slot] = id;
        dirty = true;
    }

    // ---- who is in it ----

    protected static DataGenericUnitEx Named(string name, DataGenericUnitList dataUnits) => name == "" ? null : dataUnits.Get(name);
    public DataGenericUnitEx GetUnit(DataGenericUnitList dataUnits, int slot) => Named(units[slot], dataUnits);
    public virtual List<string> GetUnitNames() => units.FindAll(name => name != "");
    public List<int> GetUnitIds(DataGenericUnitList dataUnits) =>
        [.. GetUnitNames().Select(dataUnits.Get).OfType<DataGenericUnitEx>().Select(unit => unit.id)];
    public List<int> GetCustomUnitIds() => customUnits.FindAll(id => id != 0);
    public List<int> GetCustomUnitPartIds() => FleetSlots.PartIds(customUnits);
    public bool IsUnitInUse(string name) => units.Contains(name);
    public bool IsCustomUnitInUse(int id) => customUnits.Contains(id);
}

/// <summary>The fleet of the lane battles, with a turret and a base skill.</summary>
public class DataFleetInUse() : DataFleet(dataTarget)
{
    public const string dataTarget = "fleetInUse";

    public string turret { get; private set; } = "";
    public string skill { get; private set; } = "";

    protected override void Read(Json fleet)
    {
        units.AddRange(FleetSlots.Names(unitCount));
        customUnits.AddRange(FleetSlots.Ids(customUnitCount));
        var slot = 0;
        foreach (var name in fleet["units"]) units[slot++] = name.Text;
        slot = 0;
        foreach (var id in fleet["customUnits"]) customUnits[slot++] = id.Int;
        turret = fleet["turret"].Text;
        skill = fleet["skill"].Text;
    }

    protected override void Write(Json fleet)
    {
        fleet.Add("turret", turret);
        fleet.Add("skill", skill);
    }

    public override void Check(DataGenericUnitList dataUnits, bool saveData)
    {
        base.Check(dataUnits, saveData);
        turret = Owned(turret, GenericType.Turret);
        skill = Owned(skill, GenericType.BaseSkill);

        // The newest that the player owns takes the place of one that they do not.
        string Owned(string name, GenericType type)
        {
            if (name != "" && dataUnits.Has(name)) return name;
            if (saveData) dirty = true;
            return dataUnits.allUnits.LastOrDefault(unit => unit.isUnlock && unit.research?.genericType == type)?.name ?? name;
        }
    }

    public void SetUnitInUse(string name, int slot) => SetUnit(name, slot);
    public void SetCustomUnitInUse(int id, int slot) => SetCustomUnit(id, slot);

    public void SetTurretInUse(string name)
    {
        turret = name;
        dirty = true;
    }

    public void SetSkillInUse(string name)
    {
        skill = name;
        dirty = true;
    }

    public DataGenericUnitEx GetTurret(DataGenericUnitList dataUnits) => Named(turret, dataUnits);
    public DataGenericUnitEx GetSkill(DataGenericUnitList dataUnits) => Named(skill, dataUnits);
    public bool IsTurretInUse(string name) => turret == name;
    public bool IsSkillInUse(string name) => skill == name;
    public override List<string> GetUnitNames() => [.. base.GetUnitNames(), .. new[] { turret, skill }.Where(name => name != "")];

    public void LazyPush()
    {
        if (dirty) DataAPI.FleetInUse_Push();
    }
}

/// <summary>The fleet for breakthroughs.</summary>
public class DataFleetSimpleInUse() : DataFleet(dataTarget)
{
    public const string dataTarget = "fleetSimpleInUse";

    protected override void Read(Json fleet)
    {
        units.AddRange(fleet["units"].Select(name => name.Text));
        customUnits.AddRange(fleet["customUnits"].Select(id => id.Int));
    }

    protected override void Write(Json fleet) { }

    public void LM_SetUnitInUse(string name, int slot) => SetUnit(name, slot);
    public void LM_SetCustomUnitInUse(int id, int slot) => SetCustomUnit(id, slot);
    public int GetCustomInUseCount() => customUnits.Count(id => id != 0);

    public void DTRL_LazyPush()
    {
        if (dirty) DataAPI.FleetSimpleInUse_Push();
    }
}
