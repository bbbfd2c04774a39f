using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>What the server writes to players, in every language that the game has.</summary>
sealed class MailTexts
{
    const string otherwise = "en";

    readonly Dictionary<string, XmlNode> languages = [];

    /// <summary>Every language has a folder of texts, by which it is named.</summary>
    public static IEnumerable<string> Languages =>
        Resources.Roots.Select(root => Path.Combine(root, "Data", "Lang")).Where(Directory.Exists)
            .SelectMany(Directory.GetDirectories).Select(folder => Path.GetFileName(folder)).Distinct();

    public MailTexts()
    {
        foreach (var language in Languages)
            if (Resources.Load<XmlNode>($"Data/Lang/{language}/ServerMail") is { } texts) languages[language] = texts;
    }

    /// <param name="field">"Title", "Text" or "Sender".</param>
    /// <param name="details">What stands in the place of {0}, {1} ….</param>
    public string Get(string language, string kind, string field, int[] details)
    {
        var texts = languages.GetValueOrDefault(language) ?? languages.GetValueOrDefault(otherwise);
        return texts?.Child(kind)?.Child(field)?.Text.Trim() is { } text ? string.Format(text, [.. details]) : "";
    }
}
