using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Ships that steer round each other.</summary>
abstract class MoveCtrlAvoiding(MainFrame hull, Unit unit) : MoveCtrl(hull, unit)
{
    protected readonly AvoidanceAgent controller = unit.Object.GetOrAdd<AvoidanceAgent>();

    // Each ship has its own side on which it tries to get past.
    readonly float turnAngleWhenBlocked = Dice.Range(0, 2) == 0 ? 30 : -30;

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

    /// <summary>Turns the ship, and tells the velocity that it wants; none when it stays.</summary>
    protected abstract Vector2? Steer();

    /// <summary>While it gives way to nobody.</summary>
    protected abstract void FlyAlone();
}

/// <summary>The ordinary ships of a lane.</summary>
sealed class MoveCtrlBlock : MoveCtrlAvoiding
{
    public MoveCtrlBlock(MainFrame hull, Unit unit) : base(hull, unit)
    {
        controller.radius = unit.boundRadius * 0.5f;
        controller.neighborDistance = 100;
    }

    protected override Vector2? Steer()
    {
        if (!hasMoveOrder) TurnToTargetOrFace();
        else if (isFar && hull.RotateToDir(way)) return Vector2.Normalize(Vector2.Normalize(way) + PullIntoLane()) * fullSpeed;
        return null;
    }

    // Crowds push their outer ships over the edge, until three lanes look like one. Whoever advances slides back in.
    Vector2 PullIntoLane()
    {
        const float strongestPull = 0.7f, fullPullAt = 60;
        if (!KzBattle.isBattleKz || unit.channel < 0 || MathF.Abs(way.X) > 1) return Vector2.Zero;
        var offCenter = unit.position.X - KzConst.battleKzmoveChannelPosX[unit.channel];
        var overhang = MathF.Abs(offCenter) + unit.bound.Size.X / 2 - KzConst.battleKzmoveChannelHalfWidth;
        return new Vector2(-MathF.Sign(offCenter) * strongestPull * Maths.Clamp01(overhang / fullPullAt), 0);
    }

    protected override void FlyAlone() => TurnThenFly();
}

/// <summary>Five against five: ships of parts keep their shields apart, and mind nobody else.</summary>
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
