using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>One way in which a hull carries out its orders. Here are the moves that the ways are made of.</summary>
abstract class MoveCtrl(MainFrame hull, Unit unit)
{
    /// <summary>A ship that flies along its nose never goes slower.</summary>
    protected const float steerageWay = 50;

    protected readonly MainFrame hull = hull;
    protected readonly Unit unit = unit;

    public bool isBlockEnable { get; private set; } = true;

    public static MoveCtrl For(MainFrame hull, Unit unit)
    {
        var type = unit.engine.moveType;
        if (!Common.isInBattle) return new MoveCtrlNoBattle(hull, unit);
        if (type == MoveType.Fixed) return new MoveCtrlFixed(hull, unit);
        if (type == MoveType.Assemble || unit.isAssemblyUnit)
            return Common.gameState == GameState.BattleP5v5
                ? new MoveCtrlAssembleBlock(hull, unit)
                : new MoveCtrlAssemble(hull, unit, moveWhenTurn: Common.gameState == GameState.BattleCurise);
        return type switch
        {
            MoveType.Super or MoveType.SimpleBossNoTurn => new MoveCtrlSimpleBossNoTurn(hull, unit),
            MoveType.SimpleBossFlagTurn => new MoveCtrlSimpleBossFlagTurn(hull, unit),
            MoveType.NoBlock => new MoveCtrlNoBlock(hull, unit),
            MoveType.Special => new MoveCtrlSpecial(hull, unit),
            _ => new MoveCtrlBlock(hull, unit),
        };
    }

    public abstract void OnUpdate();
    public virtual void OnTurnEnable(bool yes) { }
    public virtual void OnBlockEnable(bool yes) => isBlockEnable = yes;

    /// <summary>Called when the unit dies or jumps: it is in nobody's way any more.</summary>
    public virtual void OnLeave() { }

    /// <summary>Called when the unit has been put down somewhere.</summary>
    public virtual void OnArrive(Vector2 place) { }

    // ---- the orders ----

    protected bool hasMoveOrder => hull.moveToDestPos.Z > 0;
    protected bool hasFaceOrder => hull.m_FaceToDir.Z > 0;
    protected Vector2 destination => hull.moveToDestPos.AsVector2();
    protected Vector2 faceDirection => hull.m_FaceToDir.AsVector2();
    protected Vector2 way => destination - unit.Object.Position2;
    protected bool isFar => way.LengthSquared() > 0.001f;
    protected float fullSpeed => unit.engine.moveSpeedBuffed;

    // ---- the moves ----

    /// <summary>Flies towards the destination and never past it, wherever the nose points.</summary>
    protected void FlyStraight(float throttle = 1)
    {
        Report(Vector2.Normalize(way) * fullSpeed);
        unit.Object.Position2 = Maths.MoveTowards(unit.Object.Position2, destination, fullSpeed * throttle * Clock.Delta);
        FireEngines();
    }

    /// <summary>Turns on the spot, and flies once it looks at the destination. Without one it turns to its target.</summary>
    protected void TurnThenFly()
    {
        if (hasMoveOrder && isFar && hull.RotateToDir(way))
        {
            FlyStraight();
            return;
        }
        if (!hasMoveOrder) TurnToTargetOrFace();
        IdleEngines();
    }

    protected float NoseSpeed(bool isOnCourse) => MathF.Max(steerageWay, isOnCourse ? fullSpeed : fullSpeed * 0.5f);

    protected void Report(Vector2 velocity)
    {
        hull.inMoving = true;
        hull.velocity = velocity;
        hull.speed = velocity.Length();
    }

    /// <summary>Lets the hull track the target that it was given; false without one.</summary>
    protected bool TrackTarget()
    {
        if (hull._aimTarget == null) return false;
        hull.unitTargetFinder?.Set(hull._aimTarget);
        return true;
    }

    protected void TurnToTargetOrFace()
    {
        if (TrackTarget()) hull.RotateToTarget();
        else if (hasFaceOrder) hull.RotateToDir(faceDirection);
    }

    /// <summary>Turns as ordered, and only tracks the target otherwise: for ships whose guns turn by themselves.</summary>
    protected void FaceOrTrackTarget()
    {
        if (hasFaceOrder) hull.RotateToDir(faceDirection);
        else TrackTarget();
    }

    protected void FireEngines()
    {
        if (!unit.isDie) hull.flameCtrl.Start(FlameCtrl.MAIN);
    }

    protected void IdleEngines()
    {
        if (hull.moveToDestPos.Z < 0 || unit.isDie) hull.flameCtrl.Shutdown(FlameCtrl.MAIN);
        else hull.flameCtrl.Stop(FlameCtrl.MAIN);
    }
}
