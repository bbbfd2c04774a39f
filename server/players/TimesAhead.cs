using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a clock that was ahead has left in the store. Once it is right, or the store is opened on another machine, all that says
/// when something was done or began is put right, before anybody reads it. Ends stay: a contract or a mail that a clock far
/// behind finds still to come must not be over when it is right again.
/// </summary>
static class TimesAhead
{
    public static void PutRight(Player player, DateTime now)
    {
        player.Info.FuelRefreshTS = Since(player.Info.FuelRefreshTS);
        foreach (var counter in player.MissionCounters) counter.Time = DoneAt(counter.Time);
        foreach (var fleet in player.CruiseFleets) (fleet.RefreshTime, fleet.SailTime) = (Since(fleet.RefreshTime), Since(fleet.SailTime));
        foreach (var fleet in player.P5v5Fleets) fleet.RefreshTime = DoneAt(fleet.RefreshTime);

        Moment Since(Moment moment) => moment.Time is { } time ? WrongClock.Since(time, now) : moment;
        Moment DoneAt(Moment moment) => moment.Time is { } time ? WrongClock.DoneAt(time, now) : moment;
    }

    public static void PutRight(Store store, DateTime time)
    {
        var (now, tomorrow) = (Moment.Unix(time), Moment.Unix(time.AddDays(1)));
        store.Run($"UPDATE battles SET time = {now} WHERE time > {now}");
        store.Run($"UPDATE messages SET sent = {now} WHERE sent > {now}");
        store.Run($"UPDATE players SET seen = {now} WHERE seen > {now}");
        store.Run($"UPDATE friends SET since = {now} WHERE since > {now}");
        store.Run($"UPDATE friends SET fuelSent = CASE WHEN fuelSent > {tomorrow} THEN NULL ELSE {now} END WHERE fuelSent > {now}");
    }
}
