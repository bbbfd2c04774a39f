namespace Lampwarden.Game;

/// <summary>Lasts only a moment: its aura renews it while the unit stays inside.</summary>
public abstract class AuraBuff : StatBuff
{
    protected override void Measure() => duration = 0.5f;

    protected static int Share(float percent, int whole) => (int)(percent * 0.01f * whole);
}

public class BuffAuraAttackUp : AuraBuff
{
    protected override void Measure()
    {
        base.Measure();
        attackPercent = Attr("attackUpPercent");
        goodText = TextShow("AttackUp");
    }
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffAuraAttackSpeedUp : BuffAuraAttackUp
{
    protected override void Measure()
    {
        base.Measure();
        speed = Points.PercentUp(Attr("speedUpPercent"), MoveSpeed);
    }
}

public class BuffAuraSpeedUp : AuraBuff
{
    protected override void Measure()
    {
        base.Measure();
        speed = Points.PercentUp(Attr("speedUpPercent"), MoveSpeed);
        goodText = "SpeedUp";
    }
}

/// <summary>The shield gains as many points as the hull.</summary>
public class BuffAuraDefenceUp : AuraBuff
{
    protected override void Measure()
    {
        base.Measure();
        defence = shieldDefence = Share(Attr("defenceUpPercent"), unitOn.defence);
        goodText = "DefenceUp";
    }
}

public class BuffAuraSuperAtDfUp : AuraBuff
{
    protected override void Measure()
    {
        base.Measure();
        attackPercent = Attr("attackUpPercent");
        defence = Share(Attr("defenceUpPercent"), unitOn.defence);
        shieldDefence = Share(Attr("defenceUpPercent"), ShieldDefence);
        goodText = "SuperAtDfUp";
    }
}

/// <summary>One percentage on attack, crits and defences, and on the dodge of light ships.</summary>
public class BuffAuraComprehensiveUp : AuraBuff
{
    protected override void Measure()
    {
        base.Measure();
        var upPercent = attackPercent = Attr("upPercent");
        defence = (int)(upPercent * unitOn.defence * 0.01f);
        shieldDefence = (int)(upPercent * ShieldDefence * 0.01f);
        if (unitOn.defenceType == DefenceType.Light) dodge = unitOn.dodge * upPercent * 0.01f;
        goodText = TextShow("LightUp");
    }

    public override void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo)
    {
        base.OnCalcAttackInfo(orignInfo, buffedInfo);
        var share = attackPercent * 0.01f;
        buffedInfo.fCritProb = Math.Min(buffedInfo.fCritProb + share * orignInfo.fCritProb, AttackCalc.critProbMaxLimit);
        buffedInfo.critAttackAddPercent += share * orignInfo.critAttackAddPercent;
    }
}
