using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

// Light on the finished height field, and what makes a picture of it.
sealed partial class Ship
{
    static readonly Vector3 bare = new(0.45f, 0.46f, 0.5f), haze = new(0.5f, 0.55f, 0.62f), violet = Tone.Light("B04CFF"),
        teal = Tone.Light("20D0C0");

    readonly (float Sin, float Cos) heel;
    readonly Vector3 sun;

    Picture Finish()
    {
        Illuminate();
        var (body, cover, glow) = Reduce();
        Sharpen(body, cover);
        return Compose(body, cover, glow);
    }

    void Illuminate()
    {
        var perUnit = density * fine;
        var heights = new float[samples.Length];
        for (var i = 0; i < heights.Length; i++) heights[i] = samples[i].Height;
        heights = Blur.Soften(heights, columns, rows, 0.16f * fine * MathF.Min(1.6f, density));
        var near = Blur.Soften(heights, columns, rows, 0.9f * perUnit);
        var around = Blur.Soften(heights, columns, rows, 2.6f * perUnit);
        var broad = Blur.Soften(heights, columns, rows, 7 * perUnit);
        var highest = heights.Max();
        var flat = Length(sun.X, sun.Y);
        var towards = new Vector2(sun.X, sun.Y) / flat;
        var climb = sun.Z / flat * 0.95f;
        var half = Vector3.Normalize(sun + Vector3.UnitZ);

        Vector2 Slope(float[] field, int column, int row)
        {
            int left = Math.Max(0, column - 1), right = Math.Min(columns - 1, column + 1);
            int up = Math.Max(0, row - 1), down = Math.Min(rows - 1, row + 1);
            return new Vector2((field[row * columns + right] - field[row * columns + left]) / (right - left),
                (field[down * columns + column] - field[up * columns + column]) / (down - up)) * perUnit;
        }

        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var i = row * columns + column;
                ref var at = ref samples[i];
                if (at.Cover <= 0) continue;
                var height = heights[i];
                var slope = Slope(heights, column, row) * -0.95f;
                var normal = Vector3.Normalize(new(slope, 1));
                var shadow = Shadow(heights, column, row, towards * perUnit, climb, highest);
                var open = Clamp(1 - 0.45f * Clamp((near[i] - height) * 0.42f) - 0.45f * Clamp((around[i] - height) * 0.2f) -
                    0.35f * Clamp((broad[i] - height) * 0.085f), 0.12f, 1);

                // The broad slope gives the whole ship a light and a dark side.
                var side = Clamp(-Vector2.Dot(Slope(broad, column, row), towards) * 1.1f, -0.3f, 0.3f);
                var key = MathF.Pow(Clamp((Vector3.Dot(normal, sun) + 0.12f) / 1.12f), 1.35f) * (0.14f + 0.86f * shadow) * (1 + side * 1.5f);

                // Sky and bounce stay where they are when the ship is painted for another heading.
                float eastward = normal.X * heel.Cos - normal.Y * heel.Sin, downward = normal.X * heel.Sin + normal.Y * heel.Cos;
                var ambient = Mix(livery.Bounce, livery.Sky, 0.5f - 0.5f * downward) * (open * 0.9f);

                var wear = Smooth(0.10f, 0.55f, height - near[i]) * at.Wear;
                wear *= 0.25f + 0.75f * Smooth(0.28f, 0.62f, Noise.Cloud(column / perUnit * 0.55f, row / perUnit * 0.55f, 3, seed + 5));
                var scuffed = Mix(at.Paint * 1.75f + new Vector3(0.03f, 0.03f, 0.035f), bare, 0.18f);
                var paint = Mix(at.Paint, scuffed, wear * 0.75f) * (1 - at.Groove * 0.72f);

                var highlight = MathF.Pow(Clamp(Vector3.Dot(normal, half)), Mix(8, 70, at.Gloss)) * at.Gloss *
                    (0.25f + 0.75f * at.Metal) * shadow * 0.9f;
                // Metal mirrors a bright band above it.
                var band = Smooth(0.15f, 0.75f, -(1.6f * downward + eastward) * normal.Z) * 0.8f +
                    0.25f * Smooth(0.6f, 1, 2 * normal.Z * normal.Z - 1);
                var rim = Smooth(0.05f, 0.5f, Clamp(-(normal.X * towards.X + normal.Y * towards.Y)) * (1 - normal.Z));

                var color = paint * (livery.Key * (key * 1.12f * (0.5f + 0.5f * open)) + ambient) * (1 - 0.45f * at.Metal)
                    + Mix(paint, haze, 0.25f) * livery.Sky * (1.6f * band * at.Metal * open)
                    + livery.Key * (highlight * (livery.IsAlive ? 1.15f : 0.5f))
                    + livery.Rim * (rim * (0.35f + 0.4f * open) * (0.25f + Vector3.Dot(paint, new(0.3f, 0.5f, 0.2f))));
                if (livery.IsAlive)
                {
                    var outward = normal.X * MathF.Sign(column - columns / 2);
                    color += Mix(violet, teal, Clamp(0.5f + 0.9f * outward + 0.3f * normal.Y)) *
                        (MathF.Pow(1 - normal.Z, 1.5f) * 0.22f * open * at.Gloss);
                }
                at.Paint = color;
            }
    }

    /// <summary>Steps towards the sun, the first ones short, until something stands in the way.</summary>
    float Shadow(float[] heights, int column, int row, Vector2 towards, float climb, float highest)
    {
        var light = 1f;
        var floor = heights[row * columns + column] + 0.15f;
        for (var step = 1; step <= 14 && light > 0; step++)
        {
            var reach = step * step * 0.055f + 0.35f * step;
            float x = column + towards.X * reach, y = row + towards.Y * reach;
            if (x < 0 || y < 0 || x >= columns - 1 || y >= rows - 1 || floor + reach * climb > highest) break;
            light = MathF.Min(light, 1 - Clamp((heights[(int)y * columns + (int)x] - floor - reach * climb) * 1.6f));
        }
        return light;
    }

    /// <summary>From samples to pixels: premultiplied light of the body, its cover, and what shines by itself.</summary>
    (Vector3[] Body, float[] Cover, Vector3[] Glow) Reduce()
    {
        var share = 1f / (fine * fine);
        var body = new Vector3[width * height];
        var cover = new float[width * height];
        var glow = new Vector3[width * height];
        for (var i = 0; i < samples.Length; i++)
        {
            ref var at = ref samples[i];
            var pixel = i / columns / fine * width + i % columns / fine;
            var solid = at.Cover * (1 - at.Thin) * share;
            body[pixel] += at.Paint * solid;
            cover[pixel] += at.Cover * share;
            glow[pixel] += at.Glow * share;
        }
        for (var i = 0; i < body.Length; i++)
        {
            if (cover[i] <= 0) continue;
            var color = Vector3.Max(body[i] / cover[i], Vector3.Zero);
            color = color / (Vector3.One + color * 0.28f) * 1.12f;
            body[i] = Vector3.Min(color, Vector3.One) * cover[i];
        }
        return (body, cover, glow);
    }

    void Sharpen(Vector3[] body, float[] cover)
    {
        var soft = Soften(body, 0.75f);
        for (var i = 0; i < body.Length; i++)
            if (cover[i] > 0.98f) body[i] = Vector3.Clamp(body[i] + (body[i] - soft[i]) * 0.35f, Vector3.Zero, Vector3.One);
    }

    Picture Compose(Vector3[] body, float[] cover, Vector3[] glow)
    {
        // Halos keep to the lamps' real size only so far: under a magnifying glass they would drown the part.
        var reach = MathF.Min(density, 1.9f);
        Vector3[] close = Soften(glow, 0.9f * reach), wide = Soften(glow, 2.4f * reach), far = Soften(glow, 5.5f * reach);
        // A soft dark seam keeps the ship apart from nebulae and from its neighbours.
        var seam = Blur.Soften(cover, width, height, 1.3f * density);
        // In a battle that is less than a pixel. A whole ship has a wider one as well, or escorts would melt into their flagship.
        var gloom = shadow > 0 ? null : Blur.Soften(cover, width, height, 4 * density);
        var below = shadow > 0 ? Blur.Soften(cover, width, height, 2.2f * density) : null;
        int shadowX = (int)(2.2f * density * sun.X / 0.6f), shadowY = (int)(2.2f * density * sun.Y / 0.6f);

        var picture = new Picture(width, height);
        for (var i = 0; i < body.Length; i++)
        {
            int x = i % width, y = i / width;
            var solid = Clamp(cover[i]);
            var color = Vector3.Zero;
            if (solid > 0.004f)
            {
                var core = Tone.Film(glow[i] * 1.15f);
                color = Tone.ToScreen(Vector3.Clamp(Vector3.One - (Vector3.One - body[i] / solid) * (Vector3.One - core),
                    Vector3.Zero, Vector3.One)) * solid;
            }
            var halo = close[i] * 0.22f + wide[i] * 0.34f + far[i] * 0.5f;
            color += Tone.ToScreen(Tone.Film(halo * (1.15f * (1 - 0.72f * solid))));

            var dark = Clamp(seam[i] * 1.25f) * 0.5f;
            if (gloom != null) dark = MathF.Max(dark, Clamp(gloom[i] * 2.4f - 0.05f) * 0.8f);
            if (below != null)
                dark = MathF.Max(dark,
                    below[Math.Clamp(y + shadowY, 0, height - 1) * width + Math.Clamp(x + shadowX, 0, width - 1)] * 0.75f * shadow);
            picture.Set(x, y, color, solid + (1 - solid) * dark);
        }
        return picture;
    }

    Vector3[] Soften(Vector3[] light, float radius)
    {
        float[] Channel(Func<Vector3, float> part) => Blur.Soften([.. light.Select(part)], width, height, radius);
        float[] red = Channel(color => color.X), green = Channel(color => color.Y), blue = Channel(color => color.Z);
        return [.. red.Select((r, i) => new Vector3(r, green[i], blue[i]))];
    }
}
