using System.Diagnostics;

namespace Lampwarden.Engine;

/// <summary>
/// Two clocks. Game time follows <see cref="Scale"/>: battle, effects, state machines. Real time does not:
/// dialogs, pages, the network.
/// </summary>
public static class Clock
{
    /// <summary>No step of game time is longer, whatever the frame took.</summary>
    public const float LongestStep = 0.33f;

    /// <summary>For scripts, and for buttons that check their state in fixed steps.</summary>
    public const float FixedStep = 0.02f;

    static readonly Stopwatch watch = Stopwatch.StartNew();
    static double realNow, now;

    public static float Scale { get; set; } = 1;

    /// <summary>Game time of this frame; 0 while the scale is 0.</summary>
    public static float Delta { get; private set; }
    public static float Now => (float)now;

    /// <summary>As long as the frame really took, unclamped.</summary>
    public static float RealDelta { get; private set; }
    public static float RealNow => (float)realNow;

    /// <summary>Since the program started; it goes on even within a frame.</summary>
    public static float SinceStart => (float)watch.Elapsed.TotalSeconds;

    public static float SmoothDelta { get; private set; } = 1f / 60;
    public static int FrameCount { get; private set; }

    /// <summary>20, 30 or 60 frames a second; really kept, since some rules count frames.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>Counts the frames as <see cref="FrameCount"/> does, but is never wound back.</summary>
    internal static long Tick { get; private set; }

    /// <summary>How often the clocks were wound back; a wait that had begun by then ends at once.</summary>
    internal static int Windings { get; private set; }

    internal static void WindBack()
    {
        now = 0;
        realNow = 0;
        Scale = 1;
        FrameCount = 0;
        SmoothDelta = 1f / 60;
        Windings++;
    }

    internal static void Advance(float realDelta)
    {
        RealDelta = realDelta;
        realNow += realDelta;
        Delta = Math.Min(realDelta * Scale, LongestStep);
        now += Delta;
        SmoothDelta += (Delta - SmoothDelta) * 0.2f;
        FrameCount++;
        Tick++;
    }
}
