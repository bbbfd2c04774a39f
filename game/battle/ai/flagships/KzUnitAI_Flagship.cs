using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The pilot of a ship of parts. Its guns find their own targets, so the pilot only decides where it goes and which way it faces.</summary>
public abstract class KzUnitAI_Flagship : KzUnitAI
{
    // After this many seconds at the latest, a flagship may leave the course of its fleet to turn to its target.
    const float onCourseSeconds = 45;
    const int fewEnemies = 9;

    // How far short of its longest gun's range a flagship stops: guns sit all over the hull, not in its middle.
    const float gunMargin = 150;

    bool enableRotateBack;

    /// <summary>The range of its longest gun; 0 without any.</summary>
    protected float longestGun { get; private set; }

    // It never halts where no gun reaches: two such ships would stare at each other until the time is up.
    float gunReach => longestGun > 0 ? longestGun - gunMargin : float.MaxValue;

    /// <summary>Every enemy flagship counts as a boss.</summary>
    protected override bool isBoss => unit.playerId != 0;

    /// <summary>How far its target may draw away before it looks for another.</summary>
    protected virtual float keepRange => attackDistance;
    protected virtual bool isEnemyThinnedOut => UnitManager.GetUnits(1 - player).Count <= fewEnemies;

    protected override void OnInit()
    {
        enableRotateBack = false;
        longestGun = 0;
        if (unit is not AssembleUnit ship) return;
        foreach (var part in ship.allParts)
            if (part.partImp is Weapon weapon) longestGun = MathF.Max(longestGun, weapon.fireDistance);
    }

    public override bool IsStartCruiseModeFreeAttack() => PeekCmd() == KzMove;

    protected override void OnAttack(Unit target)
    {
        unit.targetLocked = null;
        unit.Halt();
    }

    /// <summary>Measures from the ship's own middle rather than from its hull, and no farther than its guns reach.</summary>
    public override bool _IsTargetInRange(float searchRange) =>
        _FindTarget(searchRange - unit.boundRadius).Lives(out var enemy) && !IsFartherThan(enemy, gunReach);

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        enableRotateBack = enableRotateBack || IsFrontOfRelativeDistance(-100) || KzBattle.gameTimer > onCourseSeconds
            || isEnemyThinnedOut || _IsAllEnemyBack();
        if (!FindPrey(KzConst.battleAllSearchDis))
        {
            OnIdle();
            return true;
        }
        var target = m_AttackTargetUnit;
        if (IsFartherThan(target, MathF.Min(attackDistance, gunReach)))
        {
            OnMoveTo(enableRotateBack ? target.position : endOfLane);
            return true;
        }
        OnAttack(target);
        if (enableRotateBack) unit.FaceTo(new Vector3(target.position - unit.position, 1));
        return true;
    }

    /// <summary>Makes the nearest enemy of any lane the target. The smallest craft are not worth turning for.</summary>
    protected bool FindPrey(float searchRange)
    {
        if (!StaysInReach(m_AttackTargetUnit, keepRange, lookEvery: 0.15f))
            m_AttackTargetUnit = UnitManager.GetNearestUnit(unit.position, 1 - player, searchRange, false, 0, IsNoMini);
        return m_AttackTargetUnit != null;
    }

    bool _IsAllEnemyBack()
    {
        foreach (var enemy in enemies)
            if (IsOnField(enemy) && Past(enemy.unit.position.Y) <= 0) return false;
        return true;
    }
}
