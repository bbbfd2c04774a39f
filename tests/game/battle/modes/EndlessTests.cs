using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class EndlessTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    static KzEndlessData Endless => KzWorldData.endless;

    (int Stage, int Best) OnServer => game.OnServer(player =>
        (Purse.StateOf(player, KzEndlessData.stateEndlessCurrentLevel).Number, Purse.StateOf(player, KzEndlessData.stateEndlessBestLevel).Number));

    /// <summary>As on a new machine: the server knows the stage, and there is no file.</summary>
    void StandAt(int stage, int best, int daysAway = 0) => game.Change(player =>
    {
        TavoXmlSavingFile.Delete(KzEndlessData.filename);
        player.Base.Level = Math.Max(ConfigMisc._.EndlessModeOpenLevelCondition, stage);
        ExpectedPlayer.ReachStage(player, stage, best);
        Purse.StateOf(player, KzEndlessData.stateEndlessBestLevel).Text = TavoNetworkTime.time.AddDays(-daysAway).ToString("yyyy-MM-dd");
    });

    [Fact]
    public void Every_stage_is_made_of_what_the_game_has()
    {
        for (var stage = 1; stage <= 900; stage++)
        {
            Endless._CreateNewState(stage);
            var mission = Endless.mission;
            var lines = MissionTexts.Entries(mission.eventList).Select(line => line.Split(',')).ToArray();
            var (place, side) = ((stage - 1) % 9, mission.faction == KzConst.rebelFaction ? "Human_" : "Alien_");

            Assert.Equal((stage, (stage - 1) / 6), (mission.level, mission.star));
            Assert.Equal(3, mission.units.Select(unit => unit.name).Distinct().Count());
            Assert.Equal(place != 1, lines[0][0].StartsWith("MEEn"));
            Assert.Equal(place is 2 or 5 or 8, lines.Any(line => line[0] is "MEBoss" or "Lua_MEPrefabUnit"));
            Assert.All(lines, line => Assert.True(line[0].StartsWith("Lua_") || Registry<MissionEvent>.Has(line[0]), line[0]));

            var waves = lines.Where(line => line.Length > 1 && !line[0].StartsWith("Lua_")).SelectMany(line => line[1].Split('/'));
            string[] ships = [.. waves, .. mission.units.Select(unit => unit.name), mission.turret, mission.baseInfo.unitName];
            Assert.All(ships, ship => Assert.True(ship.StartsWith(side) && SimpleUnitDefine.GetItem(ship) != null, ship));
        }
    }

    [Fact]
    public void The_stage_outlasts_a_login_and_a_new_machine_keeps_its_number()
    {
        Assert.Equal((1, 0), OnServer);
        Assert.True(Endless.IsNew());

        StandAt(14, best: 20);
        Assert.Equal((14, 3, 14), (Endless.mission.level, Endless.battleCounter, OnServer.Stage));

        Endless.StartBattle();
        var before = Outline(Endless.mission);
        game.Change(_ => { });
        Assert.Equal((before, 2), (Outline(Endless.mission), Endless.battleCounter));
        game.ExpectNoComplaint();

        // The last attempt was won, and only the server has heard of it.
        Endless.StartBattle();
        Endless.StartBattle();
        game.Change(player => ExpectedPlayer.ReachStage(player, 15, 20));
        Assert.Equal((15, 3), (Endless.mission.units[0].level, Endless.battleCounter));
        Assert.Contains("MEBoss,", Endless.mission.eventList);

        // Nor do the bosses of that stage come along to the next.
        game.Change(player => ExpectedPlayer.ReachStage(player, 16, 20));
        Assert.DoesNotContain("MEBoss,", Endless.mission.eventList);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_stage_is_made_anew_when_its_enemies_no_longer_have_what_it_names()
    {
        Action<KzMissionList.Mission>[] losses =
        [
            stage => stage.turret = "Alien_TurretGone",
            stage => (stage.faction, stage.turret) = (KzConst.rebelFaction, "Human_TurretLance"),
            stage => stage.baseInfo.unitName = "Alien_Gone",
            stage => stage.units[1].name = "Alien_Gone",
            stage => stage.eventList += "MEBossMini,Alien_Boss1a/Alien_Gone,1,0,no,30,10,-1,yes,F;",
        ];
        StandAt(14, best: 20);
        foreach (var lose in losses)
        {
            Endless.StartBattle();
            lose(Endless.mission);
            Endless.Save();
            game.Change(_ => { });
            Assert.DoesNotMatch("Gone|Human_TurretLance", $"{Outline(Endless.mission)} {Endless.mission.baseInfo.unitName} {Endless.mission.units[1].name}");
            Assert.Equal((14, 3), (Endless.mission.level, Endless.battleCounter));
        }
        game.ExpectNoComplaint();
    }

    static (string, string, string, int) Outline(KzMissionList.Mission stage) =>
        (stage.eventList, stage.turret, stage.units[2].name, stage.quest.loseQuestParam2);

    [Fact]
    public void The_best_stage_falls_with_every_day_and_takes_the_player_along()
    {
        (int Stage, int Best, int Days, (int, int) After)[] cases =
        [
            (150, 205, 3, (150, 165)),    // 20 from 200 on, then 10 a day
            (46, 45, 2, (41, 41)),
            (46, 45, 0, (46, 45)),
            (1, 0, 1, (1, 1)),            // the least that the table allows
            (46, 45, -10, (46, 45)),      // a clock that was ahead has taken these days already
        ];
        foreach (var (stage, best, days, after) in cases)
        {
            StandAt(stage, best, days);
            Assert.Equal(after, OnServer);
            Assert.Equal(Endless.curLevel, Endless.mission.level);
        }
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_new_day_takes_nothing_but_its_share_and_gives_no_attempts()
    {
        StandAt(1, best: 0);
        Endless.StartBattle();
        PassDays(1);
        Assert.Equal((1, 1, 2), (OnServer.Stage, OnServer.Best, Endless.battleCounter));

        // Yesterday's best would fall less: 199 loses 10, and 200 loses 20.
        StandAt(150, best: 219);
        PassDays(1);
        game.Change(player => ExpectedPlayer.ReachStage(player, 150, 200));
        PassDays(1);
        Assert.Equal((150, 180), OnServer);
        game.ExpectNoComplaint();
    }

    void PassDays(int days)
    {
        game.Server.Now += TimeSpan.FromDays(days);
        game.Change(_ => { });
    }

    [Fact]
    public void A_stage_that_is_being_fought_outlasts_a_login_on_the_next_day()
    {
        StandAt(46, best: 45);
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Endless, id = 46 });
        var yesterday = TavoNetworkTime.time.AddDays(-1).ToString("yyyy-MM-dd");
        game.OnServer(player => Purse.StateOf(player, KzEndlessData.stateEndlessBestLevel).Text = yesterday);
        GameClient.Relogin();
        game.Until(() => WholeGame.isQuiet, "it has logged in again");
        WholeGame.Battle.GameWin();
        game.AwaitResult();
        game.Until(() => WholeGame.isQuiet, "the victory is booked");
        Assert.Equal((47, 46), OnServer);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_jump_ends_ten_stages_before_the_best()
    {
        StandAt(30, best: 45);
        var request = Endless.JumpOver(false);
        game.Until(() => request.isRspOK);
        Assert.Equal((35, 35, false), (OnServer.Stage, Endless.mission.level, Endless.CanJump()));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void An_attempt_is_spent_only_with_the_fuel_and_a_win_leads_on()
    {
        game.Change(player => player.Base.Level = ConfigMisc._.EndlessModeOpenLevelCondition);
        KzProgressSetting.instance.EndlessDialogShown = true;
        var page = (KzEndlessPage)game.Open("Endless");
        page.buttonStart.Get<Button>().OnPointerClick(new PointerEvent());
        Assert.Equal(3, Endless.battleCounter);
        game.Until(() => Battle != null && Battle.initBattleOK, "the battle is built");
        Assert.Equal(2, Endless.battleCounter);

        Battle.GameWin();
        game.Return();
        Assert.Same(page, LobbyPageManager.CurPage);
        Assert.Equal(((2, 1), 2, 3), (OnServer, Endless.mission.level, Endless.battleCounter));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_line_that_breaks_costs_neither_an_attempt_nor_a_victory()
    {
        KzProgressSetting.instance.EndlessDialogShown = true;
        KzProgressSetting.Save();    // the next login reads it again
        var page = (KzEndlessPage)game.Open("Endless");
        game.Line.LoseAnswer();
        Start();
        game.Until(() => !GameClient.isLoginOK, "the line has broken under the payment");
        game.Line.Mend();
        game.AwaitLobby();
        game.Until(() => !LobbyPageManager.InSwitching && !LobbyPageManager.instance.pageSwitchMask.CatchesHits, "the page stands");
        Assert.Equal(3, Endless.battleCounter);

        Start();
        game.Until(() => Battle != null && Battle.initBattleOK, "the battle is built");
        game.Until(() => !GameClient.isInWaiting);
        game.Line.BreakAfter(0, silently: true);
        Battle.GameWin();
        game.Until(() => Battle.uiWin.panelReward.reqMissionComplete != null, "the result is sent");
        game.Line.Cut();
        game.Until(() => !GameClient.isLoginOK, "the loss is noticed");
        game.Line.Mend();
        game.Until(() => isQuiet, "it has logged in again");
        game.Return();
        Assert.Equal(((2, 1), 2, 3), (OnServer, Endless.mission.level, Endless.battleCounter));

        void Start() => page.buttonStart.Get<Button>().OnPointerClick(new PointerEvent());
    }
}
