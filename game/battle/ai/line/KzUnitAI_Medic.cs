namespace Lampwarden.Game;

/// <summary>Follows the line without firing, and recharges the shields around it when one of them has suffered.</summary>
public class KzUnitAI_Medic : KzUnitAI_NoAttack
{
    SkillMedicShield skill;

    protected override void OnInit() => skill = unit.skillList.Get("MedicShield") as SkillMedicShield;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (skill?.GetSkillState() == SkillState.Ready && unit.isAlive && HasPatient()) skill.Cast();
        return base.CmdUpdate_KzMove(cmd, isFirstFrame);
    }

    // Whether a friend near by has a worn shield: well within the skill's reach, so that the friend is still there when it acts.
    bool HasPatient()
    {
        foreach (var friend in friends)
        {
            if (friend == this || !Lives(friend)) continue;
            var shield = friend.unit.shield;
            if (shield != null && shield.curHp < shield.hp && !IsFartherThan(friend.unit, 0.9f * skill.radius)) return true;
        }
        return false;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        if (FindUnit(KzConst.battleAllSearchDis) && IsFartherThan(m_AttackTargetUnit, attackDistance)) unit.MoveTo(m_AttackTargetUnit.position);
        else unit.Halt();
        return true;
    }
}
