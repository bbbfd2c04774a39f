using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Geometry of convex shapes with round edges: a core of one or more points, counter-clockwise, and a radius about it.
/// One point is a circle, a radius of 0 a polygon.
/// </summary>
static class Convex
{
    /// <summary>The core's point nearest to the given one; the given one itself when that lies within.</summary>
    public static Vector2 Nearest(ReadOnlySpan<Vector2> core, Vector2 point, out float distance)
    {
        var best = core[0];
        var bestSquare = Vector2.DistanceSquared(point, best);
        var isInside = core.Length > 2;
        for (var i = 0; i < core.Length && core.Length > 1; i++)
        {
            var (a, b) = (core[i], core[i + 1 == core.Length ? 0 : i + 1]);
            var side = b - a;
            if (Maths.Cross(side, point - a) < 0) isInside = false;
            var on = a + side * Math.Clamp(Vector2.Dot(point - a, side) / MathF.Max(side.LengthSquared(), 1e-12f), 0, 1);
            var square = Vector2.DistanceSquared(point, on);
            if (square >= bestSquare) continue;
            best = on;
            bestSquare = square;
        }
        distance = isInside ? 0 : MathF.Sqrt(bestSquare);
        return isInside ? point : best;
    }

    /// <summary>
    /// When a travelling point meets the shape, as a share of its way: negative when it is inside already, the more the
    /// longer ago it came in. False when it does not meet the shape on its way.
    /// </summary>
    public static bool Meets(ReadOnlySpan<Vector2> core, float radius, Vector2 start, Vector2 way, out float when, out Vector2 normal)
    {
        if (core.Length == 1) return MeetsCircle(core[0], radius, start, way, out when, out normal);
        when = float.NegativeInfinity;
        normal = default;
        var edge = 0;
        var leaves = float.PositiveInfinity;
        for (var i = 0; i < core.Length; i++)
        {
            var side = core[i + 1 == core.Length ? 0 : i + 1] - core[i];
            var outwards = Vector2.Normalize(new Vector2(side.Y, -side.X));
            var height = Vector2.Dot(start - core[i], outwards) - radius;
            var approach = Vector2.Dot(way, outwards);
            if (approach == 0)
            {
                if (height > 0) return false;
                continue;
            }
            var crosses = -height / approach;
            if (approach > 0) leaves = MathF.Min(leaves, crosses);
            else if (crosses > when) (when, normal, edge) = (crosses, outwards, i);
        }
        if (when > leaves || when > 1 || leaves < 0) return false;
        if (radius == 0 || way == default) return true;
        // The sides were moved outwards with sharp corners; beyond the end of a side the edge is round.
        var next = core[edge + 1 == core.Length ? 0 : edge + 1];
        var along = Vector2.Dot(start + way * when - core[edge], next - core[edge]) / (next - core[edge]).LengthSquared();
        return along is >= 0 and <= 1 || MeetsCircle(along < 0 ? core[edge] : next, radius, start, way, out when, out normal);
    }

    static bool MeetsCircle(Vector2 centre, float radius, Vector2 start, Vector2 way, out float when, out Vector2 normal)
    {
        when = 0;
        normal = default;
        var from = start - centre;
        var a = way.LengthSquared();
        var b = Vector2.Dot(from, way);
        var c = from.LengthSquared() - radius * radius;
        if (a == 0)
        {
            when = float.NegativeInfinity;
            return c <= 0;
        }
        var root = b * b - a * c;
        if (root < 0) return false;
        root = MathF.Sqrt(root);
        when = (-b - root) / a;
        normal = radius > 0 ? (from + way * when) / radius : -way / MathF.Sqrt(a);
        return when <= 1 && -b + root >= 0;
    }

    /// <summary>The Minkowski sum of two cores: it turns the question whether two shapes touch into one about a single point.</summary>
    /// <returns>How many corners were written.</returns>
    public static int Sum(ReadOnlySpan<Vector2> a, ReadOnlySpan<Vector2> b, Span<Vector2> sum)
    {
        int i = Lowest(a), j = Lowest(b), doneA = 0, doneB = 0, count = 0;
        while (doneA < a.Length || doneB < b.Length)
        {
            sum[count++] = a[i] + b[j];
            int nextA = i + 1 == a.Length ? 0 : i + 1, nextB = j + 1 == b.Length ? 0 : j + 1;
            // The sides of both in the order of their directions.
            var turn = Maths.Cross(a[nextA] - a[i], b[nextB] - b[j]);
            var takesA = doneB == b.Length || doneA < a.Length && turn >= 0;
            var takesB = doneA == a.Length || doneB < b.Length && turn <= 0;
            if (takesA) (i, doneA) = (nextA, doneA + 1);
            if (takesB) (j, doneB) = (nextB, doneB + 1);
        }
        return count;
    }

    static int Lowest(ReadOnlySpan<Vector2> core)
    {
        var lowest = 0;
        for (var i = 1; i < core.Length; i++)
            if (core[i].Y < core[lowest].Y || core[i].Y == core[lowest].Y && core[i].X < core[lowest].X) lowest = i;
        return lowest;
    }
}
