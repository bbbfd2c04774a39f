using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a clock that was ahead has left in the store. Once it is right, or the store is opened on another machine, all that says
/// when something was done, began or ends is put right, before anybody reads it.
/// </summary>
static class TimesAhead
{
    public static void PutRight(Player player, DateTime now)
    {
        player.Info.FuelRefreshTS = Since(player.Info.FuelRefreshTS);
        foreach (var counter in player.MissionCounters) counter.Time = DoneAt(counter.Time);
        foreach (var won in MissionCounters.Won(player).Values) won.Last = DoneAt(won.Last);
        foreach (var fleet in player.CruiseFleets)
        {
            fleet.RefreshTime = Since(fleet.RefreshTime);
            fleet.SailTime = Since(fleet.SailTime);
        }
        foreach (var fleet in player.P5v5Fleets) fleet.RefreshTime = DoneAt(fleet.RefreshTime);
        foreach (var gift in Friends.GiftsTo(player)) gift.Time = DoneAt(gift.Time);
        RecoveringLimit.PutRight(player, Since);
        GatheredLuck.PutRight(player, now);

        Moment Since(Moment moment) => moment.Time is { } time ? WrongClock.Since(time, now) : moment;
        Moment DoneAt(Moment moment) => moment.Time is { } time ? WrongClock.DoneAt(time, now) : moment;
    }

    /// <summary>
    /// Moves along with the clock what comes by itself to somebody who plays. The game counts on by the old time until its next heartbeat.
    /// </summary>
    public static void Move(Player player, TimeSpan leap)
    {
        player.Info.FuelRefreshTS = new(player.Info.FuelRefreshTS.Time + leap);
        foreach (var fleet in player.CruiseFleets) fleet.RefreshTime = new(fleet.RefreshTime.Time + leap);
    }

    public static void PutRight(Store store, DateTime time)
    {
        var (now, tomorrow) = (Moment.Unix(time), Moment.Unix(time.AddDays(1)));
        store.Run($"UPDATE battles SET time = {now} WHERE time > {now}");
        store.Run($"UPDATE messages SET sent = {now} WHERE sent > {now}");
        store.Run($"UPDATE players SET seen = {now} WHERE seen > {now}");
        store.Run($"UPDATE ranks SET reached = {now} WHERE reached > {now}");
        store.Run($"UPDATE friends SET since = {now} WHERE since > {now}");
        store.Run($"UPDATE friends SET fuelSent = CASE WHEN fuelSent > {tomorrow} THEN NULL ELSE {now} END WHERE fuelSent > {now}");

        // These last for some time, and must not be over when the clock has been set.
        if (WrongClock.IsUnset(time)) return;
        Mails.PutRight(store, time);
        store.Run($"UPDATE logins SET used = {now} WHERE used > {now}");
        store.Run($"UPDATE accounts SET removed = {now} WHERE removed > {now}");
    }
}
