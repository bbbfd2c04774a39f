using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A sprite over the whole rectangle, its border kept; without a sprite a plain colour.</summary>
public class Image : Graphic, IMeasured
{
    public Sprite? Sprite { get; set; }

    /// <summary>0 to 1: how much of the picture is shown, from <see cref="FillFrom"/> on.</summary>
    public float FillAmount { get; set; } = 1;
    public Fill FillFrom { get; set; }

    /// <summary>The picture keeps its proportions and stands in the middle; without one, nothing is seen.</summary>
    public bool KeepsShape { get; set; }

    public float LeastAlong(int axis) => 0;
    public float WantedAlong(int axis) => Sprite is { HasBorder: false } sprite ? sprite.Area.Size[axis] : 0;

    internal override void Draw(Batch batch, in Matrix3x2 place, Color shade)
    {
        if (KeepsShape && Sprite is null) return;
        var tint = Color * shade;
        var sprite = Sprite ?? Sprite.White;
        var area = Rect.Area;
        if (KeepsShape)
        {
            var size = sprite.Size * MathF.Min(area.Size.X / sprite.Size.X, area.Size.Y / sprite.Size.Y);
            area = new Area(area.Center - size / 2, area.Center + size / 2);
        }
        if (FillAmount < 1) batch.Filled(sprite, place, area, tint, FillFrom, FillAmount);
        else if (sprite.HasBorder) batch.Sliced(sprite, place, area, tint);
        else batch.Sprite(sprite, place, area, tint);
    }
}

/// <summary>A whole texture or a piece of it: tiles that repeat, the picture of a camera.</summary>
public class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>The piece that is shown, in widths and heights of the texture from its lower left; more than 1 repeats it.</summary>
    public Area Piece { get; set; } = new(0, 0, 1, 1);

    internal override void Draw(Batch batch, in Matrix3x2 place, Color shade) =>
        batch.Quad(Texture ?? Texture.White, place, Rect.Area,
            new Area(Piece.Min with { Y = 1 - Piece.Min.Y }, Piece.Max with { Y = 1 - Piece.Max.Y }), Color * shade);
}
