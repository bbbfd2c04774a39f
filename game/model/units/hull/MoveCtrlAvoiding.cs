using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Ships that steer round each other.</summary>
abstract class MoveCtrlAvoiding(MainFrame hull, Unit unit) : MoveCtrl(hull, unit)
{
    protected readonly AvoidanceAgent controller = unit.Object.GetOrAdd<AvoidanceAgent>();

    // Each ship has its own side on which it tries to get past.
    readonly float turnAngleWhenBlocked = TavoRandom.Range(0, 2) == 0 ? 30 : -30;

    public override void OnBlockEnable(bool yes)
    {
        base.OnBlockEnable(yes);
        controller.On = yes;
    }

    public override void OnLeave() => controller.On = false;

    public override void OnArrive(Vector2 place)
    {
        controller.On = true;
        controller.Teleport(place);
    }

    public sealed override void OnUpdate()
    {
        if (!isBlockEnable || !controller.On)
        {
            FlyAlone();
            return;
        }
        controller.maxSpeed = fullSpeed;
        if (Steer() is { } wanted)
        {
            controller.Move(hull.isBlocked ? Maths.Rotate(wanted, -turnAngleWhenBlocked) : wanted);
            Report(controller.Velocity);
        }
        if (hull.speed > fullSpeed * 0.25f) FireEngines();
        else IdleEngines();
        hull.isBlocked = hull.inMoving && controller.IsNearObstacle && hull.speed < MathF.Min(steerageWay, fullSpeed * 0.5f);
    }

    /// <summary>Turns the ship, and returns the velocity that it wants; null when it stays.</summary>
    protected abstract Vector2? Steer();

    /// <summary>Flies while the ship gives way to nobody.</summary>
    protected abstract void FlyAlone();
}

/// <summary>The flight of the ordinary ships of a lane.</summary>
sealed class MoveCtrlBlock : MoveCtrlAvoiding
{
    // Hulls stick far out of their circles. With this share of their bound radius between them they barely touch.
    const float berthShare = 0.15f;

    /// <summary>How far a hull may hang over the edge of its lane. The lanes lie 200 apart.</summary>
    const float overhang = 40;

    /// <summary>How much farther out it may go beside a flagship, which fills the lane.</summary>
    const float flankRoom = 100;

    public MoveCtrlBlock(MainFrame hull, Unit unit) : base(hull, unit)
    {
        controller.radius = unit.boundRadius * 0.5f;
        controller.berth = unit.boundRadius * berthShare;
        controller.neighborDistance = 100;
        controller.bypass = flankRoom;
        controller.makesRoom = true;
    }

    protected override Vector2? Steer()
    {
        if (!hasMoveOrder) TurnToTargetOrFace();
        if (!hasMoveOrder || !isFar || !hull.RotateToDir(way)) return null;
        (controller.leftWall, controller.rightWall) = LaneWalls();
        return Vector2.Normalize(way) * fullSpeed;
    }

    // The walls of the ship's lane. Without them a crowd pushes its outer ships over the edge, until three lanes look like one.
    (float Left, float Right) LaneWalls()
    {
        var none = (float.NegativeInfinity, float.PositiveInfinity);
        if (!KzBattle.isBattleKz || unit.channel < 0) return none;
        var middle = KzConst.battleKzmoveChannelPosX[unit.channel];
        var room = MathF.Max(0, KzConst.battleKzmoveChannelHalfWidth + overhang - unit.bound.Size.X / 2);
        var isSentOut = MathF.Abs(way.X) > 1 && MathF.Abs(destination.X - middle) > room;
        return isSentOut ? none : (middle - room, middle + room);
    }

    protected override void FlyAlone() => TurnThenFly();
}

/// <summary>The flight of flagships in five against five: they keep their shields apart, and mind nobody else.</summary>
sealed class MoveCtrlAssembleBlock : MoveCtrlAvoiding
{
    const int flagshipLayer = 4;

    public MoveCtrlAssembleBlock(MainFrame hull, Unit unit) : base(hull, unit)
    {
        var bubble = unit.shieldInfo;
        controller.layer = controller.collidesWith = flagshipLayer;
        controller.radius = bubble.shieldRadiusXFromMainframe;
        controller.neighborDistance = controller.radius + 500;
        controller.centerOffset = new Vector2(bubble.shieldOffsetXFromMainframe, bubble.shieldOffsetYFromMainframe);
    }

    protected override Vector2? Steer()
    {
        if (!hasMoveOrder)
        {
            if (!TrackTarget() && hasFaceOrder) hull.RotateToDir(faceDirection);
            return null;
        }
        var isOnCourse = hull.RotateToDir(way);
        return isFar ? unit.up * NoseSpeed(isOnCourse) : null;
    }

    protected override void FlyAlone()
    {
        if (!hasMoveOrder) FaceOrTrackTarget();
        var isOnCourse = hasMoveOrder && hull.RotateToDir(way);
        if (hasMoveOrder && isFar) FlyStraight(isOnCourse ? 1 : 0.5f);
        else IdleEngines();
    }
}
