/*
 * Builds lightning from straight strokes once, then lights any point by its distance to the
 * nearest of them. Row makes the bolts with consecutive seeds; the constructor lays the trunk and
 * then four branches through Strike, which fills the shared stroke list. The function Row returns
 * only reads that list through At. The dice are drawn in a fixed order, so an added or moved draw
 * changes the bolt of a given seed.
 */
using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>A bolt from the lower to the upper end: halved again and again, each half a little to the side, with thin branches.</summary>
sealed class Lightning
{
    readonly List<(Vector2 From, Vector2 To, float Width)> strokes = [];
    readonly Dice dice;
    readonly float width;
    readonly Vector3 color;

    Lightning(float width, float length, Vector3 color, int seed)
    {
        this.width = width;
        this.color = color;
        dice = new Dice(seed);
        var trunk = Strike(new(0, length / 2), new(0, -length / 2), 2.2f, 0.12f);
        for (var i = 0; i < 4; i++)
        {
            // The trunk has 65 points, so a branch starts between about the 13th and the 52nd,
            // away from both ends.
            var from = trunk[(int)(trunk.Count * dice.Next(0.2f, 0.8f))];
            var (sin, cos) = MathF.SinCos(dice.Next(-0.85f, 0.85f));
            var to = from + new Vector2(sin, -cos) * (length * dice.Next(0.10f, 0.2f));
            Strike(from, to with { X = Clamp(to.X, -width * 0.3f, width * 0.3f) }, 1.1f, 0.2f);
        }
    }

    /// <summary>Bolts of other shapes side by side, each for one instant.</summary>
    public static Effect.Glow Row(int count, float width, float length, Vector3 color, int seed)
    {
        var bolts = Enumerable.Range(0, count).Select(i => new Lightning(width, length, color, seed + i)).ToArray();
        return new(width * count, length, (x, y) =>
        {
            // Runs from 0 to count across the picture. With count 4 and width 64, x = -100 gives
            // 0.4375: bolt 0, 4 left of its middle.
            var place = x / width + count / 2f;
            // The clamp catches the right edge, where place equals count.
            var i = Math.Clamp((int)place, 0, count - 1);
            var across = (place - i - 0.5f) * width;
            return (bolts[i].At(across, y) * Smooth(width * 0.5f, width * 0.35f, MathF.Abs(across)), 0);
        });
    }

    /// <summary>
    /// Six halvings turn one stroke into 64. The points go back to the caller so that branches can
    /// start on them.
    /// </summary>
    List<Vector2> Strike(Vector2 from, Vector2 to, float thickness, float swing)
    {
        var points = new List<Vector2> { from, to };
        var side = (to - from).Length() * swing;
        for (var pass = 0; pass < 6; pass++)
        {
            // Backwards, because an insertion shifts the points after it and would upset pairs
            // still to be halved.
            for (var i = points.Count - 2; i >= 0; i--)
            {
                var way = Vector2.Normalize(points[i + 1] - points[i]);
                var middle = (points[i] + points[i + 1]) / 2 + new Vector2(-way.Y, way.X) * (side * dice.Next(-1, 1));
                points.Insert(i + 1, middle with { X = Clamp(middle.X, -width * 0.3f, width * 0.3f) });
            }
            // Strokes halve in length with each pass, so the sideways swing shrinks at nearly the
            // same rate.
            side *= 0.52f;
        }
        for (var i = 0; i + 1 < points.Count; i++) strokes.Add((points[i], points[i + 1], thickness));
        return points;
    }

    Vector3 At(float x, float y)
    {
        var at = new Vector2(x, y);
        var nearest = float.MaxValue;
        var thickness = 1f;
        foreach (var (from, to, wide) in strokes)
        {
            var way = to - from;
            var along = Clamp(Vector2.Dot(at - from, way) / (way.LengthSquared() + 1e-5f));
            // Measured in stroke widths, so a thick stroke wins over a thin one equally far away
            // and glows wider.
            var distance = Vector2.Distance(at, from + way * along) / wide;
            if (distance < nearest) (nearest, thickness) = (distance, wide);
        }
        var light = Vector3.One * (2.6f * MathF.Exp(-4 * nearest * nearest)) +
            color * (1.5f * MathF.Exp(-0.9f * nearest * nearest) + 0.35f * MathF.Exp(-0.75f * nearest));
        // Only the trunk, 2.2 wide, passes 2; branches are dimmed.
        return light * (thickness > 2 ? 1 : 0.7f);
    }
}
