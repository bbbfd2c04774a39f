using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Nobody gains more by lying than by playing.</summary>
public class FreeloaderTests(Xunit.Abstractions.ITestOutputHelper output)
{
    /// <summary>He has all the luck that anybody can have.</summary>
    const double MostLuck = 1.55;

    /// <param name="days">A good player's battles bring as much in so many days.</param>
    [Theory]
    [InlineData(1, 24)]
    [InlineData(20, 16)]
    [InlineData(30, 11)]
    public async Task Whoever_fights_no_battle_gains_little_more_in_a_day_than_who_wins_the_same_battles(int level, int days)
    {
        await using var server = await TestServer.Start(battlesTakeTime: true);
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            if (level > 1) Campaign.ExpectedPlayer.BecomeAtLevel(player, level);
            Purse.StateOf(player, "MajorQuestMission").Text = $"0,{Enumerable.Range(1, 240).First(id => !StarChart.IsPassed(player, 0, id))},0,0";
            Purse.StateOf(player, "MajorQuestBaseLevel").Text = $"{level + 1},0,0";
        });
        var freeloader = new Freeloader(server, game);
        var start = await Standing();
        var plan = await server.Live.Worker.Ask(() => PlannedIncome(server.Live.Players.Get(game.Id)));
        await freeloader.Play(TimeSpan.FromHours(0.5));
        output.WriteLine($"After half an hour level {(await Standing()).Level}, {(await Standing()).Money - start.Money:N0} money.");
        await freeloader.Play(TimeSpan.FromHours(23.5));
        var end = await Standing();
        output.WriteLine($"After a day level {end.Level}, {end.Money - start.Money:N0} money, {freeloader.RareParts} rare parts " +
            $"for {freeloader.Victories} victories that pay {freeloader.FairPay:N0}, and {freeloader.Claimed:N0} beside them. " +
            $"That is {(end.Money - start.Money) / plan:0.0} times the {plan:N0} that battles bring a good player in his day.");

        Assert.InRange(end.Money - start.Money, 1, MostLuck * freeloader.FairPay + freeloader.Claimed);
        Assert.InRange(end.Money - start.Money, 1, days * plan);
        Assert.InRange(freeloader.RareParts, 0, 20 + freeloader.Victories / 7);
        Assert.InRange(end.Level, level, level + 12);

        async Task<(int Money, int Level)> Standing() => await server.Live.Worker.Ask(() =>
            server.Live.Players.Get(game.Id) is var player ? (player.Account.Money, player.Base.Level) : default);
    }

    /// <summary>What twenty battles pay with three stars and the usual loot. Two of five are won for the first time and lead on.</summary>
    static double PlannedIncome(Player player)
    {
        var next = Enumerable.Range(1, 240).First(id => !StarChart.IsPassed(player, 0, id));
        return Enumerable.Range(0, 20).Sum(battle => 2.8 * ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Mission, 0, next + battle * 2 / 5));
    }
}
