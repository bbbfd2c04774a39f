using System.Text;
using SkiaSharp;

namespace Lampwarden.Engine;

/// <summary>
/// A family of the player's machine, found by its name. Characters that it lacks come from the Chinese family and then
/// from whatever the system has.
/// </summary>
public sealed class Font
{
    const string Latin = "Noto Sans", Chinese = "Noto Sans CJK SC";
    static readonly Dictionary<string, Font> known = [];

    readonly Chain regular, bold;

    Font(string name)
    {
        Name = name;
        regular = new Chain(name, SKFontStyle.Normal);
        bold = new Chain(name, SKFontStyle.Bold);
    }

    public string Name { get; }
    public static Font Default => Named(Latin);

    /// <summary>False on a machine without a font, or with one that is damaged: there would be no word on any screen.</summary>
    public static bool CanWrite => Default.regular.First.CanWrite;

    public static Font Named(string family)
    {
        if (!known.TryGetValue(family, out var font)) known[family] = font = new Font(family);
        return font;
    }

    internal Face FaceFor(Rune rune, bool isBold) => (isBold ? bold : regular).FaceFor(rune);

    /// <summary>How far letters reach above and below the line they stand on, as a share of the size.</summary>
    internal (float Up, float Down) Reach => (regular.First.Up, regular.First.Down);
    internal float CapitalHeight => regular.First.CapitalHeight;

    public override string ToString() => Name;

    // The faces of one weight, in the order in which they are asked for a character.
    sealed class Chain
    {
        readonly SKFontStyle style;
        readonly List<Face> faces = [];
        readonly Dictionary<Rune, Face> others = [];

        public Chain(string family, SKFontStyle style)
        {
            this.style = style;
            // Windows and macOS have others in their place. Left to choose, Windows would write Chinese in Japanese letters.
            faces.Add(Face.Of(Match(family, "Segoe UI") ?? SystemFace('A') ?? SKTypeface.Default));
            if (Match(Chinese, "Microsoft YaHei", "PingFang SC") is { } chinese) faces.Add(Face.Of(chinese));
        }

        SKTypeface? Match(params string[] names)
        {
            foreach (var name in names)
                if (SKFontManager.Default.MatchFamily(name, style) is { } typeface) return typeface;
            if (style.Weight == SKFontStyle.Normal.Weight) Log.Warning($"The font \"{names[0]}\" is not installed; another takes its place.");
            return null;
        }

        SKTypeface? SystemFace(int character) => SKFontManager.Default.MatchCharacter(null, style, ["zh-CN"], character);

        public Face First => faces[0];

        public Face FaceFor(Rune rune)
        {
            if (First.Has(rune)) return First;
            if (!others.TryGetValue(rune, out var face)) others[rune] = face = Search(rune);
            return face;
        }

        Face Search(Rune rune)
        {
            foreach (var face in faces)
                if (face.Has(rune)) return face;
            return SystemFace(rune.Value) is { } typeface ? Face.Of(typeface) : First;
        }
    }
}

/// <summary>Lets templates and tables name a font by its family.</summary>
sealed class FontLoader : Loader<Font>
{
    public override string[] Extensions => [".font"];
    public override Font Read(ContentFile file) => Font.Named(file.ReadText().Trim());
    public override Font Find(string path) => Font.Named(path);
}
