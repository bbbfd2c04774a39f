using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Loads everything and tells all mistakes at once. New tables are covered by their line in <see cref="GameTables"/>;
/// what a member names or how large it may be stands at the member.
/// </summary>
static class ContentCheck
{
    /// <summary>What keeps the game from working, with its place.</summary>
    public static IReadOnlyList<string> Mistakes()
    {
        using var log = new LogWatch();
        XmlReview.Begin();
        Common.InitConfigNow();
        Roster.MakeAll();
        foreach (var table in GameTables.all.SelectMany(frame => frame))
            if (table.Names is { } names) XmlReview.CheckNames(table.Class, names);
        foreach (var words in new[] { typeof(AccountType), typeof(RewardClazz) }) XmlReview.CheckNames(words, Enum.GetNames(words));
        var mistakes = new Mistakes();
        MissionScripts.Check(mistakes);
        Vocabulary.Check(mistakes);
        Agreements.Check(mistakes);
        Texts.Check(mistakes);
        mistakes.Add(XmlReview.End());
        // A document that could not be read is told line by line already.
        return [.. mistakes.Lines, .. log.Lines.Where(l => !l.Contains("Deserialize from data-stream failed")), .. Labels.Missing()];
    }

    public static int Print()
    {
        var mistakes = Mistakes();
        foreach (var line in mistakes) Console.WriteLine(line);
        var watch = Stopwatch.StartNew();
        Common.InitConfigNow();
        Console.WriteLine($"{mistakes.Count} mistakes. All tables load in {watch.ElapsedMilliseconds} ms.");
        return mistakes.Count == 0 ? 0 : 1;
    }
}
