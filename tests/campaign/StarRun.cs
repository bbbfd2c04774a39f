using System.Text.RegularExpressions;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Proves by play that the stars of the missions can be earned: as the expected player, or by coming back some levels later.</summary>
static partial class StarRun
{
    static readonly int[] levelsAhead = [0, 0, 2, 2, 4, 4, 6, 6, 8, 8];

    /// <returns>0 when every star was earned and nothing was logged.</returns>
    public static int Play(int[] missions, int jobs, string[] options)
    {
        var (lines, isClean) = Cores.Play(missions, jobs, [.. options, "--hunt"]);
        Match[] stars = [.. lines.Select(line => StarLine().Match(line)).Where(found => found.Success)];

        int[] columns = [.. levelsAhead.Distinct()];
        Console.WriteLine($"| star | {string.Join(" | ", columns.Select(ahead => $"+{ahead} levels"))} | never |");
        Console.WriteLine("|---|" + string.Concat(columns.Select(_ => "---|")) + "---|");
        foreach (var kind in stars.GroupBy(star => star.Groups["kind"].Value, star => star.Groups["ahead"].Value).OrderBy(kind => kind.Key))
        {
            var counts = columns.Select(ahead => $"{ahead}").Append("").Select(column => kind.Count(ahead => ahead == column));
            Console.WriteLine($"| {kind.Key} | {string.Join(" | ", counts)} |");
        }
        return isClean && stars.All(star => star.Groups["ahead"].Success) ? 0 : 1;
    }

    /// <summary>Plays a mission until both of the stars that winning alone does not bring are earned, and prints a line for each.</summary>
    public static void Hunt(WholeGame game, int mission, int firstSeed)
    {
        var quest = KzMissionDefine.missionList.missions[mission].quest;
        (MissionQuestType Kind, int Number)[] stars = [(quest.quest2, quest.questParam2), (quest.quest3, quest.questParam3)];
        var proofs = new string[stars.Length];
        foreach (var (hunted, star) in stars.Index())
        {
            for (var attempt = 0; attempt < levelsAhead.Length && proofs[hunted] == null; attempt++)
            {
                game.Enter(mission, CampaignRun.DiceOf(mission, firstSeed + attempt), levelsAhead[attempt]);
                Captain.Board<StarHunter>().Star = star.Kind;
                WholeGame.Fight<StarHunter>();
                var proof = $"earned {levelsAhead[attempt]} levels ahead, seed {firstSeed + attempt}";
                if (WholeGame.Battle.questComplete[1 + hunted]) proofs[hunted] = proof;

                // A star that comes on the way at the expected level needs no hunt of its own.
                if (hunted == 0 && levelsAhead[attempt] == 0 && WholeGame.Battle.questComplete[2]) proofs[1] ??= proof;
                game.Return();
            }
            Console.WriteLine($"mission {mission,3}  star {star.Kind} {star.Number}  {proofs[hunted] ?? "never earned"}");
        }
    }

    [GeneratedRegex(@"^mission +\d+  star (?<kind>\w+) \d+  (earned (?<ahead>\d+)|never)")]
    private static partial Regex StarLine();
}
