using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Plays many missions on several cores and sums them up by chapter. A process holds one game, so each core gets a process of its own,
/// and the sums are taken from the lines that those print.
/// </summary>
static partial class ChapterRun
{
    const int OpeningMissions = 10, MissionsInChapter = 60;

    readonly record struct Battle(int Mission, bool IsWon, int Stars, int Seconds, int Pace);

    /// <param name="options">What every process is told besides its missions.</param>
    /// <returns>0 unless one of them has failed.</returns>
    public static int Play(int[] missions, int jobs, string[] options)
    {
        var shares = missions.Index().GroupBy(one => one.Index % jobs, one => one.Item);
        var runs = Task.WhenAll(shares.Select(share => PlayShare(share, options))).Result;
        Battle[] battles = [.. runs.SelectMany(run => run.Battles).OrderBy(battle => battle.Mission)];

        Console.WriteLine("| missions | battles | wins of 100 | median | stars a win | times real time |\n|---|---|---|---|---|---|");
        foreach (var chapter in battles.GroupBy(battle => ChapterOf(battle.Mission))) Console.WriteLine(Row([.. chapter]));
        return runs.All(run => run.IsClean) ? 0 : 1;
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

    static async Task<(List<Battle> Battles, bool IsClean)> PlayShare(IEnumerable<int> missions, string[] options)
    {
        string[] arguments = [typeof(ChapterRun).Assembly.Location, "campaign", "--mission", string.Join(',', missions), .. options];
        using var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true });
        var battles = new List<Battle>();
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            Console.WriteLine(line);
            if (BattleLine().Match(line) is not { Success: true } found) continue;
            int Number(string name) => int.Parse(found.Groups[name].Value);
            var seconds = 60 * Number("minutes") + Number("seconds");
            battles.Add(new(Number("mission"), found.Groups["won"].Success, Number("stars"), seconds, Number("pace")));
        }
        await process.WaitForExitAsync();
        return (battles, process.ExitCode == 0);
    }

    [GeneratedRegex(@"^mission +(?<mission>\d+) .*?((?<won>won)|lost) +stars (?<stars>\d) +(?<minutes>\d+):(?<seconds>\d+).*\((?<pace>\d+) times")]
    private static partial Regex BattleLine();
}
