using System.Diagnostics;

namespace Lampwarden.Bench;

/// <summary>What a piece of code costs.</summary>
static class Meter
{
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

    /// <summary>Bytes that one call leaves behind.</summary>
    public static long Garbage(Action action)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>Bytes that a call leaves behind once it is warm, on average.</summary>
    public static double UsualGarbage(Action action, int rounds = 100)
    {
        action();
        return Garbage(() =>
        {
            for (var i = 0; i < rounds; i++) action();
        }) / (double)rounds;
    }
}
