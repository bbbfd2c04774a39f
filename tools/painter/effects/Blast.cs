using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>
/// One moment of an explosion: balls that swell one after another and are eaten by their own noise, a flash, a thin
/// broken ring, sparks. Where balls overlap their heat is blended, or seams would show.
/// </summary>
sealed class Blast
{
    static readonly Vector3[] fire = [.. new[] { "1A0604", "A01C06", "FF5A0C", "FFB02C", "FFF2CC" }.Select(Tone.Light)];
    static readonly Vector3[] plasma = [.. new[] { "10061C", "5A1890", "B030E0", "30E8C8", "E0FFF8" }.Select(Tone.Light)];

    readonly record struct Ball(Vector2 Place, float Radius, float Start, float Drift, int Seed);
    readonly record struct Spark(Vector2 Way, float Speed, float Width, float Life);

    readonly float size, time, grain;
    readonly bool isAlien;
    readonly int seed;
    readonly Ball[] balls;
    readonly Spark[] sparks;

    public Blast(float size, float time, bool isAlien, int seed)
    {
        this.size = size;
        this.time = time;
        this.isAlien = isAlien;
        this.seed = seed;
        var dice = new Dice(seed);
        var count = size < 40 ? 3 : size < 90 ? 5 : size < 160 ? 9 : size < 260 ? 14 : 22;
        var isLarge = count > 10;
        balls = new Ball[count];
        for (var i = 0; i < count; i++)
        {
            var place = Towards(dice) * (i == 0 ? 0 : MathF.Sqrt(dice.Next()) * (isLarge ? 0.50f : 0.40f));
            var radius = i == 0 ? (isLarge ? 0.40f : 0.50f) : isLarge ? dice.Next(0.15f, 0.32f) : dice.Next(0.20f, 0.40f);
            balls[i] = new(place, radius, i == 0 ? 0 : 0.02f + dice.Next(0, size > 120 ? 0.24f : 0.13f), dice.Next(0.10f, 0.28f), dice.Next(999));
        }
        sparks = new Spark[size < 50 ? 8 : size < 150 ? 20 : 38];
        for (var i = 0; i < sparks.Length; i++) sparks[i] = new(Towards(dice), dice.Next(0.45f, 1), dice.Next(0.5f, 1.4f), dice.Next(0.6f, 1));
        grain = size < 50 ? 3.2f : size < 150 ? 4.2f : 5.2f;
    }

    public Effect.Glow Glow => new(size, size, (x, y) => At(x / size * 2, y / size * 2));

    static Vector2 Towards(Dice dice)
    {
        var (sin, cos) = MathF.SinCos(dice.Next(0, MathF.Tau));
        return new(cos, sin);
    }

    (Vector3, float) At(float x, float y)
    {
        var reach = Length(x, y) + 1e-4f;
        var (heat, body) = Burn(x, y);
        var fade = Smooth(1, 0.72f, time);
        var light = Colour(heat, isAlien) * (body * fade);
        var smoke = body * Smooth(0.6f, 0.15f, heat) * 0.55f * fade;
        var cover = Clamp(smoke + body * Smooth(0.1f, 0.6f, heat) * 0.55f * fade);
        if (!isAlien) light += Tone.Light("4A4038") * (smoke * 0.22f);

        var flash = MathF.Exp(-time * 16);
        light += (Tone.Light(isAlien ? "40FFD0" : "FF9A3C") * (1.5f * MathF.Exp(-reach * reach * (8 + time * 20))) +
            Vector3.One * (3.2f * MathF.Exp(-reach * reach * (30 + time * 60)))) * flash;
        if (size >= 60) light += Ring(x / reach, y / reach, reach);
        light += Sparks(x, y);
        var edge = Smooth(1, 0.86f, reach);
        return (light * edge, cover * edge);
    }

    /// <summary>How hot and how solid the balls are here.</summary>
    (float Heat, float Body) Burn(float x, float y)
    {
        float heat = 0, weight = 0, body = 0;
        foreach (var ball in balls)
        {
            var age = (time - ball.Start) / (1 - ball.Start);
            if (age <= 0) continue;
            var middle = ball.Place * (1 + ball.Drift * 2 * MathF.Sqrt(age));
            var distance = Length(x - middle.X, y - middle.Y) / (ball.Radius * (0.35f + 0.95f * (1 - MathF.Exp(-age * 5))));
            if (distance > 1.75f) continue;
            // Noise warped by noise rolls like smoke; a threshold that rises with age eats the ball from the outside.
            var scale = grain * MathF.Pow(0.42f / ball.Radius, 0.85f);
            var u = Noise.Cloud(x * scale + ball.Seed, y * scale - age * 0.8f, 3, ball.Seed);
            var v = Noise.Cloud(x * scale - age * 0.8f + 31, y * scale + ball.Seed, 3, ball.Seed + 5);
            var lobes = Noise.Cloud(x * scale * 1.1f + u * 1.3f + ball.Seed, y * scale * 1.1f + v * 1.3f, size > 160 ? 5 : 4, ball.Seed + 9);
            var solid = Smooth(1.08f, 0.55f, distance + (lobes - 0.5f) * 1.15f)
                * Smooth(age * 1.25f - 0.28f, age * 1.25f + 0.02f, lobes + 0.12f * (1 - distance));
            if (solid <= 0.001f) continue;
            var dome = MathF.Sqrt(MathF.Max(0, 1 - distance * distance * 0.8f));
            var own = Clamp(0.86f - age * 1.22f + 1.05f * (lobes - 0.5f) + 0.38f * (dome - 0.62f));
            var share = solid * (0.30f + 0.70f * dome);
            heat = heat * (1 - share) + own * share;
            weight = weight * (1 - share) + share;
            body = 1 - (1 - body) * (1 - solid);
        }
        return (heat / MathF.Max(weight, 1e-4f), body);
    }

    /// <summary>From embers to white heat.</summary>
    public static Vector3 Colour(float heat, bool isAlien)
    {
        var colors = isAlien ? plasma : fire;
        heat = Clamp(heat);
        return heat < 0.25f ? Mix(colors[0] * 0.2f, colors[1] * 0.45f, heat * 4)
            : heat < 0.5f ? Mix(colors[1] * 0.45f, colors[2] * 0.75f, heat * 4 - 1)
            : heat < 0.78f ? Mix(colors[2] * 0.75f, colors[3] * (isAlien ? 0.9f : 1.25f), (heat - 0.5f) / 0.28f)
            : Mix(colors[3] * (isAlien ? 0.9f : 1.25f), colors[4] * 2.5f, (heat - 0.78f) / 0.22f);
    }

    Vector3 Ring(float cos, float sin, float reach)
    {
        var uneven = Noise.Cloud(cos * 2.2f + 9, sin * 2.2f + seed % 97, 3, 3);
        var radius = (0.18f + 0.78f * (1 - MathF.Exp(-time * 4.5f))) * (0.96f + 0.08f * uneven);
        var outside = reach > radius;
        var width = (0.010f + 0.03f * time) * (outside ? 0.6f : 1.5f);
        var strength = MathF.Exp(-time * 6.5f) * Smooth(0.6f, 0.3f, time) * Smooth(0.36f, 0.66f, uneven);
        return Tone.Light(isAlien ? "60FFE0" : "FFB070") * (1.5f * strength * Bell((reach - radius) / width));
    }

    Vector3 Sparks(float x, float y)
    {
        var light = 0f;
        foreach (var spark in sparks)
        {
            var age = time / spark.Life;
            if (age is > 1 or < 0.10f) continue;
            var head = spark.Speed * 0.95f * (1 - MathF.Exp(-age * 3));
            var tail = 0.24f * spark.Speed * (1 - age) + 0.01f;
            float along = x * spark.Way.X + y * spark.Way.Y, across = y * spark.Way.X - x * spark.Way.Y;
            // Bright and round ahead, thin and dim behind.
            var ahead = Clamp((along - head + tail) / tail);
            var width = spark.Width * (size > 200 ? 2.3f : 1.9f) / size * (0.25f + 0.7f * ahead);
            var distance = Length(along - Clamp(along, head - tail, head), across) / width;
            if (distance < 3.5f) light += Bell(distance) * 3 * (0.15f + 0.85f * ahead * ahead) * (1 - age);
        }
        return Tone.Light(isAlien ? "70FFD0" : "FFC060") * light;
    }
}
