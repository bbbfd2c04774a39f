namespace Lampwarden.Game;

/// <summary>A boss that launches craft all the time, with or without an enemy in sight. No ship flies with this pilot at present.</summary>
public class KzUnitAI_BossH1 : KzUnitAI_Summoner
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame) => Fight(mayAdvance: true);
    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => Fight(mayAdvance: false);

    bool Fight(bool mayAdvance)
    {
        if (isOtherUnit) return true;
        _Summon();
        var hasTarget = FindAnythingInReach();
        if (hasTarget) Engage(m_AttackTargetUnit);
        else Disengage();
        HaltOrAdvance(hasTarget || !mayAdvance);
        return true;
    }
}
