using System.Numerics;

namespace Lampwarden.Game;

// What happens to a unit, passed on to its buffs. A buff that fails loses that call; the hit and the other buffs go on.
public partial class BuffList
{
    public void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo)
    {
        foreach (var buff in Listeners)
            try { buff.OnCalcAttackInfo(orignInfo, buffedInfo); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnCalcSkillAttackInfo(AttackInfo info)
    {
        foreach (var buff in Listeners)
            try { buff.OnCalcSkillAttackInfo(info); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnFire()
    {
        foreach (var buff in Listeners)
            try { buff.OnFire(); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnSkillCast(Skill skill)
    {
        foreach (var buff in Listeners)
            try { buff.OnSkillCast(skill); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnDie()
    {
        foreach (var buff in Listeners)
            try { buff.OnDie(); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnShieldDestroy()
    {
        foreach (var buff in Listeners)
            try { buff.OnShieldDestroy(); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnArmorDestroy(Armor armor, PartSub sub)
    {
        foreach (var buff in Listeners)
            try { buff.OnArmorDestroy(armor, sub); }
            catch (Exception error) { buff.Failed(error); }
    }

    /// <summary>True when a buff keeps the unit alive. All are asked.</summary>
    public bool OnDyingCheck()
    {
        var survives = false;
        foreach (var buff in Listeners)
            try { survives |= buff.OnDyingCheck(); }
            catch (Exception error) { buff.Failed(error); }
        return survives;
    }

    // ---- hits that the unit deals. Side effects have triggerAttackEffect off, or they would set each other off for ever. ----

    public void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo, IDamageSource damageSource)
    {
        if (!hasAttackOnEffect || !orignInfo.triggerAttackEffect) return;
        foreach (var buff in Listeners)
            try { buff.OnAttackOn(pick, attackFromPos, orignInfo, aeInfo, damageSource); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnDamageOn(TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit,
        int realDamage, ref int realDamageModify, IDamageSource damageSource)
    {
        if (!hasAttackOnEffect || !info.triggerAttackEffect) return;
        var damage = new Buff.Damage(target, attackFromPos, info, isCrit, realDamage, damageSource);
        foreach (var buff in Listeners)
            try { buff.OnDamageOn(damage, ref realDamageModify); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnShieldDamageOn(TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit,
        int realDamage, ref int realDamageModify, IDamageSource damageSource)
    {
        if (!hasAttackOnEffect) return;
        var damage = new Buff.Damage(target, attackFromPos, info, isCrit, realDamage, damageSource);
        foreach (var buff in Listeners)
            try { buff.OnShieldDamageOn(damage, ref realDamageModify); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnArmorDamageOn(TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit,
        int realDamage, ref int realDamageModify, IDamageSource damageSource)
    {
        if (!hasAttackOnEffect) return;
        var damage = new Buff.Damage(target, attackFromPos, info, isCrit, realDamage, damageSource);
        foreach (var buff in Listeners)
            try { buff.OnArmorDamageOn(damage, ref realDamageModify); }
            catch (Exception error) { buff.Failed(error); }
    }

    // ---- hits that the unit takes ----

    /// <summary>True when a buff voids the hit. All are asked.</summary>
    public bool OnAttackBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, IDamageSource damageSource)
    {
        if (!hasDamageByEffect) return false;
        var isVoid = false;
        foreach (var buff in Listeners)
            try { isVoid |= buff.OnAttackBy(attacker, target, attackFromPos, info, damageSource); }
            catch (Exception error) { buff.Failed(error); }
        return isVoid;
    }

    public void OnDamageBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit,
        int realDamage, ref int realDamageModify, IDamageSource damageSource)
    {
        if (!hasDamageByEffect) return;
        var damage = new Buff.Damage(target, attackFromPos, info, isCrit, realDamage, damageSource);
        foreach (var buff in Listeners)
            try { buff.OnDamageBy(attacker, damage, ref realDamageModify); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnShieldDamageBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit,
        int realDamage, ref int realDamageModify, IDamageSource damageSource)
    {
        if (!hasDamageByEffect) return;
        var damage = new Buff.Damage(target, attackFromPos, info, isCrit, realDamage, damageSource);
        foreach (var buff in Listeners)
            try { buff.OnShieldDamageBy(attacker, damage, ref realDamageModify); }
            catch (Exception error) { buff.Failed(error); }
    }

    public void OnArmorDamageBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit,
        int realDamage, ref int realDamageModify, IDamageSource damageSource)
    {
        if (!hasDamageByEffect) return;
        var damage = new Buff.Damage(target, attackFromPos, info, isCrit, realDamage, damageSource);
        foreach (var buff in Listeners)
            try { buff.OnArmorDamageBy(attacker, damage, ref realDamageModify); }
            catch (Exception error) { buff.Failed(error); }
    }

    Walk Listeners => new(buffs);

    /// <summary>
    /// Walks through the buffs by position, so a buff may leave the list from its own hook. The one behind it then misses that event.
    /// </summary>
    struct Walk(List<Buff> buffs)
    {
        int position = -1;

        public readonly Buff Current => buffs[position];
        public readonly Walk GetEnumerator() => this;
        public bool MoveNext() => ++position < buffs.Count;
    }
}
