using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A picture: a rectangle of a texture, with the point that it is placed by.</summary>
/// <param name="name">The last part of its path, without extension: "Money".</param>
/// <param name="x">From the texture's top left corner, in pixels, as y is.</param>
/// <param name="pivot">The point that lies on the object's position, as a share from the lower left.</param>
/// <param name="border">Left, bottom, right and top pixels that keep their size when the picture is stretched.</param>
public sealed class Sprite(string name, Texture texture, int x, int y, int width, int height, Vector2 pivot,
    Vector4 border = default, float pixelsPerUnit = 1)
{
    /// <summary>A plain white one, to be tinted.</summary>
    public static readonly Sprite White = new(Texture.White);

    /// <summary>A whole texture as one picture.</summary>
    public Sprite(Texture texture, float pixelsPerUnit = 1)
        : this(texture.Name, texture, 0, 0, texture.Width, texture.Height, new Vector2(0.5f), default, pixelsPerUnit) { }

    public string Name { get; } = name;
    public Texture Texture { get; } = texture;

    /// <summary>In pixels.</summary>
    public Vector2 Size { get; } = new(width, height);
    public float PixelsPerUnit { get; } = pixelsPerUnit;
    public Vector2 Pivot { get; } = pivot;
    public Vector4 Border { get; } = border;
    public bool HasBorder => Border != Vector4.Zero;

    /// <summary>Where it lies around the object's position, in units.</summary>
    public Area Area { get; } = new(-pivot * new Vector2(width, height) / pixelsPerUnit,
        (Vector2.One - pivot) * new Vector2(width, height) / pixelsPerUnit);
    public Area Uv { get; } = texture.Uv(x, y, width, height);

    public override string ToString() => Name;
}
