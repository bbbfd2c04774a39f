using System.Text;
using HarfBuzzSharp;

namespace Lampwarden.Engine;

/// <summary>
/// A letter and its accents can be one sign or several, in any order, and look the same. Here each text gets a single spelling, that of
/// annex 15 of Unicode. What .NET has for this needs a library that many machines lack, and does nothing without it.
/// </summary>
public static class UnicodeSpelling
{
    static readonly UnicodeFunctions unicode = UnicodeFunctions.Default;

    /// <summary>The text in as few signs as it can be written with.</summary>
    public static string Shortest(string text)
    {
        if (Ascii.IsValid(text)) return text;
        var apart = new List<int>();
        var accents = new List<int>();
        foreach (var sign in text.EnumerateRunes()) TakeApart(sign.Value, apart);
        var written = new List<int>();
        var letter = -1;    // the place of the last one
        foreach (var sign in apart)
        {
            if (PlaceOf(sign) > 0)
            {
                accents.Add(sign);
                continue;
            }
            WriteAccents();
            Write(sign);
        }
        WriteAccents();
        return string.Concat(written.Select(char.ConvertFromUtf32));

        void WriteAccents()
        {
            foreach (var accent in accents.OrderBy(PlaceOf)) Write(accent);
            accents.Clear();
        }

        void Write(int sign)
        {
            var before = written.Count - 1;
            var isFree = letter >= 0 && (before == letter || PlaceOf(written[before]) < PlaceOf(sign));
            if (isFree && unicode.TryCompose(written[letter], sign, out var both))
            {
                written[letter] = both;
                return;
            }
            if (PlaceOf(sign) == 0) letter = written.Count;
            written.Add(sign);
        }
    }

    static void TakeApart(int sign, List<int> signs)
    {
        if (!unicode.TryDecompose(sign, out var first, out var second))
        {
            signs.Add(sign);
            return;
        }
        TakeApart(first, signs);
        if (second != 0) signs.Add(second);
    }

    // Where an accent stands at its letter; 0 for letters themselves. Accents at the same place keep their order.
    static int PlaceOf(int sign) => (int)unicode.GetCombiningClass(sign);
}
