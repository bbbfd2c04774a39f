using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Well-formed requests of a game that says more than is true: they bring no more than time and battles allow.</summary>
public class GreedTests
{
    static Task<int> Fuel(RawGame game, string change, int old, int add, string time) =>
        game.Code($"playerInfo.{change}",
            $$"""
            {"{{change}}":{"oldFuel":{{old}},"oldFuelRefreshTS":"","fuel{{(change == "fuelCost" ? "Cost" : "Add")}}":{{add}},
             "fuelRefreshTS":"{{time}}"} }
            """);

    [Fact]
    public async Task Fuel_comes_back_with_time_only_until_the_tank_is_full()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.Info.Fuel = 6);
        Assert.Equal(0, await Fuel(game, "fuelCost", 6, 6, "1"));
        await Fuel(game, "fuelRefresh", 0, 60, "1");
        await Fuel(game, "fuelRefresh", 0, 60, "1");
        Assert.Equal(0, (await game.Ask("dataPull.info"))["playerInfo"]["fuel"].Int);
        server.Now += TimeSpan.FromHours(1);
        await Fuel(game, "fuelRefresh", 0, 60, "1");
        Assert.InRange((await game.Ask("dataPull.info"))["playerInfo"]["fuel"].Int, 1, 59);

        server.Now += TimeSpan.FromDays(30);
        await Fuel(game, "fuelRefresh", 0, 999, "1");
        Assert.Equal(60, (await game.Ask("dataPull.info"))["playerInfo"]["fuel"].Int);    // the tank is full
    }

    [Fact]
    public async Task A_tank_that_was_full_for_hours_gives_nothing_back_at_once()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        server.Now += TimeSpan.FromHours(5);
        Assert.Equal(0, await game.Code("playerInfo.fuelCost", """{"fuelCost":{"oldFuel":60,"oldFuelRefreshTS":"","fuelCost":6} }"""));
        await Fuel(game, "fuelRefresh", 54, 1, "");
        await server.Set(game, player => Assert.Equal(54, player.Info.Fuel));
    }

    [Fact]
    public async Task Fuel_comes_back_no_faster_to_a_game_that_puts_its_clock_back()
    {
        const int hours = 10, tank = 30;
        var (before, gained) = (tank, 0);
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => (player.Info.Fuel, player.Info.FuelRefreshTS) = (tank, server.Now));
        for (var end = server.Now.AddHours(hours); server.Now < end; server.Now += TimeSpan.FromMinutes(1))
        {
            await Fuel(game, "fuelRefresh", 0, 1, "");
            await server.Set(game, player => (before, player.Info.Fuel) = (player.Info.Fuel, tank));
            if (before == tank) continue;
            gained += before - tank;
            Assert.Equal(0, await Fuel(game, "fuelCost", tank, ConfigMisc._.BattleFuelCost, new Moment(server.Now.AddSeconds(-59)).ToString()));
            await server.Set(game, player => player.Info.Fuel = tank);
        }
        Assert.InRange(gained, 1, hours * 60 / ConfigMisc._.FuelIncreaseMinutes + 1);
    }

    [Fact]
    public async Task A_fleet_gathers_battles_only_while_it_sails()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Base.Level = 25;
            player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1, CustomUnits = [1, 2, 3, 4, 5] });
        });
        Assert.Equal(0, await game.Code("cruiseFleets.sail", """{"cruiseSail":{"id":1,"score":1,"sailTimeTS":"1"} }"""));
        await game.Code("cruiseFleets.refresh",
            """{"cruiseRefresh":{"id":1,"oldBattle":0,"oldRefreshTimeTS":"1","battleAdd":5,"refreshTimeTS":"1772452800000"} }""");
        for (var step = 1; step <= 100; step++) await Gather(0, server.Now.AddSeconds(-4 * step));    // nor does its clock go back
        await Gather(1, server.Now);
        Assert.Equal(0, (await game.Ask("dataPull.fleets"))["cruiseFleets"][0]["b"].Int);

        Task<int> Gather(int battles, DateTime until) => game.Code("cruiseFleets.refresh", $$"""
            {"cruiseRefresh":{"id":1,"oldBattle":0,"oldRefreshTimeTS":"","battleAdd":{{battles}},"refreshTimeTS":"{{new Moment(until)}}"} }
            """);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_parts_of_the_first_ship_come_once_and_with_the_ship(bool isLaunched)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var parts = CustomUnitTemplateDefine.CreateParts("Human_Mini").Select((slot, i) => new Lampwarden.Server.Shipyard.PartEntry(i + 1,
            slot.Item2.name, slot.Item2.quality, slot.Item2.ilvl, 1, 0, slot.Item2.potential, slot.Item2.affixStr)).ToArray();
        var hull = parts.First(part => PartDefine.GetType(part.N) == PartType.MainFrame).Id;
        var ship = isLaunched ? $$""","customUnits":[{"id":1,"rootId":{{hull}},"nickName":"Ann","slots":[]}]""" : "";
        await game.Code("customUnits.add", $$"""{"partAdds":{{WireFormat.Write(parts)}}{{ship}} }""");
        await server.Set(game, player =>
        {
            Assert.Equal(isLaunched ? parts.Length : 0, player.Parts.Count);
            player.Parts.RemoveAll(part => part.Id != hull);
        });
        await game.Code("customUnits.add", $$"""{"partAdds":{{WireFormat.Write(parts.Where(part => part.Id != hull))}}}""");
        await server.Set(game, player => Assert.Equal(isLaunched ? 1 : 0, player.Parts.Count));
    }

    [Theory]
    [InlineData(KzCruiseMode.Guerrilla, KzCruiseMode.Guerrilla, 0)]
    [InlineData(KzCruiseMode.Guerrilla, KzCruiseMode.Boss, 9)]    // bosses have a better chest, and some quests ask for them
    [InlineData(KzCruiseMode.Boss, KzCruiseMode.Boss, 9)]
    public async Task A_victory_at_sea_is_one_over_the_enemy_who_was_met(KzCruiseMode enemy, KzCruiseMode labelled, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1, PlayState = 1 });
            player.Get<List<CruiseBattle>>("cruiseBattles").Add(new CruiseBattle { Fleet = 1, Mode = nameof(KzCruiseMode.Guerrilla) });
        });
        var label = KzUtils.GetMissionStr(KzGameMode.Cruise, (int)labelled, 0);
        Assert.Equal(code, await game.Code("mission.complete", $$"""
            {"mission":{"mode":"Cruise","label":"{{label}}","id":0,"diffcult":{{(int)labelled}},"star":1,"cruiseMode":"{{enemy}}"},
             "cruiseBattlePlaySet":{"id":1,"old":1,"value":2} }
            """));
    }

    [Theory]
    [InlineData(250, 0)]    // the last battle may have overfilled the store
    [InlineData(2000, RspCode.Doubted)]
    public async Task Nobody_owns_more_parts_than_store_and_ships_can_hold(int owned, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var chest = InfoPlayerItem.Get("PartChest").id;
        await server.Set(game, player =>
        {
            player.Items.Find(item => item.Id == chest).Amount = 1;
            player.Parts.AddRange(Enumerable.Range(1, owned).Select(id => new OwnedPart { Id = id, Name = "AP_Iron_B" }));
        });
        Assert.Equal(code, await game.Code("shop.chest", $$"""
            {"shop":{"shopMainTypeName":"Main","name":"Chest_Part_Found"},"playerItemCosts":[{"id":{{chest}},"old":1,"amount":1}],
             "partAdds":[{"id":9999,"n":"AP_Iron_B","q":1,"i":10,"l":1,"s":0,"p":0,"a":"AA01"}]}
            """));
    }

    [Fact]
    public async Task Daily_quests_are_not_renewed_at_will()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var begun = 0;
        for (var day = 0; day < 10; day++)
        {
            await server.Set(game, player => player.DailyQuests[0].IsClaimed = true);
            await game.Code("dailyQuests.reset", """{"oldDailyQuestTS":"","dailyQuestTS":"1","playerStateStr":{"id":4,"s":"0,0,0","old":""} }""");
            await server.Set(game, player => begun += player.DailyQuests[0].IsClaimed ? 0 : 1);
        }
        Assert.InRange(begun, 1, 3);
    }

    [Fact]
    public async Task A_free_battle_counts_once_and_ten_times_a_day()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        static string Won(int before, int experience) =>
            $$"""
            {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"star":3},
             "missionCounterSets":[{"id":0,{{(before == 0 ? "\"m\":1,\"oldm\":-1," : "")}}"c":{{before + 1}},"oldc":{{before}}}],
             "playerBaseExpAdd":{"oldExp":{{before}},"expAdd":{{experience}}} }
            """;
        Assert.Equal(0, await game.Code("mission.complete", Won(0, 1)));
        // The same once more is one whose answer was lost.
        Assert.Equal(0, await game.Code("mission.complete", Won(0, 1)));
        Assert.Equal(1, (await game.Ask("dataPull.info"))["playerBase"]["exp"].Int);
        server.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(0, await game.Code("mission.complete", Won(1, 2).Replace("star\":3", "star\":1")));
        await server.Set(game, player => Assert.Equal(3, StarChart.Stars(player, difficulty: 0, mission: 1)));

        // Ten a day of the same.
        for (var won = 2; won <= 10; won++)
        {
            server.Now += TimeSpan.FromMinutes(1);
            await server.Set(game, player => player.Base.Exp = player.MissionCounters[0].Count = won);
            Assert.Equal(won < 10 ? 0 : RspCode.Doubted, await game.Code("mission.complete", Won(won, 1)));
        }
    }

    [Fact]
    public async Task A_victory_that_comes_late_counts_for_the_day_on_which_it_was_won()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        Moment won = server.Now;
        server.Now += TimeSpan.FromMinutes(10);    // in which the line was broken
        Assert.Equal(0, await game.Code("mission.complete", $$"""
            {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"star":3},
             "missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":1,"oldc":0,"t":"{{won}}","oldt":""}]}
            """));
        await server.Set(game, player => Assert.Equal(won, player.MissionCounters[0].Time));
    }

    [Fact]
    public async Task Around_the_hour_at_which_days_begin_a_mission_is_swept_as_often_as_two_days_allow()
    {
        using var home = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var token = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;
        await server.Set(game, player => StarChart.Win(player, difficulty: 0, mission: 1, stars: 3));
        var swept = 0;
        foreach (var (now, told) in TurnOfDay.Times)
        {
            server.Now = now;
            var count = 0;
            await server.Set(game, player =>
            {
                (player.Info.Fuel, player.Items.Find(item => item.Id == token).Amount) = (60, 10);
                count = player.MissionCounters.FirstOrDefault()?.Count ?? 0;
            });
            // The game says that the day has begun anew.
            var counted = $$""" "missionCounterSets":[{"id":0,"m":1,"oldm":{{(count == 0 ? -1 : 1)}},"c":10,"oldc":{{count}},"t":"{{new Moment(told)}}"}]""";
            await game.Code("missionCounters.set", "{" + counted.Replace("\"c\":10", "\"c\":0") + "}");
            await server.Set(game, player => count = player.MissionCounters.FirstOrDefault()?.Count ?? 0);
            if (await game.Code("mission.fastFight", $$"""
                {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"fightCount":10},
                 "fuelCost":{"oldFuel":60,"oldFuelRefreshTS":"","fuelCost":60},"playerItemCosts":[{"id":{{token}},"old":10,"amount":10}],
                 "missionCounterSets":[{"id":0,"m":1,"oldm":1,"c":10,"oldc":{{count}},"t":"{{new Moment(told)}}"}]}
                """) == 0) swept += 10;
        }
        Assert.Equal(20, swept);
    }

    [Theory]
    [InlineData(3, 10, RspCode.Succ)]
    [InlineData(2, 10, RspCode.ClientError)]
    [InlineData(3, 0, RspCode.ClientError)]
    [InlineData(3, -1, RspCode.ClientError)]
    public async Task Only_missions_that_were_won_with_three_stars_are_swept(int stars, int count, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var token = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;
        await server.Set(game, player =>
        {
            StarChart.Win(player, difficulty: 0, mission: 1, stars);
            (player.Info.Fuel, player.Items.Find(item => item.Id == token).Amount) = (60, 10);
        });
        Assert.Equal(code, await game.Code("mission.fastFight", $$"""
            {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"fightCount":{{count}}},
             "fuelCost":{"oldFuel":60,"oldFuelRefreshTS":"","fuelCost":60},"playerItemCosts":[{"id":{{token}},"old":10,"amount":10}],
             "missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":{{count}},"oldc":0}]}
            """));
    }

    [Theory]
    [InlineData("2,1,1", "3,0,0", true)]
    [InlineData("2,1,0", "3,0,0", false)]    // its reward was not claimed
    [InlineData("2,1,1", "4,0,0", false)]
    public async Task A_chain_of_quests_goes_on_from_one_to_the_next(string before, string after, bool goes)
    {
        const string chain = "MajorQuestBaseLevel";
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => Purse.StateOf(player, chain).Text = before);
        await game.Code("playerStates.setStrOne",
            $$"""{"playerStateStr":{"id":{{InfoPlayerState.Get(chain).id}},"s":"{{after}}","old":"{{before}}"} }""");
        await server.Set(game, player => Assert.Equal(goes ? after : before, Purse.StateOf(player, chain).Text));
    }

    [Fact]
    public async Task Random_quests_are_done_in_battles_and_not_by_saying_so()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        Assert.Equal(0,
            await game.Code("randomQuests.refresh",
                """
                {"randomQuests":[{"id":0,"v":true,"p":0,"c":false,"tid":3,"tm":0,"td":0,"r1a":1,"r2a":1,"r3a":0,"r1q":0,"r2q":0,"r3q":0,
                 "r1n":"","r2n":"","r3n":""}]}
                """));
        Assert.Equal(0, await game.Code("randomQuests.progress", """{"randomQuestProgress":{"old":0,"id":0,"p":99} }"""));
        Assert.Equal(RspCode.Doubted, await game.Code("randomQuests.claim",
            """{"randomQuestClaim":{"oldp":3,"oldc":false,"id":0},"accountAdds":[{"type":"money","amount":1}]}"""));
    }

    [Theory]
    [InlineData("Mission", "1, 1, 1")]
    [InlineData("SimpleMission", "0, 1, 0")]    // which costs nothing
    public async Task A_victory_serves_all_quests_that_it_fits_and_a_free_one_at_most_one_that_comes_again(string mode, string earned)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        QuestType[] kinds = [QuestType.AnyMissionBattleWin, QuestType.AnyBattleLoot, QuestType.MissionBattleWin];
        await server.Set(game, player =>
        {
            (player.Base.Level, PaidBattles.Of(player).Ticket) = (20, 99);
            player.RandomQuests.Clear();
            foreach (var (id, kind) in kinds.Index())
            {
                var template = InfoRandomQuestTemplateList.GetTemplate(kind).templatetId;
                player.RandomQuests.Add(new RandomQuest
                {
                    Id = id, IsValid = true, Earned = 0, Template = template, Mission = kind == QuestType.MissionBattleWin ? 1 : 0,
                });
            }
        });
        var find = PartRandom.CreatePart_DefaultQPI("AP_Iron_B");
        var counted = mode == "Mission" ? ""","missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":1,"oldc":0}]""" : "";
        Assert.Equal(0, await game.Code("mission.complete", $$"""
            {"mission":{"mode":"{{mode}}","label":"{{KzUtils.GetMissionStr(Enum.Parse<KzGameMode>(mode), 0, 1)}}","id":1,"diffcult":0,"star":1},
             "partAdds":[{"id":9,"n":"{{find.name}}","q":1,"i":{{find.ilvl}},"l":1,"s":0,"p":{{find.potential}},"a":""}]{{counted}} }
            """));
        await server.Set(game, player =>
        {
            Assert.Equal(earned, string.Join(", ", player.RandomQuests.Select(quest => quest.Earned)));
        });
    }

    const string lessonMission = """{"mode":"Tutorial","label":"LABEL","id":1,"diffcult":0}""";

    static string LessonGun(int id)
    {
        var gun = PartRandom.CreatePart_DefaultQPI("WH_S_MExNR");
        var mission = lessonMission.Replace("LABEL", KzUtils.GetMissionStr(KzGameMode.Tutorial, 0, 1));
        return $$"""
            {"mission":{{mission}},"partAdds":[{"id":{{id}},"n":"{{gun.name}}","q":{{gun.quality}},"i":{{gun.ilvl}},"l":1,"s":0,
             "p":{{gun.potential}},"a":""}]}
            """;
    }

    /// <summary>At the highest level a breakthrough brings nothing but money, and two of them the same.</summary>
    [Theory]
    [InlineData("1", "1", 60, 1)]    // the line was down for a minute
    [InlineData("1", "2", 1, 2)]
    [InlineData("", "", 1, 1)]       // an older game does not say when they ended
    [InlineData("", "", 60, 2)]
    public async Task A_breakthrough_is_paid_once_and_an_equal_one_after_it_as_well(string ended, string endedThen, int seconds, int paid)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var money = 0;
        await server.Set(game, player => (player.Base.Level, money) = (60, player.Account.Money));
        Assert.Equal(0, await game.Code("mission.complete", Breakthrough(ended)));
        server.Now = server.Now.AddSeconds(seconds);
        Assert.Equal(0, await game.Code("mission.complete", Breakthrough(endedThen)));
        await server.Set(game, player => Assert.Equal(money + 10 * paid, player.Account.Money));

        static string Breakthrough(string ended) => $$"""
            {"mission":{"mode":"SimpleMission","label":"{{KzUtils.GetMissionStr(KzGameMode.SimpleMission, 0, 1)}}","id":1,"diffcult":0,"star":1},
             {{(ended == "" ? "" : $"\"endedAt\":\"{ended}\",")}}"accountAdds":[{"type":"money","amount":10}]}
            """;
    }

    [Fact]
    public async Task The_lessons_gun_comes_once_and_only_under_an_id_that_games_can_hold()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        foreach (var id in new[] { -1, 2_000_000_000 }) Assert.Equal(9, await game.Code("mission.doubleReward", LessonGun(id)));
        Assert.Equal(0, await game.Code("mission.doubleReward", LessonGun(1)));
        await server.Set(game, player => player.Parts.Clear());
        Assert.Equal(RspCode.Doubted, await game.Code("mission.doubleReward", LessonGun(1)));
    }

    [Fact]
    public async Task A_doubled_reward_is_that_of_the_mission_that_was_won()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        Assert.Equal(0, await game.Code("mission.complete", """
            {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"star":3},
             "missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":1,"oldc":0}]}
            """));
        var commander = InfoGenericUnitResearch.Get("Human_Boss1");
        Assert.Equal(9, await game.Code("mission.doubleReward", $$"""
            {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":5,"diffcult":0},
             "blueprintAdds":[{"id":{{commander.id}},"name":"Human_Boss1","old":0,"amount":100}]}
            """));
    }

    [Fact]
    public async Task The_present_of_a_mission_comes_once()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var present = PartRandom.CreatePart_DefaultQPI(ConstTutorial.mission1Part);
        foreach (var (id, code) in new[] { (1, RspCode.Succ), (2, RspCode.Doubted) })
        {
            await server.Set(game, player => PaidBattles.Of(player).LastVictory = new() { Label = "Mission-Normal-1" });
            Assert.Equal(code, await game.Code("mission.doubleReward", $$"""
                {"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0},
                 "partAdds":[{"id":{{id}},"n":"{{present.name}}","q":{{present.quality}},"i":{{present.ilvl}},"l":1,"s":0,
                  "p":{{present.potential}},"a":""}]}
                """));
        }
    }

    [Theory]
    [InlineData("SimpleMission", 959, RspCode.Succ)]
    [InlineData("SimpleMission", 960, RspCode.Doubted)]
    [InlineData("SimpleMission", 960, RspCode.Succ, false)]
    [InlineData("Mission", 100, RspCode.Doubted)]    // the lesson
    public async Task Battles_that_cost_nothing_pay_only_so_often_a_day(string mode, int before, int code, bool wasToday = true)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Base.Level = 20;
            var battles = player.Get<FreeBattles>("freeBattles");
            (battles.Day, battles.Count) = (wasToday ? server.Live.Calendar.Date : "2026-03-01", before);
        });
        var label = KzUtils.GetMissionStr(Enum.Parse<KzGameMode>(mode), 0, 1);
        Assert.Equal(code, await game.Code("mission.complete", $$"""
            {"mission":{"mode":"{{mode}}","label":"{{label}}","id":1,"diffcult":0,"star":1},"accountAdds":[{"type":"money","amount":1}]}
            """));
    }

    [Fact]
    public async Task A_ship_is_scrapped_only_when_its_hull_is_gone()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Parts.Add(new OwnedPart { Id = 1, Name = "MF_Mini" });
            player.CustomUnits.AddRange([new CustomShip { Id = 1, RootId = 1 }, new CustomShip { Id = 2, RootId = 2 }]);
        });
        await game.Code("customUnits.remove", """{"customUnits":[{"id":1},{"id":2}]}""");
        await server.Set(game, player => Assert.Equal([1], player.CustomUnits.Select(ship => ship.Id)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_victory_is_doubled_once_also_where_battles_are_trusted(bool trustsBattles)
    {
        const string mission = "\"mission\":{\"mode\":\"Mission\",\"label\":\"Mission-Normal-1\",\"id\":1,\"diffcult\":0,\"star\":3}";
        const string money = "\"accountAdds\":[{\"type\":\"money\",\"amount\":100}]";
        await using var server = await TestServer.Start(trustsBattles: trustsBattles);
        using var game = await server.Guest();
        Assert.Equal(0, await game.Code("mission.complete",
            $$"""{ {{mission}},{{money}},"missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":1,"oldc":0}]}"""));
        Assert.Equal(0, await game.Code("mission.doubleReward", $$"""{ {{mission}},{{money}} }"""));
        Assert.Equal(RspCode.Doubted, await game.Code("mission.doubleReward", $$"""{ {{mission}},{{money}} }"""));
    }

    [Fact]
    public async Task A_lucky_find_is_believed_beside_the_blueprints_of_a_boss()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Base.Level = 15;
            Purse.StateOf(player, "EndlessCurrentLevel").Number = 1;
            Purse.StateOf(player, "GoodLuckN_Battle_Kz").Number = 100;
        });
        Assert.Equal(0, await Fuel(game, "fuelCost", 60, 4, ""));
        var find = PartRandom.CreatePart_DefaultQPI("WL_S_Wick");
        string[] ships = ["Human_Fortress", "Human_Bomber", "Human_Tank"];    // two from wrecks, one from the boss
        var blueprints = ships.Select(ship => $$"""{"id":{{InfoGenericUnitResearch.Get(ship).id}},"name":"{{ship}}","old":0,"amount":4}""");
        Assert.Equal(0, await game.Code("mission.complete",
            $$"""
            {"mission":{"mode":"Endless","label":"Endless-1","id":1,"diffcult":0,"star":1},"playerStateValues":[{"id":17,"oldi":1,"i":2}],
             "goodLuck":1,"blueprintAdds":[{{string.Join(',', blueprints)}}],
             "partAdds":[{"id":99,"n":"{{find.name}}","q":{{find.quality}},"i":{{find.ilvl}},"l":1,"s":0,"p":{{find.potential}},"a":""}]}
            """));
    }

    [Theory]
    [InlineData("Mission", 1, 0, 1, RspCode.Succ)]
    [InlineData("Mission", 40, 0, 1, RspCode.Doubted)]    // an enemy of level 20
    [InlineData("Pirate", 1, 0, 5, RspCode.Doubted)]      // they come at level 6
    [InlineData("Pirate", 1, 0, 6, RspCode.Succ)]
    [InlineData("Pirate", 1, 4, 9, RspCode.Succ)]         // a good player wins against the hardest at once
    [InlineData("Endless", 1, 0, 14, RspCode.Doubted)]
    [InlineData("Endless", 1, 0, 15, RspCode.Succ)]
    [InlineData("Endless", 60, 0, 20, RspCode.Succ)]
    [InlineData("Endless", 80, 0, 20, RspCode.Doubted)]
    [InlineData("Mission", 1, 1, 18, RspCode.Succ)]       // hard mode begins gently
    [InlineData("Mission", 2, 1, 18, RspCode.Doubted)]    // and goes on at level 60
    public async Task A_victory_is_believed_where_somebody_could_have_won(string mode, int id, int difficulty, int level, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Base.Level = level;
            player.UserState.Tutorial.Add("_All");
            player.Parts.Add(new OwnedPart { Id = 1, Name = "AP_Iron_B", Star = 1 });    // a single good part wins no battle
            for (var won = 1; won <= 40; won++) StarChart.Win(player, difficulty: 0, won, stars: 3);
            if (difficulty > 0 && id > 1) StarChart.Win(player, difficulty, id - 1, stars: 3);
            Purse.StateOf(player, "EndlessCurrentLevel").Number = id;
        });
        Assert.Equal(0, await Fuel(game, "fuelCost", 60, mode == "Mission" ? 6 : 4, ""));
        var label = KzUtils.GetMissionStr(Enum.Parse<KzGameMode>(mode), difficulty, id);
        var counted = KzUtils.GetBigMissionId(KzGameMode.Mission, difficulty, id);
        var more = mode switch
        {
            "Mission" => $$""","missionCounterSets":[{"id":0,"m":{{counted}},"oldm":-1,"c":1,"oldc":0}]""",
            "Endless" => $$""","playerStateValues":[{"id":17,"oldi":{{id}},"i":{{id + 1}}}]""",
            _ => "",
        };
        Assert.Equal(code, await game.Code("mission.complete",
            $$"""{"mission":{"mode":"{{mode}}","label":"{{label}}","id":{{id}},"diffcult":{{difficulty}},"star":1}{{more}} }"""));
    }

    [Theory]
    [InlineData("Mission")]
    [InlineData("SimpleMission")]
    [InlineData("Endless")]
    public async Task A_doubted_victory_brings_nothing_but_the_way_on(string mode)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var money = 0;
        await server.Set(game, player =>
        {
            (player.Base.Level, Purse.StateOf(player, "EndlessCurrentLevel").Number, PaidBattles.Of(player).Ticket) = (20, 1, 99);
            money = player.Account.Money;
            var lootQuest = InfoRandomQuestTemplateList.GetTemplate(QuestType.AnyBattleLoot).templatetId;
            player.RandomQuests[0] = new RandomQuest { IsValid = true, Template = lootQuest, Earned = 0 };
        });
        var label = KzUtils.GetMissionStr(Enum.Parse<KzGameMode>(mode), 0, 1);
        var mission = $$""" "mission":{"mode":"{{mode}}","label":"{{label}}","id":1,"diffcult":0,"star":1} """;
        const string tooMuch = """
            "accountAdds":[{"type":"money","amount":99999}],"partAdds":[{"id":99,"n":"AP_Iron_B","q":3,"i":0,"l":1,"s":0,"p":0,"a":""}]
            """;
        var progress = mode switch
        {
            "Mission" => ""","missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":1,"oldc":0}]""",
            "Endless" => ""","playerStateValues":[{"id":17,"oldi":1,"i":2}]""",
            _ => "",
        };
        var victory = $$"""{ {{mission}},{{tooMuch}}{{progress}} }""";
        foreach (var what in new[] { "mission.complete", "mission.complete", "mission.doubleReward" })    // its answer was lost, and it comes again
            Assert.Equal(RspCode.Doubted, await game.Code(what, what == "mission.complete" ? victory : $$"""{ {{mission}},{{tooMuch}} }"""));
        await server.Set(game, player => Assert.Equal((money, 0, true), (player.Account.Money, player.RandomQuests[0].Earned, mode switch
        {
            "Mission" => StarChart.IsPassed(player, 0, 1),
            "Endless" => Purse.StateOf(player, "EndlessCurrentLevel").Number == 2,
            _ => player.MissionSimplePass.LevelPass == 1,
        })));
    }

    [Fact]
    public async Task Nobody_comes_to_a_stage_beyond_their_best_one_without_a_battle()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => Campaign.ExpectedPlayer.ReachStage(player, stage: 1, best: 45));
        var reached = new List<int>();
        foreach (var wanted in new[] { 35, 47, 46, 0, 1 })
        {
            var (id, stage) = (InfoPlayerState.Get("EndlessCurrentLevel").id, reached.LastOrDefault(1));
            await game.Code("playerStates.setIntOne", $$"""{"playerStateInt":{"id":{{id}},"old":{{stage}},"i":{{wanted}} } }""");
            await server.Set(game, player => reached.Add(Purse.StateOf(player, "EndlessCurrentLevel").Number));
        }
        Assert.Equal([35, 35, 46, 46, 1], reached);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public async Task What_waits_in_the_settlements_is_collected_once(int times)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            for (var mission = 1; mission <= 6; mission++) StarChart.Win(player, difficulty: 0, mission, stars: 3);
        });
        var hours = 2 * (int)ConfigMisc._.SettlementMaxHoursAccumulate;    // a clock may have been ahead
        var money = times * hours * KzSettlementData.initial.settlements.Where(town => town.missionId <= 6).Sum(town => town.mostInHour);
        var collecting = $$"""{"isDouble":{{(times == 2 ? "true" : "false")}},"accountAdds":[{"type":"money","amount":{{money}}}]}""";
        Assert.Equal((0, 9), (await game.Code("settlement.collect", collecting), await game.Code("settlement.collect", collecting)));
        server.Now += TimeSpan.FromHours(hours);
        Assert.Equal(0, await game.Code("settlement.collect", collecting));
    }

    [Fact]
    public async Task Lost_raids_leave_half_of_the_loot()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.Base.Level = 8);
        var (raid, money, raids) = (KzUtils.GetMissionStr(KzGameMode.Pirate, 4, 1), 0, 100);
        for (var lost = 0; lost < raids; lost++)
        {
            await server.Set(game, player => PaidBattles.Of(player).Ticket = ConfigMisc._.BattlePirateFuelCost);
            if (await game.Code("mission.fail", $$"""
                {"mission":{"mode":"Pirate","label":"{{raid}}","id":1,"diffcult":4},"accountAdds":[{"type":"money","amount":2000}]}
                """) == 0) money += 2000;
        }
        Assert.InRange(money, 1, raids * ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Pirate, 4, 1) / 2);
    }

    [Theory]
    [InlineData("""[{"id":17,"oldi":1,"i":5000}]""", 9)]
    [InlineData("""[{"id":16,"oldi":0,"i":5000},{"id":16,"olds":"","s":""}]""", 9)]
    [InlineData("[]", 0)]
    public async Task A_lost_stage_leads_nowhere(string states, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
            (player.Base.Level, Purse.StateOf(player, "EndlessCurrentLevel").Number, PaidBattles.Of(player).Ticket) = (15, 1, 99));
        var mission = new Json
        {
            { "mode", "Endless" }, { "label", KzUtils.GetMissionStr(KzGameMode.Endless, 0, 1) }, { "id", 1 }, { "diffcult", 0 },
        };
        Assert.Equal(code, await game.Code("mission.fail", $$"""{"mission":{{mission}},"playerStateValues":{{states}}}"""));
    }

    [Fact]
    public async Task Free_chests_end_even_for_somebody_who_never_learns()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        const string opening = """
            {"shop":{"shopMainTypeName":"Main","name":"Chest_Vedio"},
            "shopRecord":{"id":0,"n":"Main.Chest_Vedio","d":"2026-03-02 12:00:00","c":0,"new":true} }
            """;
        var opened = 0;
        while (opened < 20 && await game.Code("shop.chest", opening) == 0) opened++;
        Assert.InRange(opened, 1, 3);
    }

    [Fact]
    public async Task Flagships_are_published_once_a_week_and_have_only_the_slots_of_their_hulls()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var veteran = new Players.Veteran();
        await server.Set(game, player =>
        {
            veteran.Become(server.Live, player);
            player.P5v5Fleets[0].CustomUnits = [1, 2, 0, 0, 0, 0];
        });
        const string publishing = """
            {"p5v5Publish":{"id":1,"score":1},
             "p5v5Refresh":{"id":1,"oldBattleCount":0,"battleCount":3,"oldRefreshTimeTS":"","refreshTimeTS":""} }
            """;
        Assert.Equal(9, await game.Code("p5v5Fleet.publish", publishing));    // two are too light
        int opening = ConfigMisc._.P5v5ModeOpenLevelCondition;
        await server.Set(game, player => (player.Base.Level, player.P5v5Fleets[0].CustomUnits) = (opening - 1, [1, 2, 3, 4, 5, 6]));
        Assert.Equal(RspCode.Doubted, await game.Code("p5v5Fleet.publish", publishing));
        await server.Set(game, player => player.Base.Level = opening);
        Assert.Equal((0, 9), (await game.Code("p5v5Fleet.publish", publishing), await game.Code("p5v5Fleet.publish", publishing)));

        foreach (var slot in new[] { """{"n":"Attic","id":0}""", """{"n":"H1","id":-7}""" })
            Assert.Equal(9, await game.Code("fleetSuggest.partChange", $$"""{"customUnits":[{"id":1,"slots":[{{slot}}]}]}"""));
    }

    [Fact]
    public async Task Around_the_hour_at_which_days_begin_flagships_get_the_battles_of_two_days()
    {
        using var home = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            new Players.Veteran().Become(server.Live, player);
            player.P5v5Fleets[0].CustomUnits = [1, 2, 3, 4, 5, 6];
        });
        var (battles, request) = (0, "p5v5Fleet.publish");
        foreach (var (now, told) in TurnOfDay.Times)
        {
            server.Now = now;
            await game.Code(request, $$"""
                {"p5v5Publish":{"id":1,"score":1},
                 "p5v5Refresh":{"id":1,"oldBattleCount":0,"battleCount":3,"oldRefreshTimeTS":"","refreshTimeTS":"{{new Moment(told)}}"} }
                """);
            request = "p5v5Fleet.refresh";
            await server.Set(game, player => (battles, player.P5v5Fleets[0].Battles) = (battles + player.P5v5Fleets[0].Battles, 0));
        }
        Assert.Equal(6, battles);
    }

    [Fact]
    public async Task A_flagship_stands_in_one_place_only()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            new Players.Veteran().Become(server.Live, player);
            player.P5v5Fleets[0].CustomUnits = [1, 2, 0, 0, 0, 0];
        });
        Assert.Equal(0, await game.Code("p5v5Fleet.pushOneUnit", """{"p5v5FleetUnit":{"id":1,"c":[2,1,1,3,3,0]} }"""));
        await server.Set(game, player => Assert.Equal([2, 1, 0, 3, 0, 0], player.P5v5Fleets[0].CustomUnits));
    }

    [Fact]
    public async Task Talents_are_learned_in_their_order_and_forgotten_for_a_price_only()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var first = KzTalentTechDefine.inst.techs.FindIndex(tech => tech.front == "");
        var late = KzTalentTechDefine.inst.techs.FindIndex(tech => tech.front != "");
        await server.Set(game, player => player.Base.Level = 30);
        Assert.Equal(["", Only(first), Only(first), Only(first)],
            [await After(Only(late)), await After(Only(first)), await After("0"), await After(Only(first, level: 9))]);
        await server.Set(game, player => player.Base.Level = 1);
        Assert.Equal(Only(first), await After(Only(first, level: 2)));    // each level of the player is a point

        static string Only(int talent, int level = 1) => new string('0', talent) + level;
        async Task<string> After(string wanted)
        {
            await game.Code("talentTech.push", new Json { { "talentTech", wanted } });
            return (await game.Ask("dataPull.info"))["talentTech"].Text;
        }
    }
}
