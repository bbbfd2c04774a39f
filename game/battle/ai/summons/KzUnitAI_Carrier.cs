namespace Lampwarden.Game;

/// <summary>Stops at the enemy and leaves the fighting to its craft.</summary>
public class KzUnitAI_Carrier : KzUnitAI_Summoner
{
    protected override void OnAttack(Unit target)
    {
        _Summon();
        unit.targetLocked = target;
        unit.Halt();
    }
}

/// <summary>A boss with craft, which fights beside them.</summary>
public class KzUnitAI_CarrierBoss : KzUnitAI_Summoner
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!IsInEntryZone()) return base.CmdUpdate_KzMove(cmd, isFirstFrame);
        CeaseFire();
        Advance();
        return true;
    }
}
