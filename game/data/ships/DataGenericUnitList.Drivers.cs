using Lampwarden.Framework;

namespace Lampwarden.Game;

// Drivers and what they give.
public partial class DataGenericUnitList
{
    public bool AS_DriverLevelUp(string name, DataDriver driver, int levelAdd, Json reqData)
    {
        if (driver.level + levelAdd > KzWorldData.playerBase.level) return Refused("DriverLevelUp");
        reqData["driverLevelUp"] = new Json
        {
            { "unitId", Get(name).id }, { "id", driver.id }, { "oldLevel", driver.level }, { "levelAdd", levelAdd },
        };
        driver.level += levelAdd;
        KzWorldData.OnUnitChange();
        return true;
    }

    public bool AS_DriverSlotUnlock(string name, int slotId, Json reqData)
    {
        var unit = Get(name);
        if (!HasSlot(unit, slotId) || unit.IsDriverSlotUnLock(slotId)) return Refused("DriverSlotUnlock");
        unit.slotLevel[slotId] = 1;
        reqData["driverSlotUnlock"] = new Json { { "unitId", unit.id }, { "driverSlotId", slotId } };
        return true;
    }

    /// <summary>The driver who had the place stays with the ship.</summary>
    public bool AS_DriverAddAndInstall(string name, int slotId, DataDriver driver, Json reqData)
    {
        var unit = Get(name);
        if (!HasSlot(unit, slotId)) return Refused("DriverAddAndInstall");
        KzWorldData.OnDriverCreate(name, 1);
        var oldId = unit.driverInstall[slotId];
        if (driver.id < 1) unit.AddInList(driver);
        unit.driverInstall[slotId] = driver.id;
        reqData["driverInstall"] = new Json
        {
            { "unitId", unit.id }, { "driverSlotId", slotId }, { "oldDriverId", oldId }, { "driverId", driver.id },
        };
        reqData["driverAdd"] = driver.ToJsonObject(unit.id);
        KzWorldData.OnUnitChange();
        return true;
    }

    public bool AS_DriverUnstallAndRemove(string name, int slotId, DataDriver driver, Json reqData)
    {
        var unit = Get(name);
        if (!HasSlot(unit, slotId) || driver.id < 1) return Refused("DriverUnstallAndRemove");
        reqData["driverRemove"] = driver.ToJsonObject(unit.id);
        reqData["driverUninstall"] = new Json { { "unitId", unit.id }, { "driverSlotId", slotId }, { "oldDriverId", unit.driverInstall[slotId] } };
        unit.Remove(driver);
        unit.driverInstall[slotId] = 0;
        KzWorldData.OnUnitChange();
        return true;
    }

    /// <summary>The driver has the new values already.</summary>
    public bool AS_DriverRecreate(string name, DataDriver driver, Json reqData)
    {
        if (driver.id < 1) return Refused("DriverRecreate");
        KzWorldData.OnDriverCreate(name, 1);
        reqData["driverRecreate"] = driver.ToJsonObject(Get(name).id);
        KzWorldData.OnUnitChange();
        return true;
    }

    static bool HasSlot(DataGenericUnitEx unit, int slotId) => slotId >= 0 && slotId < unit.driverInstall.Count;

    // ---- what they give ----

    /// <summary>Drivers can raise a base skill by whole levels. A fleet may have no skill.</summary>
    public int GetLevelUpAddForBaseSkill(string name) =>
        Find(name)?.crew.Where(c => c.Driver.info.charType == CharType.CommonLevelAdd).Sum(c => c.Driver.valueInt) ?? 0;

    public void SetGlobal(PlayerGlobalChars chars)
    {
        foreach (var unit in _dict.Values)
        {
            foreach (var (driver, factor) in unit.crew)
            {
                Give(unit.name, driver.info.charType, factor * driver.value);
                Give(unit.name, driver.info.charType2, factor * driver.value2);
            }
        }

        void Give(string name, CharType type, float value)
        {
            if (type > CharType.None) chars.GetOrCreateUnitNameChars(name).Add(DriverCharProvider.Bonus(type, value));
        }
    }
}
