using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// What this thread has spent, in milliseconds and bytes: now, or since an earlier reading. Its own time leaves out what it waited for
/// others, so a busy machine does not show in it.
/// </summary>
readonly record struct FrameCost(double Own, double Passed, double Compiling, double Collecting, long Bytes)
{
    const int ThreadClock = 3;

    public static FrameCost Now => new(OwnTime(), Stopwatch.GetElapsedTime(0).TotalMilliseconds,
        JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds, GC.GetTotalPauseDuration().TotalMilliseconds,
        GC.GetAllocatedBytesForCurrentThread());

    public FrameCost Since(FrameCost start) => new(Own - start.Own, Passed - start.Passed, Compiling - start.Compiling,
        Collecting - start.Collecting, Bytes - start.Bytes);

    static double OwnTime()
    {
        _ = ReadClock(ThreadClock, out var time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    readonly record struct Time(long Seconds, long Nanoseconds);

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int ReadClock(int clock, out Time time);
}
