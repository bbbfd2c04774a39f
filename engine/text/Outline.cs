using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>What lies under the letters of a text, so that they stand off from a map or a picture.</summary>
/// <param name="Width">How far it reaches beyond the letters.</param>
/// <param name="Blur">Softens its edge: a shadow.</param>
/// <param name="Shift">From the letters' place.</param>
public readonly record struct Outline(Color Color, float Width = 0, float Blur = 0, Vector2 Shift = default)
{
    public bool IsSeen => Color.A > 0 && (Width > 0 || Blur > 0 || Shift != Vector2.Zero);

    /// <summary>Reads "void 3", "void@70 1 2" or, with a shift, "void@70 0 2 0 -2".</summary>
    public static bool TryParse(string text, out Outline outline)
    {
        outline = default;
        var words = TextValue.Words(text);
        if (words.Length == 0 || !Color.TryParse(words[0], out var color)) return false;
        if (TextValue.Numbers(string.Join(' ', words[1..])) is not { Length: 1 or 2 or 4 } numbers) return false;
        outline = new Outline(color, numbers[0], numbers.ElementAtOrDefault(1), numbers.Length == 4 ? new Vector2(numbers[2], numbers[3]) : default);
        return true;
    }
}
