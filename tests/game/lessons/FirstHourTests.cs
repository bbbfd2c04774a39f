using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;
using static Lampwarden.Tests.Game.Pupil;

namespace Lampwarden.Tests.Game;

/// <summary>Whatever a new player does or fails to do, the game goes on, and every present comes once.</summary>
public sealed class FirstHourTests : IDisposable
{
    const string firstShield = "SH_S_Rp";

    readonly WholeGame game = new(isNew: true);
    readonly Pupil pupil;

    public FirstHourTests() => pupil = new Pupil(game);

    public void Dispose() => game.Dispose();

    int PartsOnServer(string name) => game.OnServer(player => player.Parts.Count(part => part.Name == name));

    static bool isInMissionOne => Battle != null && KzBattle.gameMode == KzGameMode.Mission && KzBattle.missionId == 1;

    [Fact]
    public void The_first_battle_waits_for_one_ship_then_for_five_and_then_opens_all_lanes()
    {
        var lesson = Battle.missionEvents.OfType<METutorial_N1>().Single();
        Launch("Unit1");
        Assert.Equal(30, Battle.player0Building.point);
        pupil.Await("Pointers/Drag");
        Assert.InRange(KzBattle.gameTimer, 6, 8);

        Launch("Unit3");
        Launch("Unit1", x: 220);
        Pass(60);
        Assert.Equal((1, 2, "Goal: launch ships 0/1"), (lesson._state, Battle.player0Building.point, Battle.questInfo));
        Launch("Unit1");
        pupil.Await(() => lesson._state == 2, "five are asked for");
        Launch("Unit1");
        Pass(10);
        Assert.Equal((2, "Goal: launch ships 1/5"), (lesson._state, Battle.questInfo));
        Launch("Unit1", holdTime: 1);

        pupil.Await(() => lesson._state == 5, "the battle is free");
        ExpectAnswers(Battle.uiPlay.buttonUnits);
        Assert.True(Battle.player0Building.realRecoverSpeed > 0);
        Launch("Unit4", x: 220);
        Assert.Contains(KzBattle.chlUnits[0][0], ai => ai.unit.unitName == "Human_Bomber");
        Assert.True(Fight<Bystander>().IsWon);
    }

    [Theory]
    [InlineData("lost before the first order")]
    [InlineData("skipped from the pause")]
    [InlineData("closed at the result")]
    [InlineData("closed in the middle")]
    public void However_the_first_battle_ends_the_player_comes_to_mission_one_with_the_gun_on_the_ship(string end)
    {
        if (end != "lost before the first order") pupil.Await("Pointers/Drag");
        switch (end)
        {
            case "lost before the first order":
                WholeGame.Battle.GameEnd(1);
                game.Return();
                break;
            case "skipped from the pause":
                Tap("ButtonTutorialQuit");
                Pass(1);
                Scene.Find("MessageBoxQuitTutorialBattle").Get<KzMsgBoxTutorialPause>().OnClickSkipButton();
                pupil.WinAndOpenChest();
                break;
            case "closed at the result":
                WholeGame.Battle.GameEnd(0);
                game.AwaitResult();
                game.Restart();
                break;
            default:
                game.Restart();
                Assert.Equal(KzGameMode.Tutorial, KzBattle.gameMode);
                pupil.WinAndOpenChest();
                break;
        }
        pupil.FollowToTheEnd();
        Assert.True(isInMissionOne);
        Assert.True(LobbyLessons.hasFlagshipInFleet && KzWorldData.parts.Find(LobbyLessons.firstGun).isInstalled);
        Assert.Equal(1, PartsOnServer(LobbyLessons.firstGun));
        Assert.Empty(game.Server.Complaints());
    }

    [Fact]
    public void The_great_ship_of_the_first_battle_is_only_lent()
    {
        pupil.Await("Pointers/Drag");
        Assert.Contains(KzWorldData.parts.all.Values, part => part.isLent);
        Assert.Equal(0, new InfoQuest { quest = QuestType.CustomUnitPartQualityHas, target = "2" }.PartTotalCount());
        pupil.WinAndOpenChest();
        Assert.Equal(game.OnServer(player => player.Parts.Count), KzWorldData.parts.all.Count);
    }

    [Fact]
    public void Closing_the_program_after_any_step_in_the_lobby_loses_nothing()
    {
        pupil.WinAndOpenChest();
        for (var steps = 1; !isInMissionOne; steps++)
        {
            Assert.True(steps < 20, "The guide does not lead to the first mission.");
            game.Restart();
            for (var step = 0; step < steps; step++) pupil.Follow();
        }
        Assert.True(KzWorldData.parts.Find(LobbyLessons.firstGun).isInstalled);
        pupil.WinAndOpenChest();

        for (var (steps, goesOn) = (1, true); goesOn; steps++)
        {
            Assert.True(steps < 20, "The lessons after the first mission do not end.");
            game.Restart();
            for (var step = 0; step < steps && goesOn; step++) goesOn = pupil.Follow();
        }
        Assert.True(LobbyLessons.HasSeen(TutorialStateName.VedioChestReward));
        Assert.Equal((2, 2), (KzWorldData.normalQuests.majorMission.info.missionId, KzWorldData.normalQuests.majorGrowth.info.paramInt));
        Assert.Equal((1, 1), (PartsOnServer(LobbyLessons.firstGun), PartsOnServer(firstShield)));
        Assert.Empty(game.Server.Complaints());
    }

    [Fact]
    public void Mission_one_keeps_its_lesson_and_its_present_until_it_is_won()
    {
        pupil.WinAndOpenChest();
        foreach (var giveUp in new Action[] { QuitFromPause, Lose })
        {
            pupil.FollowToTheEnd();
            pupil.Await("TouchTips");
            Assert.Equal(0, Clock.Scale);
            giveUp();
            Assert.Equal((1, false), (Clock.Scale, LobbyLessons.HasSeen(TutorialStateName.Mission1Tutorial)));
        }

        // Won, but closed before the chest.
        pupil.FollowToTheEnd();
        pupil.Await("DialogMain");
        WholeGame.Battle.GameEnd(0);
        game.AwaitResult();
        game.Restart();
        Assert.Equal(0, PartsOnServer(firstShield));

        for (var wins = 0; wins < 2; wins++)
        {
            game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = 1 });
            Run(10);
            Assert.True(Battle.player0Building.skillPoint > 0 && Ships(0).Count >= 9 && !IsThere("DialogMain"));
            pupil.WinAndOpenChest();
            Assert.Equal(1, PartsOnServer(firstShield));
        }

        void QuitFromPause()
        {
            Battle.BattlePause();
            game.Quit();
        }

        void Lose()
        {
            WholeGame.Battle.GameEnd(1);
            game.Return();
        }
    }

    [Fact]
    public void A_present_that_the_server_has_booked_is_not_drawn_again_when_the_game_was_closed_before_it_could_note_that()
    {
        var missionOne = new BattleEnterInfo { mode = KzGameMode.Mission, id = 1 };
        pupil.WinAndOpenChest();
        game.Enter(missionOne);
        WholeGame.Battle.GameEnd(0);
        game.AwaitResult();
        var label = KzUtils.GetMissionStr(KzGameMode.Mission, 0, 1);
        DataAPI.Mission_DoubleReward(KzGameMode.Mission, 1, 0, label, [new RewardPart().Init_Special(firstShield, 0)], null);
        game.Restart();

        game.Enter(missionOne);
        pupil.WinAndOpenChest();
        Assert.Empty(game.Server.Complaints());
    }

    [Fact]
    public void The_first_battle_comes_again_for_one_whom_a_lost_line_has_sent_back_to_the_title()
    {
        game.Until(() => isQuiet && TavoUIGuide.instance.isShown, "the guide speaks");
        game.Line.BreakAfter(0);
        TavoNetworkTime.SyncAtOnce();
        game.Until(() => GameClient.errorHandlingType == ErrorHandlingType.ReturnToFirstMenu, "the loss is seen");
        game.Line.Mend();
        NetProblemGameStop.instance.OnClickQuit();
        game.Until(() => Battle == null && ChooseServer(), "the title is back");
        game.Until(() => Battle != null && Battle.initBattleOK, "the battle begins again");
        Assert.DoesNotContain(game.Log.All, line => line.Contains("GameClient error"));
    }

    [Fact]
    public void A_guest_is_asked_before_leaving_the_first_battle_and_with_it_the_game()
    {
        var guest = DataUser.instance.id;
        pupil.Await("Pointers/Drag");
        foreach (var button in (string[])["ButtonTutorialQuit", "Box/Quit", "Box/No", "Box/Resume"]) TapAndWait(button);
        Assert.Equal((guest, false, false), (DataUser.instance.id, KzBattle.isGameStop, KzBattle.isGamePause));

        foreach (var button in (string[])["ButtonTutorialQuit", "Box/Quit", "Box/Yes"]) TapAndWait(button);
        game.Until(() => Battle == null && Scene.Active.Name == KzFirstLoading.sceneName, "the first scene is back");

        static void TapAndWait(string button)
        {
            Tap(button);
            Pass(0.6f);
        }
    }

    void HearOfBuildPoints()
    {
        foreach (var overlay in (string[])["BuildPoint", "UnitBuildPoint"])
        {
            pupil.Await(() => IsThere("PanelTutorial/" + overlay) && IsThere("TouchTips"), overlay + " is explained");
            Tap("Clock");
        }
    }

    [Fact]
    public void Mission_one_asks_for_the_skill_and_the_flagship_and_then_sends_help()
    {
        pupil.WinAndOpenChest();
        pupil.FollowToTheEnd();
        HearOfBuildPoints();
        foreach (var button in (string[])["Skill", "Custom"])
        {
            pupil.Await(() => Clock.Scale == 0.2f && IsThere("Pointers/Drag"), button + " is asked for");
            Launch(button);
            Pass(1);
        }
        ExpectFreeHands();
        Run(12);
        Assert.Contains(Ships(0), ship => ship.unitName == "Human_Medic");

        // From now on the hand shows only while build points lie idle.
        foreach (var idle in (bool[])[true, false])
        {
            Battle.player0Building.point = idle ? 25 : 0;
            Pass(2);
            Assert.Equal(idle, IsThere("Pointers/Drag"));
        }
    }

    [Fact]
    public void Mission_one_does_not_wait_for_a_flagship_that_is_not_in_the_fleet()
    {
        pupil.WinAndOpenChest();
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = 1 });
        HearOfBuildPoints();
        Assert.Equal(2, Scene.Find("PanelBuild/Unit2").SiblingIndex);
        pupil.Await(() => Clock.Scale == 0.2f && IsThere("Pointers/Drag"), "the skill is asked for");
        Launch("Skill");
        Pass(30);
        Assert.Equal(1, Clock.Scale);
    }
}
