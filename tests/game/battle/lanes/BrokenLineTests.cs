using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

/// <summary>The line breaks under each thing that is said between the briefing's button and the way back, for a moment or for long.</summary>
public sealed class BrokenLineTests : IDisposable
{
    public enum Moment { Paying, Checking, Fighting, Reporting, Doubling, Returning }

    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    (long Money, int Victories) OnServer =>
        game.OnServer(player => ((long)player.Account.Money, player.MissionCounters.Sum(counter => counter.Count)));

    [Theory]
    [InlineData(Moment.Paying)]
    [InlineData(Moment.Checking)]
    [InlineData(Moment.Fighting)]
    [InlineData(Moment.Reporting)]
    [InlineData(Moment.Doubling)]
    [InlineData(Moment.Returning)]
    public void The_player_finds_a_sentence_and_a_way_on_and_is_paid_whole_and_once_or_not_at_all(Moment moment)
    {
        game.Change(player => ExpectedPlayer.Become(player, DrillMission + 1));
        foreach (var (doesRequestArrive, secondsDown) in new[] { (false, 0), (true, 0), (false, 15), (true, 15) })
        {
            var what = $"{moment}, request arrives: {doesRequestArrive}, down for {secondsDown} s";
            var before = OnServer;
            var player = new Traveller(game.Line, moment, doesRequestArrive, secondsDown);
            game.Until(player.Act, $"the player is back in the lobby ({what})");

            var (money, victories) = (OnServer.Money - before.Money, OnServer.Victories - before.Victories);
            long[] wholeSums = victories == 0 ? [0] : [player.Pay, .. player.DoubledPays];
            Assert.True(victories <= 1 && wholeSums.Contains(money), $"{what}: {victories} victories have brought {money}");
            Assert.True(player.WasTold, $"{what}: nothing was said");
            Assert.Equal((what, OnServer.Money, 1f, false), (what, KzWorldData.account.money, Clock.Scale, Common.pause));

            // A line that is soon back costs nothing of the fight.
            if (secondsDown == 0 && moment is Moment.Checking or Moment.Fighting)
                Assert.Equal((what, player.DoubledPays.Single()), (what, money));
            game.Open("FleetView");
            Assert.False(FullScreenBlockController.instance.inputBlock.shown || GameLoop.IsQuitting, what);
        }
        Assert.DoesNotContain(game.Log.All, line => line.StartsWith(nameof(LogType.Exception)));
    }

    [Fact]
    public void The_lobby_asks_for_nothing_when_the_line_was_lost_behind_the_curtain()
    {
        game.Drill();
        Battle.Quit();
        game.Until(() => ScreenLoading.instance.Object.IsActive && isQuiet, "the curtain falls");
        game.Line.BreakAfter(0);
        TavoNetworkTime.SyncAtOnce();
        while (GameClient.isLoginOK) GameLoop.Step(0);
        game.Until(() => KzLobbyMain.instance.Object.IsActive, "the lobby is awake");
        game.Line.Mend();
        game.AwaitLobby();
        Assert.DoesNotContain(game.Log.All, line => line.Contains("GameClient error"));
    }

    [Fact]
    public void Story_orders_and_pause_hold_the_battle_until_the_player_closes_them()
    {
        const int missionWithStory = 60;
        game.Change(player => ExpectedPlayer.Become(player, missionWithStory));
        game.Load(new BattleEnterInfo { mode = KzGameMode.Mission, id = missionWithStory });
        game.Until(() => Battle.initBattleOK, "the battle is built");
        LoseLineUnder("MessageBoxKzDialog", ModalDialogExitCode.Ok);
        LoseLineUnder("MessageBoxKzQuest", ModalDialogExitCode.Ok);
        game.Until(() => KzBattle.gameTimer > 1, "the battle is on");

        Battle.BattlePause();
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo();
        LoseLineUnder("MessageBoxQuitBattle", ModalDialogExitCode.Close);
        var time = KzBattle.gameTimer;
        game.Until(() => KzBattle.gameTimer > time + 1, "it goes on");

        void LoseLineUnder(string dialog, ModalDialogExitCode answer)
        {
            var time = KzBattle.gameTimer;
            game.Line.BreakAfter(0);
            TavoNetworkTime.SyncAtOnce();
            game.Until(() => NetProblemGameStop.isInError, "the line is lost");
            game.Line.Mend();
            game.Until(() => !NetProblemGameStop.isInError, "the line is back");
            for (var i = 0; i < 60; i++) GameLoop.Step(Step);
            Assert.Equal((dialog, time), (TavoModalDialogManager.instance.callStack.Last?.Value.Name, KzBattle.gameTimer));
            TavoModalDialogManager.ExitWindow(answer);
        }
    }

    /// <summary>Goes through one battle, and uses only the ways on that the screen offers.</summary>
    sealed class Traveller(Server.BadLine line, Moment cutAt, bool doesRequestArrive, float secondsDown)
    {
        Moment? reached;
        KzBattleReward reward;
        float? toldAt;
        IReward chest;
        bool isCut, isMended;

        public bool WasTold => toldAt != null;
        public long Pay => MoneyIn(reward.rewardList);

        /// <summary>What each claim of the doubled reward has paid: each comes with a chest of its own.</summary>
        public List<long> DoubledPays { get; } = [];

        static long MoneyIn(IEnumerable<IReward> rewards) => rewards.Where(one => one.name == "Money").Sum(one => one.amount);

        /// <returns>True once back in the lobby.</returns>
        public bool Act()
        {
            NoteClaim();
            if (!isMended && Clock.RealNow >= toldAt + secondsDown)
            {
                line.Mend();
                isMended = true;
            }
            if (ChooseServer()) return false;
            if (Scene.Find("Main/Box/Body") is { } inBattle && NetProblemGameStop.isInError) Read(inBattle);
            else if (FullScreenBlockController.instance is var blocks && blocks != null && blocks.error.shown) Read(blocks.errorMsg.Object);
            else if (isQuiet && Battle != null) GoOnInBattle();
            else if (isInLobby && reached == null) Start();
            else if (isQuiet && reached == Moment.Paying && !WasTold) Reach(Moment.Checking);
            else return isInLobby && isMended;
            return false;
        }

        // Notes a claim of the doubled reward, even one that the countdown has made.
        void NoteClaim()
        {
            if (Battle != null) reward = Battle.uiWin.panelReward.battleReward;
            if (reward?.vidoeChestReward == null || reward.vidoeChestReward == chest) return;
            chest = reward.vidoeChestReward;
            DoubledPays.Add(Pay + MoneyIn(reward.rewardListDouble.Union([chest])));
        }

        void Reach(Moment moment)
        {
            reached = moment;
            if (moment < cutAt || isCut) return;
            isCut = true;
            if (doesRequestArrive) line.LoseAnswer();
            else line.BreakAfter(0);

            // At these moments the game sends nothing but what keeps the clocks together.
            if (moment is Moment.Fighting or Moment.Returning) TavoNetworkTime.SyncAtOnce();
        }

        void Read(SceneObject sentence)
        {
            if (sentence.Get<Text>().Content != "") toldAt ??= Clock.RealNow;

            // While the game tries by itself, the traveller gives up only after a long wait.
            var isHopeless = GameClient.errorHandlingType is ErrorHandlingType.ReturnToFirstMenu or ErrorHandlingType.FaultForceQuit;
            if (isMended && (isHopeless || secondsDown > 0) && sentence.Parent.Find("Quit") is { IsActive: true } quit) Click(quit);
        }

        static void Click(SceneObject button) => button.Get<Button>().OnPointerClick(new PointerEvent());

        void Start()
        {
            var briefing = KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = DrillMission });
            Reach(Moment.Paying);
            Click(briefing.buttonBattle.Object);
        }

        void GoOnInBattle()
        {
            TavoModalDialogManager.ExitAllWindow();
            if (!Battle.initBattleOK) return;
            if (reached < Moment.Fighting) Reach(Moment.Fighting);
            else if (reached < Moment.Reporting)
            {
                // A new login has replaced the records of which a flagship is made.
                Battle.player0Building.customUnitCreateCDTimer = 0;
                Battle.player0Building.CreateCustomUnit(1, 0);
                Assert.True(Battle.player0Building.currentCustomUnit is { hp: > 0, isError: false });
                KzBattle.LootMoney(100);
                Reach(Moment.Reporting);
                Battle.GameWin();
            }
            else if (ResultScreen.Object.IsActive && ResultScreen.content.Interactable) GoOnFromResult();
        }

        void GoOnFromResult()
        {
            var panel = ResultScreen.panelReward;
            if (panel.buttonRewardVideo.Object.IsActive && panel.buttonRewardVideo.Interactable)
            {
                if (reached < Moment.Doubling) Reach(Moment.Doubling);
                panel.OnClickViewVideo();
                return;
            }
            if (reached < Moment.Returning) Reach(Moment.Returning);
            ResultScreen.OnClickReturn();
        }
    }
}
