using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Traces a mistake from where it showed, in a table that the build has made or at no line at all, to the line that a person has to edit.
/// </summary>
static partial class Sources
{
    public static string Project => Path.GetDirectoryName(Resources.Roots.Last(root => Path.GetFileName(root) == "content"));

    /// <summary>The files that people write.</summary>
    public static IEnumerable<ContentFile> Written =>
        Resources.Roots.Where(root => Path.GetFileName(root) == "content").SelectMany(Resources.FilesBelow).DistinctBy(f => f.Path + f.Extension);

    /// <summary>One slip in a row may show in many tables, and in many ways. It is told once, in the first words that were found for it.</summary>
    public static List<string> Trace(IEnumerable<string> mistakes)
    {
        var traced = new List<string>();
        var faultyRows = new HashSet<string>();
        foreach (var mistake in mistakes)
        {
            if (mistake.Split("  ", 2) is not [var shownAt, var what])
            {
                if (!NamesOneOf(faultyRows, mistake)) traced.Add(mistake);
                continue;
            }
            var place = PlaceOf(shownAt, what);
            var isFirstOfItsRow = !place.StartsWith("content/Rules/") || faultyRows.Add(place);
            if (isFirstOfItsRow || place == shownAt) traced.Add($"{place}  {what}");
        }
        return [.. traced.Distinct()];
    }

    // What the game logs about the thing that a faulty row makes goes away with the row's mistake.
    static bool NamesOneOf(HashSet<string> rows, string logged) => rows.Count > 0 && Lines()
        .Where(line => rows.Contains(line.Place)).Select(line => RowName().Match(line.Text))
        .Any(name => name.Success && logged.Contains(name.Groups[1].Value));

    /// <summary>Whether the line that a mistake is about names it: then it is missing because of that.</summary>
    public static bool IsInFaultyLine(string name, string mistake) =>
        FileAndLine().Match(mistake) is { Success: true } place &&
        File.ReadLines(Path.Combine(Project, place.Groups[1].Value)).ElementAtOrDefault(int.Parse(place.Groups[2].Value) - 1)?.Contains(name) == true;

    static string PlaceOf(string shownAt, string what)
    {
        if (MadeFile().Match(shownAt) is { Success: true } made)
        {
            var row = RowOf(made.Groups[1].Value, int.Parse(made.Groups[2].Value));
            return LineWithWordOf(what, row) ?? row ?? shownAt;
        }
        // A row may have taken the word over from another, as an elite ship does.
        if (shownAt.StartsWith("content/Rules/")) return LineWithWordOf(what, shownAt) ?? shownAt;
        return HasLine().IsMatch(shownAt) || shownAt.EndsWith(".cs") ? shownAt : LineWithWordOf(what, near: null) ?? shownAt;
    }

    // Made files say where they come from: in their first line, and from line to line at their end.
    static string RowOf(string madeFile, int line)
    {
        var file = Resources.Roots.Select(root => Path.Combine(root, madeFile)).First(File.Exists);
        var origins = Origin().Matches(File.ReadAllText(file));
        return origins.LastOrDefault(origin => !origin.Groups[1].Success || int.Parse(origin.Groups[1].Value) <= line)?.Groups[2].Value;
    }

    /// <summary>
    /// The word in quotes is what somebody has written, though the build may have put a faction or a folder before it. Where it
    /// stands in the row itself, or in a single other line, that is the place.
    /// </summary>
    static string LineWithWordOf(string what, string near)
    {
        if (Quoted().Match(what) is not { Success: true } quoted) return null;
        var word = quoted.Groups[1].Value.Split('/')[^1];
        // Rules put a faction or a kind before a word: "Alien_Boss_Cruiser" stands as "Cruiser".
        string[] spellings = [word, Faction().Replace(word, ""), word[(word.LastIndexOf('_') + 1)..]];
        var places = spellings.Select(spelling => new Regex($@"(?<![\w.]){Regex.Escape(spelling)}(?![\w.])"))
            .Select(whole => Lines().Where(line => whole.IsMatch(line.Text)).Select(line => line.Place).ToList()).ToList();
        if (places.Exists(lines => lines.Contains(near))) return near;
        var inSameFile = places.Select(lines => lines.FindAll(place => near != null && place.Split(':')[0] == near.Split(':')[0]));
        return (near == null ? places : inSameFile).FirstOrDefault(lines => lines.Count == 1)?[0];
    }

    static IEnumerable<(string Place, string Text)> Lines() => Written
        .Where(file =>
            file.Extension == ".xml" && (file.Path.StartsWith("Rules/") || file.Path.StartsWith("Data/") && !file.Path.StartsWith("Data/Lang/")))
        .SelectMany(file => file.ReadText().Split('\n').Select((text, i) => ($"{file.Place}:{i + 1}", text)));

    [GeneratedRegex(@"^made/([^:]+):(\d+)$")] private static partial Regex MadeFile();
    [GeneratedRegex(@"^(content/[^:]+):(\d+)  ")] private static partial Regex FileAndLine();
    [GeneratedRegex(@":\d+$")] private static partial Regex HasLine();
    [GeneratedRegex(@"<!-- (?:from line (\d+): )?(\S+) -->")] private static partial Regex Origin();
    [GeneratedRegex("\"([^\"]+)\"")] private static partial Regex Quoted();
    [GeneratedRegex(" name=\"([^\"]+)\"")] private static partial Regex RowName();
    [GeneratedRegex("^(Human|Alien)_")] private static partial Regex Faction();
}
