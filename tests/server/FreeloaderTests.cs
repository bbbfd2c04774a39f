using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Nobody gains more by lying than by playing.</summary>
public class FreeloaderTests(Xunit.Abstractions.ITestOutputHelper output)
{
    /// <summary>
    /// Compared are days that begin alike, at midnight. The freeloader wins each battle for which he has fuel with all stars, most of them in
    /// new missions, and fights as many free ones as are believed. The server cannot tell him from a good player who does nothing but play, so he
    /// may earn as much, and no more.
    /// </summary>
    /// <param name="good">What he earns: <c>tests/campaign/run --day LEVEL --skill 40 --behind 5</c>, the mean of four to twelve days.</param>
    /// <param name="climbs">Whether the freeloader spends his fuel in the endless mode, where chests are better.</param>
    [Theory]
    [InlineData(1, 720_000, false)]
    [InlineData(20, 1_077_000, false)]
    [InlineData(20, 1_077_000, true)]
    [InlineData(30, 1_608_000, false)]
    [InlineData(30, 1_608_000, true)]
    [InlineData(45, 2_629_000, false)]
    public async Task Whoever_fights_no_battle_gains_no_more_in_a_day_than_a_good_player(int level, int good, bool climbs)
    {
        await using var server = await TestServer.Start(battlesTakeTime: true);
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

        Assert.InRange(gain, 1, good);
        // What is usual in a victory.
        var (rare, fine) = climbs ? (0.08, 0.5) : (0.035, 0.4);
        Assert.InRange(freeloader.RareParts, 0, Luckiest(rare * freeloader.Victories));
        Assert.InRange(freeloader.GoodParts, 0, Luckiest(fine * freeloader.Victories));
        Assert.InRange(end, level, level + 23);
    }

    /// <summary>What the luckiest of a million players finds where so much is usual.</summary>
    static double Luckiest(double usual) => usual + 5 * Math.Sqrt(usual) + 3;

    const int errandDays = 7;

    /// <summary>Each errand, and the most that a week of it brings an honest player. A traveller may have two days more.</summary>
    public static TheoryData<string, Func<Freeloader, Task<int>>, int> Errands => new()
    {
        { "free chests", freeloader => freeloader.OpenFreeChests(), 3 * (errandDays + 1) },
        { "fuel from the shop", freeloader => freeloader.BuyFuel(), 3 * (errandDays + 2) },
        { "parts of the day", freeloader => freeloader.BuyPartOfDay(), errandDays + 2 },
        { "points for VIP levels", freeloader => freeloader.EarnVipPoints(), 12 * (errandDays + 2) },
        { "the best drivers, of 420", freeloader => freeloader.DrawBestDrivers(), 20 },
        // The forge makes as many out of all those that he finds.
        { "blueprints of the rarest ship, of 84 battles", freeloader => freeloader.FindBlueprints(), 200 },
        { "the best parts, of 840 chests", freeloader => freeloader.FindBestParts(), 20 },
        { "points of 840 battles at sea", freeloader => freeloader.SweepTheSea(), 840 * 3 + 300 },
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
