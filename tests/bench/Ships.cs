using Lampwarden.Game;

namespace Lampwarden.Bench;

/// <summary>What the numbers of a flagship cost.</summary>
static class Ships
{
    static float sum;

    public static void Run()
    {
        GameKinds.Register();
        if (!Common.InitConfigNow()) throw new InvalidOperationException("The tables do not load.");
        var ship = FullShip.Make();
        Goals.Report($"a ship of {ship.allParts.Length} parts computed anew", Meter.Time(ship.Recalc), 0.5, " ms");
        Goals.Report("  bytes for reading all its numbers", Meter.UsualGarbage(() => sum += FullShip.Read(ship)), 0);
        ship.Object.Destroy();
    }
}
