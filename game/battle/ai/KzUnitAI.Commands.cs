using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// The commands of a unit that is on the field, and the simple orders from which every kind of pilot builds its own commands.
public partial class KzUnitAI
{
    /// <summary>How far a boss flies onto the field before it attacks anybody.</summary>
    public const float bossKeepMoveDis = 300;

    /// <summary>
    /// Whether the pilot takes no orders now: its unit keeps to no lane, or is in the middle of an attack that must not be disturbed.
    /// </summary>
    protected bool isBusy => isOtherUnit || isAttacking;
    protected bool isAttacking => _weapon != null && _weapon.isInAttacking;

    protected virtual bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (isBusy) return true;
        if (FindAnythingInReach()) OnAttack(m_AttackTargetUnit);
        else OnMoveTo(endOfLane);
        return true;
    }

    protected virtual bool CmdUpdate_Hold(Cmd cmd, bool isFirstFrame)
    {
        if (isBusy) return true;
        if (FindAnythingInReach()) OnAttack(m_AttackTargetUnit);
        else OnIdle();
        return true;
    }

    protected virtual bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        if (isBusy) return true;
        FindUnit(KzConst.battleAllSearchDis);
        Hunt();
        return true;
    }

    /// <summary>Closes in on the target, wherever it is, and attacks it.</summary>
    protected void Hunt()
    {
        if (m_AttackTargetUnit == null) OnIdle();
        else if (IsFartherThan(m_AttackTargetUnit, attackDistance)) OnMoveTo(m_AttackTargetUnit.position);
        else OnAttack(m_AttackTargetUnit);
    }

    protected virtual bool CmdUpdate_Stop(Cmd cmd, bool isFirstFrame)
    {
        OnIdle();
        return true;
    }

    protected virtual bool CmdUpdate_KzCruiseWaitStart(Cmd cmd, bool isFirstFrame)
    {
        unit.AimTarget(null);
        CeaseFire();
        unit.Halt();
        return true;
    }

    /// <summary>Whether the cruise battle may send it hunting: it has come far enough.</summary>
    public virtual bool IsStartCruiseModeFreeAttack() => forward > 0 ? y > cruiseMoveEnd - 100 : forward < 0 && y < 100 - cruiseMoveEnd;

    // ---- what the commands come to ----

    protected virtual void OnAttack(Unit target)
    {
        Engage(m_AttackTargetUnit);
        unit.Halt();
    }

    protected virtual void OnMoveTo(Vector2 destPos)
    {
        Disengage();
        unit.MoveTo(destPos);
    }

    protected virtual void OnIdle()
    {
        Disengage();
        unit.Halt();
    }

    // ---- orders ----

    protected void OpenFire() => unit.Fire(FireControl.Hold);
    protected void CeaseFire() => unit.Fire(FireControl.Release);
    protected void Advance() => unit.MoveTo(endOfLane);

    protected void Engage(Unit target)
    {
        unit.targetLocked = target;
        unit.AimTarget(target);
        OpenFire();
    }

    protected void Disengage()
    {
        unit.targetLocked = null;
        unit.AimTarget(null);
        CeaseFire();
    }

    /// <summary>Halts, and fires or not. True, so that a command can end its frame with it.</summary>
    protected bool StandAndFire(bool fires)
    {
        unit.Halt();
        unit.Fire(fires ? FireControl.Hold : FireControl.Release);
        return true;
    }

    protected void HaltOrAdvance(bool halts)
    {
        if (halts) unit.Halt();
        else Advance();
    }

    /// <summary>Turns the unit on the spot, at a multiple of its turn rate.</summary>
    protected void Spin(float haste = 1) => Object.Angle += unit.engine.rotateSpeed * haste * Clock.Delta;
}
