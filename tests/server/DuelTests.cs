using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class DuelTests
{
    static readonly string[] types = ["Human_Fighter", "Human_Flash", "Human_Cruiser", "Human_SmallTank"];

    /// <summary>A player with a cruise fleet at sea that has gathered battles, and with flagships.</summary>
    static async Task<RawGame> Captain(TestServer server, string name)
    {
        var game = await server.Guest(name);
        await server.Set(game, player =>
        {
            player.Base.Level = 30;
            foreach (var id in Enumerable.Range(1, 5))
            {
                player.Parts.Add(new OwnedPart { Id = id, Name = "MF_Citadel", Quality = 5, Level = 1 });
                player.CustomUnits.Add(new CustomShip { Id = id, RootId = id, NickName = name });
            }
            player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1, Units = [.. types, ""], CustomUnits = [0, 0, 0, 0, 5] });
            var fighters = player.ShipTypes.Find(type => type.Name == types[0]);
            (fighters.Installed, fighters.Drivers) = ([0, 2], [.. Enumerable.Range(1, 3).Select(id => new Driver { Id = id, Name = "Gunner" })]);
            player.P5v5Fleets[0].CustomUnits = [1, 2, 3, 4, 0, 0];
        });
        Assert.Equal(0, await game.Code("cruiseFleets.sail",
            $$"""{"cruiseSail":{"id":1,"score":500,"sailTimeTS":"{{Now(server)}}"},"cruiseEnemyClear":{"id":1} }"""));
        await server.Set(game, player => player.CruiseFleets[0].Battles = 10);
        return game;
    }

    static string Now(TestServer server) => new Moment(server.Now).ToString();

    static Task<Json> Attack(RawGame game, int battles) => game.Ask("cruiseFleets.battlePlayStart",
        $$"""
        {"cruiseBattleUse":{"id":1,"old":{{battles}},"battleUseCount":1},"cruiseBattlePlaySet":{"id":1,"old":0,"value":1},"isPVP":true,
         "cruisePVPRecordAdd":{"id":1,"enemyUserId":"forged"} }
        """);

    static Task<int> Win(RawGame game, int points = 5, int money = 1) => game.Code("mission.complete",
        $$"""
        {"mission":{"mode":"Cruise","label":"Cruise-PVP-0","id":0,"diffcult":4,"star":1,"cruiseMode":"PVP"},
        "cruiseWinPointAdd":{"id":1,"old":0,"amount":{{points}}},"cruiseWinCountAdd":{"id":1,"old":0,"amount":1},
        "cruiseBattlePlaySet":{"id":1,"old":1,"value":2},
        "pvpRecordResultSet":{"pvpRecordId":"1","result":2},"playerBaseExpAdd":{"oldExp":0,"expAdd":1},
        "accountAdds":[{"type":"money","amount":{{money}}}]}
        """);

    const string start = """{"p5v5BattlePlayStart":{"id":1,"old":0,"value":1},"p5v5BattleUse":{"id":1,"old":3,"battleUseCount":1} }""";

    /// <summary>Publishes the player's flagships and sends them into a battle. Returns the opponent.</summary>
    static async Task<Json> Meet(TestServer server, RawGame game)
    {
        Assert.Equal(0, await game.Code("p5v5Fleet.publish",
            $$"""
            {"p5v5Refresh":{"id":1,"oldBattleCount":0,"oldRefreshTimeTS":"","battleCount":3,"refreshTimeTS":"{{Now(server)}}"},
             "p5v5Publish":{"id":1,"score":900} }
            """));
        return (await game.Ask("p5v5Fleet.battlePlayStart", start))["oppFleet"];
    }

    [Fact]
    public async Task A_cruise_fleet_beats_another_players_and_both_hear_of_it()
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        const string prepare = """{"cruisePreparePVP":{"id":1,"playerLevel":1,"mode":"PVP","score":500} }""";
        Assert.Equal(201, await mia.Code("cruiseEnemies.preparePVP", prepare));    // nobody else is at sea
        using var ben = await Captain(server, "ben");
        var enemy = (await mia.Ask("cruiseEnemies.preparePVP", prepare))["pvp"];
        Assert.Equal((ben.Id, 1, 1, 4), (enemy["id"].Text, enemy["parts"].Count, enemy["customUnits"].Count, enemy["genericUnits"].Count));
        Assert.Equal("2", Assert.Single(enemy["genericUnits"].SelectMany(type => type["d"]))["id"].ToString());    // the others are ashore

        Assert.Equal(9, await Win(mia));    // not begun yet
        Assert.NotEqual("", (await Attack(mia, 10))["pvpRecordId"].Text);
        Assert.Equal(0, (await ben.Ask("common.heart"))["pvpDefenceNoticeCount"].Int);    // still open
        Assert.Equal(9, await Win(mia, 6));
        Assert.Equal(0, await Win(mia));
        Assert.Equal(0, await Win(mia));    // its answer may have been lost: nothing more happens
        Assert.Equal(5, (await mia.Ask("dataPull.fleets"))["cruiseFleets"][0]["p"].Int);
        Assert.Equal(0, await mia.Code("cruiseFleets.giveUp",
            """{"cruiseBattleUse":{"id":1,"old":9,"battleUseCount":2},"cruiseWinPointReduce":{"id":1,"old":5,"amount":2} }"""));
        Assert.Equal(3, (await mia.Ask("dataPull.fleets"))["cruiseFleets"][0]["p"].Int);

        Assert.Equal(1, (await ben.Ask("common.heart"))["pvpDefenceNoticeCount"].Int);
        var notices = await ben.Ask("cruisePVPRecords.getDefenceNotice");
        Assert.Equal((0, 1, mia.Id, 2),
            (notices["win"].Int, notices["lose"].Int, notices["cruisePVPRecords"][0]["userId"].Text, notices["cruisePVPRecords"][0]["result"].Int));
        var ids = $$"""{"recordIds":["{{notices["cruisePVPRecords"][0]["id"].Text}}"]}""";
        Assert.Equal(9, await ben.Code("cruisePVPRecords.defenceNoticeAck",
            ids[..^1] + $$""","playerItemAdds":[{"id":{{InfoPlayerItem.Get(PlayerItemName.CruiseWinPoint).id}},"old":0,"amount":2}]}"""));
        Assert.Equal(0, await ben.Code("cruisePVPRecords.defenceNoticeAck", ids));
        Assert.Equal(0, (await ben.Ask("common.heart"))["pvpDefenceNoticeCount"].Int);
        Assert.Equal(1, (await ben.Ask("cruisePVPRecords.get"))["lose"].Int);
        using var stranger = await server.Guest("a stranger");
        Assert.Equal(0, (await stranger.Ask("cruisePVPRecords.get"))["cruisePVPRecords"].Count);

        var ranks = (await ben.Ask("userRank.getRankList", """{"rankType":"CruiseFleetPVPWeek"}"""))["rankList"];
        Assert.Equal((1, mia.Id, "mia", 1, 1, 0), (ranks.Count, ranks[0]["userId"].Text, ranks[0]["fleetName"].Text, ranks[0]["rank"].Int, ranks[0]["win"].Int, ranks[0]["lose"].Int));
        await server.Set(mia, player => Ranks.Fight(server.Live, RankType.CruiseFleetPVPWeek, player.Id, 1, isWon: false));
        Assert.Equal(0, (await ben.Ask("userRank.getRankList", """{"rankType":"CruiseFleetPVPWeek"}"""))["rankList"].Count);
    }

    [Fact]
    public async Task A_defender_is_paid_once_for_a_battle_that_was_broken_off()
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        using var ben = await Captain(server, "ben");
        await mia.Ask("cruiseEnemies.preparePVP", """{"cruisePreparePVP":{"id":1} }""");
        await Attack(mia, 10);
        Assert.Equal(3, (await mia.Ask("cruisePVPRecords.getLastOne", """{"fleetId":1}"""))["cruisePVPRecord"]["result"].Int);
        Assert.Equal(0, await mia.Code("cruiseFleets.battlePlayReset", """{"cruiseBattlePlaySet":{"id":1,"old":1,"value":0} }"""));
        Assert.Equal(9, await Win(mia));

        var notices = await ben.Ask("cruisePVPRecords.getDefenceNotice");
        Assert.Equal(1, notices["win"].Int);
        var take =
            $$"""
            {"recordIds":["{{notices["cruisePVPRecords"][0]["id"].Text}}"],
             "playerItemAdds":[{"id":{{InfoPlayerItem.Get(PlayerItemName.CruiseWinPoint).id}},"old":0,"amount":2}]}
            """;
        Assert.Equal(9, await mia.Code("cruisePVPRecords.defenceNoticeAck", take));
        Assert.Equal(0, await ben.Code("cruisePVPRecords.defenceNoticeAck", take));
        Assert.Equal(9, await ben.Code("cruisePVPRecords.defenceNoticeAck", take.Replace("\"old\":0", "\"old\":2")));
    }

    [Theory]
    [InlineData(1, 30, 10)]
    [InlineData(7, 10, 50)]
    public async Task Losing_to_oneself_all_day_under_other_names_earns_little(int names, int attacks, int counted)
    {
        await using var server = await TestServer.Start();
        using var ben = await Captain(server, "ben");
        var paid = 0;
        for (var name = 0; name < names; name++)
        {
            using var mia = await Captain(server, "mia" + name);
            for (var attack = 0; attack < attacks; attack++)
            {
                await server.Set(mia, player => player.CruiseFleets[0].Battles = 10);
                Assert.Equal(0, await mia.Code("cruiseEnemies.preparePVP", """{"cruisePreparePVP":{"id":1} }"""));
                await Attack(mia, 10);
                Assert.Equal(0, await mia.Code("cruiseFleets.battlePlayReset", """{"cruiseBattlePlaySet":{"id":1,"old":1,"value":0} }"""));

                // Both forget the battle at once.
                var news = await ben.Ask("cruisePVPRecords.getDefenceNotice");
                paid += news["win"].Int;
                foreach (var record in news["cruisePVPRecords"])
                {
                    var ids = $$"""["{{record["id"].Text}}"]""";
                    foreach (var game in new[] { mia, ben })
                        Assert.Equal(0, await game.Code("cruisePVPRecords.delete", $$"""{"offenceRecordIds":{{ids}},"defenceRecordIds":{{ids}} }"""));
                }
            }
            await server.Live.Worker.Ask(() => server.Live.Store.Run($"DELETE FROM targets WHERE player = {mia.Id}"));
        }
        var rank = (await ben.Ask("userRank.getRankList", """{"rankType":"CruiseFleetPVPWeek"}"""))["rankList"][0]["score"].Int;
        Assert.Equal((counted, counted), (paid, rank));
    }

    [Fact]
    public async Task A_published_fleet_cannot_hide_and_meets_its_equals()
    {
        await using var server = await TestServer.Start();
        using var mia = await Publisher("mia", "1,2,3,4,0,0");
        using var ben = await Publisher("ben", "1,0,0,0,0,0");
        // Mia takes her ships out and puts them back.
        await Sends(mia, "0,0,0,0,0,0");
        Assert.Equal("npc-1", await Meets(ben));
        await Sends(mia, "1,2,3,4,0,0");
        Assert.Equal(mia.Id, await Meets(ben));

        var equals = new List<RawGame>();
        for (var i = 0; i < 10; i++) equals.Add(await Publisher("equal" + i, "1,2,3,4,0,0"));
        Assert.Contains(await Meets(mia), equals.Select(game => game.Id));
        equals.ForEach(game => game.Dispose());

        // Each claims that their fleet is worth nothing.
        async Task<RawGame> Publisher(string name, string ships)
        {
            var game = await Captain(server, name);
            Assert.Equal(0, await game.Code("p5v5Fleet.publish", """
                {"p5v5Refresh":{"id":1,"oldBattleCount":0,"oldRefreshTimeTS":"","battleCount":3,"refreshTimeTS":""},
                 "p5v5Publish":{"id":1,"score":0} }
                """));
            await Sends(game, ships);
            return game;
        }

        static async Task<int> Sends(RawGame game, string ships) =>
            await game.Code("p5v5Fleet.pushOneUnit", $$"""{"p5v5FleetUnit":{"id":1,"c":[{{ships}}]} }""");

        async Task<string> Meets(RawGame game)
        {
            await server.Set(game, player => (player.P5v5Fleets[0].PlayState, player.P5v5Fleets[0].Battles) = (0, 3));
            return (await game.Ask("p5v5Fleet.battlePlayStart", """
                {"p5v5BattlePlayStart":{"id":1,"old":0,"value":1},"p5v5BattleUse":{"id":1,"old":3,"battleUseCount":1} }
                """))["oppFleet"]["id"].Text;
        }
    }

    [Fact]
    public async Task Nobody_sails_with_poor_ships_to_lie_in_wait_with_good_ones()
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        await server.Set(mia, player => player.Parts.ForEach(part => part.Level = 60));
        var equals = new List<RawGame>();
        for (var i = 0; i < 11; i++) equals.Add(await Captain(server, "equal" + i));
        for (var i = 0; i < 50; i++) Assert.NotEqual(mia.Id, await FindsNext(server, equals[0]));
        equals.ForEach(game => game.Dispose());
    }

    static async Task<string> Finds(RawGame game)
    {
        await game.Code("cruiseEnemies.clear", """{"cruiseEnemyClear":{"id":1} }""");
        return (await game.Ask("cruiseEnemies.preparePVP", """{"cruisePreparePVP":{"id":1} }"""))["pvp"]["id"].Text;
    }

    // Lets an enemy go, which takes one of the battles, and finds another.
    static async Task<string> FindsNext(TestServer server, RawGame game)
    {
        await server.Set(game, player => player.CruiseFleets[0].Battles = 10);
        Assert.Equal(0, await game.Code("cruiseFleets.giveUp", """{"cruiseBattleUse":{"id":1,"old":10,"battleUseCount":1} }"""));
        return await Finds(game);
    }

    [Fact]
    public async Task Whoever_asks_again_finds_the_same_enemy_until_a_battle_is_used_or_the_enemy_is_gone()
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        var others = new List<RawGame>();
        for (var i = 0; i < 4; i++) others.Add(await Captain(server, "other" + i));
        var (first, found) = (await Finds(mia), new HashSet<string>());
        for (var i = 0; i < 20; i++) Assert.Equal(first, await Finds(mia));
        await server.Set(first, player => player.CruiseFleets.Clear());
        Assert.NotEqual(first, await Finds(mia));
        for (var i = 0; i < 20; i++) found.Add(await FindsNext(server, mia));
        Assert.Equal(3, found.Count);
        others.ForEach(game => game.Dispose());
    }

    [Fact]
    public async Task Flagships_fight_three_more_battles_a_day_for_bills()
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        await Meet(server, mia);
        await server.Set(mia, player => (player.P5v5Fleets[0].Battles, player.Account.Bill) = (0, 100));
        var codes = new List<int>();
        foreach (var (battles, bills) in new[] { (0, 9), (0, 10), (-1, 10), (-1, 20), (-2, 40), (-3, 30) })
            codes.Add(await mia.Code("p5v5Fleet.battlePlayStart", $$"""
                {"p5v5BattlePlayStart":{"id":1,"old":1,"value":1},"p5v5BattleUse":{"id":1,"old":{{battles}},"battleUseCount":1},
                 "accountCosts":[{"type":"bill","amount":{{bills}}}]}
                """));
        Assert.Equal([9, 0, 9, 0, 0, 9], codes);

        // The free ones come back once a day.
        foreach (var (hours, left) in new[] { (0, -3), (24, 3) })
        {
            server.Now += TimeSpan.FromHours(hours);
            Assert.Equal(0, await mia.Code("p5v5Fleet.refresh", $$"""
                {"p5v5Refresh":{"id":1,"oldBattleCount":-3,"oldRefreshTimeTS":"","battleCount":3,"refreshTimeTS":"{{Now(server)}}"} }
                """));
            Assert.Equal(left, (await mia.Ask("dataPull.fleets"))["p5v5Fleets"][0]["b"].Int);
        }
    }

    [Theory]
    [InlineData("2,1,3,4,0,0", "2,1,3,4,0,0")]
    [InlineData("5,2,3,4,0,0", "1,2,3,4,0,0")]     // the fifth is at sea
    [InlineData("99,2,3,4,0,0", "1,2,3,4,0,0")]
    [InlineData("1,1,3,4,0,0", "1,0,3,4,0,0")]
    public async Task Nobody_publishes_a_ship_that_is_not_there(string wanted, string taken)
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        Assert.Equal(0, await mia.Code("p5v5Fleet.pushOneUnit", $$"""{"p5v5FleetUnit":{"id":1,"c":[{{wanted}}]} }"""));
        Assert.Equal(taken, string.Join(',', (await mia.Ask("dataPull.fleets"))["p5v5Fleets"][0]["c"].Select(ship => ship.Int)));
    }

    [Theory]
    [InlineData(1, true, RspCode.ClientError)]
    [InlineData(3, true, RspCode.Succ)]
    [InlineData(6, false, RspCode.ClientError)]    // and an empty fleet is too light
    public async Task Flagships_are_neither_too_few_nor_too_heavy(int heaviest, bool isTaken, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Base.Level = 30;
            var hull = PartDefine.Names.MaxBy(PartDefine.GetTonnage);
            for (var ship = 0; ship < 6; ship++) Shipyard.Give(player, PartRandom.CreatePart_DefaultQPI(hull));
        });
        var ships = string.Join(',', Enumerable.Range(1, 6).Select(ship => ship <= heaviest ? ship : 0));
        Assert.Equal(0, await game.Code("p5v5Fleet.pushOneUnit", $$"""{"p5v5FleetUnit":{"id":1,"c":[{{ships}}]} }"""));
        Assert.Equal(isTaken ? 1 : 0, (await game.Ask("dataPull.fleets"))["p5v5Fleets"][0]["c"][0].Int);
        const string publish = """{"p5v5Refresh":{"id":1,"oldBattleCount":0,"oldRefreshTimeTS":"","battleCount":3,"refreshTimeTS":""},""" +
            """ "p5v5Publish":{"id":1,"score":900} }""";
        Assert.Equal(code, await game.Code("p5v5Fleet.publish", publish));
        if (code == 0) Assert.Equal(RspCode.ClientError, await game.Code("p5v5Fleet.publish", publish));    // it would have new battles
    }

    [Fact]
    public async Task Flagships_meet_those_of_others_or_their_own_image()
    {
        await using var server = await TestServer.Start();
        using var mia = await Captain(server, "mia");
        Assert.Equal(201, await mia.Code("p5v5Fleet.battlePlayStart", start.Replace(":3", ":0")));    // not published
        using var ben = await Captain(server, "ben");
        Assert.Equal(0, await ben.Code("p5v5Fleet.pushOneScore", """{"p5v5FleetScore":{"id":1,"r":900} }"""));
        Assert.Equal("npc-1", (await Meet(server, mia))["id"].Text);    // Ben's are not published either
        var opponent = await Meet(server, ben);
        Assert.Equal((mia.Id, 4, 4), (opponent["id"].Text, opponent["parts"].Count, opponent["customUnits"].Count));
        const string win = """{"p5v5BattlePlayWin":{"id":1,"old":1,"value":2} }""";
        // Ben's first answer was lost, or so he says.
        foreach (var game in new[] { mia, ben, ben }) Assert.Equal(2, (await game.Ask("mission.p5v5Complete", win))["result"].Int);
        Assert.Equal(2, (await ben.Ask("p5v5Record.getLastOne", """{"fleetId":1}"""))["p5v5Record"]["result"].Int);

        // A fleet that has lost its ships is met by nobody any more.
        await server.Set(ben, player => player.P5v5Fleets[0].CustomUnits = [0, 0, 0, 0, 0, 0]);
        await server.Set(mia, player => (player.P5v5Fleets[0].PlayState, player.P5v5Fleets[0].Battles) = (0, 3));
        Assert.Equal("npc-1", (await mia.Ask("p5v5Fleet.battlePlayStart", start))["oppFleet"]["id"].Text);

        // The next day brings the points for it, once.
        for (var day = 0; day < 2; day++)
        {
            server.Now += TimeSpan.FromDays(1);
            await ben.Login(ben.Id, ben.LoginToken);
        }
        Assert.Equal(10, Assert.Single((await ben.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"])["attachments"][0]["a"].Int);
    }

    // The battle begins ten minutes before a week ends.
    [Theory]
    [InlineData("the clock is set", 31, Duels.Won)]
    [InlineData("the clock is set", -60, Duels.Won)]
    [InlineData("the clock is set", 7 * 24 * 60, Duels.Won)]
    [InlineData("the clock runs", 20, Duels.Won)]
    [InlineData("the clock runs", 31, Duels.Lost)]
    [InlineData("the server is off", 31, Duels.Lost)]
    public async Task A_battle_is_lost_when_it_takes_too_long_but_not_when_the_clock_is_set(string meanwhile, int minutes, int result)
    {
        using var greenwich = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        server.Now = new DateTime(2026, 3, 8, 23, 50, 0, DateTimeKind.Utc);
        using var mia = await Captain(server, "mia");
        await Meet(server, mia);
        await server.Pass(TimeSpan.FromSeconds(10));
        var time = TimeSpan.FromMinutes(minutes);
        if (meanwhile == "the clock runs") await server.Pass(time);
        else if (meanwhile == "the server is off") await server.Restart(() => server.Now += time);
        else server.Now += time;
        using var later = await RawGame.Connect(server.Live.Address);
        await later.Login(mia.Id, mia.LoginToken);
        var playState = (await later.Ask("dataPull.fleets"))["p5v5Fleets"][0]["y"].Int;    // a new week knows of no battle
        var win = $$"""{"p5v5BattlePlayWin":{"id":1,"old":{{playState}},"value":2} }""";
        Assert.Equal(result, (await later.Ask("mission.p5v5Complete", win))["result"].Int);
    }

    /// <summary>Nobody finds that much money. What the two players' fleets have settled between them stands all the same.</summary>
    [Fact]
    public async Task A_doubted_victory_over_another_player_stays_one_but_is_not_paid()
    {
        await using var server = await TestServer.Start();
        using var ben = await Captain(server, "ben");
        using var mia = await Captain(server, "mia");
        Assert.Equal(0, await mia.Code("cruiseEnemies.preparePVP", """{"cruisePreparePVP":{"id":1} }"""));
        await Attack(mia, 10);
        Assert.Equal(RspCode.Doubted, await Win(mia, money: 10_000_000));
        Assert.Equal(0, await mia.Code("cruiseFleets.battlePlayReset", """{"cruiseBattlePlaySet":{"id":1,"old":2,"value":0} }"""));
        Assert.Equal(Duels.Won, (await mia.Ask("cruisePVPRecords.getLastOne", """{"fleetId":1}"""))["cruisePVPRecord"]["result"].Int);

        await server.Set(mia, player =>
            Assert.Equal((0, 1, 0), (player.CruiseFleets[0].WinPoints, player.CruiseFleets[0].Wins, player.Base.Exp)));
    }
}
