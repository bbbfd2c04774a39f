using System.Globalization;

namespace Lampwarden.Engine;

/// <summary>
/// Which way the characters of a text run, by the rules that all systems share for mixed scripts (annex 9 of Unicode, without the
/// invisible marks that force a direction on others). Their levels are even for what runs to the right and odd for what runs to
/// the left; a number among Hebrew words has 2.
/// </summary>
internal static class Directions
{
    enum Kind : byte { Neutral, Latin, Hebrew, Arabic, Digit, ArabicDigit, PlusOrMinus, Separator, Measure, Accent }

    const string Opening = "([{", Closing = ")]}";

    static readonly List<int> places = [];
    static readonly List<Kind> kinds = [];
    static readonly List<(int Place, char Closing)> open = [];
    static readonly List<(int Open, int Close)> pairs = [];

    /// <summary>False for nearly all texts, which then need no more thought.</summary>
    public static bool AreMixed(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
            if (IsHebrew(letter) || IsArabic(letter)) return true;
        return false;
    }

    // With the smaller scripts beside it, and the first halves of those that need two characters for a letter.
    static bool IsHebrew(char letter) => letter is >= '\u0590' and <= '\u05FF' or >= '\u07C0' and <= '\u085F' or >= '\uFB1D' and <= '\uFB4F'
        or '\uD802' or '\uD803' or '\uD83A' or '\uD83B' or '\u200F';

    static bool IsArabic(char letter) => letter is >= '\u0600' and <= '\u07BF' or >= '\u0860' and <= '\u08FF'
        or >= '\uFB50' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFE';

    /// <param name="followsFirstLetter">A paragraph that begins with a Hebrew or Arabic word begins on the right.</param>
    /// <param name="levels">One for each character.</param>
    /// <param name="homes">The level of each character's paragraph.</param>
    public static void Find(string text, List<Piece> pieces, bool followsFirstLetter, Span<byte> levels, Span<byte> homes)
    {
        places.Clear();
        foreach (var piece in pieces)
            for (var at = piece.Start; at < piece.End; at++)
            {
                if (text[at] != '\n') places.Add(at);
                else EndParagraph(text, followsFirstLetter, levels, homes);
            }
        EndParagraph(text, followsFirstLetter, levels, homes);
    }

    static void EndParagraph(string text, bool followsFirstLetter, Span<byte> levels, Span<byte> homes)
    {
        kinds.Clear();
        foreach (var place in places) kinds.Add(KindOf(text, place));
        var first = followsFirstLetter ? kinds.Find(kind => kind is Kind.Latin or Kind.Hebrew or Kind.Arabic) : Kind.Latin;
        var home = first is Kind.Hebrew or Kind.Arabic ? Kind.Hebrew : Kind.Latin;
        JoinAccents(home);
        JoinNumbers(home);
        JoinBrackets(text, home);
        JoinNeutrals(home);
        for (var i = 0; i < places.Count; i++)
        {
            homes[places[i]] = (byte)(home == Kind.Hebrew ? 1 : 0);
            levels[places[i]] = (byte)(kinds[i] == Kind.Hebrew ? 1 : kinds[i] == Kind.Latin && home == Kind.Latin ? 0 : 2);
        }
        places.Clear();
    }

    static Kind KindOf(string text, int at)
    {
        var letter = text[at];
        if (char.IsLowSurrogate(letter)) return Kind.Accent;    // goes with its first half
        switch (letter)
        {
            case >= '0' and <= '9' or >= '\u06F0' and <= '\u06F9': return Kind.Digit;
            case >= '\u0660' and <= '\u0669' or '\u066B' or '\u066C': return Kind.ArabicDigit;
            case '+' or '-' or '\u2212': return Kind.PlusOrMinus;
            case '.' or ',' or ':' or '/' or '\u00A0' or '\u060C': return Kind.Separator;
            case '#' or '$' or '%' or '°' or '‰' or '\u066A' or >= '¢' and <= '¥' or >= '\u20A0' and <= '\u20CF': return Kind.Measure;
            case '\u200E': return Kind.Latin;    // invisible, and counts as a letter
        }
        var category = CharUnicodeInfo.GetUnicodeCategory(text, at);
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark) return Kind.Accent;
        if (IsHebrew(letter)) return Kind.Hebrew;
        if (IsArabic(letter)) return Kind.Arabic;
        return char.IsLetter(text, at) || category == UnicodeCategory.SpacingCombiningMark ? Kind.Latin : Kind.Neutral;
    }

    // Also marks the digits that follow an Arabic word.
    static void JoinAccents(Kind home)
    {
        var before = home;
        var lastLetter = home;
        for (var i = 0; i < kinds.Count; i++)
        {
            var kind = kinds[i] == Kind.Accent ? before : kinds[i];
            before = kind;
            if (kind is Kind.Latin or Kind.Hebrew or Kind.Arabic) lastLetter = kind;
            kinds[i] = kind switch
            {
                Kind.Arabic => Kind.Hebrew,
                Kind.Digit when lastLetter == Kind.Arabic => Kind.ArabicDigit,
                _ => kind,
            };
        }
    }

    // 1,000 and 7:30 and 3-5 and 5% are one number each. After a Latin word a number is part of the words.
    static void JoinNumbers(Kind home)
    {
        for (var i = 1; i < kinds.Count - 1; i++)
        {
            if (kinds[i - 1] != kinds[i + 1]) continue;
            if (kinds[i - 1] == Kind.Digit && kinds[i] is Kind.PlusOrMinus or Kind.Separator
                || kinds[i - 1] == Kind.ArabicDigit && kinds[i] == Kind.Separator) kinds[i] = kinds[i - 1];
        }
        for (var i = 0; i < kinds.Count; i++)
        {
            if (kinds[i] != Kind.Measure) continue;
            var end = EndOfRun(i, kind => kind == Kind.Measure);
            var isInNumber = i > 0 && kinds[i - 1] == Kind.Digit || end < kinds.Count && kinds[end] == Kind.Digit;
            Fill(i, end, isInNumber ? Kind.Digit : Kind.Neutral);
        }
        var lastLetter = home;
        for (var i = 0; i < kinds.Count; i++)
        {
            if (kinds[i] is Kind.PlusOrMinus or Kind.Separator) kinds[i] = Kind.Neutral;
            if (kinds[i] is Kind.Latin or Kind.Hebrew) lastLetter = kinds[i];
            if (kinds[i] == Kind.Digit && lastLetter == Kind.Latin) kinds[i] = Kind.Latin;
        }
    }

    // Both brackets of a pair run alike: as the paragraph does if anything in them does, otherwise as what is before them.
    static void JoinBrackets(string text, Kind home)
    {
        open.Clear();
        pairs.Clear();
        for (var i = 0; i < kinds.Count; i++)
        {
            if (kinds[i] != Kind.Neutral) continue;
            var letter = text[places[i]];
            if (Opening.IndexOf(letter) is >= 0 and var which) open.Add((i, Closing[which]));
            else if (open.FindLastIndex(bracket => bracket.Closing == letter) is >= 0 and var match)
            {
                pairs.Add((open[match].Place, i));
                open.RemoveRange(match, open.Count - match);
            }
        }
        pairs.Sort();
        foreach (var (first, last) in pairs)
        {
            var hasHome = false;
            var hasOther = false;
            for (var i = first + 1; i < last; i++)
            {
                var side = SideOf(kinds[i]);
                hasHome |= side == home;
                hasOther |= side != home && side != Kind.Neutral;
            }
            if (hasHome || hasOther) kinds[first] = kinds[last] = hasHome ? home : SideBefore(first, home);
        }
    }

    static void JoinNeutrals(Kind home)
    {
        for (var i = 0; i < kinds.Count; i++)
        {
            if (kinds[i] != Kind.Neutral) continue;
            var end = EndOfRun(i, kind => kind == Kind.Neutral);
            var before = SideBefore(i, home);
            var after = end < kinds.Count ? SideOf(kinds[end]) : home;
            Fill(i, end, before == after ? before : home);
        }
    }

    // Among words, numbers count as Hebrew ones.
    static Kind SideOf(Kind kind) => kind is Kind.Latin or Kind.Neutral ? kind : Kind.Hebrew;

    static Kind SideBefore(int i, Kind home)
    {
        while (--i >= 0)
            if (kinds[i] != Kind.Neutral) return SideOf(kinds[i]);
        return home;
    }

    static int EndOfRun(int i, Predicate<Kind> belongs)
    {
        while (i < kinds.Count && belongs(kinds[i])) i++;
        return i;
    }

    static void Fill(int first, int end, Kind kind)
    {
        for (var i = first; i < end; i++) kinds[i] = kind;
    }
}
