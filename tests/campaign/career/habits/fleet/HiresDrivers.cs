using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Opens seats as the keys allow, and takes whoever comes.</summary>
sealed class HiresDrivers : Habit
{
    static IEnumerable<Seat> Empty => Seat.InReach.Where(seat => seat.IsOpen && seat.Driver == null);

    public override int Wishes => Empty.Sum(seat => MoneyOf(seat.Prices.create));

    public override bool Act() => Seat.InReach.Any(Open) || Empty.Any(Hire);

    static bool Open(Seat seat)
    {
        var price = seat.Prices.SlotUnlock(seat.Slot);
        return !seat.IsOpen && price.CheckBalance() && Sent(DataAPI.GenericUnits_DriverSlotUnlock(seat.Ship.name, seat.Slot, price));
    }

    static bool Hire(Seat seat)
    {
        if (MoneyOf(seat.Prices.create) > SpareMoney) return false;
        var kind = InfoDriver.RandomDriver(seat.Ship.type, seat.Ship.name);
        var driver = new DataDriver { name = kind.name, quality = ConfigDriver.RandomGet_Quality(), level = 1 };
        return Sent(DataAPI.GenericUnits_DriverAddAndInstall(seat.Ship.name, seat.Slot, driver, seat.Prices.create));
    }
}
