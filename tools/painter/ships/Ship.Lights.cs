using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

// Lamps, light strips, windows, and paint over the finished hull. Each light sits in a dark socket: on light armour it would vanish otherwise.
sealed partial class Ship
{
    void Lamp(Step step)
    {
        float r = step.Number("r", 1.1f), strength = step.Number("i", 2.2f);
        var color = livery.Light(step.Text("c", "glow"));
        foreach (var knot in step.Knots)
            Each(knot.X - r * 2, knot.Y - r * 2, knot.X + r * 2, knot.Y + r * 2, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
            {
                if (at.Cover < 0.5f) return;
                var reach = Length(side - knot.X, y - knot.Y);
                at.Paint *= 1 - 0.78f * Smooth(r * 2, r * 1.25f, reach);
                at.Glow += Mix(color, Vector3.One, 0.35f * Smooth(r, 0, reach)) * (strength * Smooth(r * 1.15f, r * 0.55f, reach));
            });
    }

    /// <summary>A strip of light, or with "m" a painted stripe.</summary>
    void Line(Step step)
    {
        var strand = new Strand(step.Knots, step.Number("r", 0.6f));
        var coat = step.Has("m") ? livery[step.Text("m", ""), step] : null;
        var color = livery.Light(step.Text("c", "glow"));
        float strength = step.Number("i", 1), dash = step.Number("dash", 0);
        Each(strand.Left - 0.5f, strand.Top - 0.5f, strand.Right + 0.5f, strand.Bottom + 0.5f, step.Has("solo"),
            (ref Sample at, float x, float y, float side) =>
        {
            if (at.Cover < 0.5f) return;
            var near = strand.At(side, y);
            var depth = near.Radius - near.Distance;
            if (coat == null && dash == 0)
            {
                var socket = Clamp((depth + 0.9f) * density * 2);
                at.Paint *= 1 - 0.8f * socket;
                at.Height -= 0.5f * socket;
            }
            var cover = Clamp(depth * density * 2 + 0.5f);
            if (cover <= 0 || (dash > 0 && Fraction(near.Along / dash) > 0.6f)) return;
            if (coat != null) at.Paint = Mix(at.Paint, coat.Color, cover * 0.92f);
            else
            {
                at.Glow += color * (strength * cover);
                at.Height -= 0.3f * cover;
            }
        });
    }

    /// <summary>Paint breathed on, strongest in its middle: soot behind a nozzle, the red of a cheek.</summary>
    void Tint(Step step)
    {
        float r = step.Number("r", 8), ry = step.Number("ry", r), strength = step.Number("i", 0.5f);
        var coat = livery[step.Text("m", "dark"), step];
        foreach (var knot in step.Knots)
            Each(knot.X - r, knot.Y - ry, knot.X + r, knot.Y + ry, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
                at.Paint = Mix(at.Paint, coat.Color, strength * Smooth(1, 0, Length((side - knot.X) / r, (y - knot.Y) / ry))));
    }

    /// <summary>A row of windows from one point to another; behind some of them people sleep.</summary>
    void Windows(Step step)
    {
        var count = (int)step.Number("n", 5);
        var r = step.Number("r", 0.55f);
        var color = livery.Light(step.Text("c", "warm"));
        var knots = step.Knots;
        if (knots.Length != 2) throw step.Error("windows run from one point to another.");
        for (var i = 0; i < count; i++)
        {
            var share = count == 1 ? 0 : i / (count - 1f);
            float middleX = Mix(knots[0].X, knots[1].X, share), middleY = Mix(knots[0].Y, knots[1].Y, share);
            var light = color * (Noise.Grain(i, line, seed) < 0.25f ? 0.4f : 1.5f);
            Each(middleX - 2, middleY - 2, middleX + 2, middleY + 2, step.Has("solo"), (ref Sample at, float x, float y, float side) =>
            {
                if (at.Cover < 0.5f) return;
                at.Glow += light *
                    (Clamp((r - MathF.Abs(side - middleX)) * density * 2 + 0.5f) * Clamp((r * 1.1f - MathF.Abs(y - middleY)) * density * 2 + 0.5f));
            });
        }
    }
}
