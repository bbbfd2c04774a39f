using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Server;

public class WeekTests
{
    static CruiseFleet Crewed(Player player)
    {
        foreach (var type in player.ShipTypes) type.Level = 1;
        return new() { Id = 1, Level = 1, Units = ["Human_Medic", "Human_Ranger", "Human_Cruiser", "Human_SmallTank", "Human_Fighter"] };
    }

    static async Task<RawGame> Sailor(TestServer server)
    {
        var game = await server.Guest();
        await server.Set(game, player =>
        {
            var fleet = Crewed(player);
            (fleet.Battles, fleet.SailTime, fleet.RefreshTime) = (7, server.Now, server.Now);
            player.CruiseFleets.Add(fleet);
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
    public async Task A_victory_of_last_week_whose_line_was_broken_until_now_is_paid()
    {
        await using var server = await TestServer.Start();
        using var game = await Sailor(server);
        server.Now += TimeSpan.FromDays(7);
        await game.Hear("serverState.change");
        server.Now += TimeSpan.FromMinutes(2);
        await game.Hear("serverState.change");
        Assert.Equal(0, await Win(game, battleState: 1));
        Assert.Equal(1, (await game.Ask("dataPull.info"))["playerBase"]["exp"].Int);
    }

    [Fact]
    public async Task A_week_ends_while_a_battle_is_fought()
    {
        await using var server = await TestServer.Start();
        using var game = await Sailor(server);
        server.Now += TimeSpan.FromDays(7);
        Assert.True((await game.Hear("serverState.change"))["serverState"]["cruiseSettle"].Flag);
        var fleet = (await game.Ask("dataPull.fleets"))["cruiseFleets"][0];
        Assert.Equal((0, 0, ""), (fleet["b"].Int, fleet["y"].Int, fleet["a"].Text));

        // What the game has sent before it heard of the new week changes nothing, and is no fault.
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
        using var sailor = await Sailor(server);
        var monday = new DateTime(2026, 3, 9) - server.Live.Facts.ZoneOffset;
        var ranks = await sailor.Ask("userRank.getRankList", """{"rankType":"CruiseWinPointWeek"}""");
        Assert.Equal($"{new Moment(monday)}", ranks["rewardSendTS"].Text);    // games count the time down to it
        Assert.Equal(6, await BattlesAt(monday.AddMinutes(-1)));
        Assert.Equal(0, await BattlesAt(monday.AddMinutes(1)));
        Assert.Equal("2026-03-09", server.Live.Calendar.Date);
        Assert.True(server.Live.Calendar.HasTurned(monday.AddMinutes(-1), hour: 0, server.Now));    // as every day does

        // Once the server has started, all that was due is done.
        async Task<int> BattlesAt(DateTime time)
        {
            server.Now = time;
            await server.Restart();
            return await server.Live.Worker.Ask(() => server.Live.Players.Get(sailor.Id).CruiseFleets[0].Battles);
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

    // After each time: the place in the row at which the fleet had gathered what it has then; 0 for a fleet that is home.
    [Theory]
    [InlineData("03-04 12:00=0, 03-08 23:59=1, 03-09 00:01=0")]
    [InlineData("03-04 12:00=0, 03-02 12:00=1, 03-09 00:01=0")]
    [InlineData("03-04 12:00=0, 03-14 12:00=0, 03-04 12:05=2, 03-09 00:01=0")]          // ten days ahead
    [InlineData("03-04 12:00=0, 2036-03-04 12:00=0, 03-04 12:05=2, 03-09 00:01=0")]     // ten years ahead
    [InlineData("2036-03-04 12:00=0, 03-04 12:00=1, 03-09 00:01=0")]                    // wrong from the first start
    [InlineData("03-04 12:00=0, 2015-01-01 00:00=1, 03-04 12:05=1, 03-09 00:01=0")]     // an empty battery
    public async Task Fleets_come_home_when_the_clock_comes_to_a_later_week(string stations)
    {
        using var greenwich = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        var (sailor, number, seen) = ("", 0, new List<string>());
        foreach (var time in stations.Split(", ").Select(station => station.Split('=')[0]))
        {
            server.Now = DateTime.Parse((time.Length > 12 ? "" : "2026-") + time + "Z").ToUniversalTime();
            await server.Restart();
            if (sailor == "") sailor = await Captain();
            number++;
            await server.Set(sailor, player =>
            {
                var (cruise, flagships) = (player.CruiseFleets[0], player.P5v5Fleets[0]);
                Assert.Equal((cruise.Battles, cruise.Battles > 0), (flagships.Battles, cruise.IsAtSea));
                seen.Add($"{time}={cruise.Battles}");
                if (cruise.Battles > 0) return;
                (cruise.Battles, cruise.SailTime, cruise.RefreshTime) = (number, server.Now, server.Now);
                (flagships.Battles, flagships.RefreshTime) = (number, server.Now);
            });
        }
        Assert.Equal(stations, string.Join(", ", seen));

        async Task<string> Captain()
        {
            using var game = await server.Guest();
            await server.Set(game, player => player.CruiseFleets.Add(Crewed(player)));
            return game.Id;
        }
    }

    [Fact]
    public async Task Fleets_that_have_come_home_can_be_met_no_more()
    {
        await using var server = await TestServer.Start();
        using var rival = await Rival.Arrive(server.Live, new Veteran());
        await rival.Sail(1);
        await rival.Publish(1);
        Assert.Equal((2, 0), (await Met(0), await Met(7)));

        Task<int> Met(int days) => server.Live.Worker.Ask(() =>
        {
            server.Now += TimeSpan.FromDays(days);
            server.Live.Upkeep.CatchUp();
            return server.Live.Store.Value<int>($"SELECT count(*) FROM targets WHERE player = {rival.Id}");
        });
    }

    [Fact]
    public async Task Points_are_rewarded_once_also_when_the_clock_goes_back()
    {
        await using var server = await TestServer.Start();
        using (var game = await Sailor(server)) await Win(game, 1);
        Assert.Equal((5, 0), await Look(days: 0));
        Assert.Equal((0, 1), await Look(days: 10, winsPoint: true));
        Assert.Equal((1, 1), await Look(days: -10));
        Assert.Equal((0, 2), await Look(days: 7));

        async Task<(int Score, int Mails)> Look(int days, bool winsPoint = false)
        {
            server.Now += TimeSpan.FromDays(days);
            await server.Restart();
            using var game = await server.Guest();
            var seen = ((await game.Ask("userRank.getCruise"))["userRankCruise"]["cruiseWinPointWeek"]["score"].Int,
                (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count);
            if (winsPoint) await server.Set(game, player => Ranks.Fight(server.Live, RankType.CruiseWinPointWeek, player.Id, 0, isWon: true));
            return seen;
        }
    }

    [Fact]
    public async Task The_last_rank_with_a_reward_is_paid_and_no_other_below_it()
    {
        await using var server = await TestServer.Start();
        InfoRankRewardList.endlessWinPoint = new() { bands = [new() { rank = 2, rewards = InfoRankRewardList.endlessWinPoint.GetRewards(1) }] };
        try
        {
            var ids = new List<string>();
            foreach (var name in new[] { "first", "second", "third" })
            {
                using var game = await server.Guest(name);
                ids.Add(game.Id);
                await server.Set(game, player => Ranks.Fight(server.Live, RankType.EndlessWinPointWeek, player.Id, 0, isWon: true));
                server.Now += TimeSpan.FromMinutes(1);
            }
            server.Now += TimeSpan.FromDays(7);
            await server.Restart();
            Assert.Equal([1, 1, 0], await server.Live.Worker.Ask(() =>
                ids.ConvertAll(id => server.Live.Store.Value<int>($"SELECT count(*) FROM mails WHERE player = {id}"))));
        }
        finally { InfoRankRewardList.Init(); }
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
