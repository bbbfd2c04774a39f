using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class CruiseBattleTests : IDisposable
{
    const int Level = 25, Battles = 8;

    readonly WholeGame game = new();

    public CruiseBattleTests() => game.Cruise(Level, Battles);

    public void Dispose() => game.Dispose();

    static int Points => KzWorldData.items[PlayerItemName.CruiseWinPoint];

    (int Battles, int Wins, int Points, int State) Booked() =>
        game.OnServer(player => player.CruiseFleets[0] is var fleet ? (fleet.Battles, fleet.Wins, fleet.WinPoints, fleet.PlayState) : default);

    void Start(KzCruiseMode enemy)
    {
        game.Meet(enemy);
        game.StartCruiseBattle();
    }

    /// <summary>The battle waits meanwhile: the fleets would go on, and one could win.</summary>
    void AwaitInPause(Func<bool> condition, string what)
    {
        var pause = TavoTimeScaleManager.Pause();
        game.Until(condition, what);
        TavoTimeScaleManager.Resume(pause);
    }

    void EndWeek()
    {
        game.Server.Now += TimeSpan.FromDays(7);
        AwaitInPause(() => ServerState.cruiseSettle, "the week is counted");
    }

    void ReadOfDefeat()
    {
        game.Until(() => TavoModalDialogManager.IsWindowInShown("MessageBoxOK") && isQuiet, "the defeat is told");
        TavoModalDialogManager.ExitAllWindow();
    }

    [Fact]
    public void Raiders_are_hunted_down_and_every_kind_of_enemy_pays_its_points()
    {
        (KzCruiseMode Enemy, int Points, bool HasBossLoot)[] cases =
            [(KzCruiseMode.Guerrilla, 1, false), (KzCruiseMode.Normal, 2, true), (KzCruiseMode.Boss, 5, true)];
        foreach (var (enemy, points, hasBossLoot) in cases)
        {
            var before = Points;
            Start(enemy);
            Assert.Equal(hasBossLoot, KzBattle.loot.bossDropRandom != null);
            Assert.Equal(enemy == KzCruiseMode.Boss ? 1 : 0, KzBattle.statistics.enemy1BossTotalCount);
            if (enemy != KzCruiseMode.Guerrilla) Sink(Ships(1));
            Assert.True(WatchFleets().IsWon);
            Assert.Contains(points.ToString(), BattleAtSea.uiWin.textWinPointAdd.Content);
            game.Return();
            Assert.Equal(before + points, Points);
            Assert.False(TavoModalDialogManager.inModel);
        }
        Assert.Equal((Battles - 3, 3, 8, KzBattleResult.Init), Booked());
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_battle_is_hurried_on_and_lost_on_time()
    {
        Start(KzCruiseMode.Guerrilla);
        Run(1.5f);
        Assert.Equal(("2", false), (BattleAtSea.uiPlay.textStartTimer.Content, BattleAtSea.uiPlay.textTime.Object.IsActive));
        KzBattle.gameTimer = 119;
        Run(0.5f);
        Assert.Equal((1f, true), (TavoTimeScaleManager.gameTimeScale, BattleAtSea.uiPlay.textTime.Object.IsActive));
        Run(0.5f);
        Assert.Equal(1.5f, TavoTimeScaleManager.gameTimeScale);
        KzBattle.gameTimer = 179.5f;
        Run(1);
        Assert.Equal((1, 1f), (KzBattle.winner, TavoTimeScaleManager.gameTimeScale));
        game.Return();
        ReadOfDefeat();
        Assert.Equal((Battles - 1, 0, 0, KzBattleResult.Init), Booked());
        game.ExpectNoComplaint();
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Ships_off_the_field_do_not_count_and_with_both_fleets_gone_the_player_has_lost(bool ownAreGone, int winner)
    {
        Start(KzCruiseMode.Guerrilla);
        Run(1);
        foreach (var ship in ownAreGone ? [.. Ships(0), .. Ships(1)] : Ships(1)) ship.ResetPosition(new Vector2(4000, ship.position.Y), 0);
        Run(0.2f);
        Assert.Equal(winner, KzBattle.winner);
        Assert.EndsWith(": 0", BattleAtSea.uiPlay.panelFleet2.textFleetName.Content);
    }

    [Fact]
    public void A_battle_without_a_result_is_lost_and_reported_once()
    {
        Start(KzCruiseMode.Guerrilla);
        game.Quit();
        ReadOfDefeat();

        Start(KzCruiseMode.Guerrilla);
        game.Restart();
        LobbyPageManager.instance.Show(KzCruisePage.pageName);
        ReadOfDefeat();

        game.AwaitEnemy();
        game.Line.LoseAnswer();
        Click(CruiseView.buttonBattle);
        game.Until(() => !GameClient.isLoginOK, "the line has broken");
        game.Line.Mend();
        ReadOfDefeat();
        game.AwaitEnemy();
        Assert.False(FullScreenBlockController.instance.inputBlock.shown || CruiseView.buttonBattle.inWaiting);

        game.Change(_ => { });
        game.Until(() => !LobbyPageManager.InSwitching && !LobbyPageManager.instance.pageSwitchMask.CatchesHits, "the page stands");
        Assert.False(TavoModalDialogManager.inModel);
        Assert.Equal((Battles - 3, 0, 0, KzBattleResult.Init), Booked());
    }

    [Fact]
    public void A_victory_counts_although_the_line_has_broken_in_the_battle()
    {
        Start(KzCruiseMode.Normal);
        Run(5);
        game.Line.BreakAfter(0);
        TavoNetworkTime.SyncAtOnce();
        AwaitInPause(() => NetProblemGameStop.isInError, "the loss is noticed");
        Assert.Equal(0, Clock.Scale);
        game.Line.Mend();
        game.Until(() => !NetProblemGameStop.isInError && isQuiet, "it goes on");
        Sink(Ships(1));
        game.Return();
        Assert.Equal((Battles - 1, 1, 2, KzBattleResult.Init), Booked());
    }

    [Fact]
    public void A_victory_is_paid_although_the_week_has_ended_in_the_battle()
    {
        var before = Points;
        Start(KzCruiseMode.Normal);
        EndWeek();
        Sink(Ships(1));
        game.Return();
        Assert.True(CruiseView.goStateSettle.IsOn);
        game.Change(_ => { });
        Assert.Equal(before + 2, Points);
        game.ExpectNoComplaint();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_victory_that_did_not_reach_the_server_is_sent_again_and_paid_once(bool hasWeekEnded)
    {
        var before = Points;
        Start(KzCruiseMode.Normal);
        if (hasWeekEnded) EndWeek();
        Sink(Ships(1));
        Run(0.2f);
        game.Until(() => !GameClient.isInWaiting);
        game.Line.BreakAfter(0, silently: true);
        var rewards = BattleAtSea.uiWin.panelReward;
        game.Until(() => rewards.reqMissionComplete != null, "the result is sent");
        game.Line.Cut();
        game.Until(() => !GameClient.isLoginOK, "the line has broken");
        var kinds = rewards.battleReward.rewardList.Select(reward => reward.clazz).ToHashSet();
        game.Line.Mend();
        game.Until(() => rewards.reqMissionComplete.isRspOK, "it is booked");
        Assert.Equal(kinds, rewards.battleReward.rewardList.Select(reward => reward.clazz).ToHashSet());
        game.Return();
        if (!hasWeekEnded) Assert.Equal((Battles - 1, 1, 2, KzBattleResult.Init), Booked());
        game.Change(_ => { });
        Assert.Equal(before + 2, Points);
    }

    [Fact]
    public void A_victory_is_paid_although_the_line_was_lost_in_the_frame_before_its_report()
    {
        var before = Points;
        Start(KzCruiseMode.Normal);
        Sink(Ships(1));
        Run(0.2f);
        var rewards = BattleAtSea.uiWin.panelReward;

        // The line is lost in the first frame in which the battle no longer watches it.
        for (var isLost = false; rewards.reqMissionComplete == null; GameLoop.Step(Step))
        {
            if (isLost || NetProblemGameStop.instance.Object.IsOn) continue;
            GameClient.IOClient.socketIO.Connect();    // drops the old line
            isLost = true;
        }
        game.Until(() => rewards.reqMissionComplete.isRspOK, "it is booked");
        game.Return();
        Assert.Equal((Battles - 1, 1, 2, KzBattleResult.Init), Booked());
        game.Change(_ => { });
        Assert.Equal(before + 2, Points);
        Assert.DoesNotContain(game.Log.All, line => line.Contains("GameClient error"));
    }

    [Fact]
    public void Small_craft_keep_no_fleet_alive()
    {
        Start(KzCruiseMode.Guerrilla);
        foreach (var ship in Ships(1)) ship.defenceType = DefenceType.Mini;
        Run(0.2f);
        Assert.Equal(0, KzBattle.winner);
    }
}
