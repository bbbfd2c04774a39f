using System.Numerics;

namespace Lampwarden.Tools;

/// <summary>The few shapes of change that all pictures are made with.</summary>
static class Curves
{
    public static float Clamp(float value) => value < 0 ? 0 : value > 1 ? 1 : value;
    public static float Clamp(float value, float low, float high) => value < low ? low : value > high ? high : value;

    /// <summary>Not held to the ends: a share below 0 or above 1 runs on.</summary>
    public static float Mix(float from, float to, float share) => from + (to - from) * share;
    public static Vector3 Mix(Vector3 from, Vector3 to, float share) => from + (to - from) * share;

    /// <summary>0 up to the first edge, 1 from the second, soft between; the edges may come in either order.</summary>
    public static float Smooth(float from, float to, float value)
    {
        var t = Clamp((value - from) / (to - from));
        return t * t * (3 - 2 * t);
    }

    /// <summary>The bell curve: 1 at 0, a third at 1, nothing from 3 on.</summary>
    public static float Bell(float value) => MathF.Exp(-value * value);

    /// <summary>How far a value lies above the whole number below it.</summary>
    public static float Fraction(float value) => value - MathF.Floor(value);

    public static float Length(float x, float y) => MathF.Sqrt(x * x + y * y);
}
