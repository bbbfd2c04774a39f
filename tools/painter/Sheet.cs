using SkiaSharp;

namespace Lampwarden.Tools;

/// <summary>
/// "sheet NAME OUT": all pictures whose path holds the name, at real size on dark ground, to be looked at. "zoom=3"
/// enlarges, "density=2" paints finer, "fresh" paints anew. Paints only what it shows.
/// </summary>
static class Sheet
{
    const int Width = 1500, Margin = 12, Caption = 16;

    public static int Run(string name, string file, Step wishes)
    {
        var book = new RecipeBook(Art.Recipes);
        var orders = book.Orders.Where(order => order.Path.Contains(name)).ToArray();
        if (orders.Length == 0)
        {
            Console.Error.WriteLine($"No picture has \"{name}\" in its path.");
            return 1;
        }
        var gallery = new Gallery(book, wishes.Number("density", 1));
        gallery.Paint(orders, again: wishes.Has("fresh"));
        var pictures = orders.Select(order => gallery[order]).ToArray();

        var zoom = wishes.Number("zoom", 1);
        var spots = new List<SKPoint>();
        float x = Margin, y = Margin, row = 0;
        using var font = new SKFont(SKTypeface.FromFamilyName("Noto Sans"), 11);
        for (var i = 0; i < pictures.Length; i++)
        {
            var wide = Math.Max(pictures[i].Width * zoom, font.MeasureText(Path.GetFileName(orders[i].Path))) + Margin;
            var high = pictures[i].Height * zoom + Margin + Caption;
            if (x + wide > Width && x > Margin) (x, y, row) = (Margin, y + row, 0);
            spots.Add(new(x, y));
            x += wide;
            row = Math.Max(row, high);
        }
        using var surface = SKSurface.Create(new SKImageInfo(Width, (int)(y + row + Margin), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColor.Parse(wishes.Text("ground", "080B14")));
        using var ink = new SKPaint { Color = SKColor.Parse("7F95AB"), IsAntialias = true };
        for (var i = 0; i < pictures.Length; i++)
        {
            using var pin = new PinnedImage(pictures[i]);
            var place = SKRect.Create(spots[i].X, spots[i].Y, pictures[i].Width * zoom, pictures[i].Height * zoom);
            surface.Canvas.DrawImage(pin.Image, place, new SKSamplingOptions(zoom == 1 ? SKFilterMode.Nearest : SKFilterMode.Linear));
            surface.Canvas.DrawText(Path.GetFileName(orders[i].Path), place.Left, place.Bottom + 13, SKTextAlign.Left, font, ink);
        }
        Save(surface, file);
        return 0;
    }

    public static void Save(SKSurface surface, string file)
    {
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
