using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>A place for a driver on one of the four ships in use.</summary>
sealed record Seat(Kz2GenericSource Ship, int Slot)
{
    /// <summary>The seats for which player and ship have the level; all first seats come before the second ones.</summary>
    public static IEnumerable<Seat> InReach =>
        from slot in Enumerable.Range(0, ConfigDriver._.InstallSlotCount)
        from ship in LevelsFleet.Ships
        where Deals.playerLevel >= ConfigMisc._.DriverUpOpenLevelCondition && ship.levelBase >= ConfigDriver._.SlotUnlockLevelRequire[slot]
        select new Seat(ship, slot);

    public static IEnumerable<Seat> Manned => InReach.Where(seat => seat.Driver != null);

    public DriverPrices Prices => new(Ship);
    public bool IsOpen => Ship.genericUnitData.IsDriverSlotUnLock(Slot);
    public DataDriver Driver => Ship.genericUnitData.GetDriverSlotInstall(Slot);
}
