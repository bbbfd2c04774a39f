using System.Numerics;
using System.Text;

namespace Lampwarden.Engine;

/// <summary>
/// Fingers, mouse and keys of this frame. The window reports what happens as it happens (a test does the same); a frame
/// takes from it what it can show: a click shorter than a frame still begins in one and ends in the next.
/// </summary>
public static class Input
{
    enum Kind { Move, Down, Up, Lost }

    static readonly Queue<(int Finger, Kind Kind, Vector2 Position)> happened = [];
    static readonly List<Touch> touches = [];
    static readonly HashSet<Key> held = [], pressed = [], repeated = [], released = [];
    static readonly List<(Key Key, bool IsDown, bool IsRepeat)> keys = [];
    static readonly StringBuilder typing = new(), typedLater = new();
    static float turned;

    /// <summary>In the order in which the fingers came down.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>The pointer, pressed or not, in screen units from the lower left.</summary>
    public static Vector2 Pointer { get; private set; } = Screen.Center;

    /// <summary>Notches that the wheel was turned, up positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Text that was typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    public static bool IsHeld(Key key) => held.Contains(key);

    /// <summary>Came down in this frame, or repeats itself since it is held: for carets and for deleting.</summary>
    public static bool WasPressed(Key key, bool orRepeats = false) => pressed.Contains(key) || orRepeats && repeated.Contains(key);
    public static bool WasReleased(Key key) => released.Contains(key);
    public static bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);

    /// <summary>The key that goes with C for copy: Control, or Command.</summary>
    public static bool IsControlHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftSuper) || IsHeld(Key.RightSuper);

    // ---- what happens ----

    public static void Move(Vector2 position, int finger = 0) => happened.Enqueue((finger, Kind.Move, position));
    public static void Press(Vector2 position, int finger = 0) => happened.Enqueue((finger, Kind.Down, position));
    public static void Release(Vector2 position, int finger = 0) => happened.Enqueue((finger, Kind.Up, position));

    /// <summary>Nobody knows any more where the finger is: the player has turned to another window. What it held is not dropped there.</summary>
    public static void Lose(int finger = 0) => happened.Enqueue((finger, Kind.Lost, default));

    public static void Press(Key key, bool isRepeat = false) => keys.Add((key, true, isRepeat));
    public static void Release(Key key) => keys.Add((key, false, false));

    // What was typed after a key that leaves a field, deletes or moves the caret is meant for what that key leaves behind.
    public static void Type(string text) =>
        (keys.Exists(static k => k is { IsDown: true, Key: >= Key.Enter and <= Key.End }) ? typedLater : typing).Append(text);

    public static void Turn(float notches) => turned += notches;

    // ---- what the frame sees ----

    internal static void Step()
    {
        StepTouches();
        StepKeys();
        (Wheel, turned) = (turned, 0);
    }

    static void StepTouches()
    {
        touches.RemoveAll(t => t.Phase == TouchPhase.Ended);
        for (var i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        while (happened.TryPeek(out var next) && Take(next.Finger, next.Kind, next.Position)) happened.Dequeue();
    }

    // False when this frame has already shown something of the finger that must not be overwritten.
    static bool Take(int finger, Kind kind, Vector2 position)
    {
        var index = touches.FindIndex(t => t.Finger == finger);
        if (kind == Kind.Lost) position = index < 0 ? Pointer : touches[index].Position;
        if (index < 0)
        {
            if (kind == Kind.Down) touches.Add(new Touch(finger, TouchPhase.Began, position, position, default));
        }
        else
        {
            var touch = touches[index];
            if (touch.Phase is TouchPhase.Began or TouchPhase.Ended) return false;
            if (kind != Kind.Down)
                touches[index] = touch with
                {
                    Phase = kind == Kind.Move ? TouchPhase.Moved : TouchPhase.Ended,
                    IsLost = kind == Kind.Lost,
                    Position = position,
                    Delta = touch.Delta + position - touch.Position,
                };
        }
        if (finger == 0) Pointer = position;
        return true;
    }

    static void StepKeys()
    {
        pressed.Clear();
        repeated.Clear();
        released.Clear();
        var taken = 0;
        foreach (var (key, isDown, isRepeat) in keys)
        {
            // Pressed and released, or the other way round, takes two frames as well.
            if (isDown ? released.Contains(key) : pressed.Contains(key)) break;
            taken++;
            if (isRepeat) repeated.Add(key);
            else if (isDown && held.Add(key)) pressed.Add(key);
            else if (!isDown && held.Remove(key)) released.Add(key);
        }
        keys.RemoveRange(0, taken);
        Typed = typing.ToString();
        typing.Clear().Append(typedLater);
        typedLater.Clear();
    }
}
