using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ship in short. Nothing uses it at present.</summary>
public class KzPlayerUnitInfo(string name = "", int level = 0, int star = 0)
{
    public string name = name;
    public int level = level, star = star;
}

/// <summary>
/// A purse on this machine alone, in which fuel gets dearer with every purchase and cheaper again with time. Nothing uses it at
/// present.
/// </summary>
public class KzPlayerInfoData
{
    public const string filename = "KzPlayerInfo";
    const int priceStepMinutes = 10;

    public long fuel, maxFuel;
    public int fuelPriceAdd, videoViewCount, pirateFastBattleCount, Chest_VedioCount, BuyBillsCount;
    public bool isVip;
    public DateTime fuelIncTime = TavoDateTime.NO_INIT_DATETIME, fuelPriceReduceTime = TavoDateTime.NO_INIT_DATETIME;
    public DateTime pirateFastBattleCountTime = TavoDateTime.NO_INIT_DATETIME;

    /// <summary>Clocks that have never run begin now, as do those whose time lies ahead.</summary>
    public void TimeCheck()
    {
        if (!TavoNetworkTime.isStateOK) return;
        Begin(ref fuelIncTime);
        Begin(ref fuelPriceReduceTime);
        Begin(ref pirateFastBattleCountTime);
    }

    static void Begin(ref DateTime time)
    {
        time = TavoDateTime.IsNoInitTime(time) ? TavoNetworkTime.time : WrongClock.Since(time, TavoNetworkTime.time);
    }

    public void RefreshFuelAdd()
    {
        if (!TavoNetworkTime.isStateOK) return;
        Begin(ref fuelPriceReduceTime);
        var steps = (int)(TavoNetworkTime.time - fuelPriceReduceTime).TotalMinutes / priceStepMinutes;
        if (steps < 1) return;
        fuelPriceReduceTime = fuelPriceReduceTime.AddMinutes(steps * priceStepMinutes);
        fuelPriceAdd = Math.Max(0, fuelPriceAdd - steps);
    }

    public void BuyFuel()
    {
        if (fuel >= maxFuel) return;
        fuel++;
        fuelPriceAdd++;
    }
}
