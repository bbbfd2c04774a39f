using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A drill: one lane, no bases, and no way to lose. The mission's events bring the enemy and the lesson. It is won with the first
/// enemy boss or after two minutes, and pays nothing. Ships enter in KzBattleMovieMain.Spawning.cs.
/// </summary>
public partial class KzBattleMovieMain : OneLaneBattleMain
{
    const int clockLimit = 600, winningTime = 120, rosterSize = 4, enemyRosterSize = 3;
    const float playerRecoverSpeed = 0.7f;
    const string drillSkill = "BaseLaser";

    public static KzBattleMovieMain instance;

    public Camera battleCamera;
    public KzBattleMoviePlayUI uiPlay;

    public readonly KzBattleMoviePlayerBuilding player0Building = new(), enemy1Building = new();

    /// <summary>Null in the first drill.</summary>
    [NotAuthored] public BaseSkill player0Skill;

    /// <summary>Whether the aim is to destroy bosses, and how many.</summary>
    [NotAuthored] public bool bossKillMission = true;
    [NotAuthored] public int bossCount;

    /// <summary>The lesson's task, written anew in every frame.</summary>
    [NotAuthored] public string meQuestInfo = "";

    /// <summary>What the display says about the aim.</summary>
    [NotAuthored] public string questInfo = "";

    readonly QuestLine bossLine = new();
    readonly AimText aim = new();

    public int movieId => missionId;
    KzMissionList.Mission mission => KzMissionDefine.Get(gameMode, missionId, diffcult);

    protected override GameState gameState => GameState.BattleMovie;
    protected override (string Name, int Id) level => ("Movie-" + movieId, 0);
    protected override int music => KzAudioPlayer.BGM_BATTLE;

    // ---- before the battle ----

    protected override void Prepare()
    {
        instance = this;
        KzBattle.gameTime = clockLimit;

        // Nothing should distract from the lesson.
        KzOption.battleShowPopMode.Override(0);
        KzOption.battleShowHpBar.Override(false);
        BattleTextPopManager.UpdateMode();
    }

    protected override void Begin()
    {
        uiPlay.Hide();
        InitBattle();
    }

    protected override IEnumerator _InitBattleAsync()
    {
        SetPlayers(ComputerOf(mission.faction));
        bossCount = mission.quest.questParam2;
        MarkBases(KzConst.battleCruiseBasePosY);
        KzBattle.InitBattleCruise(baseUnits, chlUnits);
        EquipPlayer();
        EquipEnemy();
        KzItemDropper.Reset();
        yield return missionEvents.Read(mission);

        player0Building.ApplyTalents(KzWorldData.talentTech);
        SimpleUnitTurret.ClearSkillPointGetCounter();
        uiPlay.Init(player0Building, player0Skill, KzBattle.player0.faction);
        Unveil();
        KzBattle.statistics.enemy1BossTotalCount = missionEvents.bossTotal;
        for (var frames = missionEvents.bossTotal; frames >= 0; frames--) yield return null;
    }

    // The first drill lends one kind of ship; the second is flown with the player's own fleet.
    void EquipPlayer()
    {
        var fleet = KzWorldData.fleetInUse;
        for (var slot = 0; slot < rosterSize; slot++)
        {
            var ship = (movieId, slot) switch
            {
                (1, 0) => mission.units.FirstOrDefault(),
                (2, _) => fleet.GetUnit(KzWorldData.units, slot),
                _ => null,
            };
            player0Building.AddUnitInfo(ship);
            if (ship == null) player0Building.isUnitButtonUse[slot] = 0;
        }
        if (movieId == 2)
        {
            player0Building.SetCustomUnit(fleet.customUnits, 1);
            if (KzWorldData.units.Has(drillSkill)) player0Skill = CreateDrillSkill();
        }
        player0Building.Init(0, 0, playerRecoverSpeed, 0, 0, player0Skill, 1);
    }

    BaseSkill CreateDrillSkill()
    {
        var info = new SkillInfo(drillSkill, new VirtualPartProperty(mission.level, mission.star), 0, 0, -1, "");
        if (SkillFactory.Create(info, baseUnits[0], KzBattle.GetBasePart(0), true) is not BaseSkill skill) return null;
        skill.playerId = 0;
        return skill;
    }

    void EquipEnemy()
    {
        foreach (var ship in mission.units.Take(enemyRosterSize)) enemy1Building.AddUnitInfo(ship);
        enemy1Building.PriceForComputer();
        enemy1Building.Init(1, 0, 0, 0, 0, null, mission.build.rocoverScaleOnBoss);
    }

    // ---- frame by frame ----

    protected override void Step()
    {
        player0Skill?.OnUpdate();
        KzBattle.gameTimer += Clock.Delta;
        TidyLane("Movie");
        player0Building.OnUpdate();
        enemy1Building.OnUpdate();
        meQuestInfo = "";
        missionEvents.OnUpdate();
        WriteQuestInfo();
        if (KzBattle.gameTimer > winningTime || KzBattle.statistics.enemy1BossDead >= 1) GameWin();
    }

    void WriteQuestInfo()
    {
        var bosses = bossKillMission ? bossLine.Get("EventBossKillCount", KzBattle.statistics.enemy1BossDead, bossCount) : "";
        questInfo = aim.Get(bosses, meQuestInfo);
    }

    // ---- the end ----

    public void GameWin()
    {
        if (KzBattle.winner != KzBattle.noWinner) return;
        KzBattle.winner = 0;
        TavoMsgScrollManager.ShowSceneMsgWithKey("DrillWon");
        missionEvents.OnGameStop();    // the lesson's hand has nothing left to show
        Run(QuitAfterLastBlast());
    }

    IEnumerator QuitAfterLastBlast()
    {
        yield return Wait.RealSeconds(1);
        Silence();
        yield return Wait.RealSeconds(1);
        Quit();
    }

    static void Silence()
    {
        KzAudioPlayer.battleAudioEnable = false;
        KzAudioPlayer.instance.ClearAll();
    }

    public void OnClickQuit()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Quit();
    }

    /// <summary>A drill counts as done however it was left.</summary>
    protected override void LeaveScene()
    {
        Silence();
        if (movieId is 1 or 2) DataAPI.UserState_TutorialAdd("T" + movieId);
        LobbyPageManager.ClearHistory();
        base.LeaveScene();
    }

    protected override TavoModalDialog ShowPauseDialog() => TavoModalDialogManager.ShowWindow("MessageBoxQuitMovieBattle");

    // There is no result: every end leads straight to the lobby.
    public override void GameEnd(int winPlayerId) => Quit();
    protected override void ReportEnd(bool isWon) => base.ReportEnd(isWon: true);
    protected override void PrepareResult(bool isWon) { }
    protected override void ShowResult(bool isWon) { }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (instance != this) return;
        instance = null;
        KzOption.Load();
    }
}
