using SkiaSharp;

namespace Lampwarden.Engine;

sealed class SpriteLoader : Loader<Sprite>
{
    public override string[] Extensions => [".png"];
    public override Sprite Read(ContentFile file) => new(PictureFile.Read(file, repeats: false));
    public override Sprite? Find(string path) => PaintedSprites.Current.Find(path);
    public override Sprite[] FindSheet(string path) => PaintedSprites.Current.Sheet(path);

    /// <summary>A picture that nobody can overlook.</summary>
    public override Sprite StandIn => missing;

    static readonly Sprite missing = new(new Texture("Missing", 64, 64, static pixels =>
    {
        pixels.Clear();
        for (var i = 0; i < 64 * 64; i++)
        {
            var isLit = (i / 64 / 16 + i % 64 / 16) % 2 == 0;
            (pixels[i * 4], pixels[i * 4 + 2], pixels[i * 4 + 3]) = isLit ? ((byte)255, (byte)255, (byte)255) : ((byte)0, (byte)0, (byte)255);
        }
    }));
}

sealed class TextureLoader : Loader<Texture>
{
    public override string[] Extensions => [".png"];
    public override Texture Read(ContentFile file) => PictureFile.Read(file, repeats: true);
    public override Texture? Find(string path) => PaintedSprites.Current.FindTexture(path);
}

static class PictureFile
{
    public static Texture Read(ContentFile file, bool repeats)
    {
        using var stream = file.Open();
        using var decoded = SKBitmap.Decode(stream) ?? throw new InvalidDataException("This is no picture.");
        using var picture = decoded.Copy(SKColorType.Rgba8888);
        var pixels = picture.Bytes;
        return new Texture(file.Name, picture.Width, picture.Height, all => pixels.CopyTo(all)) { Repeats = repeats };
    }
}
