using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lampwarden.Engine;

/// <summary>
/// Pictures of glyphs at the very size in which they appear in the window, painted when first needed. A full atlas is
/// emptied, and every text takes its glyphs anew: see <see cref="Version"/>.
/// </summary>
internal static class GlyphAtlas
{
    const int PageSize = 2048, MostPages = 4, Gap = 1;

    /// <summary>Places between two pixels at which a glyph is painted, so that words keep their rhythm in small windows.</summary>
    public const int Steps = 4;

    readonly record struct Key(Face Face, ushort Id, int Size, int Step, int Outline, int Blur);

    /// <summary>A painted glyph: where it is on its page, and in pixels from the pen, y up.</summary>
    public sealed record Picture(Texture Page, Area Uv, Area Place);

    // Rows of the same height, filled from the left.
    sealed class Page
    {
        public readonly Texture Texture = new("Glyphs", PageSize, PageSize);
        public readonly List<(int Y, int Height, int Used)> Rows = [];
    }

    static readonly Dictionary<Key, Picture?> pictures = [];
    static readonly List<Page> pages = [new()];

    public static Texture FirstPage => pages[0].Texture;

    /// <summary>Rises when all pictures have become void.</summary>
    public static int Version { get; private set; }

    /// <param name="size">Of the font, in pixels.</param>
    /// <param name="step">How far right of a whole pixel the pen stands, in <see cref="Steps"/>.</param>
    /// <param name="outline">How far the picture reaches beyond the glyph, in pixels, and how far its edge is blurred.</param>
    /// <returns>null for blanks, and for letters larger than any window.</returns>
    public static Picture? Get(Face face, ushort id, float size, int step, float outline = 0, float blur = 0)
    {
        var key = new Key(face, id, (int)MathF.Round(size * 8), step, (int)MathF.Round(outline * 8), (int)MathF.Round(blur * 8));
        if (!pictures.TryGetValue(key, out var picture)) pictures[key] = picture = Paint(key);
        return picture;
    }

    static Picture? Paint(Key key)
    {
        using var path = key.Face.Outline(key.Id);
        if (path is null) return null;
        var size = key.Size / 8f;
        var outline = key.Outline / 8f;
        var blur = key.Blur / 8f;
        path.Transform(SKMatrix.CreateScaleTranslation(size, size, (float)key.Step / Steps, 0));
        var bounds = path.Bounds;
        bounds.Inflate(outline + blur * 2, outline + blur * 2);
        int left = (int)MathF.Floor(bounds.Left), top = (int)MathF.Floor(bounds.Top);
        int width = (int)MathF.Ceiling(bounds.Right) - left, height = (int)MathF.Ceiling(bounds.Bottom) - top;
        if (Math.Max(width, height) + Gap > PageSize) return null;

        // The gap is painted, too: what stood there before must not shine through.
        using var bitmap = new SKBitmap(new SKImageInfo(width + Gap, height + Gap, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = outline * 2;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        paint.MaskFilter = soft;
        canvas.Translate(-left, -top);
        canvas.DrawPath(path, paint);

        var (page, x, y) = FindRoom(width, height);
        page.Texture.Write(x, y, width + Gap, height + Gap, bitmap.GetPixelSpan());
        return new Picture(page.Texture, page.Texture.Uv(x, y, width, height), new Area(left, -top - height, width, height));
    }

    static (Page, int X, int Y) FindRoom(int width, int height)
    {
        var rowHeight = (height + Gap + 7) / 8 * 8;
        foreach (var page in pages)
        {
            var rows = CollectionsMarshal.AsSpan(page.Rows);
            var bottom = 0;
            foreach (ref var row in rows)
            {
                bottom = row.Y + row.Height;
                if (row.Height != rowHeight || row.Used + width + Gap > PageSize) continue;
                row.Used += width + Gap;
                return (page, row.Used - width - Gap, row.Y);
            }
            if (bottom + rowHeight > PageSize) continue;
            page.Rows.Add((bottom, rowHeight, width + Gap));
            return (page, 0, bottom);
        }
        if (pages.Count == MostPages) Empty();
        else pages.Add(new Page());
        return FindRoom(width, height);
    }

    static void Empty()
    {
        pictures.Clear();
        foreach (var page in pages) page.Rows.Clear();
        Version++;
    }
}
