using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

// What is bolted onto a hull: pipes, guns, engines, domes, hatches, sockets. A gun is made of pipes, a turret of a dome, a
// gun and a plate: they are ordered in the words of recipes, which know all the rest.
sealed partial class Ship
{
    void Pipe(Step step)
    {
        var pipe = new Strand(step.Knots, step.Number("r", 1.2f));
        var coat = livery[step.Text("m", "metal"), step];
        bool stands = !step.Has("z");
        float floor = step.Number("z", 0), ring = step.Number("ring", 0);
        Each(pipe.Left, pipe.Top, pipe.Right, pipe.Bottom, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
        {
            var near = pipe.At(side, y);
            var cover = Cover(near.Radius - near.Distance);
            if (cover <= 0) return;
            var height = 0.4f + 1.2f * near.Radius * Ball(near.Distance / near.Radius);
            var isCollar = ring > 0 && MathF.Abs(Fraction(near.Along / ring) - 0.5f) < 0.14f;
            at.Lay(cover, (stands ? at.Ground : floor) + height + (isCollar ? 0.5f : 0), coat.Color * (isCollar ? 0.7f : 1), coat);
        });
    }

    /// <summary>Barrels forwards (or "back"), thicker at the root and at the muzzle.</summary>
    void Gun(Step step)
    {
        float length = step.Number("l", 10), radius = step.Number("r", 1.1f), gap = step.Number("gap", radius * 2.6f), count = step.Number("n", 1);
        var ahead = step.Has("back") ? 1 : -1;
        var isSolo = step.Has("solo");
        var rest = (step.Has("z") ? $" z={step.Number("z", 0)}" : "") + (isSolo ? " solo" : "");
        var root = step.Point;
        for (var i = 0; i < count; i++)
        {
            var x = root.X + (i - (count - 1) / 2) * gap;
            if (x < -0.01f && !isSolo) continue;
            void Barrel(float from, float to, float thickness, string coat) =>
                Pipe(new($"pipe {x},{root.Y + ahead * length * from} {x},{root.Y + ahead * length * to} r={radius * thickness} m={coat}{rest}",
                    step.Place));
            Barrel(0, 1, 1, "dark");
            Barrel(0, 0.45f, 1.45f, "metal");
            Barrel(0.86f, 1, 1.3f, "metal");
        }
    }

    /// <summary>A dark ring, barrels, and a plated house over their roots.</summary>
    void Turret(Step step)
    {
        float r = step.Number("r", 5), length = step.Number("l", r * 1.9f), barrels = step.Number("n", 2);
        var coat = step.Text("m", "hull");
        var ahead = step.Has("back") ? 1 : -1;
        var rest = (step.Has("solo") ? " solo" : "") + (step.Has("back") ? " back" : "");
        var houseRest = step.Has("solo") ? " solo" : "";
        foreach (var knot in step.Knots)
        {
            Dome(new($"dome {knot.X},{knot.Y} r={r * 1.12f} m=dark h=.8{houseRest}", step.Place));
            Gun(new($"gun {knot.X},{knot.Y + ahead * r * 0.3f} l={length} r={r * 0.17f} n={barrels} gap={r * 0.62f}{rest}", step.Place));
            string Corner(float across, float back) => $"{knot.X + across * r * 0.82f},{knot.Y - ahead * back * r * 0.82f}";
            var half = $"{Corner(.55f, -1)} {Corner(.95f, -.35f)} {Corner(.85f, .7f)} {Corner(.45f, 1)}";
            var house = MathF.Abs(knot.X) < 0.01f
                ? $"{Corner(0, -1)} {half} {Corner(0, 1)}"
                : $"{Corner(-.55f, -1)} {half} {Corner(-.45f, 1)} {Corner(-.85f, .7f)} {Corner(-.95f, -.35f)}";
            Plate(new($"plate {house} m={coat} h={1.2f + r * 0.12f} b={r * 0.25f} p=0 cr=.6{houseRest}", step.Place));
        }
    }

    /// <summary>A ribbed nozzle with a hot end.</summary>
    void Engine(Step step)
    {
        Wake(step);
        float r = step.Number("r", 3.4f), length = step.Number("l", r * 1.5f), floor = step.Number("z", 0.5f);
        Coat metal = livery["metal", step], dark = livery["dark", step];
        foreach (var knot in step.Knots)
            Each(knot.X - r * 1.3f, knot.Y - 1, knot.X + r * 1.3f, knot.Y + length + 1, step.Has("solo"),
                (ref Sample at, float x, float y, float side) =>
            {
                var along = (y - knot.Y) / length;
                if (along is < 0 or > 1) return;
                var radius = r * (0.82f + 0.28f * Smooth(0.1f, 0.9f, along));
                var across = MathF.Abs(side - knot.X);
                var cover = Cover(MathF.Min(radius - across, MathF.Min(along, 1 - along) * length + 0.2f));
                if (cover <= 0) return;
                var isRib = Fraction(along * length / 1.8f) < 0.4f;
                var coat = along > 0.72f ? metal : dark;
                at.Lay(cover, floor + radius * 0.9f * Ball(across / radius) - (isRib ? 0.35f : 0), coat.Color * (isRib ? 0.62f : 1), coat);
                float heat = Smooth(0.62f, 1, along), middle = across * across / (radius * radius);
                at.Glow += livery.Glow * (heat * heat * 1.3f * (1 - 0.6f * middle));
                if (along > 0.9f) at.Glow += Mix(livery.Glow, Vector3.One, 0.55f) * (1.1f * (1 - middle));
            });
    }

    void Dome(Step step)
    {
        var middle = step.Point;
        float r = step.Number("r", 3), ry = step.Number("ry", r), height = step.Number("h", r * 0.55f);
        var name = step.Text("m", "glass");
        var coat = livery[name, step];
        Each(middle.X - r, middle.Y - ry, middle.X + r, middle.Y + ry, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
        {
            float u = (side - middle.X) / r, v = (y - middle.Y) / ry, reach = Length(u, v);
            var cover = Cover((1 - reach) * MathF.Min(r, ry));
            if (cover <= 0) return;
            at.Lay(cover, at.Ground + height * Ball(reach), coat.Color, coat);
            if (name != "glass") return;
            at.Glow += livery.Glow * (0.5f * Smooth(0.95f, 0.2f, reach) * Smooth(-0.9f, 0.9f, v + u * 0.3f) * cover);
            if (reach > 0.80f) at.Groove = 0.6f;
        });
    }

    /// <summary>A segmented ring, glowing in its middle if "g" says so.</summary>
    void Ring(Step step)
    {
        var middle = step.Point;
        float r = step.Number("r", 10), w = step.Number("w", 3), thickness = step.Number("h", 2.4f),
            floor = step.Number("z", 0), count = step.Number("n", 12), glow = step.Number("g", 0);
        var stands = !step.Has("z");
        var coat = livery[step.Text("m", "hull"), step];
        var dents = seed + line;
        Each(middle.X - r - w, middle.Y - r - w, middle.X + r + w, middle.Y + r + w, step.Has("solo"),
            (ref Sample at, float x, float y, float side) =>
        {
            float dx = side - middle.X, dy = y - middle.Y, off = MathF.Abs(Length(dx, dy) - r), depth = w - off;
            var cover = Cover(depth);
            if (cover <= 0) return;
            var segment = MathF.Atan2(dy, dx) / MathF.Tau * count;
            var groove = Clamp(1 - MathF.Min(Fraction(segment), 1 - Fraction(segment)) * 2 * MathF.PI * r / count / 0.5f);
            var height = (stands ? at.Ground : floor) + thickness * Clamp(depth / (w * 0.55f)) - 0.6f * groove;
            at.Lay(cover, height, coat.Color * (0.94f + 0.12f * Noise.Grain((int)MathF.Floor(segment), dents, 3)), coat, 0.6f * groove);
            at.Ground = Mix(at.Ground, height, cover);
            at.Glow += livery.Glow * (glow * Smooth(w * 0.22f, w * 0.08f, off) * cover);
        });
    }

    /// <summary>A grid of missile hatches.</summary>
    void Cells(Step step)
    {
        var middle = step.Point;
        float w = step.Number("w", 10), l = step.Number("l", 10), columns = step.Number("nx", 3), rows = step.Number("ny", 3);
        Coat frame = livery["frame", step], hatch = livery[step.Text("m", "white"), step];
        float cellWidth = w / columns, cellHeight = l / rows;
        Each(middle.X - w / 2, middle.Y - l / 2, middle.X + w / 2, middle.Y + l / 2, step.Has("solo"),
            (ref Sample at, float x, float y, float side) =>
        {
            var cover = Cover(MathF.Min(w / 2 - MathF.Abs(side - middle.X), l / 2 - MathF.Abs(y - middle.Y)));
            if (cover <= 0) return;
            float u = (Fraction((side - middle.X + w / 2) / cellWidth) - 0.5f) * cellWidth,
                v = (Fraction((y - middle.Y + l / 2) / cellHeight) - 0.5f) * cellHeight;
            var depth = MathF.Min(cellWidth / 2 - MathF.Abs(u), cellHeight / 2 - MathF.Abs(v)) - 0.55f;
            var lid = Clamp(depth * density * 2 + 0.5f);
            var isMouth = Length(u, v) < MathF.Min(cellWidth, cellHeight) * 0.26f;
            at.Lay(cover, at.Ground + 0.3f + 0.9f * Clamp(depth / 0.7f) - (isMouth ? 0.7f : 0),
                isMouth ? frame.Color * 0.6f : Mix(frame.Color * 0.7f, hatch.Color * 0.8f, lid), hatch,
                lid < 0.5f ? 0.35f : 0);
        });
    }

    void Vent(Step step)
    {
        var middle = step.Point;
        float w = step.Number("w", 6) / 2, l = step.Number("l", 6) / 2, count = step.Number("n", 4), glow = step.Number("g", 0);
        var coat = livery["dark", step];
        Each(middle.X - w, middle.Y - l, middle.X + w, middle.Y + l, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
        {
            var depth = MathF.Min(w - MathF.Abs(side - middle.X), l - MathF.Abs(y - middle.Y));
            var cover = Cover(depth);
            if (cover <= 0) return;
            var slat = Fraction((y - middle.Y + l) / (2 * l) * count);
            at.Lay(cover, at.Height - 1.4f + 1.3f * slat, coat.Color * (0.5f + 0.9f * slat), coat, depth < 0.5f ? 0.5f : 0);
            if (slat < 0.45f && depth > 0.5f) at.Glow += livery.Glow * glow;
        });
    }

    /// <summary>An open socket; its shape shows what fits: round for weapons, "hex" for a shield generator, "square" for a module.</summary>
    void Slot(Step step)
    {
        var middle = step.Point;
        var r = step.Number("r", 8);
        var shape = step.Text("k", "round");
        if (isArmed)
        {
            Fill(middle, r, shape, step.Place);
            return;
        }
        Coat metal = livery["metal", step], frame = livery["frame", step];
        Each(middle.X - r - 1, middle.Y - r - 1, middle.X + r + 1, middle.Y + r + 1, step.Has("solo"),
            (ref Sample at, float x, float y, float side) =>
        {
            float dx = side - middle.X, dy = y - middle.Y, ax = MathF.Abs(dx), ay = MathF.Abs(dy), rim = r * 0.2f;
            var reach = shape switch
            {
                "square" => MathF.Max(MathF.Max(ax, ay), (ax + ay) * 0.78f),
                "hex" => MathF.Max(ax, ax * 0.5f + ay * 0.866f),
                _ => Length(dx, dy),
            };
            var depth = r - reach;
            var cover = Cover(depth);
            if (cover <= 0) return;
            if (depth < rim)
            {
                at.Lay(cover, at.Height + 0.9f * Clamp(MathF.Min(depth, rim - depth) / rim * 3), metal.Color * 0.85f, metal);
                return;
            }
            // A well with a hub and four spokes, light rising between them.
            var share = reach / (r - rim);
            var spoke = MathF.Abs(MathF.Cos(MathF.Atan2(dy, dx) * 2));
            var height = at.Height - 2.2f * Clamp((depth - rim) / 0.8f);
            var paint = frame.Color * 0.75f;
            if (share < 0.2f) (height, paint) = (height + 0.3f, frame.Color * 0.6f);
            else if (share < 0.42f) (height, paint) = (height + 1.2f * Clamp((0.42f - share) * r / 0.7f), metal.Color * 0.5f);
            else if (spoke < 0.22f) (height, paint) = (height + 0.8f, metal.Color * 0.45f);
            at.Lay(cover, height, paint, frame);
            at.Glow += livery.Glow * (0.55f * Smooth(0.12f, 0, MathF.Abs(share - 0.72f)) * Smooth(0.55f, 0.75f, spoke));
        });
    }

    void Fill(Vector2 at, float r, string shape, string place)
    {
        switch (shape)
        {
            case "square":
                var corners = $"{at.X - r},{at.Y - r} {at.X + r},{at.Y - r} {at.X + r},{at.Y + r} {at.X - r},{at.Y + r}";
                Plate(new($"plate {corners} m=gold h=3 b={r * 0.3f} p=0", place));
                Dome(new($"dome {at.X},{at.Y} r={r * 0.45f}", place));
                break;
            case "hex":
                Ring(new($"ring {at.X},{at.Y} r={r * 0.8f} w={r * 0.3f} m=white", place));
                Dome(new($"dome {at.X},{at.Y} r={r * 0.55f} m=dark", place));
                Lamp(new($"lamp {at.X},{at.Y} r={r * 0.35f}", place));
                break;
            default:
                Turret(new($"turret {at.X},{at.Y} r={r * 0.95f} m=white", place));
                break;
        }
    }

    /// <summary>The height of a ball of radius 1 at this distance from its middle.</summary>
    static float Ball(float reach) => MathF.Sqrt(MathF.Max(0, 1 - reach * reach));
}
