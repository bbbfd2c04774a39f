using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Nobody gains much more by lying than by playing.</summary>
public sealed class FreeloaderTests : IDisposable
{
    readonly Xunit.Abstractions.ITestOutputHelper output;
    readonly EventAttribute victory = Event.Named("mission.complete").Mark;

    // A real freeloader knows how much is believed, and claims no more. This one finds out by claiming less and less: doubts must leave no trace.
    public FreeloaderTests(Xunit.Abstractions.ITestOutputHelper output) => (this.output, victory.IsResult) = (output, false);
    public void Dispose() => victory.IsResult = true;

    /// <summary>
    /// Compared are days that begin alike, at midnight. The freeloader wins each battle for which it has fuel with all stars, and all that its
    /// fleet meets while a good player sleeps. To refuse it more would rob those who are better than good, or luckier.
    /// </summary>
    /// <param name="good">What a good player earns: <c>tests/campaign/run --day LEVEL --skill 40 --behind 5</c>, the mean of two days.</param>
    /// <param name="climbs">Whether the freeloader spends its fuel in the endless mode, where chests are better.</param>
    [Theory]
    [InlineData(1, 715_000, false)]
    [InlineData(20, 1_088_000, false)]
    [InlineData(20, 1_088_000, true)]
    [InlineData(30, 1_628_000, false)]
    [InlineData(30, 1_628_000, true)]
    [InlineData(45, 2_661_000, false)]
    public async Task Whoever_fights_no_battle_gains_at_most_half_as_much_again_in_a_day_as_a_good_player(int level, int good, bool climbs)
    {
        await using var server = await TestServer.Start();
        server.Now = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Local).ToUniversalTime();    // a whole day, in which no week ends
        using var game = await server.Guest();
        await server.Set(game, player => Campaign.EagerDay.Begin(player, level, server.Now));
        var freeloader = new Freeloader(server, game) { Climbs = climbs };
        await freeloader.Play(TimeSpan.FromDays(1));
        var gain = freeloader.Takings.Values.Sum(one => one.Money);
        var end = await server.Live.Worker.Ask(() => server.Live.Players.Get(game.Id).Base.Level);
        output.WriteLine($"From level {level} to {end}: {gain:N0} money, {freeloader.RareParts} rare parts and {freeloader.GoodParts} good " +
            $"ones for {freeloader.Victories} victories. That is {gain / (double)good:0.000} times what a good player earns.");
        output.WriteLine(string.Join('\n', freeloader.Takings.OrderByDescending(one => one.Value.Money)
            .Select(one => $"{one.Value.Money,9:N0} by {one.Value.Times} × {one.Key}")));

        Assert.InRange(gain, 1, 1.5 * good);
        // What is usual in a victory.
        var (rare, fine) = climbs ? (0.08, 0.6) : (0.035, 0.4);
        Assert.InRange(freeloader.RareParts, 0, Luckiest(rare * freeloader.Victories));
        Assert.InRange(freeloader.GoodParts, 0, Luckiest(fine * freeloader.Victories));
        Assert.InRange(end, level, level + 23);
    }

    /// <summary>What nobody can find by luck where that much is usual.</summary>
    static double Luckiest(double usual) => usual + 7 * Math.Sqrt(usual) + 5;

    const int errandDays = 7;

    /// <summary>Each errand, and the most that a week of it brings an honest player. A traveller may have two days more.</summary>
    public static TheoryData<string, Func<Freeloader, Task<int>>, int> Errands => new()
    {
        { "free chests", freeloader => freeloader.OpenFreeChests(), 3 * (errandDays + 1) },
        { "fuel from the shop", freeloader => freeloader.BuyFuel(), 3 * (errandDays + 2) },
        { "parts of the day", freeloader => freeloader.BuyPartOfDay(), errandDays + 2 },
        { "points for VIP levels", freeloader => freeloader.EarnVipPoints(), 12 * (errandDays + 2) },
        { "the best drivers, of 420", freeloader => freeloader.DrawBestDrivers(), 20 },
        // The forge makes as many out of all those that an honest player finds.
        { "blueprints of the rarest ship, of 84 battles", freeloader => freeloader.FindBlueprints(), 300 },
        { "the best parts, of 840 chests", freeloader => freeloader.FindBestParts(), 35 },
        { "points of 840 battles at sea", freeloader => freeloader.SweepTheSea(), 840 * 3 + 500 },
    };

    [Theory]
    [MemberData(nameof(Errands))]
    public async Task Errands_bring_no_more_than_honest_players_can_have(string what, Func<Freeloader, Task<int>> errand, int most)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            Campaign.ExpectedPlayer.BecomeAtLevel(player, 40);
            Players.Veteran.FillPurse(player);
            player.Account.Money = player.Account.Bill = 10_000_000;
            player.Items.ForEach(item => item.Amount = 10_000);
            player.TopUp.TopUpPoint = 5_000;
            player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1 });
        });
        Assert.Equal(0, await game.Code("topUp.pull"));
        var gain = await new Freeloader(server, game).Repeat(errand, errandDays);
        output.WriteLine($"{gain} {what}");
        Assert.InRange(gain, 1, most);
    }
}
