using System.Numerics;

namespace Lampwarden.Game;

/// <summary>A boss that makes for the middle of the field in a free attack. No ship flies with this pilot at present.</summary>
public class KzUnitAI_BossH3 : KzUnitAI
{
    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        if (FindAnythingInReach()) OnAttack(m_AttackTargetUnit);
        else OnMoveTo(Vector2.Zero);
        return true;
    }
}
