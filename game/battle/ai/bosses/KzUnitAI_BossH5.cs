namespace Lampwarden.Game;

/// <summary>A boss that keeps its heading while it advances, and turns only to hunt. No ship flies with this pilot at present.</summary>
public class KzUnitAI_BossH5 : KzUnitAI
{
    protected override void OnInit()
    {
        if (Get<UnitGlow>() is { } glow) glow.Init(unit.faction);
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        unit.mainFrame.TurnEnable(false);
        if (isAttacking) return StandAndFire(true);
        if (!IsInEntryZone() && FindAnythingInReach()) OnAttack(m_AttackTargetUnit);
        else OnMoveTo(endOfLane);
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        unit.mainFrame.TurnEnable(true);
        return base.CmdUpdate_FreeAttack(cmd, isFirstFrame);
    }
}
