using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

/// <summary>What is booked when a battle ends, and what the player finds when the line breaks on the way.</summary>
public sealed class ResultTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    static Kz2BattleRewardUI Panel => ResultScreen.panelReward;
    static long Money => KzWorldData.account.money;
    long MoneyOnServer => game.OnServer(player => (long)player.Account.Money);

    static int MoneyIn(IEnumerable<IReward> rewards) => rewards.Where(reward => reward.name == "Money").Sum(reward => reward.amount);

    void WinWithLoot(int money)
    {
        game.Drill();
        KzBattle.LootMoney(money);
        Battle.GameWin();
    }

    void AwaitChest() => game.Until(() =>
    {
        if (!GameClient.isInWaiting) TavoModalDialogManager.ExitAllWindow();
        var hasOutcome = !Panel.buttonRewardVideo.Interactable || Panel.textVideoTips.Content != "";
        return !TavoModalDialogManager.inModel && GameClient.isLoginOK && hasOutcome;
    }, "the chest has closed");

    [Fact]
    public void Result_and_doubling_are_booked_once_however_often_they_are_asked_for()
    {
        var questOfMission = InfoRandomQuestTemplateList.GetTemplate(QuestType.MissionBattleWin).templatetId;
        game.Change(player => player.RandomQuests[0] = new() { IsValid = true, Earned = 0, Template = questOfMission, Mission = DrillMission });
        var before = MoneyOnServer;
        WinWithLoot(100);
        Battle.GameLose();
        Battle.BaseDestroy(0);
        Assert.True(KzAudioPlayer.battleAudioEnable);    // the battle is heard until its result is
        game.AwaitResult();
        Assert.False(KzAudioPlayer.battleAudioEnable);
        var pay = 2 * KzBattle.loot.questMoneyBase + 100;
        Assert.Equal((0, before + pay), (KzBattle.winner, MoneyOnServer));
        Assert.Equal((1, 1), game.OnServer(player => (player.DailyQuests[0].Progress, player.RandomQuests[0].Progress)));

        Panel.OnClickViewVideo();
        Panel.OnClickViewVideo();
        AwaitChest();
        Panel.OnClickViewVideo();
        var chest = MoneyIn([Panel.battleReward.vidoeChestReward]);
        game.Return();
        Assert.Equal((before + 2 * pay + chest, before + 2 * pay + chest), (MoneyOnServer, Money));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Without_the_privilege_a_video_doubles_the_victory()
    {
        WinWithLoot(0);    // the first doubling of an early mission is a lesson, and comes without a video
        game.AwaitResult();
        game.Return();

        using var adverts = new Adverts();
        WinWithLoot(100);
        game.AwaitResult();
        var single = MoneyOnServer;
        Panel.OnClickViewVideo();
        game.Until(() => MoneyOnServer > single + 100, "the pay is doubled");
        Assert.Equal(1, adverts.Watched);
    }

    [Fact]
    public void A_victory_doubles_itself_after_its_countdown()
    {
        WinWithLoot(100);
        game.AwaitResult();
        var shownAt = Clock.RealNow;
        game.Until(() => TavoModalDialogManager.IsWindowInShown("MessageBoxChest"), "the chest opens");
        Assert.InRange(Clock.RealNow - shownAt, 4.5f, 5.5f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_result_has_its_music_once(bool isWon)
    {
        game.Drill();
        Battle.GameEnd(isWon ? 0 : 1);
        game.AwaitResult();
        var music = KzAudioPlayer.instance.bgmSource;
        var end = Clock.RealNow + music.Clip.Length + 1;
        game.Until(() => Clock.RealNow > end);
        Assert.False(music.IsPlaying);
    }

    [Fact]
    public void A_star_says_what_it_has_paid_or_would_have()
    {
        game.Drill(quest: new() { questParam3 = -1 });    // nobody wins in less than no time
        Battle.GameWin();
        game.AwaitResult();
        var lines = ((Kz2BattleWinUI)ResultScreen).textQuest.Select(line => line.Content).ToArray();
        Assert.DoesNotContain("pay", lines[0]);
        Assert.EndsWith("·  pay +50%", lines[1]);
        Assert.EndsWith("·  +50% pay missed", lines[2]);
    }

    [Theory]
    [InlineData(MissionQuestType.DestroyBase, "", false, "higher level")]
    [InlineData(MissionQuestType.DestroyBase, "", true, "time ran out. Attack sooner")]
    [InlineData(MissionQuestType.DestroyBase, "MEBoss,Alien_Boss1,1,0,1,5,0,1,yes,F", true, "While a boss")]
    [InlineData(MissionQuestType.EnemyTowerKill, "", true, "one lane after the other")]
    public void A_defeat_says_what_would_help(MissionQuestType goal, string events, bool byTheClock, string advice)
    {
        game.Drill(events, new() { quest1 = goal });
        Run(1);
        if (byTheClock) KzBattle.gameTimer = KzBattle.gameTime;
        else Battle.GameLose();
        game.AwaitResult();
        Assert.Contains(advice, ((Kz2BattleLoseUI)ResultScreen).textAdvice.Content);
    }

    [Fact]
    public void A_defeat_keeps_half_of_the_loot_and_does_not_wait_for_slowed_time()
    {
        var before = MoneyOnServer;
        game.Drill();
        KzBattle.LootMoney(101);
        TavoTimeScaleManager.gameTimeScale = 0;
        Battle.GameLose();
        game.AwaitResult();
        Assert.Equal(before + 51, MoneyOnServer);
        Assert.False(Panel.buttonRewardVideo.Object.IsActive);
    }

    [Theory]
    [InlineData(false, 1.6f)]    // one second as ever, the rest at double speed
    [InlineData(true, 2.2f)]
    public void In_a_fast_battle_a_defeat_is_shown_sooner_and_a_victory_is_not(bool isWon, float seconds)
    {
        game.Drill();
        TavoTimeScaleManager.gameTimeScale = 2;
        Battle.GameEnd(isWon ? 0 : 1);
        var decidedAt = Clock.RealNow;
        game.Until(() => ResultScreen.Object.IsActive, "the result is shown");
        Assert.Equal(seconds, Clock.RealNow - decidedAt, 0.15f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_victory_is_paid_once_although_the_line_breaks_under_its_result(bool doesResultArrive)
    {
        var before = MoneyOnServer;
        game.Drill();
        KzBattle.LootMoney(100);
        game.Until(() => !GameClient.isInWaiting);    // the answer to something else would be lost in its place
        if (doesResultArrive) game.Line.LoseAnswer();
        else game.Line.BreakAfter(0, silently: true);
        Battle.GameWin();
        game.Until(() => Panel.reqMissionComplete != null, "the result is sent");
        if (!doesResultArrive) game.Line.Cut();
        game.Until(() => !GameClient.isLoginOK, "the loss is noticed");
        Assert.False(Panel.buttonRewardVideo.Object.IsActive);

        game.Line.Mend();
        game.AwaitResult();
        var pay = MoneyIn(Panel.battleReward.rewardList);
        game.Return();
        game.Until(() => isQuiet);
        Assert.Equal((before + pay, before + pay), (MoneyOnServer, Money));
        Assert.Equal((true, 1), (KzWorldData.missionPass.IsPass(DrillMission, 0), game.OnServer(player => player.DailyQuests[0].Progress)));
    }

    [Fact]
    public void Whoever_has_signed_in_elsewhere_is_told_that_and_not_of_a_doubted_victory()
    {
        game.Drill();
        game.Until(() => !GameClient.isInWaiting);
        game.OnServer(player => game.Server.Live.Online.Find(player.Id).Account = null);
        Battle.GameWin();
        game.Until(() => GameClient.isLoginError && ResultScreen.Object.IsActive && KzBattleClear.instance.cleanUp, "the result is due");
        Assert.Equal((RspCode.TokenError, false), (GameClient.errorRspCode, Panel.panelFailure.IsOn));
    }

    [Fact]
    public void A_doubling_whose_answer_is_lost_is_not_shown_as_granted_and_never_paid_twice()
    {
        WinWithLoot(100);
        game.AwaitResult();
        TavoUIGuide.Close();    // its tip on doubling: under the guide, a broken line leads to the first screen instead
        game.Until(() => !GameClient.isInWaiting && !TavoUIGuide.instance.isShown);
        game.Line.LoseAnswer();
        Panel.OnClickViewVideo();
        game.Until(() => !GameClient.isLoginOK, "the line has broken");
        game.Line.Mend();
        AwaitChest();
        Assert.True(Panel.buttonRewardVideo.Interactable);
        Assert.DoesNotContain(Panel.battleReward.rewardList, reward => reward.userOtherInfo == TavoLocalization.GetUI("VideoReward_Double"));

        var booked = MoneyOnServer;
        Panel.OnClickViewVideo();
        AwaitChest();
        game.Return();
        Assert.Equal((booked, booked), (MoneyOnServer, Money));
    }

    [Fact]
    public void Whoever_leaves_at_the_moment_of_victory_has_won()
    {
        game.Drill();
        Run(1);
        Battle.BattlePause();
        Battle.BaseDestroy(1);
        Run(0.3f);
        Battle.Quit();
        game.Return();
        Assert.True(KzWorldData.missionPass.IsPass(DrillMission, 0));
    }

    [Fact]
    public void A_battle_waits_for_a_lost_line_and_offers_to_quit_when_it_stays_lost()
    {
        game.Drill();
        Run(1);
        Battle.BattlePause();
        game.Line.BreakAfter(0);
        TavoNetworkTime.SyncAtOnce();
        game.Until(() => NetProblemGameStop.isInError, "the battle stands");
        Assert.False(NetProblemGameStop.instance.panelQuit.IsActive);
        game.Until(() => NetProblemGameStop.instance.panelQuit.IsActive, "the player may quit");

        game.Line.Mend();
        game.Until(() => !NetProblemGameStop.isInError, "the line is back");
        Assert.True(KzBattle.isGamePause);
        Run(1);
        Battle.GameWin();
        game.Return();
        Assert.True(KzWorldData.missionPass.IsPass(DrillMission, 0));
    }

    [Theory]
    [InlineData("paying")]
    [InlineData("loading")]
    [InlineData("fighting")]
    [InlineData("winning")]
    public void Whenever_the_line_is_lost_for_good_a_sentence_and_a_button_lead_to_a_working_lobby(string moment)
    {
        game.Change(player => ExpectedPlayer.Become(player, DrillMission));
        var before = MoneyOnServer;
        CutWhile("paying");
        game.Load(new BattleEnterInfo { mode = KzGameMode.Mission, id = DrillMission });
        CutWhile("loading");
        var stop = NetProblemGameStop.instance;
        if (moment is "fighting" or "winning")
        {
            game.Until(() => Battle.initBattleOK, "the battle is built");
            Run(2);
            CutWhile("fighting");
            CutWhile("winning");
            if (moment == "winning") Battle.GameWin();
        }

        game.Until(() =>
        {
            TavoModalDialogManager.ExitAllWindow();
            return stop.panelQuit.IsActive;
        }, "the player may quit");
        Assert.NotEmpty(stop.textErrMsg.Content);

        game.Line.Mend();
        stop.OnClickQuit();
        game.Until(ChooseServer, "the first screen is back");
        game.AwaitLobby();
        Assert.Equal((1, false), (Clock.Scale, Common.pause));
        Assert.Equal((before, before, false), (MoneyOnServer, Money, KzWorldData.missionPass.IsPass(DrillMission, 0)));

        WinWithLoot(100);
        game.Return();
        Assert.True(KzWorldData.missionPass.IsPass(DrillMission, 0));

        void CutWhile(string now)
        {
            if (now != moment) return;
            game.Line.BreakAfter(0);
            TavoNetworkTime.SyncAtOnce();
        }
    }

    [Fact]
    public void Records_that_differ_from_the_servers_stop_the_battle_before_it_is_built()
    {
        game.Change(player => ExpectedPlayer.Become(player, DrillMission));
        game.OnServer(player =>
        {
            // Each battle checks another kind of record, so all kinds are changed.
            player.Parts.ForEach(part => part.Level++);
            player.ShipTypes.ForEach(type => type.Level++);
            player.CustomUnits[0].Slots.Clear();
            return player.Base.Level++;
        });
        game.Load(new BattleEnterInfo { mode = KzGameMode.Mission, id = DrillMission });
        game.Until(() => KzBattleDataChecker.isRsp && NetProblemGameStop.isInError, "the check has failed");
        Assert.True(KzBattleDataChecker.isError && NetProblemGameStop.instance.panelQuit.IsActive);
        Assert.Null(Battle.baseHulls[0]);
    }
}
