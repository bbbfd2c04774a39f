using Lampwarden.Framework;

namespace Lampwarden.Game;

// How the lane battle is won, lost and left, and which stars it brings.
public partial class Kz2BattleMain
{
    // Seconds from the decision to the result screen.
    const float delayAfterEvent = 2.2f, delayAfterBase = 1.2f, delayAfterSkip = 0.5f;

    /// <summary>The three stars; the first is for winning at all.</summary>
    public bool[] questComplete { get; private set; } = [false, false, false];
    public int starCount => questComplete.Count(isComplete => isComplete);

    public void GameWin() => DecideAndBlowUp(0, delayAfterEvent);
    public void GameWinAtOnce() => DecideAndBlowUp(0, delayAfterSkip);
    public void GameLose() => DecideAndBlowUp(1, delayAfterEvent);
    public override void GameEnd(int winPlayerId) => DecideAndBlowUp(winPlayerId == 0 ? 0 : 1, delayAfterEvent);
    public void BaseDestroy(int playerId) => Decide(playerId == 0 ? 1 : 0, delayAfterBase);

    void DecideAndBlowUp(int winner, float delay)
    {
        if (Decide(winner, delay)) baseHulls[1 - winner].SetDestroy();
    }

    // The stars are judged as things stand now: shots that are still on their way must not take one back.
    protected override void _GameStop()
    {
        if (KzBattle.winner == 0) JudgeQuests();
        base._GameStop();
    }

    void JudgeQuests()
    {
        var quest = mission.quest;
        questComplete = isTutorial
            ? [true, false, false]
            : [true, _QuestCompleteTest(quest.quest2, quest.questParam2), _QuestCompleteTest(quest.quest3, quest.questParam3)];
    }

    // What the battle itself can tell; the rest is up to the mission's events.
    static readonly Dictionary<MissionQuestType, Func<Kz2BattleMain, int, bool>> judges = new()
    {
        // These are what wins the battle.
        [MissionQuestType.DestroyBase] = (_, _) => true,
        [MissionQuestType.MerchantPass] = (_, _) => true,
        [MissionQuestType.MerchantAttack] = (_, _) => true,
        [MissionQuestType.FiveMinutesLive] = (_, _) => true,

        [MissionQuestType.TurretLive] = (battle, least) => battle.LivingTurrets(0).Count() >= least,
        [MissionQuestType.TurretNoDamaged] = (battle, least) => battle.LivingTurrets(0).Count(turret => turret.curHp >= turret.hp) >= least,
        [MissionQuestType.EnemyTurretKill] = (battle, least) => chlCount - battle.LivingTurrets(1).Count() >= least,
        [MissionQuestType.WinInTime] = (_, seconds) => (int)KzBattle.gameTimer <= seconds,
        [MissionQuestType.EnemyBossKill] = (_, _) => KzBattle.statistics.enemy1BossDead >= KzBattle.statistics.enemy1BossTotalCount,
        [MissionQuestType.EnemyBossKillLeast] = (_, least) => KzBattle.statistics.enemy1BossDead >= least,
        [MissionQuestType.PlayerShipDead] = (_, limit) => KzBattle.statistics.player0Dead < limit,
    };

    /// <summary>Whether a star of this kind can be earned in a mission without special events.</summary>
    public static bool Judges(MissionQuestType questType) => judges.ContainsKey(questType);

    public bool _QuestCompleteTest(MissionQuestType questType, int param) =>
        judges.TryGetValue(questType, out var judge) ? judge(this, param) : missionEvents.QuestCompleteTest(questType, param);

    IEnumerable<Unit> LivingTurrets(int side) =>
        baseHulls[side].unitBase.Select(laneBase => laneBase.turret).Where(turret => turret != null && turret.isAlive);

    protected override void PrepareResult(bool isWon)
    {
        if (!isWon)
        {
            if (gameMode == KzGameMode.Endless) KzWorldData.endless.Lose();
            uiLose.PrepareData(gameMode, missionId, diffcult);
        }
        else if (!KzSetting.tutorialBattle)
        {
            var oldStar = gameMode == KzGameMode.Mission ? KzWorldData.missionPass.GetStarCount(missionId, diffcult) : 0;
            uiWin.PrepareData(gameMode, missionId, diffcult, questComplete, starCount, oldStar);
        }
    }

    protected override void ShowResult(bool isWon)
    {
        uiPlay.Hide();
        if (!isWon) uiLose.Show(gameMode, missionId, diffcult);
        else if (KzSetting.tutorialBattle) EndFirstPlay();
        else uiWin.Show(gameMode, missionId, diffcult, questComplete, starCount);
    }

    void EndFirstPlay()
    {
        KzSetting.tutorialBattle = false;
        KzProgressSetting.instance.FirstPlay = false;
        KzProgressSetting.Save();
        if (!TellStory(KzDialogCondition.BattleTutorialOver, -1, ScreenLoading.UnloadBattle)) ScreenLoading.UnloadBattle();
    }

    protected override void ReportEnd(bool isWon)
    {
        base.ReportEnd(isWon);
        if (isTutorial)
            TavoAppTool.AnalyticsEvent(TavoAnalyticsServerInterface.Event_Tutorial_Finish, KzMsgBoxTutorialPause.quitState, tutorialName, 0);
    }

    // ---- the first lesson has a pause of its own ----

    protected override TavoModalDialog ShowPauseDialog() =>
        isTutorial ? TavoModalDialogManager.ShowWindow("MessageBoxQuitTutorialBattle") : base.ShowPauseDialog();

    public void BattleTutorialPause() => BattlePause();
    public void BattleTutorialPauseReturn() => Resume();

    /// <summary>A player who leaves the first lesson has no lobby to go to yet: they are signed out.</summary>
    public void TutorialQuit()
    {
        baseHulls[0].SetDestroy();
        Leave(() => GameClient.SignOut(true));
    }
}
