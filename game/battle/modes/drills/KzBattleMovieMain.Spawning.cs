using System.Numerics;

namespace Lampwarden.Game;

// How ships come into a drill. An offset in y counts from the side's start line towards the enemy.
// Before a ship enters, it stands still for "delayEnter" seconds of real time.
public partial class KzBattleMovieMain
{
    /// <summary>Ready-made ships are drawn below the small ones.</summary>
    const float prefabDepth = 0.5f;

    protected override string flagshipAi => nameof(KzUnitAI_SuperMovie);

    public Unit CreateUnit(int playerId, DataGenericUnit info, float offsetX, float offsetY, float delayEnter) =>
        Launch(CreateUnitNoBattle(playerId, info, offsetX, offsetY), KzUnitAI.KzEnter, delayEnter);

    /// <summary>A bought ship rushes in.</summary>
    public Unit CreateUnitForBuild(int playerId, DataGenericUnit info, float offsetX, float offsetY, float delayEnter) =>
        Launch(CreateUnitNoBattle(playerId, info, offsetX, offsetY), KzUnitAI.KzMovieEnter, delayEnter);

    public Unit CreatePrefabUnit(int playerId, DataGenericUnit info, float xoffset, float yOffset, float delayEnter) =>
        Launch(CreatePrefabUnitNoBattle(playerId, info, xoffset, yOffset), KzUnitAI.KzEnter, delayEnter);

    public CustomUnit CreateCustomUnit(int playerId, int customUnitId, float offsetX, float offsetY)
    {
        if (KzBattle.isGameStop) return null;
        var unit = UnitManager.CreateCustomUnit(KzBattle.players[playerId], customUnitId, false);
        Launch(Stand(unit, offsetX, offsetY, 0), KzUnitAI.KzEnter, 0);
        return unit;
    }

    // Scenery: they have no pilot, and nobody fights them.
    public Unit CreateUnitNoBattle(int playerId, DataGenericUnit info, float offsetX, float offsetY) =>
        KzBattle.isGameStop ? null : Stand(MakeShip(playerId, info), offsetX, offsetY, 0);

    public Unit CreatePrefabUnitNoBattle(int playerId, DataGenericUnit info, float xoffset, float yOffset) =>
        KzBattle.isGameStop ? null : Stand(MakePrefab(playerId, info), xoffset, yOffset, prefabDepth);

    static Unit Stand(Unit unit, float x, float offsetY, float depth)
    {
        var y = offsetY - KzConst.battleMovieStartPosY;
        Place(unit, new Vector3(x, unit.playerId == 0 ? y : -y, depth));
        return unit;
    }

    Unit Launch(Unit unit, int entry, float delayEnter)
    {
        if (unit == null) return null;
        var pilot = Man(unit);
        OrderToEnter(pilot, entry, delayEnter);
        KzBattle.AddUnit(unit, pilot);
        return unit;
    }
}
