using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Texts, sounds, skills and records that the code asks for by their plain names. One that belongs to a rare event is missed by nobody
/// until a player meets it.
/// </summary>
static partial class CodeNames
{
    public static void Check(Mistakes mistakes)
    {
        CheckSounds(mistakes);
        CheckSkills(mistakes);
        CheckShips(mistakes);
        CheckStates(mistakes);
        CheckOffers(mistakes);
        if (Texts.AreReadable) CheckTexts(mistakes);
    }

    static IEnumerable<(string Place, Match Call)> Calls(Regex asking) =>
        from file in Directory.EnumerateFiles(Path.Combine(Sources.Project, "game"), "*.cs", SearchOption.AllDirectories)
        let code = File.ReadAllText(file)
        from call in asking.Matches(code)
        select ($"{Path.GetRelativePath(Sources.Project, file)}:{code[..call.Index].Count('\n') + 1}", call);

    /// <summary>In a clip's file name, its volume and a number follow its name.</summary>
    public static IEnumerable<string> Sounds => Resources.NamesIn("Audio/Game", ".qoa").Select(name => name.Split('_')[0]).Distinct();

    static void CheckSounds(Mistakes mistakes)
    {
        var known = Sounds.ToHashSet();
        string[] none = [nameof(KzAudio.None), nameof(KzAudio.__Count)];
        foreach (var name in Calls(Playing()).Select(call => call.Call.Groups[1].Value).Distinct().Except(none))
            mistakes.UnlessKnown("content/Sound", "Sound", name, known);
    }

    static void CheckSkills(Mistakes mistakes)
    {
        foreach (var (place, call) in Calls(Unleashing()))
            if (call.Groups[1].Value is var name && !InfoSkill.Names.Contains(name))
                mistakes.Add(place, $"There is no content/Data/Info/Skill/{name}.xml.{Mistakes.Hint(name, InfoSkill.Names)}");
    }

    static void CheckShips(Mistakes mistakes)
    {
        string[] known = [.. SimpleUnitDefine.Names, .. Resources.NamesIn("Data/Define/PrefabUnit", ".xml"), .. CustomUnitTemplateDefine.Names];
        foreach (var (place, call) in Calls(Launching())) mistakes.UnlessKnown(place, "Ship", call.Groups[1].Value, known);
    }

    static void CheckStates(Mistakes mistakes)
    {
        foreach (var (_, call) in Calls(Remembering()))
            mistakes.UnlessKnown("content/Data/Define/PlayerState.xml:1", "State", call.Groups["name"].Value, InfoPlayerState.stateDict.Keys);
    }

    /// <summary>Shop and forge read the words of an offer when somebody wants it.</summary>
    static void CheckOffers(Mistakes mistakes)
    {
        var kinds = Calls(OfOffers()).ToLookup(call => call.Call.Groups["word"].Value, call => call.Call.Groups["kind"].Value);
        var offers = XmlReview.Things<InfoShopProduct>().SelectMany(p => new[] { p.Thing.infoRerecordController, p.Thing.infoPurchaseController }
            .Select(words => (p.Place, words))).Concat(XmlReview.Things<InfoForge>().Select(p => (p.Place, p.Thing.infoController)));
        foreach (var (place, words) in offers)
            foreach (var (word, text) in words.Where(word => word.Key != "name"))
            {
                if (!kinds.Contains(word)) mistakes.Unknown(place, "Word", word, kinds.Select(known => known.Key));
                else if (!kinds[word].Any(kind => Fits(text, kind))) mistakes.Add(place, $"{word} \"{text}\" is not understood.");
            }

        static bool Fits(string text, string kind) => kind switch
        {
            "Int" => int.TryParse(text, out _),
            "Float" => float.TryParse(text, out _),
            "Bool" => text is "true" or "True" or "yes" or "on" or "1" or "false" or "False" or "no" or "off" or "0",
            _ => true,
        };
    }

    static void CheckTexts(Mistakes mistakes)
    {
        var known = ((string[])["Scene", "UI", "Shop"]).ToDictionary(file => file, KeysOf);
        foreach (var (place, call) in Calls(Asking()))
        {
            var (texts, key) = (call.Groups["file"] is { Success: true } named ? named.Value : "Scene", call.Groups["key"].Value);
            if (call.Groups["section"] is { Success: true } section && !known[texts].Contains("Default/" + key)) key = $"{section}/{key}";
            mistakes.UnlessKnown(place, $"Text of {texts}.xml", key, known[texts]);
        }
        foreach (var (place, call) in Calls(Offering()))
        {
            var texts = place.Contains("/forge/") ? "UI" : "Shop";
            mistakes.UnlessKnown(place, $"Text of {texts}.xml", call.Groups["key"].Value, known[texts]);
        }
    }

    static HashSet<string> KeysOf(string file) =>
        [.. Resources.Load<XmlNode>("Data/Lang/en/" + file).Children
            .SelectMany(section => section.Children.SelectMany(text => new[] { text.Name, $"{section.Name}/{text.Name}" }))];

    [GeneratedRegex(@"KzAudio\.(\w+)")] private static partial Regex Playing();

    // Conditions of space do their work by a skill.
    [GeneratedRegex("""(?:: (?:Environment|Striking)Event|\bSkillEvent\.Create)\("(\w+)""")] private static partial Regex Unleashing();

    // Alone or in a mission's script. What is first in a call may be a picture, or the beginning of a name.
    [GeneratedRegex("""(?<!/[/*].*|\()[",]((?:Human|Alien)_\w+)(?=[",/;])""")] private static partial Regex Launching();

    [GeneratedRegex("""(?:(?<=const string.*)\bstate\w* = |RefreshCount\()"(?<name>\w+)"|"(?<name>GoodLuckN_\w+)(?=")""")]
    private static partial Regex Remembering();
    [GeneratedRegex("""(?:Get(?<kind>\w+)\()?"(?<word>\w+)(?=")""")] private static partial Regex OfOffers();

    // Get takes a key or a section and a key; Format takes a key before its values. Buffs name the words that rise from a ship, and
    // conditions of space the line that announces them.
    [GeneratedRegex("""
        \.(Get(?<file>Scene|UI)\(("(?<section>\w+)",\ )?"(?<key>\w+)"\)|Format(?<file>Scene|UI)\("(?<key>\w+)",)|
        UnitPop\.(Good|Bad)\(\w+,\ "(?<key>\w+)"|
        (good|bad)Text\ =\ (TextShow\()?"(?<key>\w+)"|
        (KzUIUtils\.Msg|(?<!exts\.(shop\.)?)\bRefuse|\bComplain)\("(?<key>\w+)"|
        ShowSceneMsgWithKey\("(?<key>\w+)"|
        :\ (Environment|Striking)Event\(("\w+",\ )?"(?<key>\w+)"\)
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Asking();

    // The limits of shop and forge say why nothing is sold.
    [GeneratedRegex("""texts\.(?:Get|Refuse)\("(?<key>\w+)"[,)]""")] private static partial Regex Offering();
}
