using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>The monitor goes dark when nobody touches anything, which in a battle may take minutes.</summary>
public static class ScreenSaver
{
    const float Interval = 20;
    const uint DisplayRequired = 2;

    static float nextCall;

    /// <summary>The screen saver is off for as long as the program runs.</summary>
    public static bool IsOff { get; set; }

    internal static void Step()
    {
        if (!IsOff || Clock.RealNow < nextCall) return;
        nextCall = Clock.RealNow + Interval;
        if (OperatingSystem.IsWindows()) SetThreadExecutionState(DisplayRequired);
        else XServer.WakeScreen();
    }

    [DllImport("kernel32.dll")] static extern uint SetThreadExecutionState(uint state);
}
