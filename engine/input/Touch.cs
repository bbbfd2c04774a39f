using System.Numerics;

namespace Lampwarden.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended }

/// <summary>A finger on the screen, or the left mouse button, which is finger 0. Each phase lasts one frame.</summary>
/// <param name="Position">In screen units, y up; beside the picture it lies outside of the screen.</param>
/// <param name="Press">Where it came down.</param>
/// <param name="Delta">How far it has moved since the last frame.</param>
/// <param name="IsLost">It has ended because the player has turned to another window, and not because they let go.</param>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Press, Vector2 Delta, bool IsLost = false);
