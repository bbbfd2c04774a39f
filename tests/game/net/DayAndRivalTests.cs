using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>What a new day brings, and what other players do to one's fleets. After each step the game and the server must know the same.</summary>
public sealed class DayAndRivalTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

    static DataCruiseFleet cruise => KzWorldData.cruiseFleets.Get(1);
    static DataP5v5Fleet flagships => KzWorldData.p5v5Fleets.Get();
    static string today => TavoDateTime.DateTimeToDateString(TavoNetworkTime.time);

    void Do(Func<TavoRequest> operation) => game.DoAndCompare(operation);
    void Change(Action<Player> change, string who = null) => game.Change(change, who);
    void Pass(TimeSpan time) => game.Pass(time);

    static void Enrich(Player player)
    {
        (player.Account.Money, player.Account.Bill) = (1_000_000, 100_000);
        player.Items.ForEach(item => item.Amount = 1000);
    }

    /// <summary>Four flagships, and a fifth ship for the cruise fleet.</summary>
    static void Arm(Player player)
    {
        player.Base.Level = ConfigMisc._.P5v5ModeOpenLevelCondition;
        foreach (var id in Enumerable.Range(100, 5))
        {
            player.Parts.Add(new OwnedPart { Id = id, Name = "MF_Citadel", Quality = 5, Level = 1 });
            player.CustomUnits.Add(new CustomShip { Id = id, RootId = id, NickName = "Citadel" });
        }
        player.P5v5Fleets[0].CustomUnits = [100, 101, 102, 103, 0, 0];
        player.CruiseFleets.RemoveAll(fleet => fleet.Id == 1);
        player.CruiseFleets.Add(new CruiseFleet
        {
            Id = 1, Level = 1, Units = ["Human_Fighter", "Human_Flash", "Human_Cruiser", "Human_SmallTank", ""], CustomUnits = [0, 0, 0, 0, 104],
        });
    }

    // ---- a new day ----

    [Fact]
    public void Tasks_and_mission_counters_begin_anew()
    {
        Change(player => player.DailyQuests.ForEach(quest => (quest.Progress, quest.IsClaimed) = (1000, true)));
        Assert.True(KzWorldData.dailyQuests.ProgressRewardClaim(0, out _));
        Assert.False(KzWorldData.dailyQuests.ProgressRewardClaim(0, out _));
        game.ExpectServerToAgree();
        Do(() => DataAPI.Mission_Complete(KzGameMode.Mission, 1, 0, 3, "Mission-Normal-1", [], 0, null));
        var mission = KzUtils.GetBigMissionId(KzGameMode.Mission, 0, 1);
        Assert.Equal(1, KzWorldData.missionCounters.Get(mission));

        Pass(TimeSpan.FromDays(1));
        KzWorldData.missionCounters.Refresh();
        game.ExpectServerToAgree();
        Assert.Equal((0, 0, false),
            (KzWorldData.missionCounters.Get(mission), KzWorldData.dailyQuests.completeCount, KzWorldData.dailyQuests.IsProgressRewardClaimed(0)));
    }

    [Fact]
    public void A_level_brings_a_gift_and_settlements_bring_money()
    {
        Change(player =>
        {
            player.Base.Level = 3;
            player.MissionPass["normal1"] = new string('3', 10);
        });
        var gifts = DtrlPlayerStateNewMailGift.curLevel;
        Do(() => new DtrlPlayerStateNewMailGift().Require());
        Assert.Equal(gifts + 1, DtrlPlayerStateNewMailGift.curLevel);
        Assert.Null(new DtrlPlayerStateNewMailGift().Require());
        Do(() => DataAPI.Settlement_Collect(new AccountChange(AccountType.Money, 20), false));
    }

    [Fact]
    public void Income_is_collected_also_when_the_server_has_gone_back_to_a_day_with_fewer_planets()
    {
        WinFirst(10);
        game.Pass(TimeSpan.FromDays(2));
        WinFirst(1);
        Do(() => KzWorldData.settlement.CollectMoney(false));

        void WinFirst(int missions) => Change(player => player.MissionPass["normal1"] = new string('3', missions));
    }

    // ---- whole fleets ----

    [Fact]
    public void A_fleet_is_improved_at_once_and_a_ship_without_hull_is_given_up()
    {
        Change(player =>
        {
            Enrich(player);
            Arm(player);
            player.Base.Level = 40;
            player.CustomUnits.Add(new CustomShip { Id = 200, RootId = 999, NickName = "Ghost" });
        });
        Assert.StartsWith("rootPart is missing", Assert.Single(game.Server.Complaints()));
        game.ExpectServerToAgree();
        Assert.DoesNotContain(200, KzWorldData.customUnits.all.Keys);

        DataPart hull() => KzWorldData.parts.Get(100);
        Do(() => DataAPI.FleetSuggest_LevelUpAll([new("Human_Cruiser", 1)], [new(hull(), 2)],
            new(AccountType.Money, ConfigPrice.GetUnitLevelUpMoneyCost(1, 1) +
                Enumerable.Range(1, 2).Sum(level => ConfigPartPrice.GetPartLevelUpMoneyCost(hull(), level)))));
        Assert.Equal((2, 3), (KzWorldData.units.Get("Human_Cruiser").level, hull().level));
        Do(() =>
        {
            var ship = KzWorldData.customUnits.Get(100);
            ship.spAdds[0] = 1;
            ship.DP_DirtySpAdd();
            return DataAPI.FleetSuggest_PartChange([new(hull(), "01")], [new(hull(), 1)], [ship],
                new(AccountType.Money, ConfigPartPrice.GetPartLevelUpMoneyCost(hull(), 3)));
        });
        Assert.Equal((4, 1), (hull().level, KzWorldData.customUnits.Get(100).spAdds[0]));
    }

    // ---- other players ----

    [Fact]
    public void Flagships_are_beaten_and_fight_again_tomorrow()
    {
        Change(Arm);
        Do(() => DataAPI.P5v5Fleet_Publish(flagships));
        Do(() => flagships.DTRL_BattlePlayStart());
        Do(() => DataAPI.Mission_P5v5Fail(KzGameMode.P5v5, 0, 0, 0, "P5v5", flagships, "npc-1", 1, ""));
        Assert.Equal((3, DataP5v5Fleet.dailyBattleCount - 1), (flagships.battlePlayState, flagships.battleCount));
        Do(() => flagships.DTRL_BattlePlayReset());
        Do(() => DataAPI.P5v5Fleet_PushOneScore(flagships));
        var last = game.Do(() => DataAPI.P5v5Record_GetLastOne(1)).dataRsp["p5v5Record"];
        Assert.False(new DataP5v5Record(last).isWin);
        Do(() => DataAPI.P5v5Record_Delete(new DataP5v5Record(last)));

        Pass(TimeSpan.FromDays(1));
        flagships.DTCL_Refresh();
        game.ExpectServerToAgree();
        Assert.Equal(DataP5v5Fleet.dailyBattleCount, flagships.battleCount);
    }

    [Fact]
    public async Task A_cruise_fleet_meets_another_players()
    {
        Change(Arm);
        Do(() => DataAPI.CruiseFleets_Sail(cruise, cruise.cruiseEnemy));
        Assert.False(game.Answered(cruise.cruiseEnemy.DTRL_PreparePVP(cruise)).isRspOK);    // nobody else is at sea
        Assert.True(cruise.cruiseEnemy.isEmpty);

        using var rival = await game.Server.Guest("another device");
        Change(Arm, rival.Id);
        Assert.Equal(0,
            await rival.Code("cruiseFleets.sail",
                new Json { { "cruiseSail", new Json { { "id", 1 }, { "score", 50 }, { "sailTimeTS", new Moment(game.Server.Now).ToString() } } },
                    { "cruiseEnemyClear", new Json { { "id", 1 } } } }));
        Pass(TimeSpan.FromHours(5));
        cruise.DTCL_Refresh().MoveNext();
        game.ExpectServerToAgree();

        Do(() => cruise.cruiseEnemy.DTRL_PreparePVP(cruise));
        var enemy = cruise.cruiseEnemy.CreateEnemyInfo();
        Assert.Equal((rival.Id, 1, 5), (enemy.userId, enemy.fleetId, enemy.player.cruiseFleets.Get(1).customUnits.Count));
        Do(() => DataAPI.CruiseEnemies_Clear(cruise, cruise.cruiseEnemy));
        Do(() => cruise.cruiseEnemy.DTRL_PreparePVP(cruise));
        Do(() => DataAPI.CruiseFleets_BattlePlayStart(cruise, cruise.cruiseEnemy, 0));
        Do(() => DataAPI.Mission_Fail(KzGameMode.Cruise, 0, 4, 0, "Cruise-PVP-0", [], cruise, KzCruiseMode.PVP, rival.Id, 1, "", null));
        Do(() => DataAPI.CruiseFleets_BattlePlayReset(cruise));
        Do(() => DataAPI.CruiseFleets_PushOneScore(cruise));

        var records = new DataCruisePVPRecordList();
        records.FillDataFromRsp(game.Do(DataAPI.CruisePVPRecord_Get));
        Assert.Equal((1, 0, 1, false), (records.Count, records.totalWin, records.totolLose, records[0].isWin));
        game.Do(() => DataAPI.CruisePVPRecord_Delete(records));
        records.FillDataFromRsp(game.Do(DataAPI.CruisePVPRecord_Get));
        Assert.Empty(records);
    }

    [Fact]
    public async Task A_fleet_that_defended_itself_is_paid_for_it()
    {
        Change(Arm);
        Do(() => DataAPI.CruiseFleets_Sail(cruise, cruise.cruiseEnemy));
        using var rival = await game.Server.Guest("another device");
        await game.Server.Set(rival, player =>
        {
            Arm(player);
            (player.CruiseFleets[0].Battles, player.CruiseFleets[0].SailTime) = (5, game.Server.Now);
        });
        Assert.Equal(0,
            await rival.Code("cruiseEnemies.preparePVP", Json.Parse("""{"cruisePreparePVP":{"id":1,"playerLevel":1,"mode":"PVP","score":500} }""")));
        Assert.Equal(0,
            await rival.Code("cruiseFleets.battlePlayStart",
                Json.Parse(
                    """
                    {"cruiseBattleUse":{"id":1,"old":5,"battleUseCount":1},"cruiseBattlePlaySet":{"id":1,"old":0,"value":1},"isPVP":true,
                     "cruisePVPRecordAdd":{"id":1,"enemyUserId":""} }
                    """)));
        Assert.Equal(0, await rival.Code("cruiseFleets.battlePlayReset", Json.Parse("""{"cruiseBattlePlaySet":{"id":1,"old":1,"value":0} }""")));

        var news = new DataCruisePVPRecordList();
        news.FillDataFromRsp(game.Do(DataAPI.CruisePVPRecord_GetDefenceNotice));
        Assert.Equal((1, 1, true, false), (news.Count, news.totalWin, news[0].isWin, news[0].isOffenceOrDefence));
        Do(() => DataAPI.CruisePVPRecord_DefenceNoticeAck(news, [RewardFactory.CreateFromAmountChange(ConfigCruise._.PVPDefenceWinReward)]));
        news.FillDataFromRsp(game.Do(DataAPI.CruisePVPRecord_GetDefenceNotice));
        Assert.Empty(news);
    }
}
