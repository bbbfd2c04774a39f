using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Experience and fuel.</summary>
static class Tank
{
    internal record Experience(int OldExp, int ExpAdd);
    internal record Cost(int OldFuel, Moment OldFuelRefreshTS, int FuelCost, Moment? FuelRefreshTS = null);
    internal record Gain(int OldFuel, Moment OldFuelRefreshTS, int FuelAdd, Moment FuelRefreshTS);

    public static int Size(Player player) => ConfigMisc._.FuelCapacityBase + player.Info.FuelCapacity + Vip.Sum(player, PrivilegeType.FuelCapacityAdd);

    /// <summary>Of two rewards in one body the second has replaced the first, so its old value may already hold the other's gain.</summary>
    public static long Learnt(Player player, Experience gain) => (long)gain.OldExp + ChangeRecords.CheckedAmount(gain.ExpAdd) - player.Base.Exp;

    [Record("playerBaseExpAdd")]
    static void Learn(Request request, Experience gain)
    {
        var standing = request.Player.Base;
        if (gain.OldExp < standing.Exp) request.Expect(standing.Exp, gain.OldExp, "experience");
        standing.Exp = ChangeRecords.Sum(gain.OldExp, ChangeRecords.CheckedAmount(gain.ExpAdd));
    }

    [Record("fuelCost")]
    static void Burn(Request request, Cost cost)
    {
        var info = request.Player.Info;
        request.Expect(info.Fuel, cost.OldFuel, "fuel");
        request.Expect(info.FuelRefreshTS, cost.OldFuelRefreshTS, "time of fuel");
        if (ChangeRecords.CheckedAmount(cost.FuelCost) > info.Fuel) throw new Refusal($"{cost.FuelCost} fuel of {info.Fuel}.");
        info.Fuel -= cost.FuelCost;
        if (cost.FuelRefreshTS is { } time) info.FuelRefreshTS = request.NotAhead(time);
    }

    [Record("fuelAdd")]
    static void Fill(Request request, Gain gain)
    {
        var info = request.Player.Info;
        request.Expect(info.Fuel, gain.OldFuel, "fuel");
        info.Fuel = ChangeRecords.Sum(info.Fuel, ChangeRecords.CheckedAmount(gain.FuelAdd));
        info.FuelRefreshTS = request.NotAhead(gain.FuelRefreshTS);
    }

    /// <summary>Fuel that has come back by itself: no more than the time since then allows, and never above the tank.</summary>
    [Event("playerInfo.fuelRefresh", IsAutomatic = true)]
    static void Regenerate(Request request)
    {
        var info = request.Player.Info;
        var refresh = request.Read<Gain>("fuelRefresh");
        request.Expect(info.Fuel, refresh.OldFuel, "fuel");
        // A tenth of an interval is forgiven: the two clocks are not one.
        var intervals = info.FuelRefreshTS.Time is { } since ? (int)Math.Min((request.Now - since).TotalMinutes / ConfigMisc._.FuelIncreaseMinutes + 0.1, int.MaxValue) : 0;
        var most = Math.Max(0, Math.Min(intervals, Size(request.Player) - info.Fuel));
        info.Fuel += Math.Clamp(refresh.FuelAdd, 0, most);
        info.FuelRefreshTS = request.NotAhead(refresh.FuelRefreshTS);
    }
}
