using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Changes to ship types: their blueprints, levels and drivers.</summary>
static class ShipTypeRecords
{
    internal record Blueprints(int Id, string Name, int Old, int Amount);
    internal record Slot(int UnitId, int DriverSlotId, int OldDriverId = 0, int DriverId = 0);
    internal record DriverLevelUp(int UnitId, int Id, int OldLevel, int LevelAdd);
    internal record DriverEntry(int UnitId, int Id, string N, int Q, int L, int S);

    public static ShipType Type(Player player, int id) => player.ShipTypes.Find(u => u.Id == id) ?? throw new Refusal($"There is no ship type {id}.");

    public static Driver Driver(ShipType type, int id) => type.Drivers.Find(d => d.Id == id) ?? throw new Refusal($"{type.Name} has no driver {id}.");

    // Lists of slots are as long as the highest slot in use.
    static ref int At(List<int> slots, int slot)
    {
        if (slot is < 0 or > 20) throw new Refusal($"There is no driver slot {slot}.");
        while (slots.Count <= slot) slots.Add(0);
        return ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(slots)[slot];
    }

    [Record("blueprintAdds")]
    static void Gain(Request request, Blueprints[] gains)
    {
        foreach (var gain in gains)
        {
            var type = Type(request.Player, gain.Id);
            request.Expect(type.Blueprints, gain.Old, $"blueprints of {type.Name}");
            type.Blueprints = Gains.Sum(type.Blueprints, ChangeRecords.CheckedAmount(gain.Amount));
        }
    }

    [Record("blueprintCost")]
    static void Pay(Request request, Blueprints cost)
    {
        var type = Type(request.Player, cost.Id);
        request.Expect(type.Blueprints, cost.Old, $"blueprints of {type.Name}");
        if (ChangeRecords.CheckedAmount(cost.Amount) > type.Blueprints)
            throw new Refusal($"{cost.Amount} blueprints of {type.Name}, of which there are {type.Blueprints}.");
        type.Blueprints -= cost.Amount;
    }

    [Record("unitId")]
    static void Unlock(Request request, int id)
    {
        var type = Type(request.Player, id);
        type.Level = type.Level == 0 ? 1 : throw new Refusal($"{type.Name} is unlocked already.");
    }

    [Record("unitLevelUps")]
    static void Raise(Request request, Shipyard.LevelUp[] steps)
    {
        foreach (var step in steps) Raise(request, step);
    }

    [Record("unitLevelUp")]
    static void Raise(Request request, Shipyard.LevelUp step)
    {
        var type = Type(request.Player, step.Id);
        request.Expect(type.Level, step.OldLevel, $"level of {type.Name}");
        if (type.Level == 0) throw new Refusal($"{type.Name} is locked.");
        type.Level += ChangeRecords.CheckedAmount(step.LevelAdd);
    }

    [Record("driverSlotUnlock")]
    static void OpenSlot(Request request, Slot slot)
    {
        ref var level = ref At(Type(request.Player, slot.UnitId).SlotLevels, slot.DriverSlotId);
        level = level == 0 ? 1 : throw new Refusal($"Driver slot {slot.DriverSlotId} is open already.");
    }

    /// <summary>A driver who is replaced stays with the ship type.</summary>
    [Record("driverInstall")]
    static void Install(Request request, Slot slot)
    {
        ref var seat = ref Seat(request, slot);
        ChangeRecords.CheckId(slot.DriverId);
        seat = slot.DriverId;
    }

    [Record("driverUninstall")]
    static void Uninstall(Request request, Slot slot) => Seat(request, slot) = 0;

    // The seat in a driver slot. The driver whom the game saw there must still sit in it.
    static ref int Seat(Request request, Slot slot)
    {
        var type = Type(request.Player, slot.UnitId);
        ref var seat = ref At(type.Installed, slot.DriverSlotId);
        request.Expect(seat, slot.OldDriverId, $"driver in slot {slot.DriverSlotId} of {type.Name}");
        return ref seat;
    }

    [Record("driverAdd")]
    static void Hire(Request request, DriverEntry driver)
    {
        var type = Type(request.Player, driver.UnitId);
        ChangeRecords.CheckId(driver.Id);
        if (type.Drivers.Exists(d => d.Id == driver.Id)) throw new Refusal($"Driver {driver.Id} of {type.Name} exists.");
        type.Drivers.Add(new Driver { Id = driver.Id, Name = driver.N, Quality = driver.Q, Level = driver.L, Star = driver.S });
    }

    [Record("driverRemove")]
    static void Dismiss(Request request, DriverEntry driver)
    {
        var type = Type(request.Player, driver.UnitId);
        type.Drivers.Remove(Driver(type, driver.Id));
    }

    [Record("driverRecreate")]
    static void Retrain(Request request, DriverEntry driver)
    {
        var old = Driver(Type(request.Player, driver.UnitId), driver.Id);
        old.Name = driver.N;
        old.Quality = driver.Q;
        old.Level = driver.L;
        old.Star = driver.S;
    }

    [Record("driverLevelUp")]
    static void Raise(Request request, DriverLevelUp step)
    {
        var driver = Driver(Type(request.Player, step.UnitId), step.Id);
        request.Expect(driver.Level, step.OldLevel, $"level of driver {step.Id}");
        driver.Level += ChangeRecords.CheckedAmount(step.LevelAdd);
    }
}
