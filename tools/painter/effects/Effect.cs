using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>
/// "effect NAME KIND": light in motion. What shines is pure light without cover; only smoke and fire hide what lies
/// behind. "c" is the colour. White ones are there to be tinted; in coloured ones the heart stays white.
/// </summary>
static class Effect
{
    /// <summary>What is to be painted: its size, what shines around its middle, and the height at which it is held.</summary>
    public sealed record Glow(float Width, float Height, Shine At)
    {
        public float PivotY { get; init; } = Height / 2;
    }

    /// <summary>Light that is to end before its picture does: a faint square around a glow shows at once on black.</summary>
    public static float Fade(float distance, float reach) => Smooth(reach, reach * 0.4f, distance);

    public static Picture Paint(Order order, RecipeBook book, float density)
    {
        var heading = order.Wishes.Over(order.Recipe.Heading);
        var color = Tone.Light(heading.Text("c", "FFFFFF"));
        var seed = (int)heading.Number("seed", Dice.Seed(order.Recipe.Name));
        var time = order.Frames > 1 ? order.Time : heading.Number("t", 0);
        var glow = order.Recipe.Heading.Items[1] switch
        {
            "bolt" => Shots.Bolt(heading.Number("l", 20), heading.Number("r", 2.6f), color),
            "orb" => Shots.Orb(heading.Number("r", 14), color, seed),
            "flame" => Shots.Flame(heading.Number("l", 40), heading.Number("w", 12), color, seed),
            "beam" => Shots.Beam(heading.Number("w", 8), heading.Number("l", 120), color, seed),
            "pulses" => Shots.Pulses(heading.Number("w", 8), heading.Number("l", 120), color),
            "lightning" => Lightning.Row((int)heading.Number("n", 4), heading.Number("w", 64), heading.Number("l", 256), color, seed),
            "halo" => Shots.Halo(heading.Number("r", 64), heading.Number("core", 0), color),
            "burst" => Shots.Burst(heading.Number("r", 24), time, heading.Number("ahead", 0), color, seed),
            "portal" => Shots.Portal(heading.Number("r", 60), time, color, seed),
            "fire" => Shots.Fire(heading.Number("r", 14), time, heading.Text("as", "") == "alien", seed),
            "smoke" => Shots.Smoke(heading.Number("r", 12), heading.Number("dense", 0.5f), Tone.Light(heading.Text("c", "586070")), seed),
            "blast" => new Blast(heading.Number("size", 120), time, heading.Text("as", "") == "alien", seed).Glow,
            "bubble" => Bubble.Make(heading.Number("r", 128), color, heading.Text("as", "idle"), time),
            var kind => throw order.Recipe.Heading.Error($"no effect is a \"{kind}\"."),
        };
        var scale = density * heading.Number("scale", 1);
        var picture = Render(glow, scale);
        picture.PixelsPerUnit = scale * heading.Number("ppu", 0.4f);
        var isWhole = heading.Has("whole");
        heading.ExpectAllRead();
        return isWhole ? picture : picture.Trimmed();
    }

    static Picture Render(Glow glow, float density)
    {
        int width = (int)MathF.Ceiling(glow.Width * density), height = (int)MathF.Ceiling(glow.Height * density);
        var picture = Picture.Of(glow.At, width, height, new Vector2(width, height) / 2, density);
        picture.Pivot = new(width / 2f, glow.PivotY * density);
        return picture;
    }
}
