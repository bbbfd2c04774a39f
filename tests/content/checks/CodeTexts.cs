using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Texts that the code asks for by their plain names. One that only a rare event shows is missed by nobody until a player meets it.
/// </summary>
static partial class CodeTexts
{
    public static void Check(Mistakes mistakes)
    {
        if (!Texts.AreReadable) return;
        var known = ((string[])["Scene", "UI"]).ToDictionary(file => file, KeysOf);
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Sources.Project, "game"), "*.cs", SearchOption.AllDirectories))
        {
            var code = File.ReadAllText(file);
            foreach (Match call in Asking().Matches(code))
            {
                var (texts, key) = (call.Groups["file"] is { Success: true } named ? named.Value : "Scene", call.Groups["key"].Value);
                if (call.Groups["section"] is { Success: true } section && !known[texts].Contains("Default/" + key)) key = $"{section}/{key}";
                if (known[texts].Contains(key)) continue;
                var line = code[..call.Index].Count('\n') + 1;
                mistakes.Unknown($"{Path.GetRelativePath(Sources.Project, file)}:{line}", $"Text of {texts}.xml", key, known[texts]);
            }
        }
    }

    static HashSet<string> KeysOf(string file) =>
        [.. Resources.Load<XmlNode>("Data/Lang/en/" + file).Children
            .SelectMany(section => section.Children.SelectMany(text => new[] { text.Name, $"{section.Name}/{text.Name}" }))];

    // Get takes a key or a section and a key; Format takes a key before its values. Buffs name the words that rise from a ship.
    [GeneratedRegex("""
        \.(Get(?<file>Scene|UI)\(("(?<section>\w+)",\ )?"(?<key>\w+)"\)|Format(?<file>Scene|UI)\("(?<key>\w+)",)|
        UnitPop\.(Good|Bad)\(\w+,\ "(?<key>\w+)"|
        (good|bad)Text\ =\ (TextShow\()?"(?<key>\w+)"
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Asking();
}
