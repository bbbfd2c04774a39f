using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The flight of ships that give way to nobody. Others keep out of the way of flagships and very large ships.</summary>
abstract class MoveCtrlHeedless : MoveCtrl
{
    /// <summary>How far the parts of a flagship stick out of its frame.</summary>
    const float partsOverhang = 50;

    readonly Giant giant;

    protected MoveCtrlHeedless(MainFrame hull, Unit unit) : base(hull, unit)
    {
        if (!unit.isVeryLarge && !unit.isAssemblyUnit) return;
        giant = unit.Object.GetOrAdd<Giant>();
        giant.halfSize = unit.bound.Size / 2 + new Vector2(unit.isAssemblyUnit ? partsOverhang : 0);
    }

    public override void OnLeave() => Block(false);
    public override void OnArrive(Vector2 place) => Block(true);

    void Block(bool yes)
    {
        if (giant != null) giant.On = yes;
    }
}

/// <summary>The flight of ships that pass through others.</summary>
sealed class MoveCtrlNoBlock(MainFrame hull, Unit unit) : MoveCtrlHeedless(hull, unit)
{
    public override void OnUpdate() => TurnThenFly();
}

/// <summary>Turrets and towers: they only turn.</summary>
sealed class MoveCtrlFixed(MainFrame hull, Unit unit) : MoveCtrl(hull, unit)
{
    public override void OnUpdate() => TurnToTargetOrFace();
}

/// <summary>Craft that are moved by their pilots; the hull only works the flames.</summary>
sealed class MoveCtrlSpecial(MainFrame hull, Unit unit) : MoveCtrl(hull, unit)
{
    public override void OnUpdate()
    {
        TrackTarget();
        if (hull.moveToDestPos.Z < 0) FireEngines();
        else IdleEngines();
    }
}

/// <summary>Big ships that keep their heading whatever happens.</summary>
class MoveCtrlSimpleBossNoTurn(MainFrame hull, Unit unit) : MoveCtrlHeedless(hull, unit)
{
    public override void OnUpdate()
    {
        if (hasMoveOrder && isFar)
        {
            FlyStraight();
            return;
        }
        if (!hasMoveOrder) TrackTarget();
        IdleEngines();
    }
}

/// <summary>Like <see cref="MoveCtrlSimpleBossNoTurn"/>, until the ship's pilot lets it turn.</summary>
sealed class MoveCtrlSimpleBossFlagTurn(MainFrame hull, Unit unit) : MoveCtrlSimpleBossNoTurn(hull, unit)
{
    bool turnFlag;

    public override void OnTurnEnable(bool yes) => turnFlag = yes;

    public override void OnUpdate()
    {
        if (turnFlag && hasMoveOrder && !hull.RotateToDir(way))
        {
            IdleEngines();
            return;
        }
        base.OnUpdate();
        if (turnFlag && !hasMoveOrder && hull._aimTarget != null) hull.RotateToTarget();
    }
}

/// <summary>Ships of parts fly along their nose, and so past a destination rather than onto it.</summary>
sealed class MoveCtrlAssemble(MainFrame hull, Unit unit, bool moveWhenTurn) : MoveCtrlHeedless(hull, unit)
{
    public override void OnUpdate()
    {
        if (!hasMoveOrder) FaceOrTrackTarget();
        var isOnCourse = hasMoveOrder && hull.RotateToDir(way);
        if (!hasMoveOrder || !isFar || !(isOnCourse || moveWhenTurn))
        {
            IdleEngines();
            return;
        }
        unit.Object.Position2 += unit.up * NoseSpeed(isOnCourse) * Clock.Delta;
        Report(unit.up * fullSpeed);
        FireEngines();
    }
}

/// <summary>
/// The flight of units in previews. Nobody keeps the unit's own heading up to date there, and side flames show that it turns.
/// </summary>
sealed class MoveCtrlNoBattle(MainFrame hull, Unit unit) : MoveCtrl(hull, unit)
{
    public override void OnUpdate()
    {
        if (hasMoveOrder && !isFar) return;
        if (hasMoveOrder && TurnTo(way))
        {
            FlyStraight();
            hull.inMoving = false;
            return;
        }
        hull.flameCtrl.Stop(FlameCtrl.MAIN);
        if (!hasMoveOrder && hasFaceOrder) TurnTo(faceDirection);
    }

    bool TurnTo(Vector2 direction)
    {
        var isThere = hull.rotateCDTimer <= 0 && KzUtils.RotateToDir(direction, unit.Object, unit.engine.rotateSpeed);
        for (var side = FlameCtrl.LEFT; side <= FlameCtrl.RIGHT; side++)
        {
            if (isThere) hull.flameCtrl.Stop(side);
            else hull.flameCtrl.Start(side);
        }
        return isThere;
    }
}
