using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>From which side a picture fills up: bars from an edge, clocks and cooldowns round the centre from the top.</summary>
public enum Fill { FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise }

public sealed partial class Batch
{
    /// <summary>At its own size, its pivot on the place.</summary>
    public void Sprite(Sprite sprite, in Matrix3x2 place, Color color) => Quad(sprite.Texture, place, sprite.Area, sprite.Uv, color);

    /// <summary>Stretched over an area.</summary>
    public void Sprite(Sprite sprite, in Matrix3x2 place, in Area area, Color color) => Quad(sprite.Texture, place, area, sprite.Uv, color);

    /// <summary>Stretched over an area, while its border keeps its width: plates, buttons, bars.</summary>
    /// <param name="shown">Only this part of the area is drawn.</param>
    public void Sliced(Sprite sprite, in Matrix3x2 place, in Area area, Color color, Area? shown = null)
    {
        var visible = shown ?? area;
        var border = sprite.Border / sprite.PixelsPerUnit;
        // Too small for its borders, a picture squeezes them.
        var squeeze = MathF.Min(1,
            MathF.Min(area.Size.X / MathF.Max(border.X + border.Z, 1e-3f), area.Size.Y / MathF.Max(border.Y + border.W, 1e-3f)));
        border *= squeeze;
        var share = sprite.Border / new Vector4(sprite.Size, sprite.Size.X, sprite.Size.Y);

        Span<float> x = [area.Min.X, area.Min.X + border.X, area.Max.X - border.Z, area.Max.X];
        Span<float> y = [area.Min.Y, area.Min.Y + border.Y, area.Max.Y - border.W, area.Max.Y];
        Span<float> u = [0, share.X, 1 - share.Z, 1];
        Span<float> v = [0, share.Y, 1 - share.W, 1];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var piece = new Area(new Vector2(x[column], y[row]), new Vector2(x[column + 1], y[row + 1]));
                var uv = new Area(sprite.Uv.At(new Vector2(u[column], v[row])), sprite.Uv.At(new Vector2(u[column + 1], v[row + 1])));
                Part(sprite.Texture, place, piece, uv, color, visible);
            }
        }
    }

    /// <summary>Fills up from 0 to 1.</summary>
    public void Filled(Sprite sprite, in Matrix3x2 place, in Area area, Color color, Fill fill, float amount)
    {
        amount = Maths.Clamp01(amount);
        if (amount == 0) return;
        if (fill is Fill.Clockwise or Fill.CounterClockwise) Round(sprite, place, area, color, fill == Fill.Clockwise ? 1 : -1, amount);
        else if (sprite.HasBorder) Sliced(sprite, place, area, color, Part(area, fill, amount));
        else Part(sprite.Texture, place, area, sprite.Uv, color, Part(area, fill, amount));
    }

    static Area Part(in Area area, Fill fill, float amount) => fill switch
    {
        Fill.FromLeft => area with { Max = area.At(new Vector2(amount, 1)) },
        Fill.FromRight => area with { Min = area.At(new Vector2(1 - amount, 0)) },
        Fill.FromBottom => area with { Max = area.At(new Vector2(1, amount)) },
        _ => area with { Min = area.At(new Vector2(0, 1 - amount)) },
    };

    // As much of a textured rectangle as lies within the visible area.
    void Part(Texture texture, in Matrix3x2 place, in Area area, in Area uv, Color color, in Area visible)
    {
        var part = area.Cut(visible);
        if (part.IsEmpty) return;
        var cut = part == area ? uv : new Area(uv.At((part.Min - area.Min) / area.Size), uv.At((part.Max - area.Min) / area.Size));
        Quad(texture, place, part, cut, color);
    }

    // Triangles from the centre to the rim; the rim bends at the corners, an eighth, three eighths … of the way round.
    void Round(Sprite sprite, in Matrix3x2 place, in Area area, Color color, int direction, float amount)
    {
        Span<Vector2> shares = stackalloc Vector2[4], points = stackalloc Vector2[4], uvs = stackalloc Vector2[4];
        Span<Color> colors = [color, color, color, color];
        shares[0] = new Vector2(0.5f);
        for (var from = 0f; from < amount;)
        {
            var to = MathF.Min(amount, (MathF.Floor(from * 4 + 0.5f) + 0.5f) / 4);
            shares[1] = OnRim(from * direction);
            shares[2] = shares[3] = OnRim(to * direction);
            for (var i = 0; i < 4; i++)
            {
                points[i] = area.At(shares[i]);
                uvs[i] = sprite.Uv.At(shares[i]);
            }
            Quad(sprite.Texture, place, points, uvs, colors);
            from = to;
        }
    }

    static Vector2 OnRim(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(0.5f) + new Vector2(sin, cos) * (0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));
    }
}
