using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A breakthrough. The player's flagships push up one lane; enemies come as they advance, and at the end the bosses wake. It is won
/// with the last boss and lost with the last flagship. Ships enter in KzBattleSimpleMain.Spawning.cs.
/// </summary>
public partial class KzBattleSimpleMain : OneLaneBattleMain
{
    const float startLine = KzConst.battleSimpleMainUnitStartPosY, bossLine = KzConst.battleSimpleMainUnitCompletePosY;

    /// <summary>An enemy that has come this far past the flagships turns to hunt them.</summary>
    const float overtakeDistance = 100;

    // Seconds from the decision to the result screen.
    const float delayAfterLoss = 2.2f, delayAfterWin = 1.5f, delayAfterBase = 1.2f, delayAfterBoss = 0.5f;

    public static KzBattleSimpleMain instance;

    public KzBattleSimplePlayUI uiPlay;
    public KzBattleSimpleWinUI uiWin;
    public Kz2BattleLoseUI uiLose;

    /// <summary>Marks how far the flagships have come. The camera follows it, and ships enter at their distance from it.</summary>
    public SceneObject playerMainUnit;

    [NotAuthored] public KzBattleSimplePlayerBuild player0Building;
    [NotAuthored] public KzBattleSimpleEnemyBuild enemy1Building;
    public readonly List<CustomUnit> playerCustomUnits = [];

    /// <summary>Whether the bosses have woken.</summary>
    [NotAuthored] public bool enemyBossActive;

    /// <summary>The bosses that are still alive.</summary>
    readonly List<Unit> enemyBossUnits = [];

    /// <summary>The strips of the lane, by side, from left to right.</summary>
    readonly List<SubChlUse>[] subChlUses = [SubChlUse.Row(KzConst.battleSimpleSubChannelCount), SubChlUse.Row(KzConst.battleSimpleSubChannelCount)];

    float frontY => playerMainUnit.Position2.Y;
    public bool isMainUnitStart => frontY > startLine;

    /// <summary>How far the flagships have come: 0 at the start line, 1 where the bosses wake.</summary>
    public float progress => Math.Clamp((frontY - startLine) / (bossLine - startLine), 0, 1);

    public KzMissionSimpleList.Mission mission => KzMissionSimpleDefine.Get(missionId, diffcult);

    protected override GameState gameState => GameState.BattleSimpleMission;
    protected override (string Name, int Id) level => (missionId.ToString(), missionId);
    protected override int music => MusicOf(missionId);

    // ---- before the battle ----

    protected override void Prepare()
    {
        instance = this;
        KzMissionDefine.SetDiffcult();
        KzBattle.gameTime = KzConst.battleSimpleGameTime;
        uiWin.Init(gameMode, missionId, diffcult);
        uiLose.Init(gameMode, missionId, diffcult);
        ScreenPointerShow.Reset();
    }

    protected override void Begin()
    {
        SystemOptionHelper.ApplyDisplayEffectLevel(true);
        uiPlay.Object.IsOn = false;
        KzBattleDataChecker.CheckSimple(InitBattle);
    }

    protected override IEnumerator _InitBattleAsync()
    {
        SetPlayers(ComputerOf(mission.faction));
        MarkBases(KzConst.battleSimpleBasePosY);
        KzBattle.InitSimple(baseUnits, chlUnits);
        SetLoot();
        AddBuilders();
        yield return missionEvents.Read(mission);

        var flagships = KzWorldData.fleetSimpleInUse.GetCustomUnitIds();
        for (var i = 0; i < flagships.Count; i++) playerCustomUnits.Add(CreatePlayerInitCustomUnit(flagships[i], flagships.Count, i));
        new SceneObject("CameraFollow", Object).Add<KzBattleSimpleCameraFollow>().unitFollow = playerMainUnit;
        foreach (var group in mission.bossBuilds.Where(group => !string.IsNullOrEmpty(group.name))) yield return CreateEnemyInitBossUnit(group);
        enemy1Building.Precreate();

        uiPlay.Init(player0Building, playerCustomUnits.FirstOrDefault());
        Unveil();
    }

    // A breakthrough costs no fuel, so its bosses drop nothing better than the rest, and there is no luck in it.
    void SetLoot()
    {
        loot.SetRules(ConfigSimpleDrop._);
        loot.bossDropRandom = null;
        loot.goodLuckDropRandom = null;
        loot.goodLuckDrop = null;
        loot.questMoneyBase = ConfigSimpleDrop.GetQuestMoneyBase(missionId);
        KzItemDropper.Reset();
        KzItemDropper.Init();
    }

    void AddBuilders()
    {
        player0Building = Object.Add<KzBattleSimplePlayerBuild>();
        foreach (var name in KzWorldData.fleetSimpleInUse.GetUnitNames()) player0Building.AddUnitInfo(KzWorldData.units.Get(name));

        enemy1Building = Object.Add<KzBattleSimpleEnemyBuild>();
        foreach (var build in mission.unitBuilds.Where(build => build.name is not (null or "" or "None")))
            enemy1Building.AddUnitInfo(new DataGenericUnit(build.name, mission.level, mission.star), build.count);
    }

    // ---- frame by frame ----

    protected override void Step()
    {
        KzBattle.gameTimer += Clock.Delta;
        TidyLane("Simple");
        CountStrips();
        TurnOvertakers();
        FollowFlagships();
        if (!KzBattle.isGameStop && !enemyBossActive && frontY > bossLine) WakeBosses();
        if (!enemyBossActive) return;
        enemyBossUnits.RemoveAll(static boss => boss == null || !boss.isAlive);
        if (enemyBossUnits.Count == 0) GameWinAtOnce();
    }

    void CountStrips()
    {
        for (var side = 0; side < 2; side++)
        {
            foreach (var strip in subChlUses[side]) strip.Clear();
            foreach (var pilot in chlUnits[side][channel]) pilot.CalcSubChlUse_Simple(subChlUses[side]);
        }
    }

    void TurnOvertakers()
    {
        foreach (var pilot in chlUnits[1][channel])
        {
            if (pilot.unit.position.Y >= frontY - overtakeDistance || pilot.PeekCmd() == KzUnitAI.FreeAttack) continue;
            pilot.ClearCmd();
            pilot.PushCmd(KzUnitAI.FreeAttack, 0);
        }
    }

    void FollowFlagships()
    {
        var sum = 0f;
        var living = 0;
        foreach (var flagship in playerCustomUnits)
            if (flagship != null && flagship.isAlive)
            {
                sum += flagship.position.Y;
                living++;
            }
        if (living == 0) GameLose();
        else playerMainUnit.Position2 = new Vector2(0, sum / living);
    }

    void WakeBosses()
    {
        foreach (var boss in enemyBossUnits)
        {
            var pilot = boss.Get<KzUnitAI>();
            pilot.ClearCmd();
            KzBattle.Join(pilot);
        }
        enemyBossActive = true;
    }

    // ---- the end ----

    public void GameLose() => Decide(1, delayAfterLoss);
    public void GameWin() => Decide(0, delayAfterWin);
    public void GameWinAtOnce() => Decide(0, delayAfterBoss);
    public void BaseDestroy(int playerId) => Decide(playerId == 0 ? 1 : 0, delayAfterBase);

    public override void GameEnd(int winPlayerId)
    {
        if (winPlayerId == 0) GameWin();
        else GameLose();
    }

    protected override void PrepareResult(bool isWon)
    {
        if (isWon) uiWin.PrepareData(gameMode, missionId, diffcult, star: 1, oldStar: 0);
        else uiLose.PrepareData(gameMode, missionId, diffcult);
    }

    protected override void ShowResult(bool isWon)
    {
        uiPlay.Object.IsOn = false;
        if (isWon) uiWin.Show();
        else uiLose.Show(gameMode, missionId, diffcult);
    }
}

/// <summary>A victory without stars.</summary>
public class KzBattleSimpleWinUI : BattleResultUI
{
    public void PrepareData(KzGameMode mode, int missionId, int diffcult, int star, int oldStar) =>
        panelReward.MissionCompletePrepareData(mode, missionId, diffcult, star, oldStar);

    public void Show() => Appear();
}
