using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A kind of ship that the player knows, with the drivers on board.</summary>
public class DataGenericUnitEx : DataGenericUnit, IComparedData
{
    public int id;
    public int blueprint { get; set; }

    /// <summary>By slot: the slot's level, 0 while it is closed, and the id of the driver in it, 0 for none.</summary>
    public readonly List<int> slotLevel = [], driverInstall = [];
    public readonly Dictionary<int, DataDriver> drivers = [];
    readonly NumberedList<DataDriver> _driverList = [null];

    public int scoreOld = -1, scoreNew = -1;

    public DataGenericUnitEx() { }

    public DataGenericUnitEx(Json data)
    {
        id = data["id"].Int;
        name = data["n"].Text;
        level = data["l"].Int;
        star = data["s"].Int;
        blueprint = data["b"].Int;
        driverInstall.AddRange(data["i"].Select(driver => driver.Int));
        slotLevel.AddRange(data["sl"].Select(slot => slot.Int));
        foreach (var entry in data["d"])
        {
            var driver = new DataDriver(entry);
            if (InfoDriver.Has(driver.name)) Add(driver);
            else TavoLog.Error("A driver is not defined: " + driver.name);
        }
        FillUp(driverInstall);
        FillUp(slotLevel);
        for (var slot = 0; slot < driverInstall.Count; slot++)
            if (!IsDriverSlotUnLock(slot) || !drivers.ContainsKey(driverInstall[slot])) driverInstall[slot] = 0;
    }

    static List<int> FillUp(List<int> slots)
    {
        while (slots.Count < ConfigDriver._.InstallSlotCount) slots.Add(0);
        return slots;
    }

    // ---- research ----

    public bool isUnlock => level > 0;
    public InfoGenericUnitResearch research => InfoGenericUnitResearch.Get(name, true);
    public bool isReadyForUnlock => !isUnlock && research is { } needed && blueprint >= needed.unlockCount;
    public string researchProgress => isUnlock ? TavoLocalization.GetUI("ResearchComplete") : $"{blueprint}/{research.unlockCount}";

    // ---- drivers ----

    public bool IsDriverSlotUnLock(int slot) => slot < slotLevel.Count && slotLevel[slot] > 0;
    public bool IsDriverSlotEmpty(int slot) => driverInstall[slot] == 0;
    public DataDriver GetDriver(int driverId) => drivers[driverId];

    public DataDriver GetDriverSlotInstall(int slot) =>
        driverInstall[slot] >= 1 && IsDriverSlotUnLock(slot) ? drivers.GetValueOrDefault(driverInstall[slot]) : null;

    /// <summary>Each slot with a driver, and the factor by which the slot's level strengthens the driver.</summary>
    public IEnumerable<(DataDriver Driver, float Factor)> crew
    {
        get
        {
            for (var slot = 0; slot < driverInstall.Count; slot++)
                if (GetDriverSlotInstall(slot) is { } driver) yield return (driver, ConfigDriver._.SlotLevelUpAttrAdd * (slotLevel[slot] - 1) + 1);
        }
    }

    void Add(DataDriver driver)
    {
        _driverList.PutNew(driver.id, driver);
        drivers.Add(driver.id, driver);
    }

    /// <summary>The driver gets the highest free id; ids of parts are given from below.</summary>
    public void AddInList(DataDriver driver)
    {
        driver.id = _driverList.FindLastIndex(d => d == null) is > 0 and var free ? free : _driverList.Count;
        Add(driver);
    }

    public bool Remove(DataDriver driver)
    {
        if (driver.id < 1 || !drivers.Remove(driver.id)) return false;
        _driverList[driver.id] = null;
        driver.id = 0;
        return true;
    }

    // ---- score ----

    public bool isScoreChange => scoreOld != scoreNew;
    public void ScoreRefresh() => scoreOld = scoreNew;

    /// <param name="count">How many of them a computer's fleet has; 0 for one ship alone.</param>
    public override int GetScore(PlayerData player, int count)
    {
        var isComputer = player is { playerType: PlayerType.Computer };
        var score = isComputer ? BaseScoreOfEnemy(name) : ConfigGenericUnit._.ScoreUnitBase;
        score = score * ((ConfigPartGrowth.starUpAddFactor * star + (level - 1)) * ConfigGenericUnit._.ScoreLevelAddRate + 1)
            * (crew.Sum(c => c.Factor * c.Driver.scoreAddPercent) / 100 + 1);
        if (isComputer && count >= 1)
        {
            // A fleet of the usual size scores as one ship, any other in proportion, in full tens.
            var usual = KzUtils.GetArrayStdCount(name, ConfigCruise._.ArrayBuildPointBase.Get(1, 0));
            score = MathF.Ceiling((int)(score * (count / usual)) / 10f) * 10;
        }
        return (int)MathF.Ceiling(score);
    }

    static float BaseScoreOfEnemy(string name) =>
        KzUtils.IsBoss(name) ? ConfigGenericUnit._.ScoreComputerBossBase
        : KzUtils.IsElite(name) ? ConfigGenericUnit._.ScoreComputerEliteBase
        : ConfigGenericUnit._.ScoreComputerUnitBase;

    // ---- the server's copy ----

    public bool CheckData(Json data, out string msg)
    {
        var isSame = name == data["n"].Text && level == data["l"].Int && star == data["s"].Int && blueprint == data["b"].Int
            && FillUp([.. data["sl"].Select(slot => slot.Int)]).SequenceEqual(slotLevel)
            && data["d"].All(driver => drivers.TryGetValue(driver["id"].Int, out var own) && own.CheckData(driver));
        msg = isSame ? "" : $"[check]: {data}\n[local]: {Describe()}";
        return isSame;
    }

    string Describe() => $"name={name}&level={level}&star={star}&blueprint={blueprint}&"
        + string.Concat(slotLevel.Select((level, slot) => $"slotLevel.{slot}={level}&"))
        + string.Concat(_driverList.OfType<DataDriver>().Select(driver => $"driver.{driver.id}={driver.ToJsonObject()}&"));
}
