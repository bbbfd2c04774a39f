namespace Lampwarden.Game;

/// <summary>A boss that stops for whatever is in reach and leaves the fighting to its skills.</summary>
public class KzUnitAI_Boss : KzUnitAI
{
    protected override bool isBoss => true;

    /// <summary>How far the boss flies onto the field before it attacks anybody.</summary>
    protected virtual float entryZone => bossKeepMoveDis;

    /// <summary>What the boss does about its target, besides stopping.</summary>
    protected virtual void Confront() { }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        var hasTarget = !IsInEntryZone(entryZone) && FindAnythingInReach();
        if (hasTarget) Confront();
        else CeaseFire();
        HaltOrAdvance(hasTarget);
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        unit.Halt();
        CeaseFire();
        return true;
    }
}

/// <summary>A boss that fires straight ahead, without turning to its target. No ship flies with this pilot at present.</summary>
public class KzUnitAI_BossAttack : KzUnitAI_Boss
{
    protected override void Confront() => OpenFire();

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => StandAndFire(FindAnythingInReach());
}

/// <summary>
/// A boss that turns to its target and fires. In a free attack it lets the enemy come. No ship flies with this pilot at present.
/// </summary>
public class KzUnitAI_BossAttackTarget : KzUnitAI_Boss
{
    protected override void Confront() => Engage(m_AttackTargetUnit);

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        var hasTarget = FindAnythingInReach();
        unit.AimTarget(m_AttackTargetUnit);
        return StandAndFire(hasTarget);
    }
}

/// <summary>The pilot of most bosses. They come twice as far as others before they fight, which leaves room for those behind them.</summary>
public class KzUnitAI_BossSmallAttackTarget : KzUnitAI_Boss
{
    protected override float entryZone => 600;
    protected override void Confront() => Engage(m_AttackTargetUnit);
}
