using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A boss that launches its swarm in bursts, and never leaves its own half.</summary>
public class KzUnitAI_Boss2a : KzUnitAI_Summoner
{
    const float cycleSeconds = 8, burstSeconds = 3;

    // Seconds into the cycle.
    float t1;

    protected override bool isBoss => true;
    protected override bool hasBossMusic => true;

    protected override void OnInit() => t1 = 0;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        t1 = (t1 + Clock.Delta) % cycleSeconds;
        if (t1 < burstSeconds) _Summon();
        if (!IsInEntryZone() && FindUnit(attackDistance)) return StandAndFire(true);
        CeaseFire();
        HaltOrAdvance(Past(holdLine) > 0);
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => StandAndFire(FindUnit(attackDistance));
}
