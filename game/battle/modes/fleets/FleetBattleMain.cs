using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Two whole fleets meet and fight by themselves. They wait until both stand, fly in together, and the side that has no ship left
/// loses. When the time runs out, the player loses.
/// </summary>
public abstract class FleetBattleMain : OneLaneBattleMain
{
    /// <summary>Seconds from the last ship's end to the result screen.</summary>
    const float resultDelay = 3;

    /// <summary>After this share of its time a battle is hurried on.</summary>
    const float patience = 0.666f;

    public FleetBattlePlayUI uiPlay;

    // ---- what a kind of fleet battle fills in ----

    /// <summary>What the log calls this battle.</summary>
    protected abstract string battleName { get; }
    protected abstract PlayerData enemy { get; }

    /// <summary>The distance from the middle line to the marks that the ships fly towards.</summary>
    protected abstract float baseDistance { get; }

    /// <summary>How far behind its place in the formation a ship waits.</summary>
    protected abstract float enterOffset { get; }

    protected abstract FleetResultUI ResultScreen(bool isWon);

    /// <summary>Compares the player's records with the server's, and goes on when they agree.</summary>
    protected abstract void CheckData(Action onSucc);
    protected abstract void SetLoot();

    /// <summary>Makes a side's ships, each with <see cref="Muster"/>.</summary>
    protected abstract IEnumerator BuildFleet(int side);

    /// <summary>Called once a frame for every pilot that has set off.</summary>
    protected virtual void Command(KzUnitAI pilot) { }

    // ---- before the battle ----

    protected override void Prepare()
    {
        ResultScreen(isWon: true).Init(gameMode, missionId, diffcult);
        ResultScreen(isWon: false).Init(gameMode, missionId, diffcult);
    }

    protected override void Begin()
    {
        SystemOptionHelper.ApplyDisplayEffectLevel(false);
        uiPlay.Object.IsOn = false;
        CheckData(InitBattle);
    }

    protected override IEnumerator _InitBattleAsync()
    {
        SetPlayers(enemy);
        MarkBases(baseDistance);
        KzBattle.InitBattleCruise(baseUnits, chlUnits);
        SetLoot();
        KzItemDropper.Reset();
        KzItemDropper.Init();
        for (var side = 0; side < 2; side++) yield return BuildFleet(side);

        uiPlay.Object.IsOn = true;
        uiPlay.Init();
        Unveil();
    }

    /// <summary>Lets a new ship wait behind its place in the formation, with the orders to fly in and advance.</summary>
    protected KzUnitAI Muster(Unit unit, Vector3 place)
    {
        Place(unit, place + new Vector3(0, unit.playerId == 0 ? -enterOffset : enterOffset, 0));
        var pilot = Man(unit);
        pilot.PushCmd(KzUnitAI.KzCruiseWaitStart, 0);
        pilot.PushCmd(KzUnitAI.KzCruiseEnter, 0);
        pilot.PushCmd(KzUnitAI.KzMove, 0);
        KzBattle.AddUnit(unit, pilot);
        return pilot;
    }

    // ---- frame by frame ----

    protected override void Step()
    {
        KzBattle.gameTimer += Clock.Delta;
        TidyLane(battleName);
        for (var side = 0; side < 2; side++)
        {
            foreach (var pilot in chlUnits[side][channel])
            {
                if (pilot.PeekCmd() == KzUnitAI.KzCruiseWaitStart) pilot.EndCmd();
                else Command(pilot);
            }
        }
        if (KzBattle.gameTimer > patience * KzBattle.gameTime) Kz2BattlePlaySpeedButton.SetTempSpeedUp(1);

        var (own, hostile) = (CountFleet(0), CountFleet(1));
        uiPlay.SetFleetInfo(own, hostile);
        if (KzBattle.gameTimer > KzBattle.gameTime) GameLose(0);
        else if (own < 1) GameLose(resultDelay);
        else if (hostile < 1) GameWin(resultDelay);
    }

    /// <summary>Small craft do not count, nor does a ship that was pushed off the field.</summary>
    int CountFleet(int side)
    {
        if (chlUnits[side][channel].Count == 0) return 0;
        var count = 0;
        foreach (var unit in UnitManager.playerUnits[side])
        {
            var isOnField = unit != null && !unit.isFree && !KzBattle.IsOutOfBattleFieldMax(unit.position, 0);
            if (isOnField && unit.defenceType != DefenceType.Mini) count++;
        }
        return count;
    }

    public void OnClickPause() => BattlePause();

    // ---- the end ----

    public void GameWin(float delay) => Decide(0, delay);
    public void GameLose(float delay) => Decide(1, delay);
    public void GameEnd(int winPlayerId, float delay) => Decide(winPlayerId == 0 ? 0 : 1, delay);

    protected override void _GameStop()
    {
        TavoTimeScaleManager.gameTimeScale = 1;
        base._GameStop();
    }

    protected override void PrepareResult(bool isWon) => ResultScreen(isWon).PrepareData();

    protected override void ShowResult(bool isWon)
    {
        uiPlay.Object.IsOn = false;
        ResultScreen(isWon).Show();
    }
}
