using System.Diagnostics;

namespace Lampwarden.Engine;

/// <summary>What the last frame has cost, and whose hooks took most of it.</summary>
static class Costs
{
    const double Striking = 1;    // ms of a single call that are worth a line in the log

    static readonly Dictionary<Type, double> byClass = [];
    static readonly Dictionary<Type, long> garbageByClass = [];
    static long start, allocated;

    /// <summary>Milliseconds for the game's rules, and for drawing until the picture is handed over.</summary>
    public static double Rules { get; private set; }
    public static double Drawing { get; private set; }

    /// <summary>Bytes that the main thread has allocated.</summary>
    public static long Garbage { get; private set; }

    /// <summary>Whether each hook is timed. That costs time itself, so only while somebody looks.</summary>
    public static bool AreByClass { get; set; }

    public static void BeginFrame()
    {
        start = Stopwatch.GetTimestamp();
        var now = GC.GetAllocatedBytesForCurrentThread();
        Garbage = now - allocated;
        allocated = now;
    }

    public static void EndRules()
    {
        var now = Stopwatch.GetTimestamp();
        Rules = Stopwatch.GetElapsedTime(start, now).TotalMilliseconds;
        start = now;
    }

    public static void EndDrawing() => Drawing = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

    public static void Add(Component component, long since, long garbage)
    {
        if (garbage > 0) garbageByClass[component.GetType()] = garbageByClass.GetValueOrDefault(component.GetType()) + garbage;
        var cost = Stopwatch.GetElapsedTime(since).TotalMilliseconds;
        byClass[component.GetType()] = byClass.GetValueOrDefault(component.GetType()) + cost;
        if (cost > Striking) Log.Info($"{cost:0.0} ms {component.GetType().Name}");
    }

    /// <summary>The dearest classes since the last time somebody asked, in milliseconds.</summary>
    public static (string Name, double Cost)[] TakeDearest(int count)
    {
        var dearest = byClass.OrderByDescending(c => c.Value).Take(count).Select(c => (c.Key.Name, c.Value)).ToArray();
        byClass.Clear();
        return dearest;
    }

    /// <summary>The same for garbage: "Unit 2400, Shield 96", in bytes.</summary>
    public static string TakeLitterers(int count)
    {
        var worst = string.Join(", ", garbageByClass.OrderByDescending(c => c.Value).Take(count).Select(c => $"{c.Key.Name} {c.Value}"));
        garbageByClass.Clear();
        return worst;
    }
}
