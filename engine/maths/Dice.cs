using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// The random numbers of the rules. Looks and sound throw <see cref="Looks"/>, so that one seed gives one battle
/// whether it is drawn or not.
/// </summary>
public static class Dice
{
    static DiceCup rules = new(new Random());

    /// <summary>For particles, effects, sounds: all that must not change who wins.</summary>
    public static DiceCup Looks { get; private set; } = new(new Random());

    public static void Seed(int seed)
    {
        rules = new DiceCup(new Random(seed));
        Looks = new DiceCup(new Random(~seed));
    }

    /// <inheritdoc cref="DiceCup.Value"/>
    public static float Value => rules.Value;

    /// <inheritdoc cref="DiceCup.Range(int, int)"/>
    public static int Range(int min, int max) => rules.Range(min, max);

    /// <inheritdoc cref="DiceCup.Range(float, float)"/>
    public static float Range(float min, float max) => rules.Range(min, max);

    public static Vector2 InsideCircle() => rules.InsideCircle();
    public static Vector3 InsideSphere() => rules.InsideSphere();
}

/// <summary>One sequence of random numbers.</summary>
public sealed class DiceCup(Random random)
{
    /// <summary>From 0 up to, but without, 1.</summary>
    public float Value => random.Next(1 << 24) / (float)(1 << 24);

    /// <summary>From min up to, but without, max; equal bounds give that bound.</summary>
    public int Range(int min, int max) => min == max ? min : min < max ? random.Next(min, max) : random.Next(max, min) + 1;

    /// <summary>From min up to max.</summary>
    public float Range(float min, float max) => min + (max - min) * Value;

    public T OneOf<T>(IReadOnlyList<T> choices) => choices[Range(0, choices.Count)];

    public Vector2 InsideCircle()
    {
        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(Value);
    }

    public Vector3 InsideSphere()
    {
        var z = Range(-1f, 1f);
        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        var flat = MathF.Sqrt(1 - z * z);
        return new Vector3(cos * flat, sin * flat, z) * MathF.Cbrt(Value);
    }
}
