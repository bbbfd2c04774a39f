using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Experience and fuel.</summary>
static class Tank
{
    internal record Experience(int OldExp, int ExpAdd);
    internal record Cost(int OldFuel, Moment OldFuelRefreshTS, int FuelCost, Moment? FuelRefreshTS = null);
    internal record Gain(int OldFuel, Moment OldFuelRefreshTS, int FuelAdd, Moment FuelRefreshTS);

    /// <summary>Minutes in which one comes back.</summary>
    static float interval => ConfigMisc._.FuelIncreaseMinutes;

    public static int Size(Player player) =>
        ConfigMisc._.FuelCapacityBase + player.Info.FuelCapacity + Vip.Sum(player, PrivilegeType.FuelCapacityAdd);

    /// <summary>Of two rewards in one body the second has replaced the first, so its old value may already hold the other's gain.</summary>
    public static long Learnt(Player player, Experience gain) => (long)gain.OldExp + ChangeRecords.CheckedAmount(gain.ExpAdd) - player.Base.Exp;

    [Record("playerBaseExpAdd")]
    static void Learn(Request request, Experience gain)
    {
        var standing = request.Player.Base;
        if (gain.OldExp < standing.Exp) request.Expect(standing.Exp, gain.OldExp, "experience");
        standing.Exp = ChangeRecord.Sum(gain.OldExp, ChangeRecords.CheckedAmount(gain.ExpAdd));
    }

    [Record("fuelCost")]
    static void Burn(Request request, Cost cost)
    {
        var info = request.Player.Info;
        request.Expect(info.Fuel, cost.OldFuel, "fuel");
        request.Expect(info.FuelRefreshTS, cost.OldFuelRefreshTS, "time of fuel");
        if (ChangeRecords.CheckedAmount(cost.FuelCost) > info.Fuel) throw new Refusal($"{cost.FuelCost} fuel of {info.Fuel}.");
        // What has passed over a full tank has brought nothing.
        if (info.Fuel >= Size(request.Player)) info.FuelRefreshTS = Moment.Later(info.FuelRefreshTS, request.Now.AddMinutes(-interval));
        info.Fuel -= cost.FuelCost;
        if (cost.FuelRefreshTS is { } time) info.FuelRefreshTS = request.JustNow(time);
    }

    [Record("fuelAdd")]
    static void Fill(Request request, Gain gain)
    {
        var info = request.Player.Info;
        request.Expect(info.Fuel, gain.OldFuel, "fuel");
        info.Fuel = ChangeRecord.Sum(info.Fuel, ChangeRecords.CheckedAmount(gain.FuelAdd));
        info.FuelRefreshTS = request.JustNow(gain.FuelRefreshTS);
    }

    /// <summary>Fuel that has come back by itself: no more than the time since then allows, and never above the tank.</summary>
    [Event("playerInfo.fuelRefresh", IsAutomatic = true)]
    static void Regenerate(Request request)
    {
        var info = request.Player.Info;
        var refresh = request.Read<Gain>("fuelRefresh");
        request.Expect(info.Fuel, refresh.OldFuel, "fuel");
        // A tenth of an interval is forgiven: the two clocks are not one.
        var since = info.FuelRefreshTS.Time ?? request.Now;
        var most = Math.Min((request.Now - since).TotalMinutes / interval + 0.1, Size(request.Player) - info.Fuel);
        var added = Math.Clamp(refresh.FuelAdd, 0, (int)Math.Max(0, most));
        info.Fuel += added;
        // The next interval begins where the last one ended, or later.
        info.FuelRefreshTS = Moment.Later(since.AddMinutes(added * interval), request.NotAhead(refresh.FuelRefreshTS));
    }
}
