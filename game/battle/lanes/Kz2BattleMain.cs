using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The battle in three lanes: missions, pirates, the endless mode and the first lesson. Here it is built and stepped;
/// ships are launched in Kz2BattleMain.Spawning.cs, and it ends in Kz2BattleMain.End.cs.
/// </summary>
public partial class Kz2BattleMain : BattleMain
{
    public const int chlCount = KzConst.battleKzMoveChannelCount;

    const int playerRosterSize = 4, enemyRosterSize = 3, playerInitSkillPoint = 10;
    const float captureRate = 0.2f;
    const string tutorialName = "TutorialMission";

    public static Kz2BattleMain instance;

    public Kz2BattlePlayUI uiPlay;
    public Kz2BattleWinUI uiWin;
    public Kz2BattleLoseUI uiLose;
    public Camera battleCamera;
    public Kz2ChannelCapture[] channelCaptures;
    public Kz2ChannelIndictor[] channelIndictor;
    public Color player0Color = new(0, 1, 1), enemy1Color = new(1, 0, 0);

    public readonly BaseHull[] baseHulls = new BaseHull[2];
    public readonly Kz2PlayerBuilding player0Building = new(), enemy1Building = new();
    public readonly KzItemSkill player0itemSkill = new();
    public readonly Lanes lanes = new();

    /// <summary>Each side's base skill, if it has one.</summary>
    [NotAuthored] public BaseSkill player0Skill, enemy1Skill;
    [NotAuthored] public Kz3PlayerAI enemyAi;

    // What the stars ask about bosses.
    [NotAuthored] public bool bossKillMission, bossKillLeastMission;
    [NotAuthored] public int bossKillLeastCount;

    // Events make turrets invulnerable: the enemy's by either of the first two, the player's by the third.
    [NotAuthored] public bool eventTurretShieldLock_ME, eventTurretShieldLock, eventPlayerTurretShieldLock;

    /// <summary>All turrets are invulnerable in the first seconds, unless an event says otherwise.</summary>
    [NotAuthored] public bool eventTurretFirstShieldLock = true;

    /// <summary>The objectives of the mission's events, which add them in every frame.</summary>
    [NotAuthored] public string meQuestInfo = "";

    /// <summary>What the display says about the battle's aim; often nothing.</summary>
    [NotAuthored] public string questInfo = "";

    readonly QuestLine bossLine = new();
    readonly AimText aim = new();

    public KzMissionList.Mission mission => KzMissionDefine.Get(gameMode, missionId, diffcult);
    bool isTutorial => gameMode == KzGameMode.Tutorial;

    protected override GameState gameState => GameState.BattleKz;
    protected override int music => isTutorial ? KzAudioPlayer.BGM_BATTLE : MusicOf(missionId);

    protected override (string Name, int Id) level => (gameMode, diffcult) switch
    {
        (KzGameMode.Mission, >= 2) => ("Crazy-" + KzUtils.GetMissionIdStr(missionId), missionId + 2000),
        (KzGameMode.Mission, 1) => ("Hard-" + KzUtils.GetMissionIdStr(missionId), missionId + 1000),
        (KzGameMode.Mission, _) => (KzUtils.GetMissionIdStr(missionId), missionId),
        _ => (gameMode.ToString(), missionId),
    };

    // ---- before the battle ----

    protected override void Prepare()
    {
        instance = this;
        KzMissionDefine.SetDiffcult();
        KzBattle.gameTime = (int)(mission.IsBossMission() ? KzConst.battleGameTimeInBoss : KzConst.battleGameTime);
        if (gameMode == KzGameMode.Mission) KzBattle.onEnemy1BossCreate = _BossIn;
        uiWin.Init(gameMode, missionId, diffcult);
        uiLose.Init(gameMode, missionId, diffcult);
    }

    protected override void ReportStart()
    {
        base.ReportStart();
        if (isTutorial) TavoAppTool.AnalyticsEvent(TavoAnalyticsServerInterface.Event_Tutorial_Start, 0, tutorialName, 0);
    }

    protected override void Begin()
    {
        SystemOptionHelper.ApplyDisplayEffectLevel(true);
        uiPlay.Hide();
        if (isTutorial)
        {
            InitBattle();
            return;
        }
        KzBattleDataChecker.CheckBattleKz(mission, gameMode, missionId, diffcult, InitBattle);
        if (gameMode != KzGameMode.Mission || !TellStory(KzDialogCondition.Battle, missionId, ShowQuests)) ShowQuests();
    }

    void ShowQuests() => TavoModalDialogManager.ShowWindow("MessageBoxKzQuest").SetId(holdsBattle)
        .Get<KzMsgBoxQuest>().Show(gameMode, missionId, diffcult);

    // The order matters: events change the economy, and talents come on top of that.
    protected override IEnumerator _InitBattleAsync()
    {
        SetPlayers(ComputerOf(mission.faction));
        BuildBases();
        EquipPlayer();
        EquipEnemy();
        KzBattle.InitBattleKz(baseHulls, lanes.chlUnits, lanes.otherUnits);
        foreach (var capture in channelCaptures) capture.start = true;
        KzItemDropper.Reset();
        enemyAi = new Kz3PlayerAI(enemy1Building, enemy1Skill, mission.aiPerference);

        yield return missionEvents.Read(mission);

        player0Building.ApplyTalents(KzWorldData.talentTech);
        player0itemSkill.Init(baseHulls[0].midBase, KzWorldData.units.GetLevelUpAddForBaseSkill(KzWorldData.fleetInUse.skill));
        NoteBossQuests();
        SimpleUnitTurret.ClearSkillPointGetCounter();
        uiPlay.Init(player0Building, player0Skill, KzBattle.player0.faction);
        Unveil();
        KzBattle.statistics.enemy1BossTotalCount = missionEvents.bossTotal;
        loot.SetForLaneBattle(gameMode, missionId, diffcult, KzBattle.player0);
        KzItemDropper.Init();
        for (var frames = missionEvents.bossTotal; frames >= 0; frames--) yield return null;
    }

    void BuildBases()
    {
        var template = TavoResourceManager.instance.LoadAsset<Template>("Prefab/BattleKz", "BaseHull");
        for (var side = 0; side < 2; side++) baseHulls[side] = template.Copy().Get<BaseHull>();

        var home = KzWorldData.playerBase;
        var turret = KzWorldData.fleetInUse.GetTurret(KzWorldData.units) ?? new DataGenericUnit("", 0, 0);
        baseHulls[0].Init(KzBattle.player0, home.name, home.level, home.star, turret.name, turret.level, turret.star);

        var enemy = mission;
        baseHulls[1].Init(KzBattle.player1, enemy.baseInfo.unitName, enemy.level, enemy.star, enemy.turret, enemy.level, enemy.star);
    }

    void EquipPlayer()
    {
        var fleet = KzWorldData.fleetInUse;
        for (var slot = 0; slot < playerRosterSize; slot++)
            player0Building.AddUnitInfo(isTutorial ? mission.units.ElementAtOrDefault(slot) : fleet.GetUnit(KzWorldData.units, slot));
        player0Building.SetCustomUnit(fleet.customUnits);

        if (fleet.GetSkill(KzWorldData.units) is { } skill)
        {
            var part = new VirtualPartProperty(skill.level, skill.star);
            part.ApplyGlobalChar(KzBattle.player0, skill.name);
            var info = new SkillInfo(skill.name, part, KzWorldData.units.GetLevelUpAddForBaseSkill(skill.name), 0, -1, "");
            part.charList.GetCharSkillGain(info);
            player0Skill = CreateBaseSkill(info, 0);
        }
        player0Building.Init(0, KzConst.battlePlayerInitPoint, KzConst.battlePlayerPointRecoverSpeed,
            playerInitSkillPoint, KzConst.battlePlayerSkillPointRecoverSpeed, player0Skill, 1);
    }

    void EquipEnemy()
    {
        foreach (var ship in mission.units.Take(enemyRosterSize))
            if (ship?.name is not (null or "" or "None")) enemy1Building.AddUnitInfo(ship);
        enemy1Building.PriceForComputer();

        if (mission.skill != "")
            enemy1Skill = CreateBaseSkill(new SkillInfo(mission.skill, new VirtualPartProperty(mission.level, mission.star), 0, 0, -1, ""), 1);
        var income = mission.build;
        enemy1Building.Init(1, income.initPoint, income.pointRecoverSpeed,
            0, KzConst.battleEnemySkillPointRecoverSpeed, enemy1Skill, income.rocoverScaleOnBoss);
    }

    internal BaseSkill CreateBaseSkill(SkillInfo info, int side)
    {
        if (SkillFactory.Create(info, baseHulls[side].midBase, baseHulls[side].midBasePart, true) is not BaseSkill skill) return null;
        skill.playerId = side;
        skill.ApplySkillAttrToUnitAttr();
        return skill;
    }

    void NoteBossQuests()
    {
        var quest = mission.quest;
        const MissionQuestType some = MissionQuestType.EnemyBossKillLeast;
        bossKillMission = mission.IsBossMission();
        bossKillLeastMission = quest.quest2 == some || quest.quest3 == some;
        if (bossKillLeastMission) bossKillLeastCount = quest.quest2 == some ? quest.questParam2 : quest.questParam3;
    }

    // ---- frame by frame ----

    protected override void Step()
    {
        player0Skill?.OnUpdate();
        enemy1Skill?.OnUpdate();
        KzBattle.gameTimer += Clock.Delta;

        lanes.Update();
        DecideCaptures();
        player0Building.OnUpdate();
        enemy1Building.OnUpdate();
        enemyAi.OnUpdate();

        meQuestInfo = "";
        missionEvents.OnUpdate();
        WriteQuestInfo();
        if (KzBattle.gameTimer > KzBattle.gameTime) Decide(1, 0);
        LockTurrets();
    }

    void DecideCaptures()
    {
        for (var lane = 0; lane < chlCount; lane++)
        {
            var presser = lanes.WhoPresses(lane);
            if (presser == Kz2ChannelCapture.Own.Neutral) channelCaptures[lane].CancelCapture(captureRate);
            else channelCaptures[lane].Capture(presser, captureRate);
        }
        BuffKzBattleChannelCapture.OnMainUpdate();
    }

    void WriteQuestInfo()
    {
        var dead = KzBattle.statistics.enemy1BossDead;
        var total = KzBattle.statistics.enemy1BossTotalCount;
        var bosses = "";
        if (bossKillMission && total > 0) bosses = bossLine.Get("EventBossKillCount", dead, total);
        else if (bossKillLeastMission) bosses = bossLine.Get("EventBossKillLeastCount", Math.Min(dead, bossKillLeastCount), bossKillLeastCount);

        questInfo = aim.Get(bosses, meQuestInfo);
    }

    void LockTurrets()
    {
        var isOpening = eventTurretFirstShieldLock && KzBattle.gameTimer <= KzConst.battleTurretShieldUnlockTime;
        baseHulls[0].LockTurretShield(isOpening || eventPlayerTurretShieldLock);
        baseHulls[1].LockTurretShield(isOpening || eventTurretShieldLock_ME || eventTurretShieldLock);
    }
}
