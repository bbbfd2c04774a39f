using System.Numerics;

namespace Lampwarden.Game;

/// <summary>In a free attack it makes for the middle of the field.</summary>
public class KzUnitAI_BossH3 : KzUnitAI
{
    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        if (FindAnythingInReach()) OnAttack(m_AttackTargetUnit);
        else OnMoveTo(Vector2.Zero);
        return true;
    }
}
