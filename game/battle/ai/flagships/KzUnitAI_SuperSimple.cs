namespace Lampwarden.Game;

/// <summary>A flagship in a breakthrough. The player's holds its skills back until it has flown into sight.</summary>
public class KzUnitAI_SuperSimple : KzUnitAI_Flagship
{
    bool _inInitMoving;

    public override float attackDistance => 1200;

    protected override void OnInit()
    {
        base.OnInit();
        _inInitMoving = false;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (isFirstFrame) HoldSkillsBack(true);
        if (player == 0 && y < KzConst.battleSimpleMainUnitStartPosY)
        {
            Advance();
            return true;
        }
        if (_inInitMoving) HoldSkillsBack(false);
        if (_IsTargetInRange(attackDistance)) OnAttack(null);
        else Advance();
        return true;
    }

    void HoldSkillsBack(bool yes)
    {
        _inInitMoving = yes;
        foreach (var skill in unit.skillList.skills) skill.allowCast = !yes;
    }
}
