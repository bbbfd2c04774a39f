using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>
/// A closed outline and the exact distance to it, which gives clean, mitred bevels. One that begins and ends on the
/// middle line is the right half of a piece that lies across it; the closing stretch there is no edge.
/// </summary>
sealed class Outline
{
    readonly (float X, float Y, float Dx, float Dy, float PerLength)[] sides;

    public Outline(Knot[] knots)
    {
        IsAcross = knots.Length > 2 && MathF.Abs(knots[0].X) < 0.01f && MathF.Abs(knots[^1].X) < 0.01f;
        var points = Rounded(knots);
        sides = new (float, float, float, float, float)[points.Count];
        for (var i = 0; i < points.Count; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Count]);
            float dx = to.X - from.X, dy = to.Y - from.Y;
            sides[i] = (from.X, from.Y, dx, dy, 1 / MathF.Max(1e-9f, dx * dx + dy * dy));
        }
        Left = points.Min(p => p.X);
        Top = points.Min(p => p.Y);
        Right = points.Max(p => p.X);
        Bottom = points.Max(p => p.Y);
    }

    public bool IsAcross { get; }
    public float Left { get; }
    public float Top { get; }
    public float Right { get; }
    public float Bottom { get; }
    public float Width => Right - Left;
    public float Height => Bottom - Top;

    /// <summary>Soft knots are the middles of curves, each from half way to its neighbours.</summary>
    List<(float X, float Y)> Rounded(Knot[] knots)
    {
        var points = new List<(float X, float Y)>();
        void Add(float x, float y)
        {
            if (points.Count == 0 || MathF.Abs(points[^1].X - x) + MathF.Abs(points[^1].Y - y) > 0.02f) points.Add((x, y));
        }

        for (var i = 0; i < knots.Length; i++)
        {
            var knot = knots[i];
            if (!knot.IsSoft || (IsAcross && (i == 0 || i == knots.Length - 1)))
            {
                Add(knot.X, knot.Y);
                continue;
            }
            var (from, to) = (HalfWay(knots[(i + knots.Length - 1) % knots.Length], knot), HalfWay(knots[(i + 1) % knots.Length], knot));
            for (var step = 0; step <= 8; step++)
            {
                float t = step / 8f, u = 1 - t;
                Add(u * u * from.X + 2 * u * t * knot.X + t * t * to.X, u * u * from.Y + 2 * u * t * knot.Y + t * t * to.Y);
            }
        }
        return points;
    }

    static (float X, float Y) HalfWay(Knot neighbour, Knot knot) =>
        neighbour.IsSoft ? ((neighbour.X + knot.X) / 2, (neighbour.Y + knot.Y) / 2) : (neighbour.X, neighbour.Y);

    /// <summary>How far inside a point lies; negative outside.</summary>
    public float Depth(float x, float y)
    {
        var nearest = float.MaxValue;
        var isInside = false;
        for (var i = 0; i < sides.Length; i++)
        {
            ref var side = ref sides[i];
            float px = x - side.X, py = y - side.Y;
            if (!IsAcross || i < sides.Length - 1)
            {
                var along = Clamp((px * side.Dx + py * side.Dy) * side.PerLength);
                float ex = px - side.Dx * along, ey = py - side.Dy * along;
                nearest = MathF.Min(nearest, ex * ex + ey * ey);
            }
            if (side.Y > y != side.Y + side.Dy > y && x < side.Dx * py / side.Dy + side.X) isInside = !isInside;
        }
        return isInside ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }

    /// <summary>Points along the edge, each with the stretch that it stands for, on both sides of the middle line.</summary>
    public List<(float X, float Y, float Share)> Walk(float step)
    {
        var points = new List<(float, float, float)>();
        for (var i = 0; i < sides.Length - (IsAcross ? 1 : 0); i++)
        {
            var side = sides[i];
            var length = Length(side.Dx, side.Dy);
            var count = Math.Max(1, (int)(length / step));
            for (var j = 0; j < count; j++)
            {
                var t = (j + 0.5f) / count;
                float x = side.X + side.Dx * t, y = side.Y + side.Dy * t;
                points.Add((x, y, length / count));
                if (IsAcross) points.Add((-x, y, length / count));
            }
        }
        return points;
    }
}
