using System.Collections;
using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Drive;

// A script waits for texts. Played in another language, it has to wait as long.
sealed partial class Driver
{
    /// <summary>Never fails: the words may be put together of several texts, or be a name.</summary>
    static IEnumerable AwaitTranslation(string words)
    {
        var translations = TranslationsOf(words).ToList();
        var isSentence = translations.Count > 0 && words.Count(' ') > 1;
        var end = Clock.SinceStart + (isSentence ? Patience : 2);
        translations.Add(words);
        return Until(() => Clock.SinceStart > end || TextsOnScreen().Select(Plain).Any(text => translations.Exists(text.Contains)) ? null : "");
    }

    /// <summary>Of every text that has these words, the longest piece that is always the same.</summary>
    static IEnumerable<string> TranslationsOf(string words) =>
        from file in Resources.NamesIn("Data/Lang/en", ".xml")
        where file != "Dialog"
        from section in Resources.Load<XmlNode>("Data/Lang/en/" + file).Children
        from text in section.Children
        where text.Text.Contains(words)
        let translated = Resources.Load<XmlNode>($"Data/Lang/{translatedTo}/{file}").Child($"{section.Name}/{text.Name}")
        where translated != null
        select Placeholder().Split(translated.Text).MaxBy(piece => piece.Length).Trim();

    static string Plain(string text) => Tag().Replace(text, "");

    [GeneratedRegex(@"\{.*?\}|\[.*?\]|@.*?@|\n")]
    private static partial Regex Placeholder();

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tag();
}
