using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>
/// A shield: clear in the middle, bright at the rim where the light falls, hexagons barely there. A hit lights the cells
/// around it (the picture's middle) and sends a ring across; a break takes cells away at random.
/// </summary>
static class Bubble
{
    public static Effect.Glow Make(float radius, Vector3 color, string state, float time)
    {
        var cell = Clamp(radius * 0.16f, 5, 11);
        return new(radius * 2.3f + 8, radius * 2.3f + 8, (x, y) =>
        {
            var reach = Length(x, y) / radius;
            var depth = (1 - reach) * radius;
            if (reach > 1.14f) return default;
            var (line, value) = Hexagon(x, y, reach, cell);
            if (state == "hit") return (Hit(color, reach, line, value, time), 0);
            if (state == "struck") return (Struck(color, new Vector2(x, y) / radius, line, value, time), 0);

            var height = MathF.Sqrt(MathF.Max(0, 1 - reach * reach));
            var slant = reach < 1 ? MathF.Pow(1 - height, 3.4f) : 0;
            var rim = 0.9f * Bell(depth / 1.5f) + (reach >= 1 ? 0.35f * MathF.Exp(depth / (radius * 0.045f)) : 0);
            var lit = 0.55f + 0.6f * Clamp(-(x * 0.5f + y * 0.75f) / radius);
            var inside = reach < 1 ? 1 : 0;
            var strength = slant * 0.38f * lit + rim * lit * 0.9f + inside * (0.004f + line * (0.012f + 0.16f * slant) + 0.03f * value * slant);
            if (state == "idle") return (color * strength + Vector3.One * (rim * 0.16f * lit), 0);

            var left = Smooth(time - 0.12f, time + 0.02f, value);
            var torn = Bell((value - time - 0.08f) / 0.10f);
            strength = left * (strength * 0.8f + (0.05f + 0.35f * line + 0.8f * torn) * (0.25f + 0.3f * height + slant));
            return (color * (strength * 1.6f * Smooth(1, 0.8f, time) * Clamp(depth)), 0);
        });
    }

    static Vector3 Hit(Vector3 color, float reach, float line, float value, float time)
    {
        var wave = Bell((reach - time * 1.1f) / 0.10f) * (1 - time);
        var spot = MathF.Exp(-reach * reach * 9) * (1 - time);
        return (color * (1.5f * (wave + spot * 1.3f) * (0.35f + 1.3f * line + 0.5f * value)) + Vector3.One * (1.3f * spot * spot)) *
            Smooth(1, 0.8f, reach);
    }

    /// <summary>A hit on the upper rim: the cells there light up, and the rim itself flares.</summary>
    static Vector3 Struck(Vector3 color, Vector2 place, float line, float value, float time)
    {
        var fromHit = Vector2.Distance(place, new Vector2(0, -0.92f));
        var flare = Bell((1 - place.Length()) / 0.045f) * MathF.Exp(-fromHit * fromHit * 2.5f) * (1 - time);
        return Hit(color, fromHit / 1.15f, line, value, time) * (0.6f * Smooth(1.02f, 0.97f, place.Length())) + color * (2 * flare);
    }

    /// <summary>Hexagons pressed onto the ball: how near a seam, and the value of the cell.</summary>
    static (float Line, float Value) Hexagon(float x, float y, float reach, float cell)
    {
        var bend = reach < 0.999f ? MathF.Asin(reach) / MathF.Max(reach, 1e-3f) : 1.57f;
        (x, y) = (x * bend, y * bend);
        const float Sqrt3 = 1.7320508f;
        float r = y / (cell * 1.5f), q = x / (cell * Sqrt3) - r / 2, s = -q - r;
        float column = MathF.Round(q), row = MathF.Round(r), third = MathF.Round(s);
        float offColumn = MathF.Abs(column - q), offRow = MathF.Abs(row - r), offThird = MathF.Abs(third - s);
        if (offColumn > offRow && offColumn > offThird) column = -row - third;
        else if (offRow > offThird) row = -column - third;
        float dx = x - cell * Sqrt3 * (column + row / 2), dy = y - cell * 1.5f * row;
        var edge = MathF.Max(MathF.Abs(dx), MathF.Max(MathF.Abs(dx * 0.5f + dy * 0.866f), MathF.Abs(dy * 0.866f - dx * 0.5f)));
        return (Smooth(cell * 0.866f - 1.3f, cell * 0.866f - 0.2f, edge), Noise.Grain((int)column, (int)row, 7));
    }
}
