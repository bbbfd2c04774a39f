using System.Collections;
using System.Runtime.InteropServices;
using Lampwarden.Engine;
using SDL;

namespace Lampwarden.Tests.Drive;

// What the player does with the window itself. Without one, nothing happens.
sealed partial class Driver
{
    const ulong NoWindow = 0;
    const uint Normal = 1, Iconic = 3;

    static bool isPaused;

    protected override void Paused(bool isPaused) => Driver.isPaused = isPaused;

    // Whoever looks at something else wants neither the game's sounds nor a monitor that stays bright for it.
    static bool Rests(bool isMinimised) =>
        (isPaused, Speakers.AreMuted, (bool)SDL3.SDL_ScreenSaverEnabled()) == (isMinimised, isMinimised, isMinimised);

    /// <param name="size">Its width and height.</param>
    static IEnumerable ResizeWindow(string[] size)
    {
        if (!HasWindow) yield break;
        var drewSeldom = Window.DrawsSeldom;
        Window.DrawsSeldom = false;    // software graphics learn the new size with the first picture
        var display = XOpenDisplay(0);
        XGetInputFocus(display, out var window, out _);
        XResizeWindow(display, window, uint.Parse(size[0]), uint.Parse(size[1]));
        XCloseDisplay(display);
        yield return Wait.RealSeconds(0.3f);
        Window.DrawsSeldom = drewSeldom;
    }

    /// <summary>
    /// Minimises the window for some seconds. The drive's display has no window manager, so this says to the program what one would.
    /// </summary>
    static IEnumerable Minimise(float seconds)
    {
        if (!HasWindow) yield break;
        var display = XOpenDisplay(0);
        XGetInputFocus(display, out var window, out _);
        XSetInputFocus(display, NoWindow, 0, 0);
        Tell(Iconic);
        yield return Wait.RealSeconds(seconds);
        foreach (var wait in Until(() => Rests(true) ? null : "the game has not noticed that the window is minimised.")) yield return wait;
        Tell(Normal);
        XSetInputFocus(display, window, 0, 0);
        XCloseDisplay(display);
        foreach (var wait in Until(() => Rests(false) ? null : "the game has not noticed that the window is back.")) yield return wait;
        yield return Wait.RealSeconds(0.3f);

        void Tell(uint state)
        {
            var stateOfWindow = XInternAtom(display, "WM_STATE", false);
            XChangeProperty(display, window, stateOfWindow, stateOfWindow, 32, 0, [state, 0], 2);
            XFlush(display);
        }
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] static extern int XCloseDisplay(nint display);
    [DllImport("libX11.so.6")] static extern int XFlush(nint display);
    [DllImport("libX11.so.6")] static extern int XGetInputFocus(nint display, out ulong window, out int revertsTo);
    [DllImport("libX11.so.6")] static extern int XResizeWindow(nint display, ulong window, uint width, uint height);
    [DllImport("libX11.so.6")] static extern int XSetInputFocus(nint display, ulong window, int revertsTo, ulong time);
    [DllImport("libX11.so.6", CharSet = CharSet.Ansi)] static extern ulong XInternAtom(nint display, string name, bool onlyIfExists);
    [DllImport("libX11.so.6")] static extern int XChangeProperty(
        nint display, ulong window, ulong property, ulong type, int bits, int mode, ulong[] values, int count);
}
