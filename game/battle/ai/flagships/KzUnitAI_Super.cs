namespace Lampwarden.Game;

/// <summary>A flagship in a lane battle or a cruise battle. With a guard module aboard it waits for its line.</summary>
public class KzUnitAI_Super : KzUnitAI_Flagship
{
    const float entryZone = 100, longestLead = 500;

    LeadWatch lead;
    bool hasGuardModule;

    public override float attackDistance => 800;

    protected override void OnInit()
    {
        base.OnInit();
        lead = new LeadWatch(firstLook: 3);
        hasGuardModule = unit.skillList.Get("PartGuardModule") != null;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (hasGuardModule && lead.IsDue()) lead.isFirst = LeadsLane(longestLead, KzConst.battleKzStartPosY);
        if (IsNearStartLine(entryZone)) Advance();
        else if (_IsTargetInRange(attackDistance)) OnAttack(null);
        else if (FindStation())
        {
            unit.targetLocked = m_AttackTargetUnit;
            unit.Halt();
        }
        else HaltOrAdvance(lead.isFirst);
        return true;
    }
}

/// <summary>In drills the flagships stop farther apart, so that both are seen whole.</summary>
public class KzUnitAI_SuperMovie : KzUnitAI_Super
{
    public override float attackDistance => 1150;
}
