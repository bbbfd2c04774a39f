using System.Collections;
using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's published flagships against those of another player. Nothing drops: it is fought for the week's ranking.</summary>
public class KzBattleP5v5Main : FleetBattleMain
{
    public const string sceneName = "KzBattleP5v5";

    public static KzBattleP5v5Main instance;

    public KzBattleP5v5WinUI uiWin;
    public KzBattleP5v5LoseUI uiLose;

    protected override GameState gameState => GameState.BattleP5v5;
    protected override (string Name, int Id) level => (battleName, missionId);
    protected override int music => KzAudioPlayer.BGM_BATTLE_BOSS;
    protected override string flagshipAi => nameof(KzUnitAI_SuperP5v5);

    protected override string battleName => "P5v5";
    protected override PlayerData enemy => KzGlobalBattleP5v5.enemyPlayer;
    protected override float baseDistance => KzConst.battleP5v5BasePosY;
    protected override float enterOffset => KzConst.battleP5v5EnterOffset;

    // ---- before the battle ----

    protected override void Prepare()
    {
        instance = this;
        KzBattle.gameMode = KzGameMode.P5v5;
        KzBattle.diffcult = 0;
        KzBattle.gameTime = (int)KzConst.battleP5v5GameTime;
        base.Prepare();
    }

    protected override void CheckData(Action onSucc) => KzBattleDataChecker.CheckBattleP5v5(onSucc);
    protected override void SetLoot() => loot.SetNothing();

    protected override IEnumerator BuildFleet(int side) =>
        KzBattleP5v5PlayerBuilding.CreateBuildling(KzGlobalBattleP5v5.OwnerOf(side), KzGlobalBattleP5v5.FleetOf(side)).CreateUnits();

    /// <summary>A ship of the back row shoots farther.</summary>
    public CustomUnit CreateCustomUnit(int playerId, int faction, int customUnitId, Vector3 pos, int arraySlotIndex)
    {
        var unit = UnitManager.CreateCustomUnit(KzBattle.players[playerId], customUnitId, DataP5v5Fleet.IsBackRow(arraySlotIndex));
        var pilot = (KzUnitAI_SuperP5v5)Muster(unit, pos);
        pilot.arraySlotIndex = arraySlotIndex;
        pilot.PushCmd(KzUnitAI.FreeAttack, 0);
        return unit;
    }

    // ---- pause and end ----

    protected override TavoModalDialog ShowPauseDialog()
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxP5v5QuitBattle");
        dialog.Get<KzMsgBoxBattleP5v5Pause>().Init();
        return dialog;
    }

    protected override FleetResultUI ResultScreen(bool isWon) => isWon ? uiWin : uiLose;
    protected override void LeaveScene() => ReturnToPage();

    /// <summary>Unloads the battle; the lobby is as it was left.</summary>
    public static void ReturnToPage()
    {
        KzLobbyMain.preloadPageScene = "";
        ScreenLoading.UnloadBattle();
    }
}

/// <summary>Stands one side's flagships in their two rows of three.</summary>
public class KzBattleP5v5PlayerBuilding
{
    const float frontY = KzConst.battleP5v5StartPosY, backY = frontY + KzConst.battleP5v5ArrayDistanceY;
    const float wingX = KzConst.battleP5v5ArrayDistanceX;

    public static readonly Vector3[] fleetSlotPosition1 =
    [
        new(-wingX, frontY, 0), new(0, frontY, 0), new(wingX, frontY, 0),
        new(-wingX, backY, 0), new(0, backY, 0), new(wingX, backY, 0),
    ];

    public static readonly Vector3[] fleetSlotPosition0 = Array.ConvertAll(fleetSlotPosition1, place => place with { Y = -place.Y });

    /// <summary>The flagship in each slot; 0 for an empty one.</summary>
    public int[] customUnits;
    public int playerId, faction;

    public static KzBattleP5v5PlayerBuilding CreateBuildling(PlayerData player, DataP5v5Fleet dataFleet) =>
        new() { playerId = player.playerId, faction = player.faction, customUnits = [.. dataFleet.customUnits] };

    /// <summary>Makes the side's flagships, one in each frame.</summary>
    public IEnumerator CreateUnits()
    {
        var places = playerId == 1 ? fleetSlotPosition1 : fleetSlotPosition0;
        foreach (var (slot, id) in customUnits.Index())
        {
            if (id < 1) continue;
            KzBattleP5v5Main.instance.CreateCustomUnit(playerId, faction, id, places[slot], slot);
            yield return null;
        }
    }
}
