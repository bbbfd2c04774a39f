using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// The screen as the game knows it: always 1080 × 2160 units, y up, whatever the window. The picture is scaled to fit,
/// with black beside it.
/// </summary>
public static class Screen
{
    public const float Width = 1080, Height = 2160;
    public static readonly Area Area = new(0, 0, Width, Height);
    public static Vector2 Center => Area.Center;

    /// <summary>How many pixels of the window one unit has: glyphs are drawn at this size.</summary>
    public static float PixelsPerUnit { get; internal set; } = 1;

    /// <summary>From screen units to the picture.</summary>
    public static readonly Matrix4x4 View = Matrix4x4.CreateOrthographicOffCenter(0, Width, 0, Height, -1, 1);
}
