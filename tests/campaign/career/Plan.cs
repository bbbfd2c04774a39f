namespace Lampwarden.Tests.Campaign;

/// <summary>The pace that rewards and prices are made for, and the player's own beside it.</summary>
static class Plan
{
    const float Leeway = 0.25f;

    /// <summary>Before a mission.</summary>
    record Step(int Mission, int Battles, int Day, int Level, int ShipLevel);

    static readonly Step[] steps =
    [
        new(10, 13, 1, 7, 7), new(20, 29, 2, 11, 11), new(40, 69, 4, 18, 18), new(60, 109, 6, 24, 24),
        new(100, 205, 11, 34, 34), new(120, 254, 13, 39, 38), new(180, 422, 22, 51, 50), new(240, 590, 30, 60, 60),
    ];

    /// <summary>Who has not come to a mission by then is stuck.</summary>
    public static int LastDayFor(int mission) => 10 + 3 * steps.First(step => step.Mission >= mission).Day;

    public static void Print(Diary diary)
    {
        Console.WriteLine($"In brackets the plan; ! marks what is more than {Leeway:0%} away from it.");
        Console.WriteLine("| before mission | battles so far | day | level | ships | earned | in purse | new missions won of 100 | median | wishes |");
        Console.WriteLine("|---|---|---|---|---|---|---|---|---|---|");
        var start = 0;
        foreach (var (plan, own) in steps.Join(diary.Milestones, step => step.Mission, own => own.Mission, (plan, own) => (plan, own)))
        {
            var stretch = diary.Battles[start..own.Battles];
            var lengths = stretch.Where(battle => battle.IsStory).Select(battle => (int)battle.Seconds).Order().ToList();
            var median = TimeSpan.FromSeconds(lengths[lengths.Count / 2]);
            Console.WriteLine($"| {own.Mission} | {Beside(own.Battles, plan.Battles)} | {Beside(own.Day, plan.Day)} | {Beside(own.Level, plan.Level)} " +
                $"| {Beside(own.ShipLevel, plan.ShipLevel)} | {own.Earned:N0} | {own.Purse:N0} " +
                $"| {Share(stretch.Where(battle => battle.IsStory), battle => battle.IsWon)} | {median:m\\:ss} | {Share(stretch, battle => battle.HadWishes)} |");
            start = own.Battles;
        }
        Console.WriteLine("Wishes: before so many battles of 100 there was a level, a driver or an unlock for his fleet that he could not pay yet.");
        Console.WriteLine($"{diary.Battles.Count} battles: {diary.Battles.Count(battle => battle.IsWon)} won, {diary.Battles.Count(battle => battle.IsSwept)} of them swept.");
        Console.WriteLine($"Earned: {Listed(diary.Earned)}\nSpent: {Listed(diary.Spent)}");
    }

    static string Beside(int own, int planned) => $"{own} ({planned}){(Math.Abs(own - planned) > Leeway * planned ? " !" : "")}";
    static int Share(IEnumerable<Diary.Battle> battles, Func<Diary.Battle, bool> counts) => 100 * battles.Count(counts) / battles.Count();

    static string Listed(Dictionary<string, long> ledger) =>
        string.Join(", ", ledger.OrderByDescending(entry => entry.Value).Select(entry => $"{entry.Key} {entry.Value:N0}"));
}
