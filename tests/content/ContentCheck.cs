using System.Diagnostics;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Loads everything and lists all mistakes at once. New tables are covered by their line in <see cref="GameTables"/>;
/// what a member names or how large it may be stands at the member.
/// </summary>
static partial class ContentCheck
{
    // Whatever these miss shows in the log when things are made and described.
    static readonly Action<Mistakes>[] checks =
    [
        Numbers.Check, TableNames, DocumentNames.Check, Pilots.Check, MissionScripts.Check, Vocabulary.Check, SkillTables.Check,
        Projectiles.Check, .. Agreements.All, Scripts.Check, Texts.Check, CodeNames.Check, Labels.Check, Paths.Check,
        Screens.Check, Lessons.Check, .. Roster.Makers,
    ];

    /// <summary>What keeps the game from working, with its place.</summary>
    public static IReadOnlyList<string> Mistakes()
    {
        using var log = new LogWatch();
        XmlReview.Begin();
        Common.InitConfigNow();
        var mistakes = new Mistakes();
        var failures = new List<string>();
        foreach (var check in checks)
        {
            // Where a table is missing, what needs it can only be looked at when it is back.
            try { check(mistakes); }
            catch (Exception error) { failures.Add(error.ToString()); }
        }
        mistakes.Add(XmlReview.End());

        var ofBuild = FoundByBuild().ToList();
        ofBuild = [.. ofBuild.Where(line => !ofBuild.Exists(cause => !IsEcho().IsMatch(cause) && IsEchoOf(cause, line)))];
        var told = mistakes.Lines.Where(line => !IsEcho().IsMatch(line)).ToList();
        var causes = ofBuild.Concat(told).ToList();
        told.RemoveAll(line => causes.Exists(cause => IsMissingBecauseOf(cause, line)));
        foreach (var line in mistakes.Lines.Concat(log.Lines.Select(Plain)).Except(told))
        {
            // Whatever failed on the way has left much unread.
            var wasLeftUnread = failures.Count + log.Lines.Count > 0 && line.EndsWith("is read by nobody.");
            if (!wasLeftUnread && !FollowsFrom([.. told, .. ofBuild], line)) told.Add(line);
        }
        var all = Sources.Trace(ofBuild.Concat(told));
        return all.Count > 0 ? all : failures;
    }

    // The mistakes that the build found while it made tables, pictures and sounds.
    static IEnumerable<string> FoundByBuild() =>
        Resources.Roots.FirstOrDefault(root => File.Exists(Path.Combine(root, Lampwarden.Tools.Rules.MistakesFile))) is { } made
            ? Directory.GetFiles(made, "*.mistakes").SelectMany(File.ReadLines)
            : [];

    // Complaints about a name that nothing defines, or about the place of another mistake, go away with that one.
    static bool FollowsFrom(List<string> told, string line) =>
        told.Any(cause => cause.Contains(line) || IsEchoOf(cause, line)) ||
        told.Any(cause => UnknownName().Match(cause) is { Success: true } name && line.Contains(name.Groups[1].Value)) ||
        told.Exists(cause => IsMissingBecauseOf(cause, line)) ||
        told.Count > 0 && (line.EndsWith("Init fail(null)") || line.Contains("Deserialize from data-stream failed"));

    static bool IsEchoOf(string cause, string line) => IsEcho().IsMatch(line) && line.StartsWith(cause[..(cause.IndexOf("  ") + 2)]);

    /// <summary>
    /// Whether a picture or template is missing because its recipe is wrong, a thing cannot be made because a word in its file is, or a word is
    /// missed because it is misspelt elsewhere.
    /// </summary>
    static bool IsMissingBecauseOf(string cause, string line)
    {
        if (cause == line) return false;
        if (Missing().Match(line) is { Success: true } missing)
            return NoRecipe().Match(cause) is { Success: true } recipe && line.Contains(recipe.Groups[1].Value) ||
                cause.StartsWith("content/Art/") && Sources.IsInFaultyLine(missing.Groups[1].Value, cause);
        var hasPlace = line.StartsWith("content/") || line.StartsWith("made/") || line.StartsWith("game/");
        return !hasPlace && (Meant().Match(cause) is { Success: true } meant && line.Contains(meant.Groups[1].Value) ||
            FileName().Match(cause) is { Success: true } file && Regex.IsMatch(line, $@"\b{file.Groups[1].Value}\b"));
    }

    static void TableNames(Mistakes mistakes)
    {
        foreach (var table in GameTables.all.SelectMany(frame => frame))
            if (table.Names is { } names) XmlReview.CheckNames(table.Class, names);
        foreach (var words in new[] { typeof(AccountType), typeof(RewardClazz) }) XmlReview.CheckNames(words, Enum.GetNames(words));
        foreach (var file in Resources.FilesIn("Rules", ".xml"))
            foreach (var path in ContentXml.Read(mistakes, file)?.ChildrenNamed("Table").Select(table => table.Find("path")).OfType<XmlValue>() ?? [])
                mistakes.UnlessKnown(path.Place, "Table", path.Text, XmlReview.Asked);
    }

    // A logged line without colour and stack, and from the place on, if it names one.
    static string Plain(string line)
    {
        var plain = Markup().Replace(line.Split('\n')[0], "");
        return PlaceAndWhat().Match(plain) is { Success: true } told ? told.Value : plain;
    }

    [GeneratedRegex("In \"..\": |is read by nobody\\.$|lies outside")] private static partial Regex IsEcho();
    [GeneratedRegex("\"([^\"]+)\" is unknown")] private static partial Regex UnknownName();
    [GeneratedRegex("There is no (?:picture|template) \"([^\"]+)\"")] private static partial Regex Missing();
    [GeneratedRegex("no recipe \"([^\"]+)\"")] private static partial Regex NoRecipe();
    [GeneratedRegex("Did you mean \"([^\"]+)\"")] private static partial Regex Meant();
    [GeneratedRegex(@"/(\w+)\.\w+:\d+  ")] private static partial Regex FileName();
    [GeneratedRegex(@"(content|made)/\S+:\d+  .*")] private static partial Regex PlaceAndWhat();
    [GeneratedRegex(@"<color.*?</color>")] private static partial Regex Markup();

    public static int Print()
    {
        var mistakes = Mistakes();
        foreach (var line in mistakes) Console.WriteLine(line);
        using var log = new LogWatch();    // what is wrong has been said
        var watch = Stopwatch.StartNew();
        Common.InitConfigNow();
        Console.WriteLine($"{mistakes.Count} mistakes. All tables load in {watch.ElapsedMilliseconds} ms.");
        return mistakes.Count == 0 ? 0 : 1;
    }
}
