namespace Lampwarden.Game;

/// <summary>Carries a shield for others: it stops before the enemy, and waits whenever it has run ahead of its line.</summary>
public class KzUnitAI_Guard : KzUnitAI
{
    const float longestLead = 300;

    LeadWatch lead;

    protected override void OnInit() => lead = new LeadWatch(firstLook: 1.5f);

    public override bool IsStartCruiseModeFreeAttack() => PeekCmd() == KzMove;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (lead.IsDue()) lead.isFirst = LeadsLane(longestLead, KzConst.battleFaraway);
        HaltOrAdvance(FindContact() || FindStation() || lead.isFirst);
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        HaltOrAdvance(FindContact());
        return true;
    }

    protected override void OnAttack(Unit target)
    {
        unit.targetLocked = null;
        unit.Halt();
    }

    // It covers the lane's whole width, so only the distance along it counts.
    bool FindContact()
    {
        m_AttackTargetUnit = null;
        foreach (var enemy in enemies)
        {
            if (!IsOnField(enemy)) continue;
            if (!IsFrontOf(enemy.unit.position.Y, -(enemy.unit.boundRadius + attackDistance + unit.boundRadius))) continue;
            m_AttackTargetUnit = enemy.unit;
            return true;
        }
        return false;
    }
}
