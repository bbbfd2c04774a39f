using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class ContractTests
{
    // A contract is signed on the first day. Then the clock is set to each of the others, or runs until then (~). After the "=": the days left.
    [Theory]
    [InlineData("05-15=30, ~05-20=25, 04-20=37, 04-19=38, ~04-22=35, 05-22=23, ~06-13=1, ~06-15=0")]    // a month behind for some days
    [InlineData("05-15=30, 1976-05-15=18292, ~1976-05-16=18291, 05-16=29")]                    // an empty battery
    [InlineData("05-15=30, 05-25=20, 05-15=30")]
    [InlineData("2027-05-15=30, 05-15=37, ~06-20=1, ~2027-06-01=0")]                           // signed a year ahead
    [InlineData("06-15=30, 05-15=37, ~06-20=1, ~06-22=0, ~07-10=0")]                           // a month ahead
    public async Task A_wrong_clock_neither_shortens_a_contract_nor_pays_it_twice(string stations)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var seen = new List<string>();
        foreach (var day in stations.Split(", ").Select(station => station.Split('=')[0]))
        {
            var time = DateTime.Parse((day.TrimStart('~').Length > 5 ? "" : "2026-") + day.TrimStart('~') + "T12:00Z").ToUniversalTime();
            while (day[0] == '~' && server.Now < time.AddDays(-1)) await DaysLeft(server.Now.AddDays(1));
            seen.Add($"{day}={await DaysLeft(time)}");
        }
        Assert.Equal(stations, string.Join(", ", seen));

        async Task<int> DaysLeft(DateTime now)
        {
            server.Now = now;
            if (seen.Count == 0) await server.Set(game, player => Vip.AddPoints(player, 2000, now));
            var contract = (await game.Ask("topUp.pull"))["topUp"];
            var end = Moment.Parse(contract["contract1EndTS"].Text).Time;
            Assert.Equal(end > now, contract["contract1"].Flag);
            return end > now ? (int)(end - now).Value.TotalDays : 0;
        }
    }

    [Fact]
    public async Task Each_contract_has_its_price_and_its_daily_pay_and_goes_on_when_it_is_signed_again()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var rules = ConfigTopUp._;
        await Earn(rules.Contract1PointRequire);
        Assert.Equal((30, 0), await DaysLeft());
        await Earn(rules.Contract2PointRequire - rules.Contract1PointRequire);
        Assert.Equal((30, 30), await DaysLeft());

        server.Now += TimeSpan.FromDays(28);
        await game.Login(game.Id, game.LoginToken);
        var paid = (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Select(mail => Amounts(mail["attachments"]));
        InfoRewardList[] promised = [ConfigPrivilege._.Contract2DailyReward, ConfigPrivilege._.Contract1DailyReward];
        Assert.Equal(promised.Select(list => string.Join(' ', list.rewards.Select(reward => $"{reward.name} {reward.amount}"))), paid);

        await Earn(rules.Contract2PointRequire);
        Assert.Equal((32, 32), await DaysLeft());

        Task Earn(int points) => server.Set(game, player => Vip.AddPoints(player, points, server.Now));
        static string Amounts(Json rewards) => string.Join(' ', rewards.Select(reward => $"{reward["n"].Text} {reward["a"].Int}"));

        async Task<(int First, int Second)> DaysLeft()
        {
            var held = (await game.Ask("topUp.pull"))["topUp"];
            return (Left("contract1EndTS"), Left("contract2EndTS"));
            int Left(string end) => Moment.Parse(held[end].Text).Time is { } time ? (int)(time - server.Now).TotalDays : 0;
        }
    }

    [Theory]
    [InlineData("1 2 2", 2)]
    [InlineData("3", 0)]
    [InlineData("0", 0)]
    public async Task Each_VIP_level_that_is_reached_pays_once(string claims, int paid)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => Vip.AddPoints(player, ConfigTopUp._.VipLevelRequire[1], server.Now));
        await game.Ask("topUp.pull");
        // Nobody waits for the answer: a claim that comes too early is tried again for some seconds.
        foreach (var level in claims.Split(' '))
            await game.Send($$"""
                42["topUp.vipLevelRewardClaim",{"v":"1.9.8a","id":"{{game.Id}}","token":"{{game.Token}}","vipLevelRewardClaim":{"vipLevel":{{level}} } }]
                """);
        Assert.Equal(paid, (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count);
    }
}
