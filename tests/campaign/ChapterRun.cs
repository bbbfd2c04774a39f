using System.Text.RegularExpressions;

namespace Lampwarden.Tests.Campaign;

/// <summary>Plays many missions on several cores, and sets those who have played side by side: by mission and by chapter.</summary>
static partial class ChapterRun
{
    const int OpeningMissions = 10, MissionsInChapter = 60, AllStars = 3;

    const string unlessNamed = "captain,frigates,cruisers,dice";

    readonly record struct Battle(int Mission, string Player, bool IsWon, int Stars, int Seconds, int Pace);

    /// <param name="options">What every process is told besides its missions.</param>
    /// <returns>0 unless one of them has failed.</returns>
    public static int Play(int[] missions, int jobs, string[] options)
    {
        var (lines, isClean) = Cores.Play(missions, jobs, [.. options, "--by", unlessNamed]);    // the first "--by" counts
        Battle[] battles = [.. from line in lines let found = BattleLine().Match(line) where found.Success select Read(found)];
        string[] players = [.. battles.Select(battle => battle.Player).Distinct()];

        Console.WriteLine($"\n| mission | {string.Join(" | ", players.Select(player => player + " wins, all stars"))} |");
        Console.WriteLine("|---|" + string.Concat(players.Select(_ => "---|")));
        foreach (var mission in battles.GroupBy(battle => battle.Mission).OrderBy(mission => mission.Key))
        {
            var cells = players.Select(player => Tally([.. mission.Where(battle => battle.Player == player)]));
            Console.WriteLine($"| {mission.Key} | {string.Join(" | ", cells)} |");
        }

        Console.WriteLine("\n| missions | player | battles | wins of 100 | all stars of 100 | median | stars a win | times real time |");
        Console.WriteLine("|---|---|---|---|---|---|---|---|");
        foreach (var chapter in battles.OrderBy(battle => battle.Mission).GroupBy(battle => ChapterOf(battle.Mission)))
            foreach (var player in players) Console.WriteLine(Row([.. chapter.Where(battle => battle.Player == player)]));
        return isClean ? 0 : 1;
    }

    // The opening is meant to be easy, and stands apart.
    static int ChapterOf(int mission) => mission <= OpeningMissions ? 0 : (mission - 1) / MissionsInChapter + 1;

    static string Tally(Battle[] battles) =>
        $"{battles.Count(battle => battle.IsWon)} of {battles.Length}, {battles.Count(battle => battle.Stars == AllStars)}";

    static string Row(Battle[] battles)
    {
        Battle[] wins = [.. battles.Where(battle => battle.IsWon)];
        var seconds = Median(battles.Select(battle => battle.Seconds));
        var stars = wins.Length == 0 ? "-" : wins.Average(battle => battle.Stars).ToString("0.0");
        var pace = Median(battles.Select(battle => battle.Pace));
        return $"| {battles[0].Mission}-{battles[^1].Mission} | {battles[0].Player} | {battles.Length} | {Percent(battle => battle.IsWon)} " +
            $"| {Percent(battle => battle.Stars == AllStars)} | {seconds / 60}:{seconds % 60:00} | {stars} | {pace} |";

        string Percent(Func<Battle, bool> isSo) => (100f * battles.Count(isSo) / battles.Length).ToString("0");
    }

    static int Median(IEnumerable<int> values) => values.Order().ElementAt(values.Count() / 2);

    static Battle Read(Match line)
    {
        int Number(string name) => int.Parse(line.Groups[name].Value);
        return new(Number("mission"), line.Groups["player"].Value, line.Groups["won"].Success, Number("stars"),
            60 * Number("minutes") + Number("seconds"), Number("pace"));
    }

    [GeneratedRegex(@"^mission +(?<mission>\d+)  seed \d+  (?<player>\w+) +((?<won>won)|lost) +stars (?<stars>\d) +" +
        @"(?<minutes>\d+):(?<seconds>\d+).*\((?<pace>\d+) times")]
    private static partial Regex BattleLine();
}
