using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Honest players, who want one thing and go for it every day.</summary>
public class LuckTests
{
    [Theory]
    [InlineData(60, 30, -1)]
    [InlineData(60, 100, 30)]    // 100 takes the rest, too
    [InlineData(30, 10, 0)]
    [InlineData(90, 60, -1)]
    public void Each_quality_is_expected_as_often_as_the_game_draws_it(float first, float second, float third)
    {
        const int draws = 10000;
        var table = new[] { first, second, third }.Select((prob, quality) => new TavoXmlProb<int> { type = quality, prob = prob }).ToArray();
        var game = TavoXmlProb<int>.CreateWeightEvent(table);
        Dice.Seed(5);
        var drawn = Enumerable.Range(0, draws).Select(_ => game.Get()).CountBy(quality => quality).ToDictionary();
        Assert.All(Luck.Shares(table), each =>
            Assert.Equal(drawn.GetValueOrDefault(each.Quality) / (float)draws, each.Share, tolerance: 0.02f));
    }

    [Theory]
    [InlineData(RewardClazz.Blueprint)]
    [InlineData(RewardClazz.PlayerItem)]
    public async Task Whoever_sweeps_one_mission_for_what_lies_there_is_believed(RewardClazz clazz)
    {
        const int days = 200, sweeps = 10;
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var mission = Enumerable.Range(1, 240).First(id => InfoMissionDrop.GetReward(0, id)?.clazz == clazz);
        var (drop, number) = (InfoMissionDrop.GetReward(0, mission), KzUtils.GetBigMissionId(KzGameMode.Mission, 0, mission));
        var (record, id) = clazz == RewardClazz.Blueprint
            ? ("blueprintAdds", InfoGenericUnitResearch.Get(drop.name).id)
            : ("playerItemAdds", InfoPlayerItem.Get(drop.name).id);
        var (token, had) = (InfoPlayerItem.Get(PlayerItemName.FastFightToken).id, 0);
        var quest = InfoRandomQuestTemplateList.GetTemplate(QuestType.AnyMissionBattleWin).templatetId;
        await server.Set(game, player => player.RandomQuests[0] = new RandomQuest { IsValid = true, Template = quest, Earned = 0 });
        for (var day = 0; day < days; day++, had += sweeps / 2 * drop.amount, server.Now += TimeSpan.FromDays(1))
        {
            await server.Set(game, player =>
            {
                StarChart.Win(player, difficulty: 0, mission, stars: 3);
                player.Items.Find(item => item.Id == token).Amount = sweeps;
                player.Info.Fuel = 60;
                player.MissionCounters.Clear();
            });
            // The mission's reward is found every second time.
            Assert.Equal(0, await game.Code("mission.fastFight", $$"""
                {"mission":{"mode":"Mission","label":"{{KzUtils.GetMissionStr(KzGameMode.Mission, 0, mission)}}","id":{{mission}},"diffcult":0,
                 "star":3,"fightCount":{{sweeps}}},
                 "playerItemCosts":[{"id":{{token}},"old":{{sweeps}},"amount":{{sweeps}}}],
                 "fuelCost":{"oldFuel":60,"oldFuelRefreshTS":"","fuelCost":60},
                 "missionCounterSets":[{"id":0,"m":{{number}},"oldm":-1,"c":{{sweeps}},"oldc":0}],
                 "{{record}}":[{"id":{{id}},"name":"{{drop.name}}","old":{{had}},"amount":{{sweeps / 2 * drop.amount}}}]}
                """));
        }
        await server.Set(game, player => Assert.Equal(days * sweeps, player.RandomQuests[0].Earned));
    }

    /// <summary>
    /// Someone far better than the captain of tests/campaign wins every battle for which they have fuel, with all stars, and finds what lies there.
    /// At their best stage they give up, and jump back to ten before it.
    /// </summary>
    /// <param name="stars">Of each part of the flagship.</param>
    /// <param name="best">The captain has come to stage 28 at level 30, and to 100 with the most stars that there are.</param>
    [Theory]
    [InlineData(15, 1, 18)]
    [InlineData(30, 2, 55)]
    [InlineData(60, 5, 110)]
    [InlineData(60, 15, 205)]
    public async Task Good_players_are_believed_in_the_endless_mode(int level, int stars, int best)
    {
        const int days = 3, battles = 200;
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            Campaign.ExpectedPlayer.BecomeAtLevel(player, level);
            player.Parts.ForEach(part => part.Star = stars);
        });
        for (var (battle, stage) = (0, best); battle < days * battles; battle++, stage = stage == best ? Math.Max(1, best - 10) : stage + 1)
        {
            await server.Set(game, player =>
            {
                Campaign.ExpectedPlayer.ReachStage(player, stage, best);
                PaidBattles.Of(player).Ticket = ConfigMisc._.BattleEndlessFuelCost;
            });
            var pay = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Endless, 0, stage);
            var money = 2 * pay + ConfigBattleDrop._.GetLootMoneyLimit(KzGameMode.Endless, 0, stage);
            var code = await game.Code("mission.complete", $$"""
                {"mission":{"mode":"Endless","label":"{{KzUtils.GetMissionStr(KzGameMode.Endless, 0, stage)}}","id":{{stage}},"diffcult":0,"star":3},
                 "playerStateValues":[{"id":17,"oldi":{{stage}},"i":{{stage + 1}}}],"accountAdds":[{"type":"money","amount":{{money}}}]}
                """);
            Assert.True(code == 0, $"Battle {battle} at stage {stage}: {string.Join('\n', server.Complaints())}");
        }
    }

    /// <summary>Luck that has gathered breaks out in one doubled reward a day, and gives what its own table promises.</summary>
    [Fact]
    public async Task A_year_of_lucky_chests_is_believed()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        const int mission = 240;
        var label = KzUtils.GetMissionStr(KzGameMode.Mission, 0, mission);
        int[] qualities = [6, 8, 6, 5, 6, 6, 8, 6, 6, 9, 6, 8, 6, 6, 5, 6];
        for (var day = 0; day < 365; day++, server.Now += TimeSpan.FromDays(1))
        {
            await server.Set(game, player =>
            {
                player.Parts.Clear();
                GatheredLuck.Of(player, DtrlPlayerStateGoodLuckOpenChest.stateName_GoodLuckOpenDoubleRewardChest).Points = 20;
                PaidBattles.Of(player).LastVictory = new() { Label = label, IsFirst = true };
            });
            var part = PartRandom.CreatePart_DefaultQPI(PartRandom.Pick(qualities[day % qualities.Length], -1));
            Assert.Equal((day, 0), (day, await game.Code("mission.doubleReward", $$"""
                {"mission":{"mode":"Mission","label":"{{label}}","id":{{mission}},"diffcult":0,"star":3},"goodLuck":1,
                 "partAdds":[{"id":1,"n":"{{part.name}}","q":{{part.quality}},"i":{{part.ilvl}},"l":1,"s":0,"p":{{part.potential}},"a":""}]}
                """)));
        }
    }

    /// <summary>Luck breaks out while a battle is fought, and its player may go to bed before ending it.</summary>
    [Fact]
    public async Task Luck_has_rested_while_a_battle_was_paused()
    {
        const int pause = 9, rest = 12;
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.Base.Level = 20);
        foreach (var (hours, luck, code) in new[] { (0, 0, 0), (pause, 1, 0), (rest - pause, 1, 0), (0, 0, 0), (1, 1, RspCode.Doubted) })
        {
            server.Now += TimeSpan.FromHours(hours);
            await server.Set(game, player =>
            {
                PaidBattles.Of(player).Ticket = ConfigMisc._.BattlePirateFuelCost;
                GatheredLuck.Of(player, "GoodLuckN_Battle_Kz").Points = 100;
            });
            Assert.Equal(code, await game.Code("mission.complete", $$"""
                {"mission":{"mode":"Pirate","label":"{{KzUtils.GetMissionStr(KzGameMode.Pirate, 0, 1)}}","id":1,"diffcult":0,"star":1},"goodLuck":{{luck}} }
                """));
        }
    }

    /// <summary>A modified game may begin to lie after years of honest play.</summary>
    [Fact]
    public async Task An_honest_past_makes_nobody_lucky_for_a_day()
    {
        const int chests = 100, mission = 200;
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => Luck.Of(player).Finds[Chance.KindOfPart(6)] = new() { Promised = 500, Found = 500, Spread = 500 });
        var (label, believed) = (KzUtils.GetMissionStr(KzGameMode.Mission, 0, mission), 0);
        for (var chest = 0; chest < chests; chest++)
        {
            await server.Set(game, player =>
            {
                player.Parts.Clear();
                PaidBattles.Of(player).LastVictory = new() { Label = label };
            });
            var part = PartRandom.CreatePart_DefaultQPI(PartRandom.Pick(6, -1));
            if (await game.Code("mission.doubleReward", $$"""
                {"mission":{"mode":"Mission","label":"{{label}}","id":{{mission}},"diffcult":0,"star":3},
                 "partAdds":[{"id":1,"n":"{{part.name}}","q":6,"i":{{part.ilvl}},"l":1,"s":0,"p":{{part.potential}},"a":""}]}
                """) == 0) believed++;
        }
        Assert.InRange(believed, 1, 15);
    }

    [Fact]
    public async Task The_first_sweep_at_sea_is_believed()
    {
        const int sweeps = 10, points = 20;    // two bosses, two roaming fleets and six raiders
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var token = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;
        await server.Set(game, player =>
        {
            player.TopUp.VipLevel = 10;    // bosses can be swept, too
            player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1, Battles = 30, SailTime = server.Now });
            player.Items.Find(item => item.Id == token).Amount = sweeps;
        });
        Assert.Equal(0, await game.Code("mission.fastFight", $$"""
            {"mission":{"mode":"Cruise","label":"Cruise-Guerrilla-0","id":0,"diffcult":1,"fightCount":{{sweeps}} },
             "cruiseBattleUse":{"id":1,"old":30,"battleUseCount":{{sweeps}} },"playerItemCosts":[{"id":{{token}},"old":{{sweeps}},"amount":{{sweeps}} }],
             "cruiseWinPointAdd":{"id":1,"old":0,"amount":{{points}} },"cruiseWinCountAdd":{"id":1,"old":0,"amount":{{sweeps}} } }
            """));
    }
}
