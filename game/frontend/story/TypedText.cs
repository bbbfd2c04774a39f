using System.Text.RegularExpressions;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A text that appears letter by letter. What is still to come is there unseen, so that no word jumps to the next line,
/// and a tag is never cut in two.
/// </summary>
public sealed partial class TypedText
{
    readonly string text;

    // Where each letter begins; an icon is one.
    readonly List<int> letters = [];

    public TypedText(string text)
    {
        this.text = text ?? "";
        foreach (Match piece in Piece().Matches(this.text))
            if (!piece.Groups["tag"].Success) letters.Add(piece.Index);
    }

    /// <summary>Latin letters say less each, so they come faster.</summary>
    public static bool isLatin => TavoLocalization.langEigen == "En";

    public int Length => letters.Count;
    public int Typed { get; set; }
    public bool IsComplete => Typed >= Length;
    public bool EndsLine => Typed > 0 && text[letters[Math.Min(Typed, Length) - 1]] is '\n' or '\r';

    public void TypeAll() => Typed = Length;

    /// <summary>Up to the end of this line, or of the text.</summary>
    public void TypeLine()
    {
        var lineFeed = letters.FindIndex(Math.Min(Typed, Length), at => text[at] == '\n');
        Typed = lineFeed < 0 ? Length : lineFeed + 1;
    }

    public override string ToString()
    {
        if (IsComplete) return text;
        var (seen, rest) = (text[..letters[Typed]], text[letters[Typed]..]);
        var openColors = ColorTag().Matches(seen).Sum(tag => tag.Value[1] == '/' ? -1 : 1);
        var ends = string.Concat(Enumerable.Repeat("</color>", Math.Max(0, openColors) + 1));
        return $"{seen}<color=#00000000>{ColorTag().Replace(rest, "")}{ends}";
    }

    [GeneratedRegex(@"(?<tag></?(?:b|i|color|size|material)(?:=[^>]*)?>)|<quad [^>]*>|[\uD800-\uDBFF][\uDC00-\uDFFF]|.", RegexOptions.Singleline)]
    private static partial Regex Piece();

    [GeneratedRegex("</?color(?:=[^>]*)?>")]
    private static partial Regex ColorTag();
}
