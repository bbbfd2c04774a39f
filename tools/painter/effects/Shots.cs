/*
 * Describes each kind of light as a size and a function from a point, counted from the picture's
 * middle with y downwards, to light and cover. Most functions scale a distance by the local radius
 * into q, then add falling exponentials: a narrow white one, a wider coloured one and a faint
 * halo. A last factor brings the light to nothing near the border. Portal, Fire and Smoke also
 * return cover; the others return 0. Time is fixed when a glow is made, so each moment needs a new
 * one.
 */
using System.Numerics;
using static Lampwarden.Tools.Curves;
using static Lampwarden.Tools.Effect;

namespace Lampwarden.Tools;

/// <summary>Shells, flames, beams and flashes: a white heart, a coloured body, a faint wide halo.</summary>
static class Shots
{
    /// <summary>A shell that flies upwards, with light that thins out behind it.</summary>
    public static Glow Bolt(float length, float radius, Vector3 color) => new(radius * 10, length + radius * 10, (x, y) =>
    {
        // 0 at the head, 0.5 in the middle, 1 at the tail.
        var behind = Clamp(y / length + 0.5f);
        // Distance to the middle line rather than to a point, which rounds both ends.
        var distance = Length(x, y - Clamp(y, -length / 2, length / 2));
        // The body narrows to a fifth of its radius at the tail; halfway it still has 0.8 of it.
        var q = distance / (radius * (1 - 0.8f * behind * behind));
        var light = Vector3.One * (2.6f * MathF.Exp(-3.2f * q * q)) +
            color * (1.9f * MathF.Exp(-0.75f * q * q) + 0.28f * MathF.Exp(-distance / (radius * 1.5f)));
        // Five radii are half the picture's width, so the halo ends just at its sides.
        return (light * ((1 - 0.75f * behind) * Fade(distance, radius * 5)), 0);
    });

    public static Glow Orb(float radius, Vector3 color, int seed) => new(radius * 7, radius * 7, (x, y) =>
    {
        var distance = Length(x, y);
        // The remainder keeps the shift small: a huge seed added to a float would swallow the
        // fraction that x brings.
        var grain = Noise.Cloud(x / radius * 1.7f + seed % 97, y / radius * 1.7f, 4, seed);
        // Noise moves the radius itself, which makes the outline uneven; the same grain lights a
        // shell near q = 0.95.
        var q = distance / (radius * (0.82f + 0.36f * grain));
        var light = Vector3.One * (1.9f * MathF.Exp(-3.5f * q * q))
            + color * (MathF.Exp(-1.1f * q * q) + 1.6f * grain * Bell((q - 0.95f) * 5) + 0.4f * MathF.Exp(-distance / (radius * 0.8f)));
        return (light * Fade(distance, radius * 3.5f), 0);
    });

    /// <summary>An engine's flame that hangs from its nozzle, with the knots that fast gas has.</summary>
    public static Glow Flame(float length, float width, Vector3 color, int seed) => new(width * 4, length * 1.1f + width * 3, (x, y) =>
    {
        // Puts y = 0 at the nozzle, one width below the top edge. PivotY is the same width, so
        // change both together or the flame hangs off its pivot.
        y += length * 0.55f + width * 0.5f;
        var along = y / length;
        var grain = Noise.Cloud(x / width * 1.2f, y / width * 0.7f, 3, seed);
        // Swells from 0.72 to full width just behind the nozzle, then tapers to 0.22 at the tip.
        var radius = width * 0.5f * (0.72f + 0.28f * Smooth(-0.05f, 0.13f, along)) * (1 - 0.78f * MathF.Pow(Clamp(along), 0.8f)) *
            (0.85f + 0.3f * grain);
        // The noise shifts where the flame ends, so its tip is ragged.
        var strength = MathF.Exp(-MathF.Max(0, along) * 2.3f) * Smooth(1.15f, 0.7f, along + 0.25f * (grain - 0.5f));
        // Peaks come where along * 9 is a multiple of pi, about every 0.35 of the length, and
        // weaken further down.
        var knots = 0.75f + 0.5f * MathF.Pow(MathF.Abs(MathF.Cos(along * 9)), 3) * MathF.Exp(-along * 3);
        // Zero below the nozzle, where only the sideways distance counts; above it the flame
        // closes in a flattened cap.
        var above = MathF.Min(0, y);
        float q = Length(x, above * 1.6f) / radius, distance = Length(x, above * 2) / width * (1 + 0.9f * Clamp(along));
        var light = Vector3.One * (1.7f * knots * MathF.Exp(-3.5f * q * q))
            + color * (1.5f * MathF.Exp(-0.9f * q * q) + 0.2f * MathF.Exp(-distance * distance * 1.2f) * Fade(distance, 1.8f));
        return (light * strength, 0);
    }) { PivotY = width };

    /// <summary>A strip of a beam that repeats: its noise is read along a circle, so that the end meets the beginning.</summary>
    public static Glow Beam(float width, float length, Vector3 color, int seed) => new(width * 5, length, (x, y) =>
    {
        // One full turn over the length, so the top and bottom edges read the same noise. The
        // third coordinate carries x.
        var (sin, cos) = MathF.SinCos(y / length * MathF.Tau);
        var wide = Noise.Cloud(cos * 1.6f, sin * 1.6f, x / width * 1.5f, 3, seed);
        var fine = Noise.Cloud(cos * 3.5f + 5, sin * 3.5f, x / width * 2.2f, 3, seed + 3);
        var q = x / (width * 0.5f * (0.8f + 0.4f * wide));
        var light = Vector3.One * (2.6f * MathF.Exp(-5 * q * q)) +
            color * (1.5f * MathF.Exp(-1.1f * q * q) * (0.45f + 1.1f * fine) + 0.35f * MathF.Exp(-MathF.Abs(x) / (width * 0.55f)));
        // Fades sideways only; a fade along y would leave a dark gap wherever two strips meet.
        return (light * Fade(MathF.Abs(x), width * 2.5f), 0);
    });

    /// <summary>What runs along a beam: two drops of light to each of its lengths.</summary>
    public static Glow Pulses(float width, float length, Vector3 color) => new(width * 3, length, (x, y) =>
    {
        // Two periods, offset by half of one so that no drop is cut at the seam. With length 120
        // the heads lie at y = -30 and y = 30.
        var behind = Fraction(y / length * 2 + 0.5f);
        // Zero at both ends of a period, which hides the jump of the fraction from 1 to 0.
        var strength = Smooth(0, 0.12f, behind) * MathF.Exp(-behind * 3.4f) * Smooth(1, 0.8f, behind);
        // The root gives a round head and the tail narrows to 0.4. The lower bound of 0.02 keeps
        // the divisor above zero.
        var q = x / (width * 0.5f * MathF.Sqrt(Clamp(behind * 7, 0.02f, 1)) * (1 - 0.6f * behind));
        return ((Vector3.One * MathF.Exp(-4 * q * q) + color * (1.2f * MathF.Exp(-q * q))) * (strength * Fade(MathF.Abs(x), width * 1.5f)), 0);
    });

    /// <summary>A hole in space that opens and falls shut. Light is wound around its rim and drawn in; behind it, nothing.</summary>
    public static Glow Portal(float radius, float time, Vector3 color, int seed) => new(radius * 2.6f, radius * 2.6f, (x, y) =>
    {
        // Widest at time 0.5, narrow at both ends. The clamp keeps the sine positive, since
        // rounding at pi could put it below zero and make the root NaN.
        var open = MathF.Sqrt(MathF.Sin(MathF.PI * Clamp(time, 0.01f, 0.99f)));
        var q = Length(x, y) / (radius * (0.3f + 0.7f * open)) + 1e-3f;
        // Adding the logarithm of the distance to the angle winds the threads into a spiral. Sine
        // and cosine hide the jump Atan2 makes at half a turn.
        var (sin, cos) = MathF.SinCos(MathF.Atan2(y, x) + 2.1f * MathF.Log(q + 0.12f) + time * 6);
        var threads = Noise.Cloud(cos * 2.4f + 9, sin * 2.4f, q * 1.4f, 4, seed);
        var fine = Noise.Cloud(cos * 7 + 20, sin * 7, q * 2.5f, 3, seed + 1);
        var wound = Smooth(0.3f, 0.72f, threads) * (0.35f + 1.3f * fine * fine);

        // Falls off slowly inwards and sharply outwards, so the light seems to be drawn into the
        // hole.
        var rim = Bell((q - 0.84f) / (q < 0.84f ? 0.30f : 0.11f));
        var edge = Bell((q - 0.86f - 0.05f * (threads - 0.5f)) / 0.035f) * (0.3f + wound);
        // A white flash while the hole is nearly shut; gone when it is fully open.
        var heart = MathF.Exp(-q * q * 90) * (3 * (1 - open));
        var light = color *
            (3.6f * rim * rim * wound + 1.8f * edge + 0.14f * MathF.Exp(-MathF.Abs(q - 0.84f) * (q < 0.84f ? 8 : 4.5f)) + 0.25f * MathF.Exp(-q * 9))
            + Vector3.One * (0.8f * edge * wound + 0.5f * rim * rim * wound * wound + heart);
        var fade = Fade(Length(x, y), radius * 1.3f) * Smooth(0, 0.35f, open);
        // Cover is 0.8 inside q = 0.7 and ends at 0.9, under the rim, so the hole hides what lies
        // behind.
        return (light * fade, 0.8f * Smooth(0.9f, 0.7f, q) * fade);
    });

    /// <summary>A wreck's fire seen from above. Its noise is read along a circle in time, so that it burns without a seam.</summary>
    public static Glow Fire(float radius, float time, bool isAlien, int seed) => new(radius * 2.8f, radius * 2.8f, (x, y) =>
    {
        // Times 0 and 1 give the same point on the circle, so the last frame leads into the first.
        var (sin, cos) = MathF.SinCos(time * MathF.Tau);
        var distance = Length(x, y) / radius;
        var lick = Noise.Cloud(x / radius * 1.6f + cos * 0.45f, y / radius * 1.6f + sin * 0.45f, sin * 0.5f + cos * 0.3f + 3, 4, seed);
        // Heat falls outwards while the noise adds or takes away, which makes the tongues; it sets
        // both colour and cover.
        var heat = 0.95f - 0.8f * distance + 1.9f * (lick - 0.5f);
        var body = Smooth(0.02f, 0.3f, heat) * Smooth(1.4f, 1, distance);
        return (Blast.Colour(heat, isAlien) * body, 0.6f * body);
    });

    /// <summary>
    /// The core scales only the white part; at 0 the halo is pure colour.
    /// </summary>
    public static Glow Halo(float radius, float core, Vector3 color) => new(radius * 2, radius * 2, (x, y) =>
    {
        var q = Length(x, y) / radius;
        var light = Vector3.One * (core * MathF.Exp(-60 * q * q)) + color * (1.1f * MathF.Exp(-14 * q * q) + 0.4f * MathF.Exp(-5 * q));
        return (light * Fade(q, 1), 0);
    });

    /// <summary>A star of few long and many short rays that shrinks with time; one that goes ahead is a muzzle's.</summary>
    public static Glow Burst(float radius, float time, float ahead, Vector3 color, int seed) => new(radius * 2.2f, radius * 2.2f, (x, y) =>
    {
        // The small addition keeps the division below from failing in the exact middle.
        var distance = Length(x, y) + 1e-4f;
        // Sine and cosine of the direction, with 0 pointing up.
        float sin = x / distance, cos = -y / distance, q = distance / radius;
        // Noise read on a small circle changes slowly and gives few rays; the larger circle below
        // gives many. The powers thin them out.
        var few = Noise.At(sin * 3.1f + 20, cos * 3.1f + seed % 97 * 7.7f, seed);
        var many = Noise.At(sin * 8 + 50, cos * 8 + seed % 97 * 3.3f, seed + 1);
        var ray = 0.20f + 0.75f * few * few + 0.42f * many * many * many;
        if (ahead > 0)
        {
            var angle = MathF.Atan2(sin, cos);
            // Shortens the star and adds a long narrow ray upwards and two shorter ones about 0.9
            // radians to either side. Ahead sets how much of this is mixed in.
            ray = Mix(ray, ray * 0.45f + 0.62f * MathF.Pow(MathF.Max(0, MathF.Cos(angle / 2)), 24)
                + 0.22f * MathF.Pow(MathF.Max(0, MathF.Cos((MathF.Abs(angle) - 0.9f) * 0.9f)), 26), ahead);
        }
        // Rays shrink to a fifth by time 1; 0.02 keeps the divisor above zero.
        var reach = q / (ray * (1 - 0.8f * time) + 0.02f);
        var light = Vector3.One * (2.4f * MathF.Exp(-6 * reach * reach)) +
            color * (1.7f * MathF.Exp(-1.6f * reach * reach) + 0.3f * MathF.Exp(-6 * q));
        return (light * (Smooth(1.05f, 0.75f, q) * (1 - time)), 0);
    });

    public static Glow Smoke(float radius, float density, Vector3 color, int seed) => new(radius * 2.4f, radius * 2.4f, (x, y) =>
    {
        var distance = Length(x, y) / radius;
        var grain = Noise.Cloud(x / radius * 2.2f + seed % 97, y / radius * 2.2f, 4, seed);
        // The noise moves the soft edge in or out, and the second factor ends the puff at 1.2
        // radii, the picture's border.
        var body = density * Smooth(1, 0.2f, distance + (grain - 0.5f) * 1.1f) * Smooth(1.2f, 0.9f, distance);
        return (color * (body * (0.25f + 0.5f * grain)), body * 0.55f);
    });
}
