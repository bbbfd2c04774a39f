namespace Lampwarden.Game;

/// <summary>
/// A boss that launches craft while it fights, and aims without locking its target. No ship flies with this pilot at present.
/// </summary>
public class KzUnitAI_BossH4 : KzUnitAI_Summoner
{
    const float entryZone = 100;

    public bool summonEnable;

    protected override void OnInit() => summonEnable = false;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        Fight(!IsNearStartLine(entryZone) && FindAnythingInReach());
        if (!summonEnable) Advance();
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => Fight(FindAnythingInReach());

    bool Fight(bool hasTarget)
    {
        summonEnable = hasTarget;
        if (hasTarget)
        {
            unit.AimTarget(m_AttackTargetUnit);
            _Summon();
        }
        return StandAndFire(hasTarget);
    }
}
