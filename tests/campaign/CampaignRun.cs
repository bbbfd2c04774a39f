using System.Diagnostics;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>The command beside this file: plays missions and prints a line for each battle.</summary>
static class CampaignRun
{
    /// <summary>Who can play the missions. All but the captain do it without thinking.</summary>
    static readonly Dictionary<string, Func<Outcome>> fights = new()
    {
        ["captain"] = WholeGame.Fight,
        ["frigates"] = WholeGame.Fight<FrigateRoundsman>,
        ["cruisers"] = WholeGame.Fight<CruiserRoundsman>,
        ["dice"] = WholeGame.Fight<Gambler>,
        ["bull"] = WholeGame.Fight<Bull>,
        ["dullard"] = WholeGame.Fight<Dullard>,
    };

    /// <returns>0 unless something was logged on the way; a lost battle is no failure.</returns>
    public static int Play(string[] options)
    {
        Captain.Skill = int.Parse(Option("--skill") ?? "0");
        if (options.Where(word => word.StartsWith("--")).All(word => word is "--to" or "--skill" or "--seed" or "--behind" or "--from" or "--keep"))
        {
            var last = Option("--to") is { } mission ? int.Parse(mission) : 240;
            return Career.Play(last, int.Parse(Option("--seed") ?? "1"), int.Parse(Option("--behind") ?? "1"), Kept("--from"), Kept("--keep"));
        }
        if (Option("--day") is { } day)
            return EagerDay.Play(int.Parse(day), int.Parse(Option("--seed") ?? "1"), int.Parse(Option("--behind") ?? "1"));
        if (Option("--spend") is { } level)
            return SpendingSpree.Play(int.Parse(level), int.Parse(Option("--days") ?? "30"), int.Parse(Option("--seed") ?? "1"));
        if (options.Contains("--duels")) return Duels.Play([.. Numbers(Option("--seed") ?? "1")]);
        if (options.Contains("--chapters") || options.Contains("--stars"))
        {
            var jobs = Option("--jobs") is { } count ? int.Parse(count) : Environment.ProcessorCount;
            int[] all = [.. Numbers(Option("--mission") ?? "1-240")];
            string[] rest = [.. options.Where(word => word is not ("--chapters" or "--stars"))];
            return options.Contains("--stars") ? StarRun.Play(all, jobs, rest) : ChapterRun.Play(all, jobs, rest);
        }
        if (Option("--mission") == null && !options.Contains("--modes")) return 2;
        var levelsAhead = int.Parse(Option("--ahead") ?? "0");
        var players = (Option("--by") ?? "captain").Split(',');
        using var game = new WholeGame();
        if (options.Contains("--modes"))
        {
            int[] steps = Option("--step") is { } chosen ? [.. Numbers(chosen)] : null;
            ModesRun.Play(game, Option("--only")?.Split(','), steps, [.. Numbers(Option("--seed") ?? "1")], levelsAhead);
        }
        foreach (var mission in Option("--mission") is { } missions ? Numbers(missions) : [])
        {
            foreach (var seed in Numbers(Option("--seed") ?? "1"))
            {
                if (options.Contains("--hunt")) StarRun.Hunt(game, mission, seed);
                else foreach (var player in players) PlayMission(game, mission, seed, player, levelsAhead, options.Contains("--hard"));
            }
        }
        return TellComplaints(game) ? 0 : 1;

        string Option(string name) => Array.IndexOf(options, name) is >= 0 and var at ? options.ElementAtOrDefault(at + 1) : null;
        KeptPlayer Kept(string name) => Option(name) is { } folder ? new KeptPlayer(folder) : null;
    }

    /// <returns>True when neither game nor server has logged a warning or worse.</returns>
    public static bool TellComplaints(WholeGame game)
    {
        string[] complaints = [.. game.Log.Lines.Union(game.Server.Complaints())];
        foreach (var complaint in complaints) Console.WriteLine(complaint);
        return complaints.Length == 0;
    }

    static void PlayMission(WholeGame game, int mission, int seed, string player, int levelsAhead, bool isHard)
    {
        if (isHard) game.EnterHard(mission, DiceOf(mission, seed), levelsAhead);
        else game.Enter(mission, DiceOf(mission, seed), levelsAhead);
        var (purse, watch) = (Deals.money, Stopwatch.StartNew());
        var outcome = fights[player]();
        var pace = outcome.Seconds / watch.Elapsed.TotalSeconds;
        var missed = outcome.IsWon ? MissedStars() : "";
        game.Return();
        Console.WriteLine($"mission {mission,3}  seed {seed}  {player,-9}  {outcome}  " +
            $"earned {Deals.money - purse:N0}  ({pace:0} times real time){missed}");
    }

    /// <summary>With the same dice the computer would open all missions alike, and a chapter would be lucky or unlucky as a whole.</summary>
    public static int DiceOf(int mission, int seed) => 1000 * seed + mission;

    static string MissedStars()
    {
        var (quest, isMet) = (WholeGame.Battle.mission.quest, WholeGame.Battle.questComplete);
        return (isMet[1] ? "" : $"  missed {quest.quest2} {quest.questParam2}") + (isMet[2] ? "" : $"  missed {quest.quest3} {quest.questParam3}");
    }

    /// <summary>Reads the numbers of missions: "3", "1-20", "5,10,60-62".</summary>
    static IEnumerable<int> Numbers(string text) => text.Split(',').SelectMany(piece =>
    {
        var ends = Array.ConvertAll(piece.Split('-'), int.Parse);
        return Enumerable.Range(ends[0], ends[^1] - ends[0] + 1);
    });
}
