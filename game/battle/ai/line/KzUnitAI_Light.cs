using System.Numerics;

namespace Lampwarden.Game;

/// <summary>
/// Shadows the foremost enemy of its lane: it keeps to its own side of the lane, and fires from far away. No ship flies with this
/// pilot at present.
/// </summary>
public class KzUnitAI_Light : KzUnitAI
{
    const float fireDistance = 1000, looksBack = 300;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        m_AttackTargetUnit = _DetectTargetLight(m_AttackTargetUnit);
        if (m_AttackTargetUnit == null && !FindStation()) return true;
        if (IsFartherThan(m_AttackTargetUnit, fireDistance))
        {
            unit.MoveTo(new Vector2(x, m_AttackTargetUnit.position.Y));
            return true;
        }
        unit.AimTarget(m_AttackTargetUnit);
        return StandAndFire(true);
    }

    Unit _DetectTargetLight(Unit current)
    {
        if (current != null && current.isAlive) return current;
        foreach (var enemy in enemies)
        {
            if (!Lives(enemy)) continue;
            var line = enemy.unit.position.Y;
            if (MathF.Abs(line) <= KzConst.battleFaraway && Past(line) <= looksBack) return enemy.unit;
        }
        return null;
    }
}
