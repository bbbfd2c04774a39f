namespace Lampwarden.Game;

// Buffs that hand their skill's debuff to others. Under a skill of another kind they hand out nothing.

/// <summary>Hands the debuff to every unit whose hull the skill's part damages.</summary>
public class BuffDamageDebuffHolder : Buff
{
    protected override void OnInit() => attackOnEffect = true;

    public override void OnDamageOn(in Damage damage, ref int realDamageModify)
    {
        if (srcSkill is SkillAttackPassiveDebuff skill && IsFromOwnPart(damage.info)) Give(damage.target.ownUnit, skill, skill.debuffName);
    }
}

public abstract class RetaliationHolder : Buff
{
    protected override void OnInit() => damageByEffect = true;

    // A shot may land after its ship is gone; a debuff on that ship would wait for its next life.
    protected void Punish(Unit attacker)
    {
        if (attacker != null && attacker.isAlive && srcSkill is SkillOnDamagePassiveDebuff skill) Give(attacker, skill, skill.debuffName);
    }
}

/// <summary>Hands the debuff to whoever damages the unit's hull.</summary>
public class BuffOnDamageByDebuffHolder : RetaliationHolder
{
    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Punish(attacker);
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffOnShieldDamageByDebuffHolder : RetaliationHolder
{
    public override void OnShieldDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Punish(attacker);
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffOnArmorDamageByDebuffHolder : RetaliationHolder
{
    public override void OnArmorDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Punish(attacker);
}
