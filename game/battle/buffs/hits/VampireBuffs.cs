namespace Lampwarden.Game;

/// <summary>
/// A share of the hull damage that the unit deals comes back to it. Only hits of the skill's own part count, unless the skill's
/// "effectiveRange" is "global"; with a "damageType" only hits of exactly that type.
/// </summary>
public abstract class DrainBuff(string percentKey) : Buff
{
    float percent;
    DamageType? damageType;
    bool isGlobal;

    protected abstract void Gain(int amount);

    protected override void OnInit()
    {
        attackOnEffect = true;
        percent = Attr(percentKey);
        isGlobal = srcSkill.attr.info.GetStr("effectiveRange", "self") == "global";
        var typeNames = srcSkill.attr.info.GetStr("damageType", "");
        damageType = typeNames == "" ? null : Enum.Parse<DamageType>(typeNames.Replace('|', ','));
    }

    public override void OnDamageOn(in Damage damage, ref int realDamageModify)
    {
        if (!isGlobal && !IsFromOwnPart(damage.info)) return;
        if (damageType != null && damageType != damage.info.damageType) return;
        Gain((int)MathF.Ceiling(percent * 0.01f * damage.realDamage));
    }
}

public class BuffVampire() : DrainBuff("hpVampirePercent")
{
    protected override void Gain(int amount)
    {
        if (unitOn.isAlive) UnitPop.HullGain(unitOn, Points.Refill(ref unitOn.curHp, unitOn.hp, amount));
    }
}

/// <summary>Every dented armour gains, but none more than the one before it had room for.</summary>
public class BuffVampireToArmor() : DrainBuff("armorHpVampirePercent")
{
    protected override void Gain(int amount)
    {
        foreach (var armor in unitOn.armors)
        {
            if (armor == null || armor.curArmorHp >= armor.armorHp) continue;
            amount = Points.Refill(ref armor.curArmorHp, armor.armorHp, amount);
            UnitPop.ArmorGain(unitOn, amount);
        }
    }
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffVampireToShield() : DrainBuff("shieldHpVampirePercent")
{
    protected override void Gain(int amount)
    {
        var shield = unitOn.shield;
        if (shield != null) UnitPop.ShieldGain(unitOn, Points.Refill(ref shield.curHp, shield.hp, amount));
    }
}
