using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Nobody gains more by lying than by playing.</summary>
public class FreeloaderTests(Xunit.Abstractions.ITestOutputHelper output)
{
    /// <summary>He has all the luck that anybody can have.</summary>
    const double MostLuck = 1.55;

    /// <param name="day">
    /// What the captain of tests/campaign earns in his day of twenty battles at that level, with quests and settlements.
    /// </param>
    /// <param name="days">
    /// More than one, because fuel comes back for forty battles a day and settlements never sleep: so much is open to honest players, too.
    /// </param>
    [Theory]
    [InlineData(1, 41_000, 5)]
    [InlineData(20, 145_000, 4)]
    [InlineData(30, 240_000, 4)]
    public async Task Whoever_fights_no_battle_gains_no_more_in_a_day_than_who_never_rests(int level, int day, int days)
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
        output.WriteLine($"After a day level {end.Level}, {end.Money - start.Money:N0} money, {freeloader.RareParts} rare parts " +
            $"for {freeloader.Victories} victories that pay {freeloader.FairPay:N0}, and {freeloader.Claimed:N0} beside them. " +
            $"That is {(end.Money - start.Money) / (float)day:0.0} times the {day:N0} that a good player earns in his day.");

        Assert.InRange(end.Money - start.Money, 1, MostLuck * freeloader.FairPay + freeloader.Claimed);
        Assert.InRange(end.Money - start.Money, 1, days * day);
        Assert.InRange(freeloader.RareParts, 0, 20 + freeloader.Victories / 7);
        Assert.InRange(end.Level, level, level + 12);

        async Task<(int Money, int Level)> Standing() => await server.Live.Worker.Ask(() =>
            server.Live.Players.Get(game.Id) is var player ? (player.Account.Money, player.Base.Level) : default);
    }
}
