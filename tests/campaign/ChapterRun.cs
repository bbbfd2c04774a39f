using System.Text.RegularExpressions;

namespace Lampwarden.Tests.Campaign;

/// <summary>Plays many missions on several cores and sums them up by chapter.</summary>
static partial class ChapterRun
{
    const int OpeningMissions = 10, MissionsInChapter = 60;

    readonly record struct Battle(int Mission, bool IsWon, int Stars, int Seconds, int Pace);

    /// <param name="options">What every process is told besides its missions.</param>
    /// <returns>0 unless one of them has failed.</returns>
    public static int Play(int[] missions, int jobs, string[] options)
    {
        var (lines, isClean) = Cores.Play(missions, jobs, options);
        var battles = lines.Select(line => BattleLine().Match(line)).Where(found => found.Success).Select(Read).OrderBy(battle => battle.Mission);

        Console.WriteLine("| missions | battles | wins of 100 | median | stars a win | times real time |\n|---|---|---|---|---|---|");
        foreach (var chapter in battles.GroupBy(battle => ChapterOf(battle.Mission))) Console.WriteLine(Row([.. chapter]));
        return isClean ? 0 : 1;
    }

    // The opening is meant to be easy, and stands apart.
    static int ChapterOf(int mission) => mission <= OpeningMissions ? 0 : (mission - 1) / MissionsInChapter + 1;

    static string Row(Battle[] battles)
    {
        Battle[] wins = [.. battles.Where(battle => battle.IsWon)];
        var seconds = Median(battles.Select(battle => battle.Seconds));
        var stars = wins.Length == 0 ? "-" : wins.Average(battle => battle.Stars).ToString("0.0");
        return $"| {battles[0].Mission}-{battles[^1].Mission} | {battles.Length} | {100f * wins.Length / battles.Length:0} " +
            $"| {seconds / 60}:{seconds % 60:00} | {stars} | {Median(battles.Select(battle => battle.Pace))} |";
    }

    static int Median(IEnumerable<int> values) => values.Order().ElementAt(values.Count() / 2);

    static Battle Read(Match line)
    {
        int Number(string name) => int.Parse(line.Groups[name].Value);
        return new(Number("mission"), line.Groups["won"].Success, Number("stars"), 60 * Number("minutes") + Number("seconds"), Number("pace"));
    }

    [GeneratedRegex(@"^mission +(?<mission>\d+) .*?((?<won>won)|lost) +stars (?<stars>\d) +(?<minutes>\d+):(?<seconds>\d+).*\((?<pace>\d+) times")]
    private static partial Regex BattleLine();
}
