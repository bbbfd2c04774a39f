using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>A text that only a rare event asks for is missed by nobody until a player meets it.</summary>
public sealed partial class NamedTextsTests
{
    [Fact]
    public void Every_text_that_the_game_asks_for_by_its_plain_name_is_there()
    {
        var code = Directory.EnumerateFiles(Path.Combine(Resources.Roots[0], "..", "game"), "*.cs", SearchOption.AllDirectories);
        var asked = code.SelectMany(file => Asking().Matches(File.ReadAllText(file))).ToList();
        var known = ((string[])["Scene", "UI"]).ToDictionary(file => file, KeysOf);

        Assert.NotEmpty(asked);
        Assert.Empty(asked.Where(call => !known[call.Groups["file"].Value].Contains(call.Groups["key"].Value)).Select(call => call.Value));
    }

    static HashSet<string> KeysOf(string file) =>
        [.. Resources.Load<XmlNode>("Data/Lang/en/" + file).Children.SelectMany(section => section.Children).Select(text => text.Name)];

    // Get takes a key or a section and a key; Format takes a key before its values.
    [GeneratedRegex("""\.(Get(?<file>Scene|UI)\(("\w+", )?"(?<key>\w+)"\)|Format(?<file>Scene|UI)\("(?<key>\w+)",)""")]
    private static partial Regex Asking();
}
