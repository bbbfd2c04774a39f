using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whom a hull or a weapon aims at, and how exactly.</summary>
public class TargetFinder
{
    public Unit curTarget;
    public float targetRadius, targetAngleDiff;

    public bool hasLivingTarget => curTarget != null && curTarget.isAlive;

    protected Unit Take(Unit target)
    {
        curTarget = target;
        TargetFinderHelper.CalcAimRadius(target, out targetRadius, out targetAngleDiff);
        return target;
    }
}

public static class TargetFinderHelper
{
    /// <summary>Shots spread over the body of something very large; anything else is aimed at within an angle.</summary>
    public static void CalcAimRadius(Unit target, out float targetRadius, out float targetAngleDiff)
    {
        targetRadius = targetAngleDiff = 0;
        if (target == null) return;
        if (target.unitSize > UnitSize.Large) targetRadius = target.boundRadius * TavoRandom.Range(0, 0.6f);
        else targetAngleDiff = target.unitSize > UnitSize.Small ? 2 : 0.5f;
    }
}

/// <summary>The target that a hull was ordered to face.</summary>
public class TargetFinder_Unit2Enemy : TargetFinder
{
    public void Set(Unit target)
    {
        if (target != curTarget) Take(target);
    }
}

/// <summary>The target of a weapon that turns in its slot. It keeps the one it has, and looks around only a few times a second.</summary>
public class TargetFinder_Weapon2Enemy : TargetFinder
{
    const float keepFound = 0.25f, keepOrdered = 0.2f, restAfterFailure = 0.15f;

    float _time = -1;

    public void Clear()
    {
        Take(null);
        _time = -1;
    }

    /// <param name="rotate">Where the slot faces.</param>
    /// <param name="rotateRange">The slot's whole arc.</param>
    public Unit Find(Unit myUnit, SceneObject shooter, Weapon weapon, float rotate, float rotateRange)
    {
        var from = shooter.Position2;
        var reach = weapon.fireDistanceBuffed;
        var isInArc = hasLivingTarget && TavoDir2D.Angle(curTarget.position - from, rotate) <= rotateRange / 2;
        if (isInArc && Keeps(keepFound, from, reach)) return curTarget;
        if (curTarget == null && _time > 0 && Clock.Now - _time < restAfterFailure) return null;

        _time = Clock.Now;
        Unit ahead = null, behind = null;
        float nearestAhead = reach * reach, nearestBehind = reach * reach;
        foreach (var enemy in UnitManager.GetUnits(FactionRelationship.GetOppPlayerId(myUnit.playerId)))
        {
            if (enemy == null || !enemy.isAlive) continue;
            var way = enemy.position - from;
            var distance = way.LengthSquared();
            if (distance >= nearestAhead) continue;
            var angle = TavoDir2D.Angle(way, rotate);
            if (angle >= rotateRange / 2) continue;
            if (angle <= 90) (ahead, nearestAhead) = (enemy, distance);
            else if (distance < nearestBehind) (behind, nearestBehind) = (enemy, distance);
        }
        return Take(ahead != null ? ahead : behind);
    }

    /// <summary>Takes the ordered target only when it has none of its own in reach.</summary>
    public Unit Set(Unit myUnit, SceneObject shooter, Weapon weapon, float rotate, float rotateRange, Unit target)
    {
        var reach = weapon.fireDistanceBuffed;
        if (hasLivingTarget && Keeps(keepOrdered, myUnit.position, reach)) return curTarget;
        var way = target.position - shooter.Position2;
        var canHit = TavoDir2D.Angle(way, rotate) < rotateRange / 2 && way.LengthSquared() < reach * reach;
        return canHit ? Take(target) : null;
    }

    bool Keeps(float trustedFor, Vector2 from, float reach)
    {
        if (Clock.Now - _time < trustedFor) return true;
        if (!TavoDir2D.DistanceLessThan(curTarget.position, from, reach)) return false;
        _time = Clock.Now;
        return true;
    }
}
