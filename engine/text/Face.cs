using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Lampwarden.Engine;

/// <summary>One weight of one family: which characters it has, how they follow each other, and their outlines.</summary>
internal sealed class Face
{
    const int Unit = 1000;    // parts of the font size in which HarfBuzz counts

    // Every letter keeps a picture of its own, since icons and links count characters.
    static readonly Feature[] features = [new(Tag.Parse("liga"), 0), new(Tag.Parse("clig"), 0)];
    static readonly Dictionary<string, Face> known = [];
    static readonly HarfBuzzSharp.Buffer buffer = new();

    readonly SKFont outlines;
    readonly Lazy<HarfBuzzSharp.Font?> shaper;    // its file may be large, and some faces are only asked what they have
    readonly bool[] hasLatin = new bool[0x250];

    Face(SKTypeface typeface)
    {
        outlines = new SKFont(typeface, Unit) { Hinting = SKFontHinting.None, LinearMetrics = true };
        shaper = new(() => MakeShaper(typeface));
        (Up, Down) = (-outlines.Metrics.Ascent / Unit, outlines.Metrics.Descent / Unit);
        CapitalHeight = outlines.Metrics.CapHeight / Unit;
        for (var i = 0; i < hasLatin.Length; i++) hasLatin[i] = i < ' ' || outlines.ContainsGlyph(i);
    }

    public static Face Of(SKTypeface typeface)
    {
        var name = $"{typeface.FamilyName} {typeface.FontWeight}";
        if (!known.TryGetValue(name, out var face)) known[name] = face = new Face(typeface);
        return face;
    }

    public float Up { get; }
    public float Down { get; }
    public float CapitalHeight { get; }

    public bool CanWrite
    {
        get
        {
            using var letter = outlines.GetGlyphPath(outlines.GetGlyph('A'));
            return letter is { IsEmpty: false };
        }
    }

    public bool Has(Rune rune) => rune.Value < hasLatin.Length ? hasLatin[rune.Value] : outlines.ContainsGlyph(rune.Value);

    /// <summary>A glyph with its place after the last one, all as shares of the font size.</summary>
    public readonly record struct Shaped(int Char, ushort Id, float Advance, float X, float Y);

    /// <summary>Adds the glyphs of a piece of text in the order of reading; their characters count from its beginning.</summary>
    public void Shape(ReadOnlySpan<char> text, List<Shaped> glyphs, bool runsLeft)
    {
        if (shaper.Value == null)
        {
            for (var i = 0; i < text.Length; i++) glyphs.Add(new Shaped(i, 0, 0.5f, 0, 0));
            return;
        }
        buffer.ClearContents();
        buffer.AddUtf16(text);
        buffer.Direction = runsLeft ? Direction.RightToLeft : Direction.LeftToRight;
        buffer.GuessSegmentProperties();
        shaper.Value.Shape(buffer, features);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            var place = places[i];
            glyphs.Add(new Shaped((int)infos[i].Cluster, (ushort)infos[i].Codepoint,
                place.XAdvance / (float)Unit, place.XOffset / (float)Unit, place.YOffset / (float)Unit));
        }
        if (runsLeft) glyphs.Reverse();
    }

    // Null on a machine without a single font, where only a game without a window goes on.
    static HarfBuzzSharp.Font? MakeShaper(SKTypeface typeface)
    {
        if (typeface.OpenStream(out var index) is not { } file) return null;
        var font = new HarfBuzzSharp.Font(new HarfBuzzSharp.Face(file.ToHarfBuzzBlob(), index));
        font.SetScale(Unit, Unit);
        return font;
    }

    /// <summary>The outline at a font size of 1, y down; null for blanks.</summary>
    public SKPath? Outline(ushort glyph)
    {
        var path = outlines.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty) return null;
        path.Transform(SKMatrix.CreateScale(1f / Unit, 1f / Unit));
        return path;
    }
}
