using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Drivers of ship types: opening their slots, hiring, retraining, training and dismissing them.</summary>
static class DriverEvents
{
    [Event("genericUnits.driverSlotUnlock", Records = Event.Price + "driverSlotUnlock")]
    static void OpenSlot(Request request)
    {
        var slot = request.Read<ShipTypeRecords.Slot>("driverSlotUnlock");
        var type = ShipTypeRecords.Type(request.Player, slot.UnitId);
        CheckSlot(slot.DriverSlotId);
        if (type.Level < ConfigDriver._.SlotUnlockLevelRequire[slot.DriverSlotId]) throw new Refusal($"{type.Name} is of level {type.Level}.");
        request.MustPay(ConfigDriver._.SlotUnlockCost[slot.DriverSlotId].BindType(type.Name));
    }

    [Event("genericUnits.driverAddAndInstall", Records = Event.Price + "driverInstall driverAdd")]
    static void Hire(Request request)
    {
        var seat = request.Read<ShipTypeRecords.Slot>("driverInstall");
        var driver = request.Read<ShipTypeRecords.DriverEntry>("driverAdd");
        var type = ShipTypeRecords.Type(request.Player, seat.UnitId);
        CheckSlot(seat.DriverSlotId);
        if (type.SlotLevels.ElementAtOrDefault(seat.DriverSlotId) < 1 || driver.UnitId != seat.UnitId || driver.Id != seat.DriverId)
            throw new Refusal($"No seat {seat.DriverSlotId} for driver {driver.Id}.");
        CheckDrawn(request, type, driver);
        request.MustPay(CreationPrice(type));
    }

    [Event("genericUnits.driverRecreate", Records = Event.Price + "driverRecreate")]
    static void Retrain(Request request)
    {
        var driver = request.Read<ShipTypeRecords.DriverEntry>("driverRecreate");
        var type = ShipTypeRecords.Type(request.Player, driver.UnitId);
        CheckDrawn(request, type, driver);
        request.MustPay(CreationPrice(type));
    }

    public static Price CreationPrice(ShipType type) => new Price().Add(ConfigDriver._.CreateRandomCost.BindType(type.Name));

    // The game has drawn the driver: it must be one that can come out, and the best are rare.
    static void CheckDrawn(Request request, ShipType type, ShipTypeRecords.DriverEntry driver)
    {
        var candidates = InfoGenericUnitResearch.Get(type.Name).genericType is GenericType.Unit or GenericType.Turret
            ? InfoDriver.FindAllowed(SimpleUnitDefine.GetAllowDrivers(type.Name))
            : InfoDriver.GetSkillAllowList(type.Name);
        if (!candidates.Contains(driver.N) || driver.L != 1 || driver.S != 0 ||
            !Array.Exists(ConfigDriver._.QualityProb, p => p.type == driver.Q && p.prob != 0))
            throw new Refusal($"{type.Name} cannot get a driver {driver.N} of quality {driver.Q} and level {driver.L}.");
        var luck = Luck.Of(request.Player);
        var weights = candidates.Sum(name => InfoDriver.Get(name).prob);
        luck.NoteDraw(request, "driver", ConfigDriver._.QualityProb, driver.Q);
        luck.NoteNames(request, "driver", candidates.Select(name => (name, InfoDriver.Get(name).prob / weights)), [driver.N]);
    }

    [Event("genericUnits.driverLevelUp", Records = Event.Price + "driverLevelUp")]
    static void Train(Request request)
    {
        var step = request.Read<ShipTypeRecords.DriverLevelUp>("driverLevelUp");
        var type = ShipTypeRecords.Type(request.Player, step.UnitId);
        var driver = ShipTypeRecords.Driver(type, step.Id);
        if ((long)driver.Level + step.LevelAdd > Math.Min(ConfigCommon._.GenericUnitMaxLevel, request.Player.Base.Level))
            throw new Refusal($"Driver {step.Id} would outgrow the player.");
        var price = new Price();
        for (var i = 0; i < step.LevelAdd; i++)
            price.Add(LevelPrice(type, driver, driver.Level + i));
        request.MustPay(price);
    }

    public static Price LevelPrice(ShipType type, Driver driver, int level) => new Price().Add(
        ConfigDriver._.LevelUpCost.Get(level, driver.Quality).BindType(type.Name).Multiply(ShipTypeEvents.Research(type.Name).levelCostFactor));

    [Event("genericUnits.driverUninstallAndRemove", Records = Event.Price + "driverRemove driverUninstall")]
    static void Dismiss(Request request)
    {
        var seat = request.Read<ShipTypeRecords.Slot>("driverUninstall");
        var driver = request.Read<ShipTypeRecords.DriverEntry>("driverRemove");
        if (driver.UnitId != seat.UnitId || driver.Id != seat.OldDriverId)
            throw new Refusal($"Driver {driver.Id} does not sit in slot {seat.DriverSlotId}.");
        request.MustPay(ConfigDriver._.UninstallCost.BindType(ShipTypeRecords.Type(request.Player, seat.UnitId).Name));
    }

    static void CheckSlot(int slot)
    {
        if (slot < 0 || slot >= ConfigDriver._.InstallSlotCount) throw new Refusal($"There is no driver slot {slot}.");
    }
}
