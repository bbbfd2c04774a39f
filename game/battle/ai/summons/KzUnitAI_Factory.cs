namespace Lampwarden.Game;

/// <summary>Builds fighters wherever it meets resistance. It turns to ships, but not to a base.</summary>
public class KzUnitAI_Factory : KzUnitAI_Summoner
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (FindUnit(attackDistance)) unit.AimTarget(m_AttackTargetUnit);
        else if (!FindStation())
        {
            OnMoveTo(endOfLane);
            return true;
        }
        _Summon();
        return StandAndFire(true);
    }
}
