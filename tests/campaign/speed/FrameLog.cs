using System.Runtime;
using System.Runtime.InteropServices;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Campaign;

/// <summary>Says what the longest frames were spent on. It counts the time of this thread only, so a busy machine does not show in it.</summary>
sealed class FrameLog(int frames)
{
    const int ThreadClock = 3;

    readonly record struct Reading(double Own, double Compiling, double Collecting, long Bytes)
    {
        public static Reading Now => new(OwnTime(), JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds,
            GC.GetTotalPauseDuration().TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread());

        public Reading Since(Reading start) => new(Own - start.Own, Compiling - start.Compiling, Collecting - start.Collecting, Bytes - start.Bytes);
    }

    readonly List<(int Number, Reading Cost, double Rules)> log = new(frames);

    public void Watch(Action frame)
    {
        var start = Reading.Now;
        frame();
        log.Add((log.Count, Reading.Now.Since(start), Costs.Rules));
    }

    /// <summary>The most time that this thread took for a frame, in milliseconds.</summary>
    public double Longest => log.Max(frame => frame.Cost.Own);

    public void TellTheLongest(string name, int count)
    {
        var sorted = log.OrderByDescending(frame => frame.Cost.Own).ToList();
        var (median, slow) = (sorted[sorted.Count / 2].Cost.Own, sorted[sorted.Count / 100].Cost.Own);
        Console.WriteLine($"     {name}: in its own thread's time the median is {median:0.00} ms, 99 of 100 are within {slow / median:0.00}x");
        foreach (var (number, cost, rules) in sorted.Take(count))
            Console.WriteLine($"       frame {number,4}: {cost.Own / median,5:0.0}x; by the clock {rules,6:0.0} ms rules, " +
                $"{cost.Compiling,5:0.0} compiling, {cost.Collecting,5:0.0} collecting; {cost.Bytes / 1024} KB");
    }

    static double OwnTime()
    {
        _ = ReadClock(ThreadClock, out var time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    readonly record struct Time(long Seconds, long Nanoseconds);

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int ReadClock(int clock, out Time time);
}
