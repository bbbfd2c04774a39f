namespace Lampwarden.Tests.Campaign;

/// <summary>The pace that rewards and prices are made for, and the player's own beside it.</summary>
static class Plan
{
    const float Leeway = 0.25f;

    /// <summary>How far the player should be before a mission.</summary>
    record Step(int Mission, int Battles, int Day, int Level, int ShipLevel);

    static readonly Step[] steps =
    [
        new(10, 13, 1, 7, 7), new(20, 29, 2, 11, 11), new(40, 69, 4, 18, 18), new(60, 109, 6, 24, 24),
        new(100, 205, 11, 34, 34), new(120, 254, 13, 39, 38), new(180, 422, 22, 51, 50), new(240, 590, 30, 60, 60),
    ];

    /// <summary>A player who has not come to a mission by then is stuck.</summary>
    public static int LastDayFor(int mission) => 10 + 3 * steps.First(step => step.Mission >= mission).Day;

    public static void Print(Diary diary)
    {
        Console.WriteLine("| before mission | battles | day | level | ships | earned | in purse | new missions won | median | saving | sated |");
        Console.WriteLine("|---|---|---|---|---|---|---|---|---|---|---|");
        var start = 0;
        foreach (var plan in steps)
        {
            if (diary.Milestones.Find(milestone => milestone.Mission == plan.Mission) is not { } own) break;
            Console.WriteLine($"| {string.Join(" | ", Row(plan, own, diary.Battles[start..own.Battles]))} |");
            start = own.Battles;
        }
        Console.WriteLine($"""
            The plan is in brackets; ! marks what is more than {Leeway:0%} away from it. The last four columns cover the battles since the row before.
            Saving: there was a level, a driver or an unlock for the fleet that could not be paid yet.
            Sated: there was nothing left to buy for money, not even a chest.
            {diary.Battles.Count} battles: {diary.Battles.Count(one => one.IsWon)} won, {diary.Battles.Count(one => one.IsSwept)} of them swept.
            Earned: {Listed(diary.Earned)}
            Spent: {Listed(diary.Spent)}
            """);
    }

    static string[] Row(Step plan, Diary.Milestone own, List<Diary.Battle> stretch)
    {
        var story = stretch.FindAll(battle => battle.IsStory);
        var median = TimeSpan.FromSeconds(story.Select(battle => battle.Seconds).Order().ElementAt(story.Count / 2));
        return
        [
            $"{own.Mission}", Beside(own.Battles, plan.Battles), Beside(own.Day, plan.Day), Beside(own.Level, plan.Level),
            Beside(own.ShipLevel, plan.ShipLevel), $"{own.Earned:N0}", $"{own.Purse:N0}",
            $"{story.Count(battle => battle.IsWon)} of {story.Count}", $"{median:m\\:ss}", Share(Appetite.Saving), Share(Appetite.Sated),
        ];

        string Share(Appetite appetite) => $"{(float)stretch.Count(battle => battle.Appetite == appetite) / stretch.Count:0%}";
    }

    static string Beside(int own, int planned) => $"{own} ({planned}){(Math.Abs(own - planned) > Leeway * planned ? " !" : "")}";

    static string Listed(Dictionary<string, long> ledger) =>
        string.Join(", ", ledger.OrderByDescending(entry => entry.Value).Select(entry => $"{entry.Key} {entry.Value:N0}"));
}
