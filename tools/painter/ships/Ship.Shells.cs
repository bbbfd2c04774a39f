using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

// What the Thren grow: limbs of rings, ribbed shells, skins, glowing organs.
sealed partial class Ship
{
    /// <summary>Limbs that melt into each other. The last half of a claw fades to pale bone.</summary>
    void Bone(List<Step> steps)
    {
        var first = steps[0];
        var isSolo = first.Has("solo");
        float melt = first.Number("k", 3), floor = first.Number("z", 0), rings = first.Number("seg", 0);
        Coat coat = livery[first.Text("m", "hull"), first], dark = livery["dark", first], accent = livery["accent", first],
            pale = livery["bone", first];
        var dents = seed + line * 61;
        var limbs = steps.Select(step => new Strand(step.Knots, 1, isCurved: true)).ToArray();
        var segments = steps.Select(step => step.Number("seg", rings)).ToArray();
        var tips = steps.Select((step, i) => step.Number("tip", limbs[i].Tip.R < 1.3f ? 0.75f : 0)).ToArray();
        foreach (var step in steps.Skip(1)) step.ExpectAllRead();

        var room = melt * 0.4f;
        Each(limbs.Min(limb => limb.Left) - room, limbs.Min(limb => limb.Top) - room, limbs.Max(limb => limb.Right) + room,
            limbs.Max(limb => limb.Bottom) + room, isSolo, (ref Sample at, float x, float y, float side) =>
        {
            // Depth from the surface, as for a ball: smooth where limbs meet.
            float depth = float.MinValue, thickness = 1, deepest = float.MinValue;
            (float Side, float Along, int Limb) on = default;
            for (var i = 0; i < limbs.Length; i++)
            {
                var near = limbs[i].At(side, y);
                var own = (near.Radius * near.Radius - near.Distance * near.Distance) / (2 * near.Radius);
                if (own > deepest) (deepest, on) = (own, (near.Side, near.Along, i));
                if (i == 0) (depth, thickness) = (own, near.Radius);
                else if (own > -melt * 3 || depth < 0)
                {
                    var share = Clamp(0.5f + 0.5f * (depth - own) / melt);
                    depth = Mix(own, depth, share) + melt * share * (1 - share);
                    thickness = Mix(near.Radius, thickness, share);
                }
            }
            var cover = Cover(depth);
            if (cover <= 0)
            {
                if (depth > -1.5f && at.Cover > 0) at.Groove = MathF.Max(at.Groove, 0.6f * (1 + depth / 1.5f));
                return;
            }
            var height = floor + MathF.Sqrt(MathF.Max(0, 2 * thickness * depth)) * 0.62f;
            if (height < at.Height - 0.6f && at.Cover > 0.5f) return;

            var ridge = Clamp(depth / (thickness * 0.5f));
            var paint = Mix(dark.Color, coat.Color, Smooth(0.02f, 0.55f, ridge));
            var groove = 0f;
            if (segments[on.Limb] is > 0 and var length)
            {
                var ring = on.Along / length + 0.5f * on.Side * on.Side;
                var share = Fraction(ring);
                height += 0.16f * length * share * Smooth(0, 0.3f, ridge) - 0.5f * Smooth(0.14f, 0, share) * Smooth(0, 0.2f, ridge);
                paint *= (0.72f + 0.5f * share) * (0.92f + 0.16f * Noise.Grain((int)MathF.Floor(ring), dents, 3));
                groove = 0.65f * (Smooth(0.16f, 0.02f, share) + Smooth(0.95f, 1, share) * 0.5f) * Smooth(0, 0.3f, ridge);
            }
            var skin = Noise.Cloud(x * 0.22f, y * 0.22f, 4, dents);
            paint = Mix(paint * (0.72f + 0.56f * skin), accent.Color,
                Smooth(0.5f, 0.8f, Noise.Cloud(x * 0.35f + 9, y * 0.35f, 3, dents + 2)) * 0.35f);
            paint = Mix(paint, pale.Color * 0.8f, Smooth(0.45f, 1, on.Along / MathF.Max(1, limbs[on.Limb].Span)) * tips[on.Limb]);
            at.Lay(cover, height + (skin - 0.5f) * 0.7f, paint, coat, groove * cover);
        });
    }

    /// <summary>A large smooth plate with ribs that fan out from a root; their grooves may glow. One that lies "on" others follows them.</summary>
    void Shell(Step step)
    {
        var outline = new Outline(step.Knots);
        Coat coat = livery[step.Text("m", "hull"), step], inner = livery[step.Text("m2", "dark"), step],
            rim = livery[step.Text("rim", "accent"), step];
        float floor = step.Number("z", 1), thickness = step.Number("h", 0.75f), ribs = step.Number("rib", 0),
            glow = step.Number("g", 0), rough = step.Number("skin", 1);
        float rootX = step.Number("rx", 0), rootY = step.Number("ry", (outline.Top + outline.Bottom) / 2);
        var follows = step.Has("on");
        var dents = seed + line * 37;
        var dome = new Swelling(outline);

        Each(outline.Left, outline.Top, outline.Right, outline.Bottom, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
        {
            var depth = outline.Depth(side, y);
            var cover = Cover(depth);
            if (cover <= 0)
            {
                if (depth > -2 && at.Cover > 0 && at.Height < floor + 2) at.Groove = MathF.Max(at.Groove, 0.7f * (1 + depth / 2));
                return;
            }
            var rise = dome.Rise(side, y, depth);
            var height = (follows ? at.Ground : floor) + 1.1f * Clamp(depth / 0.9f) +
                thickness * dome.Highest * MathF.Sqrt(1 - (1 - rise) * (1 - rise));
            if (!follows && height < at.Height - 1.5f && at.Cover > 0.5f) return;

            var paint = Mix(coat.Color, inner.Color, Smooth(0.1f, 0.95f, rise) * 0.75f);
            float groove = 0, light = 0;
            if (ribs > 0)
            {
                float dx = side - rootX, dy = y - rootY;
                var fan = MathF.Atan2(dy, dx) / MathF.PI * ribs + (Noise.Cloud(side * 0.09f, y * 0.09f, 2, dents) - 0.5f) * 0.5f;
                var off = MathF.Abs(Fraction(fan) - 0.5f) * 2;
                // Near the root the ribs lie too close to be told apart.
                var spread = Clamp(Length(dx, dy) * MathF.PI / ribs / 3);
                height += (0.9f * MathF.Sqrt(1 - off * off * 0.98f) - 0.5f) * spread;
                groove = Smooth(0.80f, 0.97f, off) * spread;
                paint *= 1.12f - 0.35f * off * spread;
                light = glow * groove * Smooth(0, 0.25f, rise);
            }
            var skin = Noise.Cloud(side * 0.16f, y * 0.16f, 4, dents);
            paint = Mix(paint, rim.Color, Smooth(2, 0.5f, depth) * 0.75f) * (1 + 0.6f * rough * (skin - 0.5f));
            height += (skin - 0.5f) * 0.8f * rough;
            at.Lay(cover, height, paint, coat, 0.6f * groove * cover);
            at.Ground = Mix(at.Ground, height, cover);
            at.Glow += livery.Glow * (light * cover);
        });
    }

    /// <summary>Thin skin between ribs, with light in its veins.</summary>
    void Fin(Step step)
    {
        var outline = new Outline(step.Knots);
        float rootX = step.Number("rx", 0), rootY = step.Number("ry", 0), ribs = step.Number("n", 6), glow = step.Number("g", 0.25f);
        Coat coat = livery[step.Text("m", "flesh"), step], dark = livery["dark", step];
        var dents = seed + line * 13;
        var span = MathF.Max(outline.Width, outline.Height);
        var cold = Tone.Light("3A6CFF");
        Each(outline.Left, outline.Top, outline.Right, outline.Bottom, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
        {
            var depth = outline.Depth(side, y);
            var cover = Cover(depth);
            if (cover <= 0) return;
            float dx = side - rootX, dy = y - rootY, reach = Length(dx, dy);
            var fan = MathF.Atan2(dy, dx) * ribs / MathF.PI * 2 + (Noise.Cloud(x * 0.12f, y * 0.12f, 2, dents) - 0.5f) * 0.6f;
            var off = MathF.Abs(Fraction(fan) - 0.5f) * 2;
            float rib = Smooth(0.62f, 0.95f, off), edge = Smooth(2.2f, 0.5f, depth), firm = MathF.Max(rib, edge);
            var height = 0.9f * rib + 0.7f * Smooth(0, 1.5f, depth) + 0.5f * edge;
            if (at.Cover > 0.5f && at.Height > height) return;
            var skin = Mix(coat.Color, dark.Color * 1.3f, Smooth(0, 0.8f * span, reach)) * (0.6f + 0.6f * Noise.Cloud(x * 0.3f, y * 0.3f, 3, dents));
            at.Lay(cover, height, Mix(skin, dark.Color * 1.5f, firm * 0.85f), coat);
            at.Thin = 0.12f * (1 - firm) * cover;
            var fade = MathF.Exp(-reach / MathF.Max(6, 0.45f * span));
            var vein = (0.15f + 0.85f * Smooth(0.35f, 0.05f, off)) * (1 - edge) * Smooth(0, 6, depth);
            at.Glow += Mix(livery.Glow, cold, 0.5f * (1 - fade)) * (glow * vein * cover * fade * 1.8f);
        });
    }

    void Sac(Step step)
    {
        var strength = step.Number("i", 1);
        var color = livery.Light(step.Text("c", "glow"));
        var glass = livery["glass", step];
        foreach (var knot in step.Knots)
        {
            var r = knot.R > 0 ? knot.R : 2;
            Each(knot.X - r * 1.4f, knot.Y - r * 1.4f, knot.X + r * 1.4f, knot.Y + r * 1.4f, step.Has("solo"),
                (ref Sample at, float x, float y, float side) =>
            {
                if (at.Cover < 0.5f) return;
                float u = (side - knot.X) / r, v = (y - knot.Y) / r, reach = Length(u, v);
                if (reach > 1.35f) return;
                if (reach > 1) // a lip around it
                {
                    at.Height += 0.7f * Smooth(1.35f, 1.1f, reach) * Smooth(1, 1.1f, reach);
                    at.Groove = MathF.Max(at.Groove, Smooth(1.12f, 1, reach) * 0.8f);
                    return;
                }
                var cover = Cover((1 - reach) * r);
                at.Lay(cover, at.Height + r * 0.45f * Ball(reach) - 0.3f, color * 0.22f, glass);
                var heart = Smooth(1.05f, 0, Length(u - 0.12f, v - 0.18f));
                var light = 0.10f + 1.25f * heart * heart * (0.75f + 0.5f * Noise.Cloud(side * 0.9f, y * 0.9f, 2, seed));
                at.Glow += Mix(color, Vector3.One, 0.55f * Smooth(0.45f, 0, reach)) * (strength * light * cover);
            });
        }
    }

    /// <summary>
    /// How far inside an outline, smoothly: the plain distance has a crease along the middle, which no shell has. Here the
    /// whole edge counts, each part by the inverse fourth power of its distance.
    /// </summary>
    sealed class Swelling
    {
        readonly (float X, float Y, float Share)[] edge;
        readonly float step;

        public Swelling(Outline outline)
        {
            step = MathF.Max(0.8f, (outline.Width + outline.Height) / 70);
            edge = [.. outline.Walk(step)];
            for (var i = 0; i < 144; i++)
            {
                float x = outline.Left + outline.Width * (i % 12 + 0.5f) / 12, y = outline.Top + outline.Height * (i / 12 + 0.5f) / 12;
                if (outline.Depth(x, y) > 0) Highest = MathF.Max(Highest, Depth(x, y));
            }
        }

        public float Highest { get; }

        /// <summary>0 at the edge, 1 at the summit. Right at the edge the exact distance serves.</summary>
        public float Rise(float x, float y, float exact) => Clamp(Mix(exact, Depth(x, y), Smooth(step * 0.6f, step * 2.2f, exact)) / Highest);

        float Depth(float x, float y)
        {
            float sum = 0;
            foreach (var (ex, ey, share) in edge)
            {
                float dx = x - ex, dy = y - ey, square = dx * dx + dy * dy + 0.02f;
                sum += share / (square * square);
            }
            return MathF.Pow(sum * 0.6366f, -1f / 3);
        }
    }
}
