using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>
/// "sky NAME width height": drifting gas of two colours (a, b) with bright threads (c) and dark dust, then stars. "fill"
/// spreads the gas, "grain" makes its shapes larger, "bright" and "stars" weigh the two against each other, "light" leaves
/// out all cover.
/// </summary>
static class Sky
{
    static readonly Vector3 space = Tone.Light("05070F"), floor = Tone.Light("03040A");
    static readonly Vector3[] starlight = [.. new[] { "BCD4FF", "FFFFFF", "FFF0D8", "FFD2A8", "A8C4FF" }.Select(Tone.Light)];

    public static Picture Paint(Order order, RecipeBook book, float density)
    {
        var heading = order.Recipe.Heading;
        density *= heading.Number("scale", 1);
        int width = (int)(heading.Number(1) * density), height = (int)(heading.Number(2) * density);
        var seed = (int)heading.Number("seed", Dice.Seed(order.Recipe.Name));
        var sky = new Vector3[width * height];
        Gas(sky, width, height, heading, density, seed);
        Stars(sky, width, height, density, heading.Number("stars", 1), seed);

        var cover = heading.Has("light") ? 0 : 1;
        var picture = new Picture(width, height) { PixelsPerUnit = density * heading.Number("ppu", 1) };
        for (var i = 0; i < sky.Length; i++) picture.Set(i % width, i / width, sky[i], cover);
        heading.ExpectAllRead();
        return picture;
    }

    static void Gas(Vector3[] sky, int width, int height, Step heading, float density, int seed)
    {
        Vector3 a = Tone.Light(heading.Text("a", "2A58C8")), b = Tone.Light(heading.Text("b", "B03890")), c = Tone.Light(heading.Text("c", "58D0E0"));
        float bright = heading.Number("bright", 1), fill = heading.Number("fill", 0), scale = 2.2f / (900 * heading.Number("grain", 1) * density);
        if (bright == 0) return;
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++)
            {
                float u = x * scale + seed % 97 * 3.7f, v = y * scale;
                // Noise displaced by noise: this is what makes it drift.
                var p = u + 2.2f * (Noise.Cloud(u, v, 5, seed) - 0.5f);
                var q = v + 2.2f * (Noise.Cloud(u + 5.2f, v + 1.3f, 5, seed + 1) - 0.5f);
                var body = Noise.Cloud(p * 1.1f, q * 1.1f, 6, seed + 2);
                var spread = Smooth(0.36f - fill, 0.74f - fill, Noise.Cloud(u * 0.55f + 7, v * 0.55f, 3, seed + 5));
                var first = Smooth(0.40f, 0.82f, body) * spread;
                var second = Smooth(0.46f, 0.80f, Noise.Cloud(p * 1.6f + 9, q * 1.6f + 4, 6, seed + 3)) * spread;
                var thread = Noise.Thread(Noise.Cloud(p * 2.6f + 3, q * 2.6f + 8, 6, seed + 4), 5) * Smooth(0.3f, 0.7f, body) * spread;
                var dust = Smooth(0.50f, 0.72f, Noise.Cloud(p * 1.9f + 20, q * 1.9f + 11, 6, seed + 6)) * 0.85f;
                var light = space + a * (first * 0.34f) + b * (second * second * 0.42f) + c * (thread * 0.11f + first * second * 0.26f);
                sky[y * width + x] = Tone.ToScreen(Tone.Film(light * (1 - dust * (0.35f + 0.5f * spread)) * bright + floor));
            }
        });
    }

    /// <summary>Dust of faint stars in streams, and few bright ones; only the brightest have rays.</summary>
    static void Stars(Vector3[] sky, int width, int height, float density, float crowd, int seed)
    {
        var dice = new Dice(seed + 1);
        var area = width * height / (density * density);
        for (var i = 0; i < area / 260 * crowd; i++)
        {
            int x = dice.Next(width), y = dice.Next(height);
            var stream = Noise.Cloud(x / density * 0.005f + 3, y / density * 0.005f, 4, seed + 9);
            float chance = dice.Next(), glow = 0.05f + 0.22f * MathF.Pow(dice.Next(), 3), warmth = dice.Next();
            if (chance > stream * stream * 2.2f) continue;
            sky[y * width + x] += new Vector3(0.75f + 0.25f * warmth, 0.88f, 1.05f - 0.25f * warmth) * glow;
        }
        for (var i = 0; i < area / 900 * crowd; i++)
        {
            float x = dice.Next(0, width), y = dice.Next(0, height), chance = dice.Next(), size = MathF.Pow(dice.Next(), 7);
            var color = starlight[dice.Next(starlight.Length)];
            if (chance < Noise.Cloud(x / density * 0.006f, y / density * 0.006f, 3, seed + 8) * 1.5f)
                Star(sky, width, height, x, y, size, density, color);
        }
    }

    static void Star(Vector3[] sky, int width, int height, float x, float y, float size, float density, Vector3 color)
    {
        float strength = 0.10f + 0.75f * size, radius = (0.5f + 1.3f * size) * MathF.Max(1, density);
        var reach = (int)(radius * 5) + 1;
        // What hangs over an edge comes in at the other, so that a field of stars can be repeated.
        for (var row = (int)y - reach; row <= (int)y + reach; row++)
            for (var column = (int)x - reach; column <= (int)x + reach; column++)
            {
                float dx = MathF.Abs(column + 0.5f - x) / radius, dy = MathF.Abs(row + 0.5f - y) / radius, d = Length(dx, dy);
                var light = MathF.Exp(-d * d / 0.7f) + 0.10f * size * MathF.Exp(-d / 1.1f);
                if (size > 0.55f) light += 0.22f * (MathF.Exp(-dx * 2.6f - dy * 0.5f) + MathF.Exp(-dy * 2.6f - dx * 0.5f)) * Smooth(5, 2, d);
                sky[(row + height) % height * width + (column + width) % width] += color * (light * strength);
            }
    }
}
