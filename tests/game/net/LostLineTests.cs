using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>The line to the server breaks at every moment of a few changes. Each of them is then there or not there, on both sides alike.</summary>
public sealed class LostLineTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Whenever_the_line_breaks_the_game_ends_up_with_the_truth()
    {
        for (var frames = 0; frames < 12; frames++)
        {
            DataAPI.UserState_TutorialAdd($"Before{frames}");
            KzWorldData.fleetInUse.SetSkillInUse("");
            DataAPI.FleetInUse_Push();
            DataAPI.UserState_DialogAdd($"Behind{frames}");
            game.BreakLineAfter(frames);
            LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
            game.ExpectServerToAgree();
        }
    }

    [Fact]
    public void A_level_earned_just_before_a_new_login_waits_for_its_end()
    {
        game.Change(player =>
        {
            player.Base.Exp = KzWorldData.playerBase.GetLevelUpExpRequire() - 1;
            player.DailyQuests.ForEach(quest => quest.Progress = 1000);
        });
        Assert.True(KzWorldData.dailyQuests.GetQuestList()[0].dtrl.Claim(out _));
        while (GameClient.isInWaiting) GameLoop.Step(0);
        GameClient.Relogin();
        LiveGame.Until(() => !KzWorldData.isDataOK);
        GameLoop.Step(1);
        Assert.Empty(game.Server.Complaints());
        game.AwaitLogin();
        Assert.True(KzWorldData.playerBase.CheckLevelUp());    // as it does every second
        game.ExpectServerToAgree();
    }

    [Fact]
    public void A_full_disk_is_reported_until_there_is_room()
    {
        var folder = DataFolder.Path;
        var pause = GameClient.autoReloginTime;
        HomeServer.Begin(() => Task.FromResult("at home"));
        try
        {
            GameClient.autoReloginTime = float.MaxValue;    // seconds of the game pass here before a new line stands
            DataFolder.Path = Path.Combine(typeof(LostLineTests).Assembly.Location, "no folder");
            game.BreakLineAfter(1);
            LiveGame.Until(() => GameClient.isConnectionOK);
            for (var i = 0; i < 100; i++)
            {
                LiveGame.Frame();
                Assert.Equal(LoginState.Error, GameClient.loginState);
                Assert.StartsWith("Nothing can be written to this machine's disk.", GameClient.errorMsg);
            }
            DataFolder.Path = folder;
            GameClient.autoReloginTime = pause;
            LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
        }
        finally
        {
            HomeServer.Begin(() => null);
            GameClient.autoReloginTime = pause;
        }
    }

    [Fact]
    public void A_refused_change_is_undone_by_the_next_login()
    {
        KzWorldData.playerInfo.fuel += 10;    // the server knows better
        game.Answered(DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));
        LiveGame.Until(() => GameClient.isLoginError);
        Assert.Equal(ErrorHandlingType.FaultForceQuit, GameClient.errorHandlingType);
        Assert.True(DataAPI.UserState_TutorialAdd("Later").isError);
        GameClient.Login();
        game.AwaitLogin();
        game.Server.Complaints();
        game.ExpectServerToAgree();
    }

    [Fact]
    public void A_victory_that_the_server_doubts_brings_nothing_and_the_game_goes_on()
    {
        game.Do(() => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattlePirateFuelCost));
        var (money, tooEarly) = (KzWorldData.account.money, KzUtils.GetMissionStr(KzGameMode.Pirate, 0, 1));
        var victory = DataAPI.Mission_Complete(KzGameMode.Pirate, 1, 0, 1, tooEarly, [new RewardAccount(AccountType.Money, 400, 0)], 0, null);
        Assert.Equal(RspCode.Doubted, game.Answered(victory).rspCode);
        Assert.Contains("gives nothing for it", GameClient.errorMsg);
        LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
        Assert.Equal(money, KzWorldData.account.money);
        Assert.Equal(2, game.Server.Complaints().Length);    // the server has said why, and the game that it was told
        game.ExpectServerToAgree();
    }

    /// <summary>To level up a ship costs money, which a quest of the day counts. A step of growth looks at the ship's new level.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_quest_that_was_done_when_the_line_broke_is_paid(int requestsThatArrive)
    {
        const string ship = "Human_Cruiser";
        const int step = 7;    // six ship types of level 10
        game.Change(player =>
        {
            (player.Base.Level, player.Account.Money) = (30, 1_000_000);
            Purse.StateOf(player, DataMajorQuestGrowth.stateMajorQuest).Text = $"{step},0,0";
            var others = player.ShipTypes.Where(type => type.Name != ship && InfoGenericUnitResearch.Get(type.Name).genericType == GenericType.Unit);
            foreach (var (place, type) in others.Index()) type.Level = place < 5 ? 10 : 0;
            player.ShipTypes.Find(type => type.Name == ship)!.Level = 9;
        });
        game.Line.BreakAfter(requestsThatArrive);
        DataAPI.GenericUnits_LevelUp(ship, 11, new AccountChange(AccountType.Money,
            Enumerable.Range(9, 11).Sum(level => ConfigPrice.GetUnitLevelUpMoneyCost(level, 1))));
        LiveGame.Until(() => !GameClient.isLoginOK, "the line is lost");
        game.Line.Mend();
        LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");

        var done = KzWorldData.dailyQuests.GetQuestList().Append(KzWorldData.normalQuests.majorGrowth).Where(quest => quest.isReady).ToList();
        Assert.NotEmpty(done);
        foreach (var quest in done) Assert.True(quest.dtrl.Claim(out _));
        game.Settle();
        game.ExpectServerToAgree();
    }

    [Fact]
    public void What_came_by_itself_while_the_servers_clock_was_put_back_can_be_used()
    {
        var since = TimeSpan.FromSeconds(2);
        game.Change(player =>
        {
            (player.Info.Fuel, player.Info.FuelRefreshTS) = (10, game.Server.Now.AddMinutes(-ConfigMisc._.FuelIncreaseMinutes) + since);
            var begun = game.Server.Now.AddMinutes(-ConfigCruise.GetFleetInfo(1).cruiseCostMinutes) + since;
            player.ShipTypes.ForEach(type => type.Level = 1);
            var ships = player.ShipTypes.FindAll(type => Fleets.HasType(player, type.Name, GenericType.Unit)).ConvertAll(type => type.Name);
            player.CruiseFleets.Add(new CruiseFleet
            {
                Id = 1, Level = 1, Battles = 5, SailTime = begun, RefreshTime = begun, Units = [.. ships.Take(5)],
            });
        });
        game.Server.Now -= TimeSpan.FromMinutes(10);
        game.Server.Live.Worker.Ask(() => true).Wait();
        var fleet = KzWorldData.cruiseFleets.Get(1);
        LiveGame.Until(() =>
        {
            KzWorldData.playerInfo.Refresh();
            if (DataCruiseFleet.Gathered(fleet, TavoNetworkTime.time) is var (more, until)) DataAPI.CruiseFleets_Refresh(fleet, more, until);
            return KzWorldData.playerInfo.fuel > 10 && fleet.battleCount > 5;
        }, "they have come");
        game.Settle();
        game.Do(() => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));
        game.Server.Set(DataUser.instance.id, player => Assert.Equal(fleet.battleCount, player.CruiseFleets[0].Battles)).Wait();
    }
}
