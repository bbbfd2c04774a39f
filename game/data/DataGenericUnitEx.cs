using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A kind of ship that the player knows, with the drivers on board.</summary>
public class DataGenericUnitEx : DataGenericUnit
{
    /// <summary>By slot: the slot's level, 0 while it is closed, and the id of the driver in it, 0 for none.</summary>
    public readonly List<int> slotLevel = [], driverInstall = [];
    public readonly Dictionary<int, DataDriver> drivers = [];

    public bool isUnlock => level > 0;
    public InfoGenericUnitResearch research => InfoGenericUnitResearch.Get(name, true);

    public DataDriver GetDriverSlotInstall(int slot) =>
        driverInstall[slot] >= 1 && slotLevel[slot] >= 1 ? drivers.GetValueOrDefault(driverInstall[slot]) : null;
}

public class DataDriver
{
    public int id, quality;
    public string name = "";
}

/// <summary>All of them by name.</summary>
public class DataGenericUnitList
{
    public readonly Dictionary<string, DataGenericUnitEx> allUnits = [];

    public DataGenericUnitEx Get(string name)
    {
        if (allUnits.TryGetValue(name, out var unit)) return unit;
        Log.Error("DataGenericUnitList: unit is not found: " + name);
        return null;
    }
}
