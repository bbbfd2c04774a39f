using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Opens the seats of his four ships as his keys allow, takes whoever comes, and trains them with the money that is left.</summary>
sealed class HiresDrivers : Habit
{
    record Seat(Kz2GenericSource Ship, int Slot)
    {
        public DriverPrices Prices => new(Ship);
        public bool IsOpen => Ship.genericUnitData.IsDriverSlotUnLock(Slot);
        public DataDriver Driver => Ship.genericUnitData.GetDriverSlotInstall(Slot);
        public AmountChangeList Training(int levels) => Prices.LevelUp(Driver, levels);
    }

    public static IEnumerable<DataDriver> Drivers => Seats.Select(seat => seat.Driver).OfType<DataDriver>();

    static IEnumerable<Seat> Seats =>
        from slot in Enumerable.Range(0, ConfigDriver._.InstallSlotCount)
        from ship in LevelsFleet.Ships
        where Level >= ConfigMisc._.DriverUpOpenLevelCondition && ship.levelBase >= ConfigDriver._.SlotUnlockLevelRequire[slot]
        select new Seat(ship, slot);

    public override int Wishes =>
        Seats.Where(seat => seat.IsOpen).Sum(seat => MoneyOf(seat.Driver == null ? seat.Prices.create : seat.Training(Level - seat.Driver.level)));

    public override bool Act() => Seats.Any(Open) || Seats.Any(Hire) || Train(Seats.Where(seat => seat.Driver != null).MinBy(seat => seat.Driver.level));

    static int MoneyOf(AmountChangeList price) => price.amountChanges.Where(part => part.type == nameof(AccountType.Money)).Sum(part => part.amount);

    static bool Open(Seat seat) => !seat.IsOpen && seat.Prices.SlotUnlock(seat.Slot) is var price && price.CheckBalance() &&
        Sent(DataAPI.GenericUnits_DriverSlotUnlock(seat.Ship.name, seat.Slot, price));

    static bool Hire(Seat seat)
    {
        if (!seat.IsOpen || seat.Driver != null || MoneyOf(seat.Prices.create) > SpareMoney) return false;
        var kind = InfoDriver.RandomDriver(seat.Ship.type, seat.Ship.name);
        var driver = new DataDriver { name = kind.name, quality = ConfigDriver.RandomGet_Quality(), level = 1 };
        return Sent(DataAPI.GenericUnits_DriverAddAndInstall(seat.Ship.name, seat.Slot, driver, seat.Prices.create));
    }

    static bool Train(Seat seat) => seat != null && seat.Driver.level < Level && MoneyOf(seat.Training(1)) <= SpareMoney - PutAside &&
        Sent(DataAPI.GenericUnits_DriverLevelUp(seat.Ship.name, seat.Driver, 1, seat.Training(1)));
}
