using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Fingers, mouse and keys of this frame. The window reports what happens as it happens (a test does the same); a frame
/// takes from it what it can show: a click shorter than a frame still begins in one and ends in the next.
/// </summary>
public static class Input
{
    enum Kind { Move, Down, Up, Lost, KeyDown, KeyRepeat, KeyUp, Text, Composing, Leaving }

    readonly record struct Happening(Kind Kind, Vector2 Position = default, int Finger = 0, Key Key = Key.None, string Text = "");

    static readonly Queue<Happening> happened = [];
    static readonly List<Touch> touches = [];
    static readonly HashSet<Key> held = [], pressed = [], repeated = [], released = [];
    static float turned;
    static bool isFull;

    /// <summary>In the order in which the fingers came down.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>The pointer, pressed or not, in screen units from the lower left.</summary>
    public static Vector2 Pointer { get; private set; } = Screen.Center;

    /// <summary>Notches that the wheel was turned, up positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Text that was typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>The word that the player composes out of several keys, as it stands by now. It is typed once it is chosen.</summary>
    public static string Composed { get; private set; } = "";

    /// <summary>The player has turned to something else in this frame, and the composed word was typed as it stood.</summary>
    internal static bool HasLeftWord { get; private set; }

    public static bool IsHeld(Key key) => held.Contains(key);

    /// <summary>Came down in this frame, or repeats itself because it is held: for carets and for deleting.</summary>
    public static bool WasPressed(Key key, bool orRepeats = false) => pressed.Contains(key) || orRepeats && repeated.Contains(key);
    public static bool WasReleased(Key key) => released.Contains(key);
    public static bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);

    /// <summary>The key that goes with C for copy: Control, or Command. Windows adds a Control of its own to AltGr, which writes letters.</summary>
    public static bool IsControlHeld =>
        (IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftSuper) || IsHeld(Key.RightSuper)) && !IsHeld(Key.RightAlt);

    // ---- what happens ----

    public static void Move(Vector2 position, int finger = 0) => happened.Enqueue(new(Kind.Move, position, finger));
    public static void Press(Vector2 position, int finger = 0) => happened.Enqueue(new(Kind.Down, position, finger));
    public static void Release(Vector2 position, int finger = 0) => happened.Enqueue(new(Kind.Up, position, finger));

    /// <summary>Nobody knows any more where the finger is: the player has turned to another window. What it held is not dropped there.</summary>
    public static void Lose(int finger = 0) => happened.Enqueue(new(Kind.Lost, Finger: finger));

    public static void Press(Key key, bool isRepeat = false) => happened.Enqueue(new(isRepeat ? Kind.KeyRepeat : Kind.KeyDown, Key: key));
    public static void Release(Key key) => happened.Enqueue(new(Kind.KeyUp, Key: key));
    public static void Type(string text) => happened.Enqueue(new(Kind.Text, Text: text));
    public static void Compose(string word) => happened.Enqueue(new(Kind.Composing, Text: word));
    public static void Turn(float notches) => turned += notches;

    /// <summary>The player closes the window. What they did before still counts.</summary>
    public static void Leave() => happened.Enqueue(new(Kind.Leaving));

    // ---- what the frame sees ----

    internal static void Step()
    {
        touches.RemoveAll(t => t.Phase == TouchPhase.Ended);
        for (var i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        pressed.Clear();
        repeated.Clear();
        released.Clear();
        Typed = "";
        isFull = HasLeftWord = false;
        while (happened.TryPeek(out var next) && Take(next)) happened.Dequeue();
        Wheel = turned;
        turned = 0;
    }

    // False when it must wait for the next frame, and whatever came later waits with it.
    static bool Take(in Happening next)
    {
        // A tap, or a key that deletes or moves the caret, takes effect before anything that follows it.
        if (isFull && next.Kind != Kind.KeyRepeat) return false;
        if (Composed != "" && next.Kind is Kind.Down or Kind.Lost or Kind.Leaving) LeaveWord();
        switch (next.Kind)
        {
            case Kind.Text: Typed += next.Text; return true;
            case Kind.Composing: Composed = next.Text; return true;
            case Kind.Leaving: GameLoop.Quit(); return true;
            case Kind.KeyDown or Kind.KeyRepeat or Kind.KeyUp: return Take(next.Kind, next.Key);
            default: return Take(next.Finger, next.Kind, next.Position);
        }
    }

    static void LeaveWord()
    {
        Typed += Composed;
        Composed = "";
        HasLeftWord = true;
    }

    // A key that is pressed and released, or the other way round, takes two frames.
    static bool Take(Kind kind, Key key)
    {
        if (kind == Kind.KeyUp)
        {
            if (pressed.Contains(key)) return false;
            if (held.Remove(key)) released.Add(key);
            return true;
        }
        if (released.Contains(key)) return false;
        if (Composed != "") return true;    // it belongs to the word
        if (kind == Kind.KeyRepeat) repeated.Add(key);
        else if (held.Add(key)) pressed.Add(key);
        isFull |= Acts(key);
        return true;
    }

    // Letters, which have the number of their character, do nothing but write; Shift and its like do nothing by themselves.
    static bool Acts(Key key) => key < Key.LeftControl && (IsControlHeld || (int)key > char.MaxValue || char.IsControl((char)key));

    static bool Take(int finger, Kind kind, Vector2 position)
    {
        if (kind == Kind.Down && Typed != "") return false;    // the press may leave the field that this text belongs in
        var index = touches.FindIndex(t => t.Finger == finger);
        if (kind == Kind.Lost) position = index < 0 ? Pointer : touches[index].Position;
        if (index < 0 && kind == Kind.Down) touches.Add(new Touch(finger, TouchPhase.Began, position, position, default));
        if (index >= 0 && kind != Kind.Down)
        {
            var touch = touches[index];
            touches[index] = touch with
            {
                Phase = kind == Kind.Move ? TouchPhase.Moved : TouchPhase.Ended,
                IsLost = kind == Kind.Lost,
                Position = position,
                Delta = touch.Delta + position - touch.Position,
            };
        }
        isFull = kind != Kind.Move;
        if (finger == 0) Pointer = position;
        return true;
    }
}
