using System.IO.Compression;

namespace Lampwarden.Tools;

/// <summary>Lays pictures side by side on as few textures as they need, tall ones first, in rows.</summary>
static class Atlas
{
    const int Widest = 2048, Tallest = 4096;

    // Pictures start at every fourth pixel, with four of their own edge around them. Scaled down to a quarter, neighbours
    // still do not bleed into each other.
    const int Gap = 8, Raster = 4;

    /// <summary>How pictures are laid out. Whoever finds another text here than last time has to lay all of them anew.</summary>
    public static readonly string Layout = $"{Widest} {Tallest} {Gap} {Raster}";

    public sealed record Spot(int Sheet, int X, int Y);

    /// <summary>A place for each picture, and the size of each sheet.</summary>
    public static (Spot[] Spots, (int Width, int Height)[] Sheets) Arrange(IReadOnlyList<Picture> pictures)
    {
        var spots = new Spot[pictures.Count];
        var sheets = new List<(int Width, int Height)>();
        int x = 0, y = 0, row = 0, width = 0;
        void Close()
        {
            if (width > 0) sheets.Add((width, y + row));
            x = 0;
            y = 0;
            row = 0;
            width = 0;
        }

        // A picture alone fills its sheet to the edge, so that it can be repeated.
        var gap = pictures.Count == 1 ? 0 : Gap;
        foreach (var index in Enumerable.Range(0, pictures.Count).OrderByDescending(i => pictures[i].Height).ThenByDescending(i => pictures[i].Width))
        {
            int wide = Room(pictures[index].Width), high = Room(pictures[index].Height);
            if (x + wide > Widest && x > 0) (x, y, row) = (0, y + row, 0);
            if (y + high > Tallest && y > 0) Close();
            spots[index] = new(sheets.Count, x + gap / 2, y + gap / 2);
            (x, row, width) = (x + wide, Math.Max(row, high), Math.Max(width, x + wide));
        }
        Close();
        return (spots, [.. sheets]);

        int Room(int length) => gap == 0 ? length : (length + gap + Raster - 1) / Raster * Raster;
    }

    /// <summary>Copies a picture with its edge repeated into the gap: a plate that is stretched keeps its rim.</summary>
    public static void Place(byte[] sheet, int width, int height, Picture picture, int x, int y)
    {
        int left = Math.Min(x, Gap / 2), right = Math.Min(width - x - picture.Width, Gap / 2);
        for (var row = Math.Max(0, y - Gap / 2); row < Math.Min(height, y + picture.Height + Gap / 2); row++)
        {
            var from = picture.Pixels.AsSpan(Math.Clamp(row - y, 0, picture.Height - 1) * picture.Width * 4, picture.Width * 4);
            var to = sheet.AsSpan((row * width + x) * 4);
            from.CopyTo(to);
            for (var i = 0; i < right; i++) from[^4..].CopyTo(to[((picture.Width + i) * 4)..]);
            for (var i = 1; i <= left; i++) from[..4].CopyTo(sheet.AsSpan((row * width + x - i) * 4));
        }
    }

    public static void Write(Stream stream, int width, int height, byte[] pixels)
    {
        stream.Write(BitConverter.GetBytes(width));
        stream.Write(BitConverter.GetBytes(height));
        using var packed = new ZLibStream(stream, CompressionLevel.Fastest);
        packed.Write(pixels);
    }
}
