using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

public enum RandomFunction { EngineRandom, SystemRandom, MersenneTwister }

/// <summary>
/// Every random number of the game's rules: ranges, bell curves, shuffles and weighted picks. Looks and sounds use
/// <see cref="Dice.Looks"/>.
/// </summary>
public static class TavoRandom
{
    /// <summary>Which generator draws whole numbers and <see cref="Value"/>.</summary>
    public static RandomFunction randomFunction;

    /// <summary>Which generator draws decimal ranges.</summary>
    public static RandomFunction randomFunctionForFloat;

    static readonly Random system = new();
    static MersenneTwister twister;
    static float z0, z1, zp0, zp1;
    static bool generate, generate_p;

    static TavoRandom()
    {
        Rewind();
        GameLoop.Rewound += Rewind;
    }

    /// <summary>Winds the Mersenne Twister and the pairs of the bell curves back to the start of the run, so that tests repeat.</summary>
    public static void Rewind()
    {
        twister = new MersenneTwister(0x123, 0x234, 0x345, 0x456);
        generate = generate_p = false;
    }

    /// <summary>From min up to, but without, max.</summary>
    public static int Range(int min, int max)
    {
        if (min == max) return min;
        return randomFunction switch
        {
            RandomFunction.SystemRandom => system.Next(min, max),
            RandomFunction.MersenneTwister => min + twister.Next31Bits() % (max - min),
            _ => Dice.Range(min, max),
        };
    }

    public static int RangeInt(int min, int max) => Range(min, max);

    /// <summary>From min up to max; only the Mersenne Twister may draw max itself.</summary>
    public static float Range(float min, float max) => randomFunctionForFloat switch
    {
        RandomFunction.SystemRandom => min + (max - min) * SystemValue(),
        RandomFunction.MersenneTwister => min + (max - min) * (float)twister.NextClosed(),
        _ => Dice.Range(min, max),
    };

    public static float Value() => randomFunction switch
    {
        RandomFunction.SystemRandom => SystemValue(),
        RandomFunction.MersenneTwister => (float)twister.NextClosed(),
        _ => Dice.Value,
    };

    /// <summary>A point anywhere within a circle, or a sphere, of radius 1.</summary>
    public static Vector2 InsideCircle() => Dice.InsideCircle();
    public static Vector3 InsideSphere() => Dice.InsideSphere();

    // A value from 0 to 1 out of 24 bits; more bits would be rounded up to 1 too often.
    static float SystemValue() => (system.Next() >> 7) / (float)(1 << 24);

    /// <summary>A normally distributed value. Every second call gives the other half of the pair that the first one drew.</summary>
    public static float _GaussianNoise(float mu, float sigma)
    {
        generate = !generate;
        if (!generate) return z1 * sigma + mu;

        float u1, u2;
        do
        {
            u1 = Value();
            u2 = Value();
        }
        while (u1 <= 0.0001f);
        var r = MathF.Sqrt(-2 * MathF.Log(u1));
        var (sin, cos) = MathF.SinCos(MathF.Tau * u2);
        z0 = r * cos;
        z1 = r * sin;
        return z0 * sigma + mu;
    }

    public static float GaussianDistribution(float mu, float sigma) => PolarPair().First * sigma + mu;

    /// <summary>As <see cref="GaussianDistribution"/>, using both values of each pair.</summary>
    public static float GaussianDistributionFast(float mu, float sigma)
    {
        generate_p = !generate_p;
        if (!generate_p) return zp1 * sigma + mu;
        (zp0, zp1) = PolarPair();
        return zp0 * sigma + mu;
    }

    static (float First, float Second) PolarPair()
    {
        float x, y, s;
        do
        {
            x = 2 * Dice.Value - 1;
            y = 2 * Dice.Value - 1;
            s = x * x + y * y;
        }
        while (s is < 0.0001f or > 0.9999f);
        var factor = MathF.Sqrt(-2 * MathF.Log(s) / s);
        return (x * factor, y * factor);
    }

    /// <summary>The numbers from 0 to count - 1 in random order.</summary>
    public static int[] CreateDisorderNumberArray(int count)
    {
        var order = new int[count];
        var used = new bool[count];
        for (var i = 0; i < count; i++) order[i] = LoopPick(used);
        return order;
    }

    public static T[] ArrayDisorder<T>(T[] array) => Array.ConvertAll(CreateDisorderNumberArray(array.Length), i => array[i]);

    /// <summary>Picks an index that is not marked yet and marks it; -1 when none is left.</summary>
    public static int LoopPick(bool[] seleted) => LoopPick(seleted, 0, seleted.Length - 1);

    /// <summary>The same among min to max, both included.</summary>
    public static int LoopPick(bool[] seleted, int min, int max)
    {
        var r = Range(min, max + 1);
        if (seleted[r]) r = Range(min, max + 1);
        for (var steps = min; seleted[r]; steps++)
        {
            if (steps > max) return -1;
            r = r == max ? min : r + 1;
        }
        seleted[r] = true;
        return r;
    }

    /// <summary>True is the first of two outcomes, here and below.</summary>
    public static bool ChooseInTwo() => Range(0f, 1f) < 0.5f;
    public static bool ChooseInTwo(float probOnFirst) => Range(0f, 1f) < probOnFirst;
    public static bool ChooseInTwo(float probOnFirst, float probOnSecond) => Range(0f, probOnFirst + probOnSecond) < probOnFirst;
    public static bool ChooseInTwo(int probOnFirst, int probOnSecond) => Range(0, probOnFirst + probOnSecond) < probOnFirst;
    public static bool ChooseInTwoWithPercent(int probOnFirstAsPercent) => Range(0, 100) < probOnFirstAsPercent;
    public static bool ChooseInTwoWithPercent(float probOnFirstAsPercent) => Range(0f, 100f) < probOnFirstAsPercent;

    /// <summary>An index, each as likely as its weight says.</summary>
    public static int Choose(int[] prob)
    {
        var sum = 0;
        foreach (var weight in prob) sum += weight;
        var r = Range(0, sum);
        for (var i = 0; i < prob.Length; i++)
        {
            if (r < prob[i]) return i;
            r -= prob[i];
        }
        return prob.Length - 1;
    }

    public static int Choose(float[] prob)
    {
        var sum = 0f;
        foreach (var weight in prob) sum += weight;
        return Math.Min(Walk(prob, Range(0f, sum)), prob.Length - 1);
    }

    /// <summary>Picks by percentages. When they leave room and the draw falls there, the answer is the length of the list.</summary>
    public static int ChooseWithPercent(float[] prob) => Walk(prob, Range(0, 100));

    static int Walk(float[] prob, float r)
    {
        for (var i = 0; i < prob.Length; i++)
        {
            if (r < prob[i]) return i;
            r -= prob[i];
        }
        return prob.Length;
    }

    public static T OneInArray<T>(T[] a) => a[Range(0, a.Length)];
    public static T OneInArray<T>(List<T> a) => a[Range(0, a.Count)];

    public static T ChooseFunc<T>(int choose, params Func<T>[] args) => args[choose]();
    public static void ChooseAction(int choose, params Action[] args) => args[choose]();
}
