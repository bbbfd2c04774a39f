using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What one hit really costs a hull, a shield or a plate. Real damage goes past every formula but that of the plate.
public static partial class AttackCalc
{
    /// <summary>A chance of this many percent counts as certain: nobody rolls.</summary>
    public const float Certain = 99.999f;

    static bool Roll(float percent) => percent >= Certain || TavoRandom.Range(0f, 100f) < percent;

    public static bool DodgeTest(Unit unit, AttackInfo info, TargetPick target, float levelFactor) =>
        unit.dodgeBuffed > 0 && Roll(unit.dodgeBuffed * levelFactor * DodgeConfig.Get(info.damageType));

    public static bool ImmuneTest(Unit unit, int resistance, Vector2 attackOnPos)
    {
        if (resistance < ImmuneConfig.condition) return false;
        ShowSaved(unit, "Immune", attackOnPos);
        return true;
    }

    /// <returns>What the hull loses; less than 0 heals it.</returns>
    public static int DamageOnUnit(Unit unit, Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit,
        int damage, bool overflow, IDamageSource damageSource)
    {
        var kind = info.damageType;
        if (kind != DamageType.Real)
        {
            var raw = unit.defenceBuffed;
            var resistance = ResistanceLeft(unit.resistanceList, info);
            if (unit.resistanceList.Immune(kind) && ImmuneTest(unit, resistance, target.point)) return 0;
            if (unit.resistanceList.Resist(kind) && Roll(ResistConfig.GetProb(resistance, kind, info.hs, raw)))
            {
                ShowSaved(unit, "Resist", target.point);
                return 0;
            }
            var defence = overflow ? raw : (int)((1 - info.fDefencePenetration) * raw);
            damage = AgainstDefence(info.hs, defence, AntiFactor(info, unit.defenceType, overflow) * damage * Unresisted(resistance));
        }
        AttackMsg.Msg(info, target, attacker, damageSource, AttackMsgType.DamageUnit, damage, crit, overflow);

        var final = damage;
        unit.OnDamageBy(attacker, target, attackFromPos, info, crit, damage, ref final, damageSource);
        if (final <= 0) return final;
        var point = new Vector3(target.point, 0);
        if (damageSource == null) BattleTextPopManager.DrawDamageUnit(final, unit.playerId, point, crit, unit.boundRadius);
        else BattleTextPopManager.Draw(final, damageSource.tipsColorIndexOnUnit, unit.playerId, point, crit, unit.boundRadius);
        return final;
    }

    /// <returns>What the shield loses; less than 0 when it feeds on the hit.</returns>
    public static int DamageOnShield(Unit unit, Shield shield, Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info,
        bool crit, int damage, IDamageSource damageSource)
    {
        var kind = info.damageType;
        if (kind != DamageType.Real)
        {
            var raw = shield.defenceBuffed;
            var resistance = ResistanceLeft(shield.resistanceList, info);
            if (shield.resistanceList.Immune(kind) && ImmuneTest(unit, resistance, target.point)) return 0;
            var absorptivity = shield.resistanceList.Absorptivity(kind);
            if (absorptivity >= 1 && !info.shieldAbsorptivityIgnore && Roll(AbsorbConfig.GetProb(absorptivity, kind, info.hs, raw)))
                return -Absorb(unit, info, absorptivity, raw, target.point);
            var defence = (int)((1 - info.fDefencePenetration) * raw);
            damage = AgainstDefence(info.hs, defence, AntiFactor(info, DefenceType.Shield, false) * damage * Unresisted(resistance));
        }

        var final = damage;
        unit.OnShieldDamageBy(attacker, target, attackFromPos, info, crit, damage, ref final, damageSource);
        if (final <= 0) return final;
        var point = new Vector3(target.point, 0);
        if (damageSource == null) BattleTextPopManager.DrawDamageShield(final, unit.playerId, point, crit, unit.boundRadius);
        else BattleTextPopManager.Draw(final, damageSource.tipsColorIndexOnShield, unit.playerId, point, crit, unit.boundRadius);
        return final;
    }

    static int Absorb(Unit unit, AttackInfo info, int absorptivity, int defence, Vector2 point)
    {
        var rate = AbsorbConfig.GetRate(absorptivity, info.damageType, info.hs, defence);
        var gain = Math.Max(0, Maths.ToInt((float)defence / (info.hs + defence) * rate * info.attack));
        var text = TavoLocalization.GetScene("ShieldAbsorb");
        if (gain >= 1) text += "+" + BattleTextPopManager.GetNumberString(gain);
        BattleTextPopManager.DrawGoodState(text, unit.playerId, new(point, 0), false, unit.boundRadius);
        return gain;
    }

    /// <returns>What goes on to the hull: nothing while the plate is as strong as the hit.</returns>
    public static int DamageOnArmor(Unit unit, Armor armor, Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info,
        bool crit, int damage, bool overflow, out int realDamageToArmor, IDamageSource damageSource)
    {
        realDamageToArmor = 0;
        var kind = info.damageType;
        var deflection = armor.resistanceList.Deflection(kind);
        var strength = WorkingArmor(armor, info, deflection, overflow);
        var wear = info.armorDestroyAddPercent * 0.01f + 1;
        var letThrough = 1 - DeflectConfig.GetHullDamageTransmittanceReduce(deflection, kind);
        var holds = false;
        int loss, toHull;

        if (kind == DamageType.Real)
        {
            loss = (int)(wear * damage);
            toHull = strength < info.hs ? Maths.ToInt(letThrough * (1 - (float)strength / info.hs) * damage) : 0;
        }
        else
        {
            if (info.armorIgnore) return damage;
            var resistance = ResistanceLeft(armor.resistanceList, info);
            if (armor.resistanceList.Immune(kind) && ImmuneTest(unit, resistance, target.point)) return 0;
            var mayTurnAway = !info.armorDeflectionIgnore;
            if (mayTurnAway && deflection >= 1 && Roll(DeflectConfig.GetProbDeflect(deflection, kind, info.hs, armor.armorBuffed)))
            {
                ShowSaved(unit, "ArmorDeflect", target.point);
                return 0;
            }

            var anti = AntiFactor(info, DefenceType.Armor, overflow);
            var hitStrength = (int)(anti * info.hs * Unresisted(resistance));
            var share = (float)info.hs / (strength + info.hs) * anti * damage * Unresisted(resistance);
            holds = hitStrength <= strength;
            if (holds && mayTurnAway && Roll(DeflectConfig.GetProbBlock(deflection, kind)))
            {
                ShowSaved(unit, "ArmorBlock", target.point);
                return 0;
            }
            loss = Maths.ToInt(wear * share);
            if (holds) loss = Math.Max(1, loss);
            toHull = holds ? 0 : Maths.ToInt(share * (1 - (float)strength / hitStrength) * letThrough);
        }

        realDamageToArmor = loss;
        unit.OnArmorDamageBy(attacker, target, attackFromPos, info, crit, loss, ref realDamageToArmor, damageSource);
        loss = realDamageToArmor;
        if (!holds)
            AttackMsg.Msg(info, target, attacker, damageSource, AttackMsgType.DamageArmor, loss, toHull, armor.partSub, crit, overflow);
        if (loss <= 0) return toHull;
        var point = new Vector3(target.point, 0);
        if (!holds || damageSource == null) BattleTextPopManager.DrawDamageArmor(loss, unit.playerId, point, crit, unit.boundRadius);
        else BattleTextPopManager.Draw(loss, damageSource.tipsColorIndexOnArmor, unit.playerId, point, crit, unit.boundRadius);
        return toHull;
    }

    // A worn plate is weaker, down to a share that it always keeps.
    static int WorkingArmor(Armor armor, AttackInfo info, int deflection, bool overflow)
    {
        var value = overflow ? armor.armorBuffed : (1 - info.fArmorPenetration) * armor.armorBuffed;
        var kept = DeflectConfig.GetRealDefenceRate(deflection, info.damageType);
        return Maths.ToInt(value * (kept + (1 - kept) * armor.curArmorHp / armor.armorHp));
    }

    // Strong hits lose little to defence, weak ones much; none does less than 1.
    static int AgainstDefence(int hs, int defence, float damage) => Math.Max(1, Maths.ToInt((float)hs / (hs + defence) * damage));

    static int ResistanceLeft(ResistanceList layer, AttackInfo info) =>
        (int)((1 - info.fResistancePenetration) * layer.Resistance(info.damageType));
    static float Unresisted(int resistance) => (float)resistanceFactor / (resistance + resistanceFactor);

    // A bonus counts at the first layer only; a weakness counts at every one.
    static float AntiFactor(AttackInfo info, DefenceType against, bool overflow)
    {
        var anti = info.antiList[(int)against];
        return overflow && anti > 0 ? 1 : (anti + 100) * 0.01f;
    }

    static void ShowSaved(Unit unit, string textKey, Vector2 point) =>
        BattleTextPopManager.DrawGoodState(TavoLocalization.GetScene(textKey), unit.playerId, new(point, 0), false, unit.boundRadius);
}
