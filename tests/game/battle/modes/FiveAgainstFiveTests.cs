using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Players;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class FiveAgainstFiveTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    static bool IsBoxOpen => TavoModalDialogManager.IsWindowInShown(KzMsgBoxP5v5Result.windowName);
    static KzMsgBoxP5v5Result Box => TavoModalDialogManager.instance.callStack.OfType<KzMsgBoxP5v5Result>().Single();
    static int Bills => AmountChange.Create(AmountClazz.Account, nameof(AccountType.Bill), 0).balance;
    static int Models => ModelExhibitNode.nodeInvisible.Children.Count(model => model.Name.EndsWith(".1"));
    static List<Unit> Fleet(int side) => [.. UnitManager.GetUnits(side).Where(unit => unit.unitClass == UnitClass.Custom)];

    /// <summary>Waits for the record of the last battle, and closes it.</summary>
    bool ReadRecord()
    {
        game.Until(() => IsBoxOpen && Box.rwController.target.IsOn && !GameClient.isInWaiting, "the record is shown");
        var isWon = Box.winPanel.IsOn;
        Assert.NotEqual(isWon, Box.losePanel.IsOn);
        Box.OnClickClose();
        Assert.Equal(KzBattleResult.Init, game.OnServer(player => player.P5v5Fleets[0].PlayState));
        return isWon;
    }

    int ScoreOf(string player) => game.Server.Live.Worker.Ask(() =>
        game.Server.Live.Store.Value<int>($"SELECT score FROM ranks WHERE player = {player}")).Result;

    // ---- the page ----

    [Fact]
    public void Only_a_fleet_heavier_than_the_minimum_is_published_and_an_emptied_one_does_not_fight()
    {
        (int[] Slots, int Tonnage, bool IsPublished)[] cases = [([2, 0, 3, 4, 5, 0], 48, false), ([2, 0, 3, 4, 5, 6], 60, true)];
        foreach (var (slots, tonnage, isPublished) in cases)
        {
            game.MusterFlagships(slots);
            Assert.Contains($"{tonnage}/100", FiveView.panelFleet.textTotalTonnage.Content);
            Assert.Equal(slots.Select(ship => ship > 0).OrderDescending(), FiveView.panelFleet.cells.Select(cell => cell.Object.IsOn));
            Click(FiveView.buttonPublish);
            game.Until(() => !GameClient.isInWaiting);
            Assert.Equal(isPublished, FiveView.panelInPublishButtons.IsOn);
            Assert.Equal(isPublished ? 3 : 0, game.OnServer(player => player.P5v5Fleets[0].Battles));
        }

        game.Change(player => player.P5v5Fleets[0].CustomUnits = [0, 0, 0, 0, 0, 0]);
        Assert.Equal((false, KzUIUtils.Msg("SimpleNeedsFlagship")), (FiveView.buttonBattle.interactable, FiveView.buttonBattle.errorMsg));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Extra_battles_grow_dearer_until_there_is_none()
    {
        game.PublishAllFlagships();
        game.Change(player => player.P5v5Fleets[0].Battles = 0);
        foreach (var price in (int[])[10, 20, 40])
        {
            Assert.EndsWith(price.ToString(), FiveView.buttonBattle.textTips.Content);
            var before = Bills;
            game.StartFive();
            game.Quit();
            Assert.False(ReadRecord());
            Assert.Equal(before - price, Bills);
        }
        Assert.False(FiveView.buttonBattle.interactable);
        Assert.Equal(KzUIUtils.Msg("P5v5ExtraBattleCountUseOut"), FiveView.buttonBattle.errorMsg);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_start_that_finds_nobody_gives_battle_and_bills_back()
    {
        game.PublishAllFlagships();
        game.Change(player => player.P5v5Fleets[0].Battles = -1);
        game.OnServer(player => player.P5v5Fleets[0].RefreshTime = Moment.None);
        var before = Bills;
        Click(FiveView.buttonBattle);
        Assert.Equal(before - 20, Bills);
        game.Until(() => !GameClient.isInWaiting);
        Assert.Equal((before, -1, KzBattleResult.Init), (Bills, FiveFleet.battleCount, FiveFleet.battlePlayState));
        Assert.True(GameClient.isLoginOK && BattleMain.current == null);
    }

    [Fact]
    public void The_buttons_go_while_the_week_is_counted_and_come_back_by_themselves()
    {
        game.PublishAllFlagships();
        game.Server.Now += TimeSpan.FromDays(7);
        game.Until(() => FiveView.goStateSettle.IsOn, "the week is counted");
        Assert.False(FiveView.panelInPublishButtons.IsOn || FiveView.panelNoPublishButtons.IsOn);
        game.Server.Now += TimeSpan.FromMinutes(2);
        game.Until(() => FiveView.panelNoPublishButtons.IsOn, "a new week has begun");
        Assert.False(FiveView.goStateSettle.IsOn);
    }

    [Fact]
    public void A_page_that_opens_during_a_login_waits_for_the_records()
    {
        game.PublishAllFlagships();
        var score = FiveView.panelFleet.textScoreValue.Content;
        game.Open("World");
        LobbyPageManager.instance.Show("P5v5");
        GameClient.Relogin();
        game.Until(() => !KzWorldData.isDataOK, "the records are asked for");
        GameLoop.Step(LobbyPageManager.switchTime);
        game.AwaitLobby();
        Assert.Equal(score, FiveView.panelFleet.textScoreValue.Content);
        game.ExpectNoComplaint();
    }

    // ---- the battle ----

    [Fact]
    public void Ships_keep_their_slots_and_the_back_row_shoots_farther()
    {
        game.PublishAllFlagships();
        game.Change(player => player.P5v5Fleets[0].CustomUnits = [3, 0, 0, 0, 0, 6]);
        game.StartFive();
        Assert.Equal([new(-1200, -2000), new(1200, -3200)], Fleet(0).Select(ship => Vector2.Round(ship.position / 100) * 100));
        Assert.Equal([new(-1200, 2000), new(1200, 3200)], Fleet(1).Select(ship => Vector2.Round(ship.position / 100) * 100));
        Assert.Equal(0, Reach(Fleet(0)[0]) - Reach(InDock(3)));
        Assert.InRange(Reach(Fleet(0)[1]) - Reach(InDock(6)), 800, 1600);

        static Unit InDock(int id) => KzWorldData.player.sourceList.GetCustomUnit(id);
        static float Reach(Unit ship) => ship.Object.AllBelow<Weapon>(inactiveToo: true).Max(gun => gun.fireDistance);
    }

    [Fact]
    public void Weaker_flagships_are_beaten_and_stronger_ones_win_the_point_back()
    {
        var rival = game.MeetPublisher(partLevel: 10);
        game.PublishAllFlagships();
        game.StartFive();
        Assert.Equal(Rival.Name, Five.uiPlay.panelFleet2.fleetName);
        Assert.True(WatchFleets().IsWon);
        Assert.Empty(KzBattle.loot.lootDict);
        game.Return();
        Assert.True(ReadRecord());
        Assert.Equal((1, 0), (ScoreOf(DataUser.instance.id), ScoreOf(rival.Id)));

        game.MeetPublisher(partLevel: 45);
        game.StartFive();
        Assert.False(WatchFleets().IsWon);
        game.Return();
        Assert.False(ReadRecord());
        Assert.Equal((0, 1), (ScoreOf(DataUser.instance.id), ScoreOf(rival.Id)));
        Assert.Equal(1, game.OnServer(player => player.Get<P5v5Events.Victories>("p5v5Victories").Count));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_battle_is_lost_with_the_program_or_with_the_answer_to_its_start()
    {
        game.PublishAllFlagships();
        game.StartFive();
        game.Restart();
        LobbyPageManager.instance.Show("P5v5");
        Assert.False(ReadRecord());

        game.Line.LoseAnswer();
        Click(FiveView.buttonBattle);
        game.Until(() => !GameClient.isLoginOK, "the line has broken");
        game.Line.Mend();
        Assert.False(ReadRecord());
        Assert.Equal(1, FiveFleet.battleCount);
        Assert.False(FullScreenBlockController.instance.rspWaitingDelay.shown);
    }

    [Fact]
    public void A_victory_whose_answer_was_lost_is_shown_as_booked_after_the_next_login()
    {
        game.PublishAllFlagships();
        game.StartFive();
        TavoNetworkTime.SyncAtOnce();    // so that no heartbeat comes before the result
        game.Until(() => GameClient.isInWaiting);
        game.Until(() => !GameClient.isInWaiting);
        game.Line.LoseAnswer();
        Five.GameWin(0);
        game.Until(() => !GameClient.isLoginOK, "the line has broken");
        var sent = Five.uiWin.reqMissionComplete;
        game.Line.Mend();
        game.Until(() => Five.uiWin.panelOutcome.IsOn, "it is booked");
        Assert.Same(sent, Five.uiWin.reqMissionComplete);
        Assert.Equal(1, ScoreOf(DataUser.instance.id));
    }

    [Fact]
    public void Opponents_leave_no_models_behind()
    {
        game.PublishAllFlagships();
        game.StartFive();
        game.Quit();
        game.Until(() => IsBoxOpen && Box.rwController.target.IsOn, "the record is shown");
        Assert.NotEqual(0, Models);
        ReadRecord();
        Run(0.1f);
        Assert.Equal(0, Models);
    }

    [Fact]
    public void A_victory_that_did_not_reach_the_server_is_sent_again()
    {
        game.PublishAllFlagships();
        game.StartFive();
        game.Until(() => !GameClient.isInWaiting);
        game.Line.BreakAfter(0, silently: true);
        Five.GameWin(0);
        game.Until(() => Five.uiWin.reqMissionComplete != null, "the result is sent");
        game.Line.Cut();
        game.Until(() => !GameClient.isLoginOK, "the line has broken");
        game.Line.Mend();
        game.Return();
        Assert.True(ReadRecord());
    }

    [Fact]
    public void A_victory_that_comes_too_late_promises_nothing() => WinAfter(isInTime: false, () => game.Server.Pass(TimeSpan.FromMinutes(31)).Wait());

    [Fact]
    public void A_clock_that_is_set_costs_nobody_the_battle() => WinAfter(isInTime: true, () => game.Server.Now += TimeSpan.FromDays(7));

    void WinAfter(bool isInTime, Action pause)
    {
        game.PublishAllFlagships();
        game.StartFive();
        pause();
        GameClient.Relogin();
        game.Until(() => isQuiet, "it has logged in again");
        Sink(Fleet(1));
        game.AwaitResult();
        Assert.Equal((isInTime, !isInTime), (Five.uiWin.panelGain.IsActive, Five.uiWin.panelTooLate.IsActive));
        game.Return();
        Assert.Equal(isInTime, ReadRecord());
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_battle_that_outlasts_its_time_is_lost()
    {
        game.PublishAllFlagships();
        game.StartFive();
        KzBattle.gameTimer = KzBattle.gameTime - 0.5f;
        Assert.False(WatchFleets().IsWon);
        Assert.Equal((6, 6), (Fleet(0).Count, Fleet(1).Count));
        game.Return();
        Assert.False(ReadRecord());
        game.ExpectNoComplaint();
    }

    [Fact]
    public void An_opponent_with_a_part_that_nobody_knows_is_replaced()
    {
        var rival = game.MeetPublisher(partLevel: 10);
        game.Server.Set(rival.Id, player =>
            player.Parts.Find(part => part.Id == player.CustomUnits[0].Slots.Find(slot => slot.Part > 0).Part).Name = "WL_Of_Tomorrow").Wait();
        game.PublishAllFlagships();
        game.StartFive();
        Assert.Equal("Echo", Five.uiPlay.panelFleet2.fleetName);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void In_place_of_an_opponent_who_cannot_be_read_players_meet_their_own_image(bool isWon)
    {
        var rival = game.MeetPublisher(partLevel: 10);
        game.PublishAllFlagships();
        game.Server.Set(rival.Id, player => player.Talents["LightAttackAdd"] = -1).Wait();
        game.StartFive();
        Assert.Contains("cannot be shown", Assert.Single(game.Log.Lines));
        game.Log.Lines.Clear();
        game.Server.Complaints();
        Assert.Equal((KzGlobalBattleP5v5.sparringPartner, 6, 6), (Five.uiPlay.panelFleet2.fleetName, Fleet(0).Count, Fleet(1).Count));
        Assert.Equal(Fleet(0).Select(ship => ship.hp), Fleet(1).Select(ship => ship.hp));

        // The battle counts as the one that was begun, for both.
        Sink(Fleet(isWon ? 1 : 0));
        Run(1);
        game.Return();
        Assert.Equal(isWon, ReadRecord());
        Assert.Equal(isWon ? (1, 0) : (0, 1), (ScoreOf(DataUser.instance.id), ScoreOf(rival.Id)));
        game.ExpectNoComplaint();
    }

    // ---- the record ----

    [Fact]
    public void The_record_comes_back_until_it_is_closed_but_not_after_a_new_sign_in()
    {
        game.PublishAllFlagships();
        game.StartFive();
        game.Quit();
        game.Until(() => KzMsgBoxP5v5Result.HasCache(1));
        KzMsgBoxP5v5Result.HideWindow();
        FiveView.Init(1);
        ReadRecord();
        FiveView.Init(1);
        Assert.False(IsBoxOpen);

        KzMsgBoxP5v5Result.ShowWindow(1, fromCache: false);
        game.Until(() => KzMsgBoxP5v5Result.HasCache(1));
        game.Restart();
        Assert.False(KzMsgBoxP5v5Result.HasCache(1));
    }

    [Fact]
    public void The_record_weighs_the_opponents_own_ships_and_does_without_an_opponent()
    {
        game.MeetPublisher(partLevel: 10);
        game.PublishAllFlagships();
        var tonnage = FiveView.panelFleet.textTotalTonnage.Content;
        game.StartFive();
        game.Quit();
        ReadRecord();

        // Mara's ships have the same numbers as the player's.
        game.Change(player => player.P5v5Fleets[0].CustomUnits = [0, 0, 0, 0, 0, 0]);
        KzWorldData.customUnits.Get(1).rootId = KzWorldData.customUnits.Get(2).rootId;
        var fleet = KzMsgBoxP5v5Result.ShowWindow(1, fromCache: false).pvpRecordPanel.panelFleetInfo;
        ReadRecord();
        Assert.Equal((Rival.Name, tonnage), (fleet.textFleetName.Content, fleet.textTotalTonnage.Content));

        game.Server.Live.Worker.Ask(() => game.Server.Live.Store.Run($"UPDATE battles SET defenderData = {"{}"}")).Wait();
        KzMsgBoxP5v5Result.ShowWindow(1, fromCache: false);
        Assert.False(ReadRecord());
        Assert.False(fleet.Object.IsOn);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_record_can_be_deleted()
    {
        int Kept() => game.Server.Live.Worker.Ask(() => game.Server.Live.Store.Value<int>($"SELECT count(*) FROM battles")).Result;
        game.PublishAllFlagships();
        game.StartFive();
        game.Quit();
        game.Until(() => KzMsgBoxP5v5Result.HasCache(1) && !GameClient.isInWaiting);
        Assert.Equal(1, Kept());
        Box.pvpRecordPanel.OnClickDelete();
        game.Until(() => !GameClient.isInWaiting);
        Assert.Equal(0, Kept());
    }
}
