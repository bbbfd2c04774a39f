using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Trains the least trained drivers first, with the money that is left.</summary>
sealed class TrainsDrivers : Habit
{
    public override int Wishes => Seat.Manned.Sum(seat => MoneyOf(seat.Prices.LevelUp(seat.Driver, Level - seat.Driver.level)));

    public override bool Act()
    {
        if (Seat.Manned.MinBy(seat => seat.Driver.level) is not { } seat || seat.Driver.level >= Level) return false;
        var price = seat.Prices.LevelUp(seat.Driver);
        return MoneyOf(price) <= SpareMoney - PutAside && Sent(DataAPI.GenericUnits_DriverLevelUp(seat.Ship.name, seat.Driver, 1, price));
    }
}
