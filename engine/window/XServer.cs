using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// Our own line to the X server of a Linux desktop. It stays open: a server that nobody talks to any more may start anew,
/// just when the window is about to open.
/// </summary>
static class XServer
{
    static readonly nint line = OperatingSystem.IsLinux() ? XOpenDisplay(0) : 0;

    /// <summary>The native library does not survive a missing one.</summary>
    public static bool IsMissing => OperatingSystem.IsLinux() && line == 0;

    /// <summary>Wakes a dark screen, as if the player had moved the mouse.</summary>
    public static void WakeScreen()
    {
        if (line == 0) return;
        XResetScreenSaver(line);
        XFlush(line);
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] static extern int XResetScreenSaver(nint display);
    [DllImport("libX11.so.6")] static extern int XFlush(nint display);
}
