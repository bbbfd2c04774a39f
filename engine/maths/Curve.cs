using System.Globalization;

namespace Lampwarden.Engine;

/// <summary>
/// A smooth curve through keys, flat outside them. Written as "0:0 0.5:1 1:0": time and value, and, where the
/// natural slope does not serve, a slope as a third number.
/// </summary>
public sealed class Curve
{
    readonly (float Time, float Value, float Slope)[] keys;

    public Curve(params (float Time, float Value, float Slope)[] keys) => this.keys = keys;

    /// <summary>Goes through the points without swinging past them.</summary>
    public Curve(params (float Time, float Value)[] points)
    {
        keys = new (float, float, float)[points.Length];
        for (var i = 0; i < points.Length; i++) keys[i] = (points[i].Time, points[i].Value, NaturalSlope(points, i));
    }

    public static Curve Linear(float startTime, float startValue, float endTime, float endValue) => new((startTime, startValue), (endTime, endValue));

    public float EndTime => keys.Length == 0 ? 0 : keys[^1].Time;

    public float At(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        var i = 1;
        while (keys[i].Time <= time) i++;
        var (from, to) = (keys[i - 1], keys[i]);
        var length = to.Time - from.Time;
        var t = (time - from.Time) / length;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.Slope
            + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * length * to.Slope;
    }

    public static bool TryParse(string text, out Curve curve)
    {
        curve = null!;
        var words = TextValue.Words(text);
        var points = new (float, float)[words.Length];
        var slopes = new float?[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            if (TextValue.Numbers(words[i].Replace(':', ' ')) is not { Length: 2 or 3 } numbers) return false;
            points[i] = (numbers[0], numbers[1]);
            if (numbers.Length == 3) slopes[i] = numbers[2];
        }
        curve = new Curve(points);
        for (var i = 0; i < slopes.Length; i++)
            if (slopes[i] is { } slope) curve.keys[i].Slope = slope;
        return true;
    }

    public override string ToString() =>
        string.Join(' ', keys.Select(k => string.Create(CultureInfo.InvariantCulture, $"{k.Time}:{k.Value}:{k.Slope}")));

    // The harmonic mean of the slopes on both sides; level at a summit.
    static float NaturalSlope((float Time, float Value)[] points, int i)
    {
        var before = i > 0 ? Slope(points[i - 1], points[i]) : (float?)null;
        var after = i < points.Length - 1 ? Slope(points[i], points[i + 1]) : (float?)null;
        if (before is not { } a || after is not { } b) return before ?? after ?? 0;
        return a * b <= 0 ? 0 : 2 * a * b / (a + b);
    }

    static float Slope((float Time, float Value) from, (float Time, float Value) to) =>
        to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0;
}
