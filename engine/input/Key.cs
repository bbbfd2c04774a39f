namespace Lampwarden.Engine;

/// <summary>The keys that the game knows, by the window system's numbers.</summary>
public enum Key
{
    None = 0, Backspace = 8, Tab = 9, Enter = 13, Escape = 27, Space = 32,
    D0 = 48, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Delete = 127,
    F1 = 0x4000003A, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Insert = 0x40000049, Home, PageUp, End = 0x4000004D, PageDown, Right, Left, Down, Up, KeypadEnter = 0x40000058,
    LeftControl = 0x400000E0, LeftShift, LeftAlt, LeftSuper, RightControl, RightShift, RightAlt, RightSuper,
}
