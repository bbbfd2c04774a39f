using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Turning towards a target and telling whether the aim is on it: within an angle, or, when a radius is given, when the
/// line of fire passes that near.
/// </summary>
public static class AttackUtils
{
    // A squared distance: searches reach about 1,000 units.
    const float farthestFound = 999999;

    /// <summary>The direction from one place to another, of length 1; zero when both are the same place.</summary>
    public static Vector2 Towards(Vector2 from, Vector2 to) => from == to ? Vector2.Zero : Vector2.Normalize(to - from);

    // ---- turning ----

    /// <summary>Turns a weapon, then tests its aim.</summary>
    public static bool RotateToTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, SceneObject t, float rotateSpeed)
    {
        if (rotateSpeed > 0) t.Angle = Turned(t.Angle, targetPos - t.Position2, rotateSpeed);
        return IsAimInTarget(targetPos, targetRadius, targetAngleDiff, t);
    }

    /// <summary>Tests a heading that only the caller knows, then turns it.</summary>
    public static bool RotateToTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, float rotateSpeed, Vector2 myPos,
        ref float myAngle)
    {
        var isOn = IsOn(targetPos, targetRadius, targetAngleDiff, myPos, myAngle, TavoDir2D.AngleToDir(myAngle));
        if (rotateSpeed > 0) myAngle = Turned(myAngle, targetPos - myPos, rotateSpeed);
        return isOn;
    }

    /// <summary>Turns a hull. The angle is judged as it was before the turn, the line of fire as it is after it.</summary>
    public static bool RotateToTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, Unit unit, float rotateSpeed)
    {
        var before = unit.rotateZ;
        if (rotateSpeed > 0)
        {
            unit.Object.Angle = unit.rotateZ = Turned(before, targetPos - unit.position, rotateSpeed);
            unit.up = unit.Object.Up;
        }
        return IsOn(targetPos, targetRadius, targetAngleDiff, unit.position, before, unit.up);
    }

    public static bool IsAimInTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, SceneObject t) =>
        IsOn(targetPos, targetRadius, targetAngleDiff, t.Position2, t.Angle, t.Up);

    public static bool IsAimInTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, Vector2 myPos, Vector2 myDir) =>
        IsOn(targetPos, targetRadius, targetAngleDiff, myPos, TavoDir2D.DirToAngle(myDir), myDir);

    static float Turned(float heading, Vector2 way, float rate) => Maths.TurnTowards(heading, TavoDir2D.DirToAngle(way), rate * Clock.Delta);

    static bool IsOn(Vector2 target, float radius, float tolerance, Vector2 from, float heading, Vector2 facing) => radius > 0
        ? TavoMath2D.RayIntersectionCircle(from, facing, target, radius)
        : TavoDir2D.Angle(target - from, heading) <= tolerance;

    // ---- searching ----

    /// <param name="target">The nearest enemy within the arc.</param>
    /// <param name="targetRotateLeast">The enemy in reach that needs the least turning.</param>
    public static void FindTarget(SceneObject shooter, Unit unit, float attackDistance, Unit targetLocked, out Unit target,
        out Unit targetRotateLeast, float angleRange)
    {
        target = targetRotateLeast = null;
        var from = shooter.Position2;
        if (targetLocked != null)
        {
            if (!TavoDir2D.DistanceLessThan(targetLocked.position, from, attackDistance)) return;
            if (TavoDir2D.IsAlmostSameDir(shooter.Up, targetLocked.position - from)) target = targetLocked;
            else targetRotateLeast = targetLocked;
            return;
        }

        float nearest = farthestFound, leastAngle = float.MaxValue;
        foreach (var other in UnitManager.allUnits)
        {
            var way = other.position - from;
            var distance = way.LengthSquared();
            if (FactionRelationship.IsFriend(unit, other) || distance >= attackDistance * attackDistance) continue;
            var angle = Maths.AngleBetween(shooter.Up, way);
            if (distance < nearest && angle < angleRange / 2) (target, nearest) = (other, distance);
            if (angle < leastAngle) (targetRotateLeast, leastAngle) = (other, angle);
        }
    }

    /// <param name="unitNameKey">What its name must contain; empty for any enemy.</param>
    public static Unit FindNearstTarget(Vector2 fromPos, Unit unit, string unitNameKey, float distanceRange)
    {
        Unit found = null;
        var nearest = Math.Min(farthestFound, distanceRange * distanceRange);
        foreach (var other in UnitManager.allUnits)
        {
            if (FactionRelationship.IsFriend(unit, other)) continue;
            if (!string.IsNullOrEmpty(unitNameKey) && !other.unitName.Contains(unitNameKey)) continue;
            var distance = Vector2.DistanceSquared(other.position, fromPos);
            if (distance < nearest) (found, nearest) = (other, distance);
        }
        return found;
    }

    /// <summary>Where to aim so that a shot meets a target that keeps its course.</summary>
    public static Vector2 ShootPointHit(SceneObject gun, Unit target, float bulletSpeed) => target.mainFrame.inMoving
        ? KzUtils.ShootPointHit(gun.Position2, target.position, Towards(Vector2.Zero, target.velocity), target.speed, bulletSpeed)
        : target.position;

    /// <summary>Remembers whom an attack has struck, so that nobody is struck twice.</summary>
    public class AttackRangeFilter
    {
        readonly List<Unit> cache = new(64);

        public void Clear() => cache.Clear();
        public void Add(Unit unit) => cache.Add(unit);
        public void ClearNull() => cache.RemoveAll(static unit => unit == null);
        public bool Test(TargetPick targetPick) => Test(targetPick.ownUnit);

        /// <summary>Notes a unit as struck. True the first time.</summary>
        public bool Test(Unit unit)
        {
            if (cache.Contains(unit)) return false;
            cache.Add(unit);
            return true;
        }
    }
}
