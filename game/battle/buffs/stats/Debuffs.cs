namespace Lampwarden.Game;

/// <summary>A loss that lasts for the skill's "effectTime".</summary>
public abstract class TimedDebuff : StatBuff
{
    const float usualDefenceDownLimit = 50;

    protected override void Measure() => duration = Attr("effectTime");

    /// <summary>What a defence loses; no skill takes more of it than its limit allows.</summary>
    protected int DefenceLoss(string percentKey, int whole) =>
        (int)(Math.Min(Attr(percentKey), Attr("defenceDownLimit", usualDefenceDownLimit)) * whole / 100);
}

public class BuffAttackDown : TimedDebuff
{
    protected override void Measure()
    {
        base.Measure();
        attackPercent = -Attr("attackDownPercent");
        badText = "AttackDown";
    }

    protected override void Apply(int sign)
    {
        if (sign > 0) unitOn.StartHullDamage();
        else unitOn.StopHullDamage();
    }
}

public class BuffSpeedDown : TimedDebuff
{
    protected override void Measure()
    {
        base.Measure();
        speed = -(int)(Attr("speedDownPercent") * MoveSpeed / 100);
        if (MoveSpeed > 0) badText = "SpeedDown";
    }
}

/// <summary>The unit smokes and is slowed. No ship gets this buff at present.</summary>
public class BuffEngineTearer : TimedDebuff
{
    protected override void Measure()
    {
        base.Measure();
        speed = -(int)(Attr("speedDownPercent") / 100 * MoveSpeed);
        badText = "EngineTearer";
    }

    protected override void Apply(int sign)
    {
        base.Apply(sign);
        if (sign > 0) unitOn.StartSmoke();
        else unitOn.StopSmoke();
    }
}

public class BuffDefenceDown : TimedDebuff
{
    protected override void Measure()
    {
        base.Measure();
        defence = -DefenceLoss("defenceDownPercent", unitOn.defence);
        badText = "DefenceBroker";
    }
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffDebShieldDefenceDown : TimedDebuff
{
    protected override void Measure()
    {
        base.Measure();
        if (unitOn.shield == null) return;
        shieldDefence = -DefenceLoss("shieldDefenceDownPercent", ShieldDefence);
        badText = "ShieldDefenceBroker";
    }
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffDebArmorDown : TimedDebuff
{
    readonly List<(Armor Armor, int Loss)> armorDown = [];

    protected override void Measure()
    {
        base.Measure();
        armorDown.Clear();
        foreach (var armor in unitOn.armors)
            if (armor != null) armorDown.Add((armor, DefenceLoss("armorDownPercent", armor.armor)));
    }

    protected override void Apply(int sign)
    {
        foreach (var (armor, loss) in armorDown)
        {
            armor.armorBuffAdd -= sign * loss;
            if (sign > 0) UnitPop.Bad(unitOn, "ArmorBroker");
        }
    }
}
