using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>A line through points, as thick at each as it says there.</summary>
sealed class Strand
{
    readonly Knot[] knots;

    /// <param name="radius">For points that give none.</param>
    /// <param name="isCurved">Runs smoothly through the points instead of straight from one to the next.</param>
    public Strand(Knot[] knots, float radius, bool isCurved = false)
    {
        knots = [.. knots.Select(knot => knot.R > 0 ? knot : knot with { R = radius })];
        this.knots = isCurved && knots.Length > 2 ? Curved(knots) : knots;
        for (var i = 1; i < this.knots.Length; i++) Span += Length(this.knots[i].X - this.knots[i - 1].X, this.knots[i].Y - this.knots[i - 1].Y);
    }

    /// <summary>From end to end.</summary>
    public float Span { get; }
    public Knot Tip => knots[^1];
    public float Left => knots.Min(knot => knot.X - knot.R);
    public float Top => knots.Min(knot => knot.Y - knot.R);
    public float Right => knots.Max(knot => knot.X + knot.R);
    public float Bottom => knots.Max(knot => knot.Y + knot.R);

    /// <summary>Distance from the middle, thickness there, side (−1 to 1 across it) and the way along it.</summary>
    public (float Distance, float Radius, float Side, float Along) At(float x, float y)
    {
        (float Distance, float Radius, float Side, float Along) best = (float.MaxValue, 1, 0, 0);
        var closest = float.MaxValue;
        var walked = 0f;
        for (var i = 0; i + 1 < knots.Length; i++)
        {
            Knot from = knots[i], to = knots[i + 1];
            float dx = to.X - from.X, dy = to.Y - from.Y, length = Length(dx, dy) + 1e-6f;
            var along = Clamp(((x - from.X) * dx + (y - from.Y) * dy) / (length * length));
            float ex = x - from.X - dx * along, ey = y - from.Y - dy * along;
            float radius = Mix(from.R, to.R, along), distance = Length(ex, ey);
            if (distance - radius < closest)
            {
                closest = distance - radius;
                best = (distance, radius, (dx * ey - dy * ex) / length / radius, walked + along * length);
            }
            walked += length;
        }
        return best;
    }

    static Knot[] Curved(Knot[] knots)
    {
        const int Steps = 5;
        var fine = new List<Knot>();
        for (var i = 0; i + 1 < knots.Length; i++)
        {
            Knot before = knots[Math.Max(0, i - 1)], from = knots[i], to = knots[i + 1], after = knots[Math.Min(knots.Length - 1, i + 2)];
            for (var step = 0; step < Steps; step++)
            {
                var t = step / (float)Steps;
                float Through(float a, float b, float c, float d) =>
                    0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
                fine.Add(new(Through(before.X, from.X, to.X, after.X), Through(before.Y, from.Y, to.Y, after.Y),
                    MathF.Max(0.15f, Through(before.R, from.R, to.R, after.R)), false));
            }
        }
        return [.. fine, knots[^1]];
    }
}
