using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>The few functions that the library lacks, with exact edges. All in single precision.</summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    public static float Clamp01(float value) => value < 0 ? 0 : value > 1 ? 1 : value;

    /// <summary>The share is held between 0 and 1.</summary>
    public static float Lerp(float from, float to, float share) => from + (to - from) * Clamp01(share);
    public static Vector2 Lerp(Vector2 from, Vector2 to, float share) => from + (to - from) * Clamp01(share);
    public static Vector3 Lerp(Vector3 from, Vector3 to, float share) => from + (to - from) * Clamp01(share);

    /// <summary>The value wrapped into [0, length).</summary>
    public static float Repeat(float value, float length)
    {
        var wrapped = value - MathF.Floor(value / length) * length;
        return wrapped < 0 ? 0 : wrapped >= length ? 0 : wrapped;
    }

    /// <summary>Runs from 0 to length and back.</summary>
    public static float PingPong(float value, float length) => length - MathF.Abs(Repeat(value, length * 2) - length);

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.Sign(to - from) * step;

    public static Vector2 MoveTowards(Vector2 from, Vector2 to, float step)
    {
        var way = to - from;
        var length = way.Length();
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    /// <summary>The shorter way from one angle to another, in (-180, 180].</summary>
    public static float AngleBetween(float from, float to)
    {
        var difference = Repeat(to - from, 360);
        return difference > 180 ? difference - 360 : difference;
    }

    /// <summary>Turns towards an angle by at most a step, the shorter way round, never past it.</summary>
    public static float TurnTowards(float from, float to, float step)
    {
        var difference = AngleBetween(from, to);
        return MathF.Abs(difference) <= step ? to : from + MathF.Sign(difference) * step;
    }

    /// <summary>The unsigned angle between two vectors, 0 when one of them is zero.</summary>
    public static float AngleBetween(Vector2 a, Vector2 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector2.Dot(a, b) / lengths, -1, 1)) * ToDegrees;
    }

    /// <summary>The unit vector of an angle: 0 is up, counter-clockwise positive.</summary>
    public static Vector2 Direction(float angle)
    {
        if (angle == 0) return Vector2.UnitY;
        var (sin, cos) = MathF.SinCos(angle * ToRadians);
        return new Vector2(-sin, cos);
    }

    /// <summary>The angle of a direction, in [0, 360); 0 for a zero vector.</summary>
    public static float AngleOf(Vector2 direction) => direction == Vector2.Zero ? 0 : Repeat(MathF.Atan2(-direction.X, direction.Y) * ToDegrees, 360);

    /// <summary>Positive when b points to the left of a.</summary>
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    public static Vector2 Rotate(Vector2 vector, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * ToRadians);
        return new Vector2(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>Half to even.</summary>
    public static int Round(float value) => ToInt(MathF.Round(value, MidpointRounding.ToEven));

    /// <summary>Truncates; NaN gives 0, what is too large the nearest integer.</summary>
    public static int ToInt(float value) =>
        float.IsNaN(value) ? 0 : value >= int.MaxValue ? int.MaxValue : value <= int.MinValue ? int.MinValue : (int)value;
}
