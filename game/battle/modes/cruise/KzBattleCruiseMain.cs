using System.Collections;
using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cruise fleet against the enemy that it has met: a computer's fleet, or another player's.</summary>
public class KzBattleCruiseMain : FleetBattleMain
{
    public const string sceneName = "KzBattleCruise";

    public static KzBattleCruiseMain instance;

    public KzBattleCruiseWinUI uiWin;
    public KzBattleCruiseLoseUI uiLose;

    static KzCruiseMode enemyMode => KzGlobalBattleCruise.enemyInfo.mode;

    protected override GameState gameState => GameState.BattleCurise;
    protected override (string Name, int Id) level => ("Cruise" + enemyMode, missionId);
    protected override int music => enemyMode is KzCruiseMode.Boss or KzCruiseMode.PVP ? KzAudioPlayer.BGM_BATTLE_BOSS : KzAudioPlayer.BGM_BATTLE;

    protected override string battleName => "Cruise";
    protected override PlayerData enemy => KzGlobalBattleCruise.enemyInfo.player;
    protected override float baseDistance => KzConst.battleCruiseBasePosY;
    protected override float enterOffset => KzConst.battleCruiseEnterOffset;

    public static PlayerData OwnerOf(int side) => side == 0 ? KzWorldData.player : KzGlobalBattleCruise.enemyInfo.player;

    public static DataCruiseFleet FleetOf(int side) =>
        OwnerOf(side).cruiseFleets.Get(side == 0 ? KzGlobalBattleCruise.player0FleetId : KzGlobalBattleCruise.player1FleetId);

    // ---- before the battle ----

    protected override void Prepare()
    {
        instance = this;
        KzBattle.gameTime = (int)KzConst.battleCruiseGameTime;
        base.Prepare();
    }

    protected override void CheckData(Action onSucc) => KzBattleDataChecker.CheckBattleCruise(onSucc);

    protected override void SetLoot()
    {
        var fleet = FleetOf(0);
        loot.SetRules(ConfigCruiseDrop._);
        loot.questMoneyBase = ConfigCruiseDrop.GetQuestMoneyBase(enemyMode);
        if (enemyMode == KzCruiseMode.Guerrilla) loot.bossDropRandom = null;
        loot.SetLevels(fleet.RollCLevel(enemyMode), fleet.MFLevel);
    }

    protected override IEnumerator BuildFleet(int side)
    {
        var building = KzCruisePlayerBuilding.CreateBuildling(OwnerOf(side), FleetOf(side));
        yield return building.CreateUnits();
        if (side == 1) KzBattle.statistics.enemy1BossTotalCount = building.bossCount;
    }

    // ---- ships, each at its place in the formation ----

    public CustomUnit CreateCustomUnit(int playerId, int faction, int customUnitId, Vector3 pos) =>
        Enlist(UnitManager.CreateCustomUnit(KzBattle.players[playerId], customUnitId, false), pos);

    public Unit CreatePrefabUnit(int playerId, int faction, DataGenericUnit info, Vector3 pos) => Enlist(MakePrefab(playerId, info), pos);

    public Unit CreateUnit(int playerId, int faction, DataGenericUnit info, Vector3 pos) => KzUnitConfigDefine.Has(info.name)
        ? Enlist(MakeShip(playerId, info), pos)
        : throw new ArgumentException($"There is no ship type {info.name}.");

    T Enlist<T>(T unit, Vector3 place) where T : Unit
    {
        Muster(unit, place);
        if (unit.playerId == 1) unit.Object.GetOrAdd<KzItemDropper>();
        return unit;
    }

    /// <summary>A ship keeps to the formation until it has come far enough; then it hunts on its own.</summary>
    protected override void Command(KzUnitAI pilot)
    {
        var isAdvancing = pilot.PeekCmd() == KzUnitAI.KzMove;
        if (!isAdvancing || !pilot.unit.isValid || !pilot.IsStartCruiseModeFreeAttack()) return;
        pilot.ClearCmd();
        pilot.PushCmd(KzUnitAI.FreeAttack, 0);
    }

    // ---- pause and end ----

    protected override TavoModalDialog ShowPauseDialog()
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxCruiseQuitBattle");
        dialog.Get<KzMsgBoxBattleCruisePause>().Init();
        return dialog;
    }

    protected override FleetResultUI ResultScreen(bool isWon) => isWon ? uiWin : uiLose;
    protected override void LeaveScene() => ReturnToFleet();

    /// <summary>Unloads the battle; the lobby opens at the fleet that has fought it.</summary>
    public static void ReturnToFleet()
    {
        KzLobbyMain.enterPage = KzCruisePage.pageName;
        KzLobbyMain.enterSubLabel = KzCruisePage.SubLabel_CruiseFleetView;
        KzLobbyMain.enterData = KzGlobalBattleCruise.player0FleetId;
        KzLobbyMain.preloadPageScene = "";
        ScreenLoading.UnloadBattle();
    }
}
