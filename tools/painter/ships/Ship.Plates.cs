using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

// Armour, and the busy machinery that shows between it.
sealed partial class Ship
{
    void Plate(Step step)
    {
        var isFrame = step.Word == "frame";
        var outline = new Outline(step.Knots);
        bool isSolo = step.Has("solo"), isCut = step.Has("cut"), stands = !step.Has("z");
        var coat = livery[step.Text("m", isFrame ? "frame" : "hull"), step];
        float thickness = step.Number("h", isFrame ? 2 : 2.2f), bevel = step.Number("b", isFrame ? 2.5f : 2), floor = step.Number("z", 0);

        // Detail keeps a size that the eye can follow, however small the ship is painted, and grows faint instead.
        var panelSize = step.Number("p", isFrame ? 4.5f : 11);
        if (panelSize > 0) panelSize = MathF.Max(panelSize, (isFrame ? 5 : 9.5f) / density);
        var slant = step.Number("sw", isFrame ? 0 : 0.35f);
        var clarity = Clamp(0.35f + 0.5f * density, 0.5f, 1);
        var seam = 0.36f / density + 0.1f;
        var dents = seed + line * 101;
        var panels = panelSize > 0 ? new Panels(outline, panelSize, slant, isFrame, seed * 31 + line * 7) : null;

        // A slight dome over the whole plate keeps it from looking like cardboard.
        var girth = MathF.Min(outline.Height, outline.Width * (outline.IsAcross ? 1.6f : 1));
        var crown = isCut ? 0 : step.Number("cr", isFrame ? 0 : 1.2f + 0.07f * girth);

        Each(outline.Left, outline.Top, outline.Right, outline.Bottom, isSolo, (ref Sample at, float x, float y, float side) =>
        {
            var depth = outline.Depth(side, y);
            var cover = Cover(depth);
            if (cover <= 0)
            {
                if (depth > -1.2f && at.Cover > 0 && !isCut) at.Groove = MathF.Max(at.Groove, 0.55f * (1 + depth / 1.2f));
                return;
            }
            var rise = Clamp(depth / bevel);
            if (isFrame) rise = MathF.Sqrt(1 - (1 - rise) * (1 - rise));
            var profile = thickness * rise + crown * (1 - MathF.Exp(-MathF.Max(0, depth - bevel * 0.6f) / (4.5f + 0.12f * girth)));
            var ground = isCut ? at.Ground - profile : (stands ? at.Ground : floor) + profile;
            var surface = new Surface(ground, 1, 0);
            var paint = coat.Color;
            if (panels != null)
            {
                var place = panels.At(side, y);
                if (isFrame) surface = Machinery(surface, place, depth, clarity, dents);
                else
                {
                    surface = Armour(surface, place, depth - bevel, seam, clarity, dents);
                    paint = Patched(paint, coat, place.Panel, x, dents);
                }
            }
            paint *= surface.Shade * (0.86f + 0.28f * Noise.Cloud(x * 0.16f + seed % 97, y * 0.16f, 3, dents));
            var streak = Smooth(0.50f, 0.75f, Noise.Cloud(x * 0.3f, y * 0.10f, 4, dents + 3));
            paint = Mix(paint, livery.Grime, streak * 0.55f * livery.Dirt);
            at.Lay(cover, surface.Height, paint, coat, surface.Groove);
            at.Ground = Mix(at.Ground, ground, cover);
        });
    }

    /// <summary>What a plate is like at a point: its height, the brightness of its paint, and how deep it lies in a seam.</summary>
    readonly record struct Surface(float Height, float Shade, float Groove);

    /// <summary>Boxes of all heights, some as runs of pipes, some as slats.</summary>
    static Surface Machinery(Surface surface, Panels.Place place, float depth, float clarity, int dents)
    {
        float lift = Noise.Grain(place.Panel, dents, 1), kind = Noise.Grain(place.Panel, dents, 9);
        var (height, shade, _) = surface;
        height += lift * 1.5f * clarity * Clamp(place.Edge / 0.7f) * Clamp(depth / 2.5f);
        shade = Mix(0.95f, 0.62f + 0.7f * kind * kind, clarity);
        if (kind is > 0.45f and < 0.72f)
        {
            var across = MathF.Abs(Fraction(place.U * 3) - 0.5f) * 2;
            height += 1.1f * MathF.Sqrt(1 - across * across) - 0.6f;
            shade = 0.8f + 0.5f * (1 - across);
        }
        else if (kind is > 0.72f and < 0.86f)
        {
            var slat = Fraction(place.V * 5);
            height -= 0.9f * slat;
            shade *= 0.6f + 0.5f * slat;
        }
        return new(height, shade, place.Edge < 0.4f ? 0.45f * clarity : 0);
    }

    /// <summary>Calm panels inside a contour that is a seam itself, with a fitting here and there.</summary>
    static Surface Armour(Surface surface, Panels.Place place, float inside, float seam, float clarity, int dents)
    {
        var value = Noise.Grain(place.Panel, dents, 1);
        var shade = (0.93f + 0.14f * value) * (value > 0.86f ? 0.84f : 1);
        var contour = inside - 2.2f;
        var groove = Clamp(1 - MathF.Abs(contour) / seam) * 0.9f;
        if (contour > 0) groove = MathF.Max(groove, Clamp(1 - place.Edge / seam));
        else shade = 1.03f;
        surface = new(surface.Height - 0.55f * groove * clarity, shade, 0.58f * groove * clarity);
        return contour > 0.6f && place.Width > 5.5f && place.Height > 5.5f ? Fitting(surface, place, contour, dents) : surface;
    }

    static Surface Fitting(Surface surface, Panels.Place place, float room, int dents)
    {
        float kind = Noise.Grain(place.Panel, dents, 21) / 0.62f, stretch = Noise.Grain(place.Panel, dents, 22);
        if (kind > 1) return surface;
        float x = (place.U - 0.5f) * place.Width, y = (place.V - 0.5f) * place.Height;
        float halfWidth = MathF.Min(5, place.Width * (0.2f + 0.1f * stretch)), halfHeight = MathF.Min(6, place.Height * (0.3f - 0.1f * stretch));
        var depth = MathF.Min(MathF.Min(halfWidth - MathF.Abs(x), halfHeight - MathF.Abs(y)), room - 0.6f);
        var (height, shade, groove) = surface;
        switch (kind)
        {
            case < 0.22f when depth > 0: // louvres
                var louvre = Fraction((y + halfHeight) / 1.9f);
                return new(height - 0.9f * (1 - louvre), shade * (0.45f + 0.5f * louvre), groove);
            case >= 0.22f and < 0.42f when depth > -0.1f: // a raised box
                return new(height + 0.9f * Clamp(depth / 0.7f), shade * 1.06f, groove);
            case >= 0.22f and < 0.42f when depth > -0.8f:
                return surface with { Groove = MathF.Max(groove, 0.35f) };
            case >= 0.42f and < 0.62f when MathF.Abs(depth) < 0.35f: // a hatch
                return surface with { Groove = MathF.Max(groove, 0.55f) };
            case >= 0.42f and < 0.62f when depth > 0:
                return surface with { Shade = shade * 0.86f };
            case >= 0.62f and < 0.78f when Length(MathF.Abs(x) - 1.5f, y) < 0.8f: // two ports
                return new(height - 0.6f, shade, MathF.Max(groove, 0.8f));
            case >= 0.78f: // paint of another batch
                return surface with { Shade = shade * (kind < 0.9f ? 0.74f : 1.14f) };
            default:
                return surface;
        }
    }

    Vector3 Patched(Vector3 paint, Coat coat, int panel, float x, int dents)
    {
        var chance = Noise.Grain(panel + (x < 0 && livery.IsPatched ? 77 : 0), dents, 5);
        if (coat == livery.Hull)
        {
            if (chance > 1 - livery.PatchShare) return Mix(paint, livery.Trim.Color, livery.PatchStrength);
            if (chance < livery.PatchShare * 0.4f) return Mix(paint, livery.White.Color, livery.PatchStrength * 0.75f);
        }
        else if (coat == livery.Trim && chance > 1 - livery.PatchShare * 0.7f) return Mix(paint, livery.Hull.Color, livery.PatchStrength * 0.4f);
        return paint;
    }
}
