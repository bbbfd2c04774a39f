using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class ContractTests
{
    // A contract is signed on the first day. To each other the clock is set, or it runs until then (~). Behind it: how many days are left.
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
