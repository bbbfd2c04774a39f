using System.IO.Compression;
using System.Numerics;

namespace Lampwarden.Tools;

/// <summary>Light and cover at a place.</summary>
delegate (Vector3 Light, float Cover) Shine(float x, float y);

/// <summary>
/// What a painter hands over: premultiplied pixels from the top left, red first. Colour beyond the cover is pure
/// light: drawn over another picture it adds to it, so that one way of blending serves ships and their lamps.
/// </summary>
sealed class Picture(int width, int height)
{
    /// <summary>In place of one whose recipe is wrong.</summary>
    public static Picture Unpainted => new(8, 8);

    public int Width => width;
    public int Height => height;
    public byte[] Pixels { get; init; } = new byte[width * height * 4];

    /// <summary>The point that is laid on a place, in pixels from the top left corner; it may lie outside.</summary>
    public Vector2 Pivot { get; set; } = new(width / 2f, height / 2f);

    /// <summary>Left, bottom, right and top edge that keep their size when the picture is stretched.</summary>
    public (int Left, int Bottom, int Right, int Top) Border { get; set; }

    public float PixelsPerUnit { get; set; } = 1;

    /// <summary>Paints what shines. It is asked for several places in each pixel.</summary>
    /// <param name="middle">Where the shine's own 0, 0 lies, in pixels from the top left corner.</param>
    /// <param name="unit">How many pixels one of its units has.</param>
    public static Picture Of(Shine shine, int width, int height, Vector2 middle, float unit)
    {
        const int Fine = 2, Samples = Fine * Fine;
        var picture = new Picture(width, height);
        Parallel.For(0, height, row =>
        {
            for (var column = 0; column < width; column++)
            {
                var light = Vector3.Zero;
                var cover = 0f;
                for (var sample = 0; sample < Samples; sample++)
                {
                    var x = (column + (sample % Fine + 0.5f) / Fine - middle.X) / unit;
                    var y = (row + (sample / Fine + 0.5f) / Fine - middle.Y) / unit;
                    var (shown, part) = shine(x, y);
                    light += shown;
                    cover += part;
                }
                picture.Set(column, row, Tone.ToScreen(Tone.Film(light / Samples)), Curves.Clamp(cover / Samples));
            }
        });
        return picture;
    }

    /// <summary>
    /// Colours as the screen shows them, already multiplied by the cover. Dithered by less than a step, so that soft skies have no bands.
    /// </summary>
    public void Set(int x, int y, Vector3 color, float cover)
    {
        var at = (y * width + x) * 4;
        var grain = Noise.Grain(x, y, 5);
        Pixels[at] = Step(color.X, grain);
        Pixels[at + 1] = Step(color.Y, grain);
        Pixels[at + 2] = Step(color.Z, grain);
        Pixels[at + 3] = Step(cover, 0.5f);
    }

    static byte Step(float value, float grain) => (byte)Math.Clamp(value * 255 + 0.05f + grain * 0.9f, 0, 255);

    /// <summary>The same picture without the empty margin, its pivot still on the same spot.</summary>
    public Picture Trimmed()
    {
        int left = width, top = height, right = -1, bottom = -1;
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var at = (y * width + x) * 4;
                if (Pixels[at] + Pixels[at + 1] + Pixels[at + 2] + Pixels[at + 3] < 6) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x);
                top = Math.Min(top, y);
                bottom = y;
            }
        return right < 0 ? Part(0, 0, 1, 1) : Part(left, top, right - left + 1, bottom - top + 1);
    }

    /// <summary>The same in the middle of a square, whatever its own shape: icons are all of one size. Halos end softly at its edge.</summary>
    public Picture Squared(int side)
    {
        var square = Part((width - side) / 2, (height - side) / 2, side, side);
        var soft = side * 0.07f;
        for (var i = 0; i < square.Pixels.Length; i++)
        {
            int x = i / 4 % side, y = i / 4 / side, edge = Math.Min(Math.Min(x, y), side - 1 - Math.Max(x, y));
            if (edge < soft) square.Pixels[i] = (byte)(square.Pixels[i] * (edge + 0.5f) / (soft + 0.5f));
        }
        return square;
    }

    /// <summary>A rectangle of it, which may reach beyond.</summary>
    Picture Part(int left, int top, int partWidth, int partHeight)
    {
        var part = new Picture(partWidth, partHeight) { Pivot = Pivot - new Vector2(left, top), PixelsPerUnit = PixelsPerUnit };
        int first = Math.Max(0, left), count = Math.Min(width, left + partWidth) - first;
        for (var y = Math.Max(0, top); y < Math.Min(height, top + partHeight); y++)
            Pixels.AsSpan((y * width + first) * 4, count * 4).CopyTo(part.Pixels.AsSpan(((y - top) * partWidth + first - left) * 4));
        return part;
    }

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(new ZLibStream(stream, CompressionLevel.Fastest));
        writer.Write(width);
        writer.Write(height);
        writer.Write(Pivot.X);
        writer.Write(Pivot.Y);
        writer.Write(Border.Left);
        writer.Write(Border.Bottom);
        writer.Write(Border.Right);
        writer.Write(Border.Top);
        writer.Write(PixelsPerUnit);
        writer.Write(Pixels);
    }

    public static Picture Read(Stream stream)
    {
        using var reader = new BinaryReader(new ZLibStream(stream, CompressionMode.Decompress));
        int width = reader.ReadInt32(), height = reader.ReadInt32();
        Vector2 pivot = new(reader.ReadSingle(), reader.ReadSingle());
        var border = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
        var pixelsPerUnit = reader.ReadSingle();
        return new Picture(width, height)
        {
            Pivot = pivot, Border = border, PixelsPerUnit = pixelsPerUnit, Pixels = reader.ReadBytes(width * height * 4),
        };
    }
}
