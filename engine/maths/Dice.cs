using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>The engine's random numbers. <see cref="Seed"/> makes them repeatable for a test.</summary>
public static class Dice
{
    static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>From 0 to 1, both included.</summary>
    public static float Value => random.Next(1 << 24 | 1) / (float)(1 << 24);

    /// <summary>From min up to, but without, max; equal bounds give that bound.</summary>
    public static int Range(int min, int max) => min == max ? min : min < max ? random.Next(min, max) : random.Next(max, min) + 1;

    /// <summary>From min to max, both included.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;

    public static Vector2 InsideCircle()
    {
        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(Value);
    }

    public static Vector3 InsideSphere()
    {
        var z = Range(-1f, 1f);
        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        var flat = MathF.Sqrt(1 - z * z);
        return new Vector3(cos * flat, sin * flat, z) * MathF.Cbrt(Value);
    }
}
