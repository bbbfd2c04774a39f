using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// How players may call themselves and their ships, and what they may say to each other. Forbidden words are forbidden in every language.
/// </summary>
sealed class WordFilter
{
    const int longestShipName = 40, longestWord = 20;

    readonly TavoBadWordMask words = new();

    public WordFilter()
    {
        foreach (var language in MailTexts.Languages) words.Init(Resources.Load<string>($"Data/Lang/{language}/BadWord"));
    }

    bool IsClean(string text) => words.Check(text);

    /// <summary>
    /// Makes a text fit to be said to others: forbidden words become stars, markup loses its meaning, it is one line, and nothing covers
    /// other lines.
    /// </summary>
    public string Polite(string text)
    {
        text = KzUtils.WithoutHeapedMarks(text);
        char[] said = [.. text.Select(letter => letter == '<' ? '‹' : letter == '>' ? '›' : char.IsControl(letter) ? ' ' : letter)];
        if (IsClean(text)) return new string(said);
        for (var start = 0; start < text.Length; start++)
            for (var length = Math.Min(longestWord, text.Length - start); length > 0; length--)
                if (words.Match(text.Substring(start, length))) Array.Fill(said, '*', start, length);
        return new string(said);
    }

    public bool IsNickName(string name) => KzUtils.NameFault(name, words) == null;

    /// <summary>Refuses what cannot be a ship's name. Ships are called by their hulls at first, so more is allowed than for players.</summary>
    public string ShipName(string name) => name.Length <= longestShipName && name.IndexOfAny(['<', '>', '|']) < 0 &&
        KzUtils.IsReadable(name) && IsClean(name)
        ? name
        : throw new Refusal("Not a name for a ship.");
}
