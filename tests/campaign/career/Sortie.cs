using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>From the briefing to the way home: the captain fights, and every victory is doubled.</summary>
sealed class Sortie(WholeGame game, Lobby lobby, Diary diary)
{
    readonly Pupil pupil = new(game);

    /// <summary>Whether missions are planned for their third star.</summary>
    public bool GoesForStars { get; init; }

    /// <summary>The first battle, the lessons after it, and the mission to which they lead.</summary>
    public Outcome BeginAsPupil()
    {
        var lesson = WholeGame.Battle.missionEvents.OfType<METutorial_N1>().Single();
        pupil.Await("Pointers/Drag");
        Pupil.Launch("Unit1");
        pupil.Await(() => lesson._state == 2, "five ships are asked for");
        Pupil.Launch("Unit1", holdTime: 1);
        pupil.Await(() => lesson._state == 5, "the battle is free");
        Finish();

        pupil.FollowToTheEnd();
        pupil.Await(() => WholeGame.Battle != null && WholeGame.Battle.initBattleOK, "the first mission is built");
        return Finish();
    }

    public Outcome Fly(BattleEnterInfo battle, int seed)
    {
        Press(battle.mode switch
        {
            KzGameMode.Endless => ((KzEndlessPage)game.Open("Endless")).buttonStart,
            KzGameMode.Pirate => PirateBriefing(battle.diffcult).buttonBattle,
            _ => Briefing(battle).buttonBattle,
        });
        game.AwaitBattle(seed);
        return Finish();
    }

    /// <summary>The next battle of the player's cruise fleet, against whoever it meets.</summary>
    public Outcome Cruise(int seed)
    {
        game.Open(KzCruisePage.pageName);
        game.AwaitEnemy();
        game.StartCruiseBattle(seed);
        return Finish(WholeGame.WatchFleets);
    }

    public Outcome BreakThrough(int id, int seed)
    {
        lobby.Rest();
        game.LoadBreakthrough(id, seed);
        return Finish(WholeGame.FightBreakthrough);
    }

    public void Sweep(BattleEnterInfo mission, int battles = 1)
    {
        Briefing(mission).Exit(ModalDialogExitCode.Redirect);
        var rules = ConfigMisc._;
        diary.Book("Sweeps", () => KzFastFightMainPanel.ShowSubWindow(
            mission, battles, battles * rules.BattleFastFightTokenCost, battles * rules.BattleFuelCost));
        lobby.Settle();
        KzLobbyMain.pageMDManager.ExitAll(false);
    }

    KzMsgBoxBattleInfo Briefing(BattleEnterInfo mission)
    {
        TurnTo(KzUtils.GetChapterName(mission.id));
        return KzMsgBoxBattleInfo.ShowSubWindow(mission);
    }

    KzMsgBoxBattlePirateInfo PirateBriefing(int difficulty)
    {
        TurnTo("World");
        var briefing = KzMsgBoxBattlePirateInfo.ShowSubWindow();
        briefing.chooseDifficult[difficulty].IsOn = true;
        return briefing;
    }

    void TurnTo(string page)
    {
        if (LobbyPageManager.CurPage.Name != page) game.Open(page);
        lobby.Rest();
    }

    void Press(TavoNetButton start)
    {
        lobby.Rest();
        start.Get<Button>().Click();
        Assert.False(WholeGame.isQuiet && !ScreenLoading.instance.Object.IsActive, $"The battle does not begin: {start.errorMsg}");
    }

    Outcome Finish() => Finish(() =>
    {
        if (WholeGame.Battle.missionEvents.OfType<MissionLesson>().Any(lesson => !lesson.noToturial)) SitThroughLesson();
        if (!GoesForStars || StarOfMission is not { } star) return WholeGame.Fight();
        Captain.Board<StarHunter>().Star = star;
        return WholeGame.Fight<StarHunter>();
    });

    // The one that needs a plan of its own; null where to win fast is the plan.
    static MissionQuestType? StarOfMission =>
        KzBattle.gameMode == KzGameMode.Mission && KzMissionDefine.missionList.missions[KzBattle.missionId].quest.quest3 is var star and
            not MissionQuestType.WinInTime ? star : null;

    Outcome Finish(Func<Outcome> fight)
    {
        var outcome = diary.Book("Battles", () =>
        {
            var fought = fight();
            game.AwaitResult();
            return fought;
        });
        if (outcome.IsWon) diary.Book("Doubling", Double);
        game.Return();
        if (!LobbyLessons.isBeforeFirstVictory) FollowGuide();    // before that it would lead straight into the next battle
        return outcome;
    }

    void FollowGuide()
    {
        Pupil.Pass(0.5f);
        if (TavoUIGuide.instance.isShown) diary.Book("Lessons", pupil.FollowToTheEnd);
    }

    // The captain does what a lesson asks for anyway, but does not tap an explanation away.
    static void SitThroughLesson()
    {
        Captain.Board<Captain>();
        while (!KzBattle.isGameStop)
        {
            TavoModalDialogManager.ExitAllWindow();
            if (Pupil.IsThere("TouchTips")) Pupil.Tap("Clock");
            Pupil.Pass(0.5f);
        }
    }

    void Double()
    {
        var rewards = WholeGame.ResultScreen.panelReward;
        rewards.OnClickViewVideo();
        game.Until(() => Pupil.IsThere("MessageBoxChest/Band/CloseTips"), "the chest is open");
    }
}
