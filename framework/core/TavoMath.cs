using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Vectors, with angles as in mathematics: 0 degrees is to the right.</summary>
public static class TavoMath
{
    public const float angleDiffThresHold = 0.001f;
    public const float floatDiffThresHold = 0.00001f;

    /// <summary>A point farther away than anything in a scene; it stands for "no place".</summary>
    public static readonly Vector2 faraway2D = new(999999, 999999);

    public static Vector3 Z(Vector3 v, float z) => v with { Z = z };
    public static Vector3 Z(Vector2 v, float z) => new(v, z);
    public static Vector3 Z0(Vector3 v) => v with { Z = 0 };

    public static Vector3 AngleToDir(float angel)
    {
        var (sin, cos) = MathF.SinCos(angel * Maths.ToRadians);
        return new Vector3(cos, sin, 0);
    }

    public static float DirToAngle(Vector3 dir) => MathF.Atan2(dir.Y, dir.X) * Maths.ToDegrees;
}

/// <summary>A point and a direction of length 1.</summary>
public readonly record struct Ray2D(Vector2 Origin, Vector2 Direction);

/// <summary>Lines and circles in the plane.</summary>
public static class TavoMath2D
{
    /// <summary>Whether the line touches the circle, ahead of the point or behind it.</summary>
    public static bool RayIntersectionCircle(Vector2 point, Vector2 dir, Vector2 orign, float radius)
    {
        var cross = Cross(dir, point + dir - orign);
        return cross * cross / dir.LengthSquared() <= radius * radius;
    }

    /// <summary>Where two lines meet.</summary>
    /// <returns>1 when that lies within both segments, -1 when beyond, 0 when they never meet.</returns>
    public static int LineIntersection(Vector2 l1, Vector2 l2, Vector2 m1, Vector2 m2, ref Vector2 intersection)
    {
        intersection = Vector2.Zero;
        var l = l2 - l1;
        var m = m2 - m1;
        if (Math.Abs(l.X) + Math.Abs(l.Y) < TavoMath.floatDiffThresHold || m == Vector2.Zero) return 0;
        var determinant = Cross(l, m);
        if (determinant == 0) return 0;
        intersection = l1 + l * (Cross(m1 - l1, m) / determinant);
        return IsWithin(intersection, l1, l2) && IsWithin(intersection, m1, m2) ? 1 : -1;
    }

    public static float DistancePointToLine(Vector2 l1, Vector2 l2, Vector2 point) => Math.Abs(Cross(l2 - l1, l2 - point)) / Vector2.Distance(l1, l2);
    public static float DistancePointToLine2(Vector2 l1, Vector2 l2, Vector2 point) => DistancePointToLine(l1, l2, point);

    /// <summary>The rays from a point that touch a circle: none from within, one from its edge, else two.</summary>
    public static Ray2D[] TangentLineToCircleThroughPoint(Vector2 p, float radius, Vector2 center)
    {
        var away = p - center;
        var distance = away.Length();
        if (distance < radius) return [];
        if (distance == radius) return [new Ray2D(p, Vector2.Normalize(TavoDir2D.Rotate90(away, 1)))];
        var half = MathF.Asin(radius / distance) * Maths.ToDegrees;
        var towards = -away / distance;
        return [new Ray2D(p, Maths.Rotate(towards, half)), new Ray2D(p, Maths.Rotate(towards, -half))];
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static bool IsWithin(Vector2 point, Vector2 a, Vector2 b)
    {
        var low = Vector2.Min(a, b) - new Vector2(TavoMath.floatDiffThresHold);
        var high = Vector2.Max(a, b) + new Vector2(TavoMath.floatDiffThresHold);
        return point.X >= low.X && point.Y >= low.Y && point.X <= high.X && point.Y <= high.Y;
    }
}
