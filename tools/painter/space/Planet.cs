using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>
/// "planet NAME r=": a ball with relief, seas, clouds, air and perhaps a ring, lit from the upper left. Colours run from
/// deep over low and high to top; what else it has, its attributes say.
/// A low "phase" leaves a crescent; "as" takes what is not said from another planet. With "wid", "len" and "at" only that window of it
/// is painted.
/// </summary>
sealed class Planet
{
    static readonly Vector3 snow = Tone.Light("EEF4FA"), dusk = Tone.Light("FF8A50"), night = Tone.Light("28345A"), lamps = Tone.Light("FFC070");

    // How the axis leans, and how far a ring opens to us.
    readonly (float Sin, float Cos) tilt;
    readonly float opening;

    readonly float radius, sea, clouds, ring, air, veins, lumps;
    readonly bool isGas, hasPoles, hasCities;
    readonly Vector3 sun, glint, deep, low, high, top, sky, cloudColor;
    readonly int seed;

    // How fine the land is: a planet that fills the screen has more to show.
    readonly int octaves;
    readonly List<(Vector3 Place, float Radius)> craters = [];

    Planet(Step heading, string name, float density)
    {
        radius = heading.Number("r", 225) * density;
        seed = (int)heading.Number("seed", Dice.Seed(name));
        octaves = 6 + Math.Max(0, (int)MathF.Round(MathF.Log2(radius / 225)));
        sun = Vector3.Normalize(new(-0.62f, -0.55f, heading.Number("phase", 0.5f)));
        glint = Vector3.Normalize(sun + Vector3.UnitZ);
        deep = Tone.Light(heading.Text("deep", "0A2A5C"));
        low = Tone.Light(heading.Text("low", "2F6A3A"));
        high = Tone.Light(heading.Text("high", "9A8250"));
        top = Tone.Light(heading.Text("top", "E8EEF4"));
        sky = Tone.Light(heading.Text("sky", "5AA8FF"));
        air = heading.Number("air", 1);
        sea = heading.Number("sea", 0);
        clouds = heading.Number("clouds", 0);
        ring = heading.Number("ring", 0);
        veins = heading.Number("veins", 0);
        lumps = heading.Number("lumps", 0);
        isGas = heading.Number("gas", 0) > 0;
        hasPoles = heading.Number("poles", 0) > 0;
        hasCities = heading.Number("cities", 0) > 0;
        cloudColor = Tone.Light(heading.Text("cloud", "F3F6FC"));
        tilt = MathF.SinCos(Mix(0.22f, 0.55f, Noise.Grain(seed, 4, 1)) * (Noise.Grain(seed, 5, 1) < 0.65f ? 1 : -1));
        opening = Mix(0.18f, 0.34f, Noise.Grain(seed, 6, 1));
        var dice = new Dice(seed);
        for (var i = 0; i < (int)heading.Number("craters", 0); i++)
        {
            var place = new Vector3(dice.Next(-1, 1), dice.Next(-1, 1), dice.Next(-0.6f, 1));
            craters.Add((Vector3.Normalize(place), 0.025f + 0.16f * MathF.Pow(dice.Next(), 4)));
        }
    }

    public static Picture Paint(Order order, RecipeBook book, float density)
    {
        var heading = order.Recipe.Heading;
        if (heading.Has("as")) heading = heading.Over(book.Find(heading.Text("as", ""), heading.Place).Heading);
        var planet = new Planet(heading, order.Recipe.Name, density * order.Wishes.Number("scale", 1));
        var span = planet.radius * (planet.ring > 0 ? 4.7f : 2.56f);
        var isWindow = heading.Has("wid");
        var (width, height) = ((int)(isWindow ? heading.Number("wid", 0) * density : span),
            (int)(heading.Has("len") ? heading.Number("len", 0) * density : span));
        var middle = heading.Numbers("at") is [var x, var y] ? new Vector2(x, y) * density : new Vector2(width, height) / 2;
        heading.ExpectAllRead();
        var picture = Picture.Of(planet.At, width, height, middle, planet.radius);
        picture.Pivot = middle;
        picture.PixelsPerUnit = density * order.Wishes.Number("ppu", 0.4f);
        return isWindow ? picture : picture.Trimmed();
    }

    /// <summary>Light and cover at a point, the planet's radius being 1.</summary>
    (Vector3 Light, float Cover) At(float x, float y)
    {
        var distance = Length(x, y);
        if (distance > (ring > 0 ? 2.3f : 1.27f)) return default;
        if (lumps > 0)
        {
            // A small body was never round: it reaches out further one way than another.
            var reach = 1 - lumps * Noise.Cloud(x / distance * 1.2f + seed % 97, y / distance * 1.2f, 2, seed + 30);
            (x, y, distance) = (x / reach, y / reach, distance / reach);
        }
        var light = Vector3.Zero;
        var cover = 0f;
        if (distance < 1)
        {
            cover = Clamp((1 - distance) * radius + 0.5f);
            light = Ground(x, y, MathF.Sqrt(1 - distance * distance)) * cover;
        }
        if (distance > 0.985f && air > 0.2f)
        {
            var lit = Smooth(-0.35f, 0.7f, Vector3.Dot(Vector3.Normalize(new(x, y, 0.12f)), sun));
            var haze = MathF.Exp(-MathF.Max(0, distance - 1) / 0.048f) * Smooth(1.26f, 1.05f, distance) *
                (distance < 1 ? Clamp(1 - (1 - distance) * radius) : 1);
            light += sky * (haze * lit * 0.85f);
        }
        return ring > 0 ? WithRing(x, y, distance, light, cover) : (light, cover);
    }

    Vector3 Ground(float x, float y, float z)
    {
        var ball = new Vector3(x, y, z);
        var place = new Vector3(x * tilt.Cos + y * tilt.Sin, y * tilt.Cos - x * tilt.Sin, z);
        var normal = ball;
        float shine = 0, glow = 0, height = 0;
        Vector3 ground;
        if (isGas) ground = Bands(place);
        else (ground, normal, shine, glow, height) = Land(ball, place);

        var noon = Vector3.Dot(ball, sun);
        var day = Smooth(-0.10f, 0.30f, noon);
        var light = ground * Mix(dusk, Vector3.One, Smooth(0, 0.35f, noon)) * (MathF.Max(0, Vector3.Dot(normal, sun)) * day * 1.9f) +
            ground * night * 0.045f;
        // The sun on the water: a small bright spot in a wide sheen of the sky's colour, broken by waves.
        if (shine > 0)
        {
            var mirror = Clamp(Vector3.Dot(normal, glint));
            var waves = 0.55f + 0.9f * Noise.Cloud(place.X * 30, place.Y * 30, place.Z * 30, 2, seed + 31);
            light += (Mix(sky, Vector3.One, 0.35f) * (0.22f * MathF.Pow(mirror, 24)) +
                new Vector3(1, 0.94f, 0.82f) * (1.5f * MathF.Pow(mirror, 260) * waves)) * (shine * day);
        }
        light += top * (glow * (0.45f + 0.55f * (1 - day)));
        if (hasCities)
        {
            // Countries, their roads, and the towns along them.
            var country = Smooth(0.46f, 0.66f, Noise.Cloud(place.X * 4.5f, place.Y * 4.5f, place.Z * 4.5f, 3, seed + 21)) *
                Smooth(sea, sea + 0.04f, height);
            var road = Noise.Thread(Noise.Cloud(place.X * 9, place.Y * 9, place.Z * 9, 2, seed + 22), 22);
            var street = place * (radius * 0.3f);
            var towns = country * Smooth(0.66f, 0.95f, 0.86f * Noise.At(street.X, street.Y, street.Z, seed + 23) + 0.4f * road);
            light += lamps * ((1.5f * towns + 0.006f * country) * Smooth(0.02f, -0.15f, noon));
        }
        light += sky * (MathF.Pow(1 - z, 3.2f) * (0.015f + 1.3f * Smooth(-0.25f, 0.6f, noon)) * air);
        return Mix(light, sky * 0.55f, 0.16f * air * MathF.Pow(1 - z, 1.4f) * day);
    }

    Vector3 Bands(Vector3 place)
    {
        var wave = Noise.Cloud(place.X * 2.2f + seed % 97, place.Y * 9, place.Z * 2.2f, 4, seed) - 0.5f;
        var curl = Noise.Cloud(place.X * 6 + wave * 3, place.Y * 22 + wave * 5, place.Z * 6, 4, seed + 3) - 0.5f;
        var band = place.Y * 5.2f + wave * 0.75f + curl * 0.30f;
        var fine = 0.5f + 0.5f * MathF.Sin(band * 7.3f + 1.2f);
        var color = Mix(Mix(deep, low, 0.5f + 0.5f * MathF.Sin(band * 3.1f)), high, fine * fine * 0.65f);
        color = Mix(color, top, Smooth(0.55f, 0.9f, 0.5f + 0.5f * MathF.Sin(band * 1.7f + 2)) * 0.55f);
        // The storm that every giant has, each in a place of its own: a calm eye of another colour, and a pale collar where the bands give way.
        var size = 0.7f + 0.7f * Noise.Grain(seed, 3, 1);
        float sx = (place.X - Mix(-0.35f, 0.4f, Noise.Grain(seed, 1, 1))) / (0.20f * size),
            sy = (place.Y - Mix(-0.45f, 0.5f, Noise.Grain(seed, 2, 1))) / (0.095f * size);
        var eye = Length(sx, sy) + 0.25f * curl;
        if (eye < 1.6f)
        {
            var turns = 0.5f + 0.5f * MathF.Sin(eye * 6 + MathF.Atan2(sy, sx) + curl * 7);
            color = Mix(color, Mix(top, Mix(low, high, 0.5f), 0.45f * turns * Smooth(0, 0.5f, eye)), Smooth(1.05f, 0.75f, eye) * 0.8f);
            color = Mix(color, high, Bell((eye - 1.15f) / 0.2f) * 0.55f);
        }
        return color * (1 + 0.5f * curl);
    }

    (Vector3 Color, Vector3 Normal, float Shine, float Glow, float Height) Land(Vector3 ball, Vector3 place)
    {
        var height = Height(place);
        var isSea = height < sea;
        var normal = ball;
        // By night nobody sees the slopes.
        if (!isSea && Vector3.Dot(ball, sun) > -0.1f)
        {
            var step = 1.4f / radius;
            var east = (Height(Vector3.Normalize(place + new Vector3(step, 0, 0))) - height) / step;
            var south = (Height(Vector3.Normalize(place + new Vector3(0, step, 0))) - height) / step;
            normal = Vector3.Normalize(ball - new Vector3(east * tilt.Cos - south * tilt.Sin, east * tilt.Sin + south * tilt.Cos, 0) * 0.33f);
        }
        var shore = MathF.Max(sea, 0.28f);
        var fine = Noise.Cloud(place.X * 9, place.Y * 9, place.Z * 9, octaves - 2, seed + 7) - 0.5f;
        var rise = Clamp(Clamp((height - shore) / (0.80f - shore)) + 0.35f * fine);
        var color = isSea ? Mix(deep * 0.55f, deep * 1.5f, Smooth(sea - 0.14f, sea, height))
            : rise < 0.5f ? Mix(low, high, rise * 2) : Mix(high, top, rise * 2 - 1);
        float shine = isSea ? 1 : 0, glow = 0;
        if (hasPoles)
        {
            var pole = Smooth(0.80f, 0.93f, MathF.Abs(place.Y) + 0.14f * fine);
            color = Mix(color, snow, pole);
            shine *= 1 - pole;
        }
        if (veins > 0)
        {
            if (!isSea && rise >= 0.5f) color = high;
            glow = veins * Noise.Thread(Noise.Cloud(place.X * 3.7f, place.Y * 3.7f, place.Z * 3.7f, 5, seed + 9), 13) *
                (isSea ? 0.15f : Smooth(0.72f, 0.40f, height));
        }
        if (clouds > 0)
        {
            var drift = Noise.Cloud(place.X * 2.6f + 9, place.Y * 4.2f, place.Z * 2.6f, 4, seed + 11) - 0.5f;
            var cloud = CloudAt(place, drift, 6);
            color *= 1 - 0.45f * CloudAt(place - new Vector3(0.02f, 0.02f, 0), drift, 4);
            color = Mix(color, cloudColor, cloud * 0.92f);
            shine *= 1 - cloud;
            normal = Vector3.Normalize(Mix(normal, ball, cloud));
        }
        return (color, normal, shine, glow, height);
    }

    float CloudAt(Vector3 place, float drift, int octaves) => Clamp(clouds * 1.7f) * Smooth(0.62f - 0.16f * clouds, 0.76f,
        Noise.Cloud(place.X * 3.2f + drift * 2.4f + 3, place.Y * 5.2f + drift * 2, place.Z * 3.2f, octaves, seed + 12, 0.56f));

    float Height(Vector3 place)
    {
        var p = place * 1.7f + new Vector3(seed % 97, 0, 0);
        var height = Noise.Cloud(
            p.X + 1.3f * (Noise.Cloud(p.X + 4, p.Y, p.Z, 3, seed + 1) - 0.5f),
            p.Y + 1.3f * (Noise.Cloud(p.X, p.Y + 7, p.Z, 3, seed + 2) - 0.5f), p.Z, octaves, seed, 0.55f);
        foreach (var (middle, size) in craters)
        {
            var dot = Vector3.Dot(place, middle);
            if (dot < 1 - 1.2f * size * size) continue;
            var d = MathF.Acos(MathF.Min(1, dot)) / size;
            if (d < 1.5f) height += size * 0.55f * (d < 1 ? (d * d - 1) * 0.9f + 0.35f * Smooth(0.7f, 1, d) : 0.35f * Smooth(1.5f, 1, d));
        }
        return height;
    }

    (Vector3 Light, float Cover) WithRing(float x, float y, float distance, Vector3 light, float cover)
    {
        float across = x * tilt.Cos + y * tilt.Sin, along = (y * tilt.Cos - x * tilt.Sin) / opening, reach = Length(across, along);
        var isInFront = along > 0;
        if (reach is < 1.28f or > 2.25f || (distance < 1 && !isInFront)) return (light, cover);
        var share = (reach - 1.28f) / 0.97f;
        var grain = Noise.Cloud(share * 26, 0.5f, 4, seed + 4);
        var body = Clamp(0.15f + grain) * Smooth(0, 0.05f, share) * Smooth(1, 0.93f, share) * ring * 0.82f
            * (1 - 0.93f * Bell((share - 0.62f) / 0.022f)) * (1 - 0.6f * Bell((share - 0.2f) / 0.03f));
        // The planet's shadow falls on the far part of the ring.
        var place = new Vector3(x, y, (isInFront ? 1 : -1) * MathF.Sqrt(MathF.Max(0, reach * reach - x * x - y * y)));
        var depth = Vector3.Dot(place, sun);
        var sunlit = depth < 0 ? Smooth(0.96f, 1.06f, (place - sun * depth).Length()) : 1;
        var color = Mix(low, high, grain) * (0.16f + 0.95f * sunlit);
        return (light * (1 - body) + color * (body * 0.8f), cover + (1 - cover) * body);
    }
}
