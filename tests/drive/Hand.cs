using System.Numerics;
using System.Runtime.InteropServices;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Drive;

/// <summary>The driver's hand on a mouse with one button and a wheel, and on a keyboard.</summary>
abstract class Hand
{
    public abstract void MoveTo(Vector2 screenPoint);
    public abstract void Press(bool isDown);

    /// <summary>Turns the wheel by a notch, up or down.</summary>
    public abstract void Turn(bool up);

    /// <summary>Strikes a key by its X name ("Escape", "Return", "a"); false when the keyboard has none.</summary>
    public abstract bool Strike(string name);

    /// <summary>Types a letter; false when the keyboard has none such.</summary>
    public abstract bool Write(char letter);
}

/// <summary>Where there is no window: tells the game what one would have told it.</summary>
sealed class HandWithoutWindow : Hand
{
    Vector2 place;

    public override void MoveTo(Vector2 screenPoint) => Input.Move(place = screenPoint);

    public override void Press(bool isDown)
    {
        if (isDown) Input.Press(place);
        else Input.Release(place);
    }

    public override void Turn(bool up) => Input.Turn(up ? 1 : -1);

    public override bool Strike(string name)
    {
        var keyName = name switch { "Return" => "Enter", "BackSpace" => "Backspace", _ => name };
        if (!Enum.TryParse(keyName, out Key key)) return false;
        Input.Press(key);
        Input.Release(key);
        return true;
    }

    public override bool Write(char letter) => false;
}

/// <summary>On the X display's own mouse and keyboard: the game gets its clicks the way a player's reach it.</summary>
sealed class HandOnDisplay : Hand
{
    const ulong ShiftKey = 0xFFE1;
    readonly nint display = XOpenDisplay(0);

    public override void MoveTo(Vector2 screenPoint)
    {
        var at = Window.ToDesktop(screenPoint);
        XTestFakeMotionEvent(display, -1, Maths.Round(at.X), Maths.Round(at.Y), 0);
        XFlush(display);
    }

    public override void Press(bool isDown) => Press(isDown, 1);

    void Press(bool isDown, uint button)
    {
        XTestFakeButtonEvent(display, button, isDown, 0);
        XFlush(display);
    }

    public override void Turn(bool up)
    {
        Press(true, up ? 4u : 5u);
        Press(false, up ? 4u : 5u);
    }

    public override bool Strike(string name) => XStringToKeysym(name) is var symbol and not 0 && Strike(symbol);

    public override bool Write(char letter) => Strike(letter < 256 ? letter : 0x1000000u | letter);

    bool Strike(ulong symbol)
    {
        var code = XKeysymToKeycode(display, symbol);
        if (code == 0) return false;
        var needsShift = XkbKeycodeToKeysym(display, code, 0, 0) != symbol;
        var shift = XKeysymToKeycode(display, ShiftKey);
        if (needsShift) XTestFakeKeyEvent(display, shift, true, 0);
        XTestFakeKeyEvent(display, code, true, 0);
        XTestFakeKeyEvent(display, code, false, 0);
        if (needsShift) XTestFakeKeyEvent(display, shift, false, 0);
        XFlush(display);
        return true;
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] static extern int XFlush(nint display);
    [DllImport("libX11.so.6")] static extern ulong XStringToKeysym(string name);
    [DllImport("libX11.so.6")] static extern byte XKeysymToKeycode(nint display, ulong symbol);
    [DllImport("libX11.so.6")] static extern ulong XkbKeycodeToKeysym(nint display, byte code, uint group, uint level);
    [DllImport("libXtst.so.6")] static extern int XTestFakeMotionEvent(nint display, int screen, int x, int y, ulong delay);
    [DllImport("libXtst.so.6")] static extern int XTestFakeButtonEvent(nint display, uint button, bool isDown, ulong delay);
    [DllImport("libXtst.so.6")] static extern int XTestFakeKeyEvent(nint display, uint code, bool isDown, ulong delay);
}
