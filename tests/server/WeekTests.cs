using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class WeekTests
{
    static async Task<RawGame> Sailor(TestServer server)
    {
        var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1, Battles = 7, SailTime = server.Now, RefreshTime = server.Now });
            player.CruiseEnemies.Add(new CruiseEnemy { Id = 1, Mode = "Boss" });
        });
        Assert.Equal(0,
            await game.Code("cruiseFleets.battlePlayStart",
                """
                {"cruiseBattleUse":{"id":1,"old":7,"battleUseCount":1},"cruiseBattlePlaySet":{"id":1,"old":0,"value":1},"isPVP":false,
                 "cruiseEnemyClear":{"id":1} }
                """));
        return game;
    }

    static Task<int> Win(RawGame game, int battleState) => game.Code("mission.complete",
        $$"""
        {"mission":{"mode":"Cruise","label":"Cruise-Boss-0","id":0,"diffcult":3,"star":1,"cruiseMode":"Boss"},
        "cruiseWinPointAdd":{"id":1,"old":0,"amount":5},"cruiseWinCountAdd":{"id":1,"old":0,"amount":1},
        "cruiseBattlePlaySet":{"id":1,"old":{{battleState}},"value":2},"playerBaseExpAdd":{"oldExp":0,"expAdd":1} }
        """);

    [Fact]
    public async Task A_week_ends_while_a_battle_is_fought()
    {
        await using var server = await TestServer.Start();
        using var game = await Sailor(server);
        server.Now += TimeSpan.FromDays(7);
        Assert.True((await game.Hear("serverState.change"))["serverState"]["cruiseSettle"].Flag);
        var fleet = (await game.Ask("dataPull.fleets"))["cruiseFleets"][0];
        Assert.Equal((0, 0, ""), (fleet["b"].Int, fleet["y"].Int, fleet["a"].Text));

        // What the game has sent before it heard of it changes nothing, and is no fault.
        Assert.Equal(0,
            await game.Code("cruiseFleets.giveUp", """{"cruiseBattleUse":{"id":1,"old":6,"battleUseCount":1},"cruiseEnemyClear":{"id":1} }"""));
        Assert.Equal(0, await game.Code("cruiseFleets.sail", """{"cruiseSail":{"id":1,"score":1,"sailTimeTS":"1"} }"""));
        server.Now += TimeSpan.FromMinutes(2);
        Assert.False((await game.Hear("serverState.change"))["serverState"]["cruiseSettle"].Flag);

        // The result of the old week's battle counts for the new one.
        Assert.Equal(0, await Win(game, 0));
        Assert.Equal(5, (await game.Ask("dataPull.fleets"))["cruiseFleets"][0]["p"].Int);
        Assert.Equal(1, (await game.Ask("userRank.getCruise"))["userRankCruise"]["cruiseWinPointWeek"]["rank"].Int);
    }

    [Theory]
    [InlineData("America/Los_Angeles")]    // in Greenwich it is Monday long before
    [InlineData("Asia/Tokyo")]
    public async Task A_week_ends_at_the_midnight_of_the_servers_own_zone(string zone)
    {
        using var home = new InTimeZone(zone);
        await using var server = await TestServer.Start();
        var sailor = (await Sailor(server)).Id;
        var monday = new DateTime(2026, 3, 9) - server.Live.Facts.ZoneOffset;
        Assert.Equal(6, await BattlesAt(monday.AddMinutes(-1)));
        Assert.Equal(0, await BattlesAt(monday.AddMinutes(1)));

        // Whoever starts it finds done what is due.
        async Task<int> BattlesAt(DateTime time)
        {
            server.Now = time;
            await server.Restart();
            return await server.Live.Worker.Ask(() => server.Live.Players.Get(sailor).CruiseFleets[0].Battles);
        }
    }

    [Theory]
    [InlineData("cruiseFleets.battlePlayStart", """
        {"cruiseBattleUse":{"id":1,"old":99,"battleUseCount":1},"cruiseBattlePlaySet":{"id":1,"old":1,"value":1},"isPVP":false}
        """)]
    [InlineData("mission.fastFight", """
        {"mission":{"mode":"Cruise","label":"Cruise-Guerrilla-0","id":0,"diffcult":1,"fightCount":2},
         "cruiseBattleUse":{"id":1,"old":99,"battleUseCount":2},"playerItemCosts":[{"id":TOKEN,"old":2,"amount":2}]}
        """)]
    public async Task While_a_week_is_settled_only_those_fight_who_were_about_to(string battle, string body)
    {
        await using var server = await TestServer.Start();
        using var sailor = await Sailor(server);
        using var idler = await server.Guest("an idler");
        await server.Set(idler, player => player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1 }));
        server.Now += TimeSpan.FromDays(7);
        await sailor.Hear("serverState.change");
        Assert.Equal((0, 9, 9), (await Fight(sailor), await Fight(sailor), await Fight(idler)));

        async Task<int> Fight(RawGame game)
        {
            var token = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;
            await server.Set(game, player => player.Items.Find(item => item.Id == token).Amount = 2);
            return await game.Code(battle, body.Replace("TOKEN", $"{token}"));
        }
    }

    // A fleet leaves on Wednesday at noon. "!" marks the times at which its week is over.
    [Theory]
    [InlineData("03-08 23:59, 03-09 00:01!")]
    [InlineData("03-02 12:00, 03-04 12:00, 03-09 00:01!")]
    [InlineData("1976-03-04 12:00, 03-04 12:00, 03-08 23:59, 03-09 00:01!")]           // an empty battery
    [InlineData("2027-04-04 12:00!, 03-04 12:00, 03-08 23:59, 03-09 00:01!")]
    [InlineData("03-14 12:00!, 03-04 12:00, 03-09 00:01!, 03-16 00:01!")]
    [InlineData("03-09 01:00!, 03-08 23:00, 03-09 00:01, 03-15 23:59, 03-16 00:01!")]  // two hours ahead, and set right
    public async Task A_week_ends_once_whatever_the_clock_does(string times)
    {
        using var greenwich = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        server.Now = new DateTime(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);
        using var game = await server.Guest();
        await server.Set(game, player => player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1 }));
        var ended = "";
        foreach (var time in times.Split(", "))
        {
            await server.Set(game, player => player.CruiseFleets[0].Battles = 7);
            server.Now = DateTime.Parse((time.Length > 12 ? "" : "2026-") + time.TrimEnd('!') + "Z").ToUniversalTime();
            await server.Restart();
            await server.Set(game, player => ended += $", {time.TrimEnd('!')}{(player.CruiseFleets[0].Battles == 0 ? "!" : "")}");
        }
        Assert.Equal(times, ended[2..]);
    }

    [Fact]
    public async Task A_clock_that_was_ahead_comes_back_to_the_lists_of_its_week_which_are_paid_once()
    {
        await using var server = await TestServer.Start();
        using (var game = await Sailor(server)) await Win(game, 1);
        Assert.Equal((5, 0), await Look(days: 0));
        Assert.Equal((0, 1), await Look(days: 10));
        Assert.Equal((5, 1), await Look(days: -10));
        Assert.Equal((0, 1), await Look(days: 7));

        async Task<(int Score, int Mails)> Look(int days)
        {
            server.Now += TimeSpan.FromDays(days);
            await server.Restart();
            using var game = await server.Guest();
            return ((await game.Ask("userRank.getCruise"))["userRankCruise"]["cruiseWinPointWeek"]["score"].Int,
                (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count);
        }
    }

    [Fact]
    public async Task Ranks_are_paid_also_when_the_week_ends_without_the_server()
    {
        await using var server = await TestServer.Start();
        using (var game = await Sailor(server))
        {
            Assert.Equal(0, await Win(game, 1));
            var list = await game.Ask("userRank.getRankList", """{"rankType":"CruiseWinPointWeek"}""");
            Assert.Equal((game.Id, 5), (list["rankList"][0]["id"].Text, list["rankList"][0]["score"].Int));
        }
        server.Now += TimeSpan.FromDays(10);
        await server.Restart();
        using var later = await server.Guest();
        Assert.False((await later.Ask("serverState.get"))["serverState"]["cruiseSettle"].Flag);
        Assert.Equal(0, (await later.Ask("userRank.getCruise"))["userRankCruise"]["cruiseWinPointWeek"]["rank"].Int);

        var mail = (await later.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"][0];
        var rewards = InfoRankRewardList.cruiseWinPoint.GetRewards(1);
        Assert.Equal((rewards.Length, rewards[0].name, rewards[0].amount),
            (mail["attachments"].Count, mail["attachments"][0]["n"].Text, mail["attachments"][0]["a"].Int));
        var zh = (await later.Ask("mails.get", """{"lang":"ChineseSimplified","langFile":"zh"}"""))["mails"][0];
        Assert.NotEqual(mail["title"].Text, zh["title"].Text);

        // The mail pays what it holds, whatever the game says of it, and once.
        var claim = $$"""{"mailId":"{{mail["id"].Text}}"}""";
        Assert.Equal(9, await later.Code("mails.claim", claim[..^1] + ""","accountAdds":[{"type":"money","amount":1}]}"""));
        Assert.Equal(0, await later.Code("mails.claim", claim));
        Assert.Equal(9, await later.Code("mails.claim", claim));
        Assert.Equal((NewPlayer.FirstBills + rewards.First(r => r.clazz == RewardClazz.Account).amount).ToString(),
            (await later.Ask("dataPull.info"))["account"]["billStr"].Text);
        Assert.Equal(0, await later.Code("mails.deleteAll", $$"""{"mailIds":["{{mail["id"].Text}}"]}"""));
        Assert.Equal(0, (await later.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count);
    }
}
