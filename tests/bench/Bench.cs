using System.Diagnostics;

namespace Lampwarden.Bench;

/// <summary>Times, ratios and garbage, each line with the goal that it must meet.</summary>
static class Bench
{
    static int Main()
    {
        Hooks.Run();
        Ships.Run();
        Contacts.Run();
        Pictures.Run();
        Copies.Run();
        return Goals.IsAnyMissed ? 1 : 0;
    }

    /// <summary>Milliseconds of one call: the best of many, since others use the machine, too.</summary>
    public static double Time(Action action, int rounds = 200)
    {
        var best = double.MaxValue;
        for (var i = 0; i < rounds; i++)
        {
            var start = Stopwatch.GetTimestamp();
            action();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return best;
    }

    /// <summary>Bytes that a call leaves behind, on average.</summary>
    public static double Garbage(Action action, int rounds = 100)
    {
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < rounds; i++) action();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)rounds;
    }
}
