namespace Lampwarden.Game;

/// <summary>Fights in the line until it is badly hurt. Then it blinks, doubles its speed and rams its target, invulnerable for a moment.</summary>
public class KzUnitAI_Assassin : KzUnitAI
{
    public const int SelfDestruction = 101;

    // It stops this far before the hull of its target.
    const float rammingGap = 25;

    public float selfDestructionHpRate = 0.4f;

    List<DroneEffect> effects;
    BuffAssassin buff;
    int extraSpeed;
    bool inRisk;

    float riskyHull => selfDestructionHpRate * unit.hp;

    protected override void Created()
    {
        base.Created();
        RegCmd(SelfDestruction, CmdUpdate_SelfDestruction);
        effects = Object.AllBelow<DroneEffect>(inactiveToo: true);
    }

    // The buff of its last life is back in the pool, and may be on another ship by now.
    protected override void OnInit()
    {
        inRisk = false;
        extraSpeed = 0;
        Blink(false);
        buff = Buff.CreateAndAdd<BuffAssassin>(unit, null, "Assassin");
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (isOtherUnit) return true;
        if (isFirstFrame && !inRisk) Blink(false);
        if (unit.curHp >= riskyHull || !unit.isAlive) return base.CmdUpdate_KzMove(cmd, false);
        PushCmd(SelfDestruction);
        SetRisk(true);
        buff?.StartInvincible();
        return false;
    }

    bool CmdUpdate_SelfDestruction(Cmd cmd, bool isFirstFrame)
    {
        SetRisk(unit.curHp < riskyHull);
        if (unit.curHp > riskyHull)
        {
            buff?.EndInvincible();
            PushCmd(KzMove);
            return false;
        }
        if (FindUnit(attackDistance)) Ram(m_AttackTargetUnit);
        else if (FindStation())
        {
            unit.targetLocked = null;
            unit.AimTarget(m_AttackTargetUnit);
            StandAndFire(true);
        }
        else OnMoveTo(endOfLane);
        return true;
    }

    void Ram(Unit target)
    {
        unit.targetLocked = target;
        unit.AimTarget(null);
        OpenFire();
        if (IsFrontOf(target.position.Y, -rammingGap - target.boundRadius)) unit.Halt();
        else unit.MoveTo(target.position);
    }

    void SetRisk(bool isInRisk)
    {
        if (isInRisk == inRisk) return;
        inRisk = isInRisk;
        unit.engine.moveSpeedBuffAdd -= extraSpeed;
        extraSpeed = inRisk ? unit.engine.moveSpeed : 0;
        unit.engine.moveSpeedBuffAdd += extraSpeed;
        Blink(inRisk);
    }

    void Blink(bool isOn)
    {
        foreach (var drone in effects)
        {
            drone.SetDurationFast();
            if (isOn) drone.Play();
            else drone.Stop();
        }
    }
}
