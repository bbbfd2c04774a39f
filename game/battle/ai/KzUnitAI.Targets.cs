using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// Whom to attack. A target is kept while it is good, and its distance is looked at only a few times a second.
public partial class KzUnitAI
{
    /// <summary>
    /// The share of its range from which a unit attacks a base: it comes a little nearer than it must, to be sure of its shots.
    /// </summary>
    public const float searchDisFactor = 0.925f;

    // A ship must come this much nearer to a base than its range demands.
    const float baseMargin = 20;

    protected Unit m_AttackTargetUnit;

    /// <summary>Seconds until the target is looked at again.</summary>
    protected float _detectTimer;

    public Unit attackTargetUnit => m_AttackTargetUnit;
    public virtual float attackDistance => _weapon == null ? 600 : _weapon.fireDistanceBuffed;

    /// <summary>Finds something for a skill to cast at, without changing the pilot's mind.</summary>
    public virtual Unit FindTargetUnit(float distance) => _FindTarget(distance).Lives(out var found) ? found : _CanAttckEnemyBaseOrTurret();

    /// <summary>Makes a ship within that range the target. False when there is none.</summary>
    protected bool FindUnit(float range) => (m_AttackTargetUnit = _DetectTarget(m_AttackTargetUnit, range)) != null;

    /// <summary>Like <see cref="FindUnit"/>, for pilots who leave the order of the line.</summary>
    protected bool FindAllAround(float range) => (m_AttackTargetUnit = _DetectTarget2(m_AttackTargetUnit, range)) != null;

    /// <summary>Makes the enemy's base or turret the target, if it is in reach.</summary>
    protected bool FindStation() => (m_AttackTargetUnit = _CanAttckEnemyBaseOrTurret()) != null;

    protected bool FindAnythingInReach() => FindUnit(attackDistance) || FindStation();

    // ---- ships ----

    protected virtual Unit _DetectTarget(Unit curTarget, float searchRange) =>
        KeepsTarget(ref curTarget, searchRange) || !_FindTarget(searchRange).Lives(out var found) ? curTarget : found;

    /// <summary>Like <see cref="_DetectTarget"/>, but it looks through the whole lane.</summary>
    protected Unit _DetectTarget2(Unit curTarget, float searchRange)
    {
        if (KeepsTarget(ref curTarget, searchRange)) return curTarget;
        var nearest = float.MaxValue;
        foreach (var enemy in enemies)
            if (IsOnField(enemy) && IsInReach(enemy.unit, searchRange) && IsNearer(enemy.unit, ref nearest)) curTarget = enemy.unit;
        return curTarget;
    }

    /// <summary>
    /// False when it is time to search. What is then left in <paramref name="target"/> is a station to fall back on:
    /// any ship that comes near is more urgent.
    /// </summary>
    protected bool KeepsTarget(ref Unit target, float searchRange)
    {
        if (target != null && target.isAlive && _detectTimer > 0) return true;
        var isStation = target != null && target.isAlive && target.isSpecial;
        _detectTimer = isStation ? 0.1f : 0.25f;
        if (isStation) return false;
        if (target != null && target.isAlive && IsInReach(target, searchRange)) return true;
        target = null;
        return false;
    }

    /// <summary>The plain rule for pilots who shoot at ships only: alive, and in reach when last looked at.</summary>
    protected bool StaysInReach(Unit target, float range, float lookEvery)
    {
        if (target == null || !target.isAlive) return false;
        if (_detectTimer > 0) return true;
        _detectTimer = lookEvery;
        return IsInReach(target, range);
    }

    /// <summary>The nearest enemy of the lane whose hull is within that range of the unit's.</summary>
    protected Unit _FindTarget(float searchRange, Func<Unit, bool> isWanted = null)
    {
        Unit found = null;
        var nearest = float.MaxValue;
        foreach (var enemy in enemies)
        {
            if (!IsOnField(enemy)) continue;
            var other = enemy.unit;
            if (-Past(other.position.Y) > other.boundRadius + searchRange + unit.boundRadius) break;    // the rest are farther still
            if (IsInReach(other, searchRange) && (isWanted == null || isWanted(other)) && IsNearer(other, ref nearest)) found = other;
        }
        return found;
    }

    public virtual bool _IsTargetInRange(float searchRange) => _FindTarget(searchRange) != null;

    protected static bool Lives(KzUnitAI pilot) => pilot != null && pilot.unit.isAlive;
    protected static bool IsOnField(KzUnitAI pilot) => Lives(pilot) && !KzBattle.IsOutOfBattleFieldYMax(pilot.y, 0);
    protected static bool IsNoMini(Unit other) => other.defenceType != DefenceType.Mini;

    /// <summary>Whether the other unit is within that range, measured from hull to hull.</summary>
    protected bool IsInReach(Unit other, float range)
    {
        var reach = other.boundRadius + range + unit.boundRadius;
        return SquareTo(other) < reach * reach;
    }

    /// <summary>Whether the other unit is farther away than that, measured from middle to middle.</summary>
    protected bool IsFartherThan(Unit other, float distance) => SquareTo(other) > distance * distance;
    protected float SquareTo(Unit other) => Vector2.DistanceSquared(unit.position, other.position);

    protected bool IsNearer(Unit other, ref float nearestSquare)
    {
        var square = SquareTo(other);
        if (square >= nearestSquare) return false;
        nearestSquare = square;
        return true;
    }

    // ---- the base and its turret ----

    // A ship that cannot get any nearer shoots from where it is.
    float stationReach => unit.mainFrame.isBlocked ? attackDistance : attackDistance * searchDisFactor;

    public Unit _CanAttckEnemyBase() => KzBattle.isBattleKz ? IsEnemyBaseInRange(stationReach) : null;
    public Unit _CanAttckEnemyTurret() => KzBattle.isBattleKz ? IsEnemyTurretInRange(stationReach) : null;
    public Unit _CanAttckEnemyBaseOrTurret() => _CanAttckEnemyBase().Lives(out var station) ? station : _CanAttckEnemyTurret();

    bool isTurretAlive => enemyTurret != null && enemyTurret.isAlive;

    public Unit IsEnemyBaseInRange(float dis) => !isTurretAlive && IsFrontOf(moveEndPosY, baseMargin - dis) ? enemyBase : null;
    public Unit IsEnemyTurretInRange(float dis) => isTurretAlive && MathF.Abs(enemyTurret.position.Y - y) < dis ? enemyTurret : null;
}
