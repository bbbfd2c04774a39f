using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Weaves ahead without ever stopping or giving an order to fire: it is a shot rather than a ship. No ship flies with this pilot at
/// present.
/// </summary>
public class KzUnitAI_Zero : KzUnitAI_Summoned
{
    const float weaveRate = 18, straightRun = 200, turnRate = 120;

    float weavePhase, orignX, freeAttackDistance;

    float step => unit.engine.moveSpeed * Clock.Delta;

    protected override void OnInit()
    {
        weavePhase = 0;
        orignX = x;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (isFirstFrame) orignX = x;
        FindAnythingInReach();    // for its skills to ask
        FlyStraight();
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        if (isFirstFrame) freeAttackDistance = 0;
        if (freeAttackDistance <= straightRun)
        {
            FlyStraight();
            freeAttackDistance += step;
            return true;
        }
        m_AttackTargetUnit = _DetectTarget_NoMini(m_AttackTargetUnit, KzConst.battleAllSearchDis);
        if (m_AttackTargetUnit == null) return true;
        KzUtils.RotateToDir(m_AttackTargetUnit.position - unit.position, Object, turnRate);
        PutAt(unit.position - RightOf(Object.Up) * 10 * Weave() + Object.Up * step);
        return true;
    }

    void FlyStraight()
    {
        Object.Up = new Vector2(0, forward);
        PutAt(new Vector2(orignX + 20 * Weave(), y + forward * step));
    }

    /// <summary>How far the ship weaves to the side at this moment: from -1 to 1 and back.</summary>
    float Weave()
    {
        weavePhase = (weavePhase + weaveRate * Clock.Delta) % MathF.Tau;
        return MathF.Sin(weavePhase);
    }

    protected virtual Unit _DetectTarget_NoMini(Unit current, float range) =>
        KeepsTarget(ref current, range) || !_FindTarget(range, IsNoMini).Lives(out var found) ? current : found;
}
