using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The player's fuel: how it is burnt, filled up, and comes back with time.</summary>
static class FuelTank
{
    internal record Cost(int OldFuel, Moment OldFuelRefreshTS, int FuelCost, Moment? FuelRefreshTS = null);
    internal record Gain(int OldFuel, Moment OldFuelRefreshTS, int FuelAdd, Moment FuelRefreshTS);

    /// <summary>Minutes in which one unit comes back.</summary>
    static float interval => ConfigMisc._.FuelIncreaseMinutes;

    public static int Size(Player player) =>
        ConfigMisc._.FuelCapacityBase + player.Info.FuelCapacity + Vip.Sum(player, PrivilegeType.FuelCapacityAdd);

    [Record("fuelCost")]
    static void Burn(Request request, Cost cost)
    {
        var info = request.Player.Info;
        request.Expect(info.Fuel, cost.OldFuel, "fuel");
        request.Expect(info.FuelRefreshTS, cost.OldFuelRefreshTS, "time of fuel");
        if (ChangeRecords.CheckedAmount(cost.FuelCost) > info.Fuel) throw new Refusal($"{cost.FuelCost} fuel of {info.Fuel}.");
        if (BeginningOfInterval(request, cost) is { } time) info.FuelRefreshTS = Moment.Later(info.FuelRefreshTS, time);
        info.Fuel -= cost.FuelCost;
    }

    // When the tank began to fill; null where it does so already. Time that passed while it was full has brought no fuel.
    static Moment? BeginningOfInterval(Request request, Cost cost)
    {
        if (cost.FuelRefreshTS is { } time) return request.JustNow(time);
        var excess = request.Player.Info.Fuel - Size(request.Player);
        if (excess == 0) return request.Now;
        // Above the tank's size the game goes on counting, and forgets each interval when it ends.
        return excess > 0 ? request.Now.AddMinutes(-interval) : null;
    }

    [Record("fuelAdd")]
    static void Fill(Request request, Gain gain)
    {
        var info = request.Player.Info;
        request.Expect(info.Fuel, gain.OldFuel, "fuel");
        info.Fuel = Gains.Sum(info.Fuel, ChangeRecords.CheckedAmount(gain.FuelAdd));
        info.FuelRefreshTS = Moment.Later(info.FuelRefreshTS, request.JustNow(gain.FuelRefreshTS));
    }

    /// <summary>Fuel that has come back by itself: no more than the time since then allows, and never above the tank.</summary>
    [Event("playerInfo.fuelRefresh", IsAutomatic = true)]
    static void Regenerate(Request request)
    {
        var info = request.Player.Info;
        var refresh = request.Read<Gain>("fuelRefresh");
        request.Expect(info.Fuel, refresh.OldFuel, "fuel");
        // A tenth of an interval is forgiven, because the clocks of game and server differ a little.
        var since = info.FuelRefreshTS.Time ?? request.Now;
        var most = Math.Min((request.Now - since).TotalMinutes / interval + 0.1, Size(request.Player) - info.Fuel);
        var added = Math.Clamp(refresh.FuelAdd, 0, (int)Math.Max(0, most));
        info.Fuel += added;
        // The next interval begins where the last one ended, or later.
        info.FuelRefreshTS = Moment.Later(since.AddMinutes(added * interval), request.NotAhead(refresh.FuelRefreshTS));
    }
}
