using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Pixels on the graphics card, premultiplied: light without cover has alpha 0. They are fetched when first drawn,
/// so that without a window only sizes are known and nothing is read.
/// </summary>
/// <param name="paint">Writes all pixels, as RGBA rows from the top; null for a texture that is filled by <see cref="Write"/>. It may be
/// called on any thread.</param>
public class Texture(string name, int width, int height, Action<Span<byte>>? paint = null)
{
    public static readonly Texture White = new("White", 1, 1, static pixels => pixels.Fill(255));

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public Vector2 Size => new(Width, Height);

    /// <summary>Beams and scrolling skies run over the edge and begin again.</summary>
    public bool Repeats { get; init; }

    /// <summary>Small copies for drawing it small. A texture that is written to goes without.</summary>
    public bool HasSmallCopies { get; init; } = paint != null;

    internal uint Id { get; set; }

    /// <summary>The card holds it at half its size: see <see cref="Quality"/>.</summary>
    internal bool IsHalved { get; set; }

    internal Action<Span<byte>>? Paint => paint;

    /// <summary>Coordinates of a rectangle in pixels from the top left; Min belongs to its lower left corner.</summary>
    public Area Uv(float x, float y, float width, float height) =>
        new(new Vector2(x / Width, (y + height) / Height), new Vector2((x + width) / Width, y / Height));

    /// <summary>Replaces a rectangle, x and y from the top left, by premultiplied RGBA rows from the top.</summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels) => Gpu.Write(this, x, y, width, height, pixels);

    /// <summary>Gives the memory back. Drawn again, a texture with pixels of its own comes back.</summary>
    public void Free() => Gpu.Free(this);

    // Nobody holds it any more. The card is spoken to on the main thread only.
    ~Texture()
    {
        if (Id != 0) GameLoop.Post(Free);
    }

    public override string ToString() => $"{Name} ({Width} x {Height})";
}
