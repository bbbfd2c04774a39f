using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Nobody gains more by lying than by playing.</summary>
public class FreeloaderTests(Xunit.Abstractions.ITestOutputHelper output)
{
    /// <summary>He has all the luck that anybody can have, and his settlements never wait.</summary>
    const double mostLuck = 1.5;

    /// <param name="day">What the captain of tests/campaign earns in his day of twenty battles at that level.</param>
    /// <param name="fuel">
    /// What he would earn with all the fuel that everybody can have in a day: that of the tank, of the hours, of quests, and of the shop.
    /// It is enough for some seventy battles.
    /// </param>
    [Theory]
    [InlineData(1, 41_000, 270_000)]
    [InlineData(20, 145_000, 730_000)]
    [InlineData(30, 240_000, 1_160_000)]
    public async Task Whoever_fights_no_battle_gains_little_more_than_who_fights_all_that_his_fuel_allows(int level, int day, int fuel)
    {
        await using var server = await TestServer.Start(battlesTakeTime: true);
        server.Now = server.Now.ToLocalTime().Date.AddDays(1).ToUniversalTime();    // the whole day lies before him
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            if (level > 1) Campaign.ExpectedPlayer.BecomeAtLevel(player, level);
            Purse.StateOf(player, "MajorQuestMission").Text = $"0,{Enumerable.Range(1, 240).First(id => !StarChart.IsPassed(player, 0, id))},0,0";
            Purse.StateOf(player, "MajorQuestBaseLevel").Text = $"{level + 1},0,0";
            player.Get<Settlements>("settlements").Since = server.Now;
        });
        var freeloader = new Freeloader(server, game);
        var start = await Standing();
        await freeloader.Play(TimeSpan.FromHours(0.5));
        output.WriteLine($"After half an hour level {(await Standing()).Level}, {(await Standing()).Money - start.Money:N0} money.");
        await freeloader.Play(TimeSpan.FromHours(23.5));
        var end = await Standing();
        var gain = end.Money - start.Money;
        output.WriteLine($"After a day level {end.Level}, {gain:N0} money, {freeloader.RareParts} rare parts, {freeloader.GoodParts} good ones " +
            $"for {freeloader.Victories} victories that pay {freeloader.FairPay:N0}, and {freeloader.Claimed:N0} beside them. " +
            $"That is {gain / (double)day:0.0} times what a good player earns in his day, and {gain / (double)fuel:0.0} times what he would " +
            "with as much fuel.");

        Assert.InRange(gain, 1, mostLuck * freeloader.FairPay + freeloader.Claimed);
        Assert.InRange(gain, 1, mostLuck * fuel);
        Assert.InRange(freeloader.RareParts, 0, 20 + freeloader.Victories / 7);
        Assert.InRange(freeloader.GoodParts, 0, 20 + freeloader.Victories / 2);
        Assert.InRange(end.Level, level, level + 16);

        async Task<(int Money, int Level)> Standing() => await server.Live.Worker.Ask(() =>
            server.Live.Players.Get(game.Id) is var player ? (player.Account.Money, player.Base.Level) : default);
    }

    const int errandDays = 7;

    /// <summary>Each errand, and the most that a week of it brings an honest player. A traveller may have two days more.</summary>
    public static TheoryData<string, Func<Freeloader, Task<int>>, int> Errands => new()
    {
        { "free chests", freeloader => freeloader.OpenFreeChests(), 3 * (errandDays + 2) },
        { "fuel from the shop", freeloader => freeloader.BuyFuel(), 3 * (errandDays + 2) },
        { "parts of the day", freeloader => freeloader.BuyPartOfDay(), errandDays + 2 },
        { "points for VIP levels", freeloader => freeloader.EarnVipPoints(), 12 * (errandDays + 2) },
        { "the best drivers, of 420", freeloader => freeloader.DrawBestDrivers(), 20 },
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
