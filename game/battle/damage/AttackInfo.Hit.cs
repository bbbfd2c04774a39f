using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// The road of one hit: the buffs of both sides, then shield, plate and hull, each handing on what it lets through.
public partial class AttackInfo
{
    public static bool IsAttackBack(Vector2 attackDir, Unit dstUnit) => Vector2.Dot(attackDir, dstUnit.faceDir) > 0.17f;

    /// <summary>Rolls for a critical hit. Resistance lowers its chance, and the part of its bonus that goes beyond the usual one.</summary>
    public int GetAttackDamage(TargetPick pick, out bool crit, int resistance)
    {
        crit = false;
        if (fCritProb <= 0) return attack;    // the chance, not the rating: buffs give one to guns that have no rating
        var unresisted = AttackCalc.resistanceCritFactor / ((1 - fResistancePenetration) * resistance + AttackCalc.resistanceCritFactor);
        var chance = fCritProb * unresisted;
        crit = chance >= AttackCalc.Certain || TavoRandom.Range(0f, 100f) < chance;
        if (!crit) return attack;

        var usual = AttackCalc.defaultCritAttackAddPercent;
        var bonus = critAttackAddPercent;
        if (resistance >= 1 && bonus > usual) bonus = usual + unresisted * (bonus - usual);
        return (int)((bonus * 0.01f + 1) * attack);
    }

    public void AttackOn(TargetPick pick, Vector2 attackFromPos, Unit fromUnit, int fromFaction, IDamageSource damageSource) =>
        AttackOn(pick, attackFromPos, fromUnit, EffectManager.None, fromFaction, Color.Clear, damageSource);

    public void AttackOn(TargetPick pick, Vector2 attackFromPos, Unit fromUnit, string hitEffectName, int fromFaction,
        IDamageSource damageSource) =>
        AttackOn(pick, attackFromPos, fromUnit, hitEffectName, fromFaction, Color.Clear, damageSource);

    /// <param name="fromUnit">May be gone or dead: its shots still land.</param>
    /// <param name="hitEffectName">Null shows none.</param>
    /// <param name="hitEffectColor">Clear takes the faction's.</param>
    public void AttackOn(TargetPick pick, Vector2 attackFromPos, Unit fromUnit, string hitEffectName, int fromFaction, Color hitEffectColor,
        IDamageSource damageSource)
    {
        if (hs == 0) CalcF();
        var target = pick.ownUnit;
        var point = new Vector3(pick.point, 0);
        var isSeen = !pick.isAlive || Strike(pick, attackFromPos, fromUnit, damageSource);
        if (!isSeen || hitEffectName == null) return;
        EffectManager.CreateHitEffect(hitEffectName, fromFaction, hitEffectColor, point, target == null ? null : target.tempEffectNode);
    }

    // Strikes the target. False when the hit met nothing: ignored, dodged, or aimed at something that is no longer there.
    bool Strike(TargetPick pick, Vector2 from, Unit attacker, IDamageSource source)
    {
        var target = pick.ownUnit;
        if (IsIgnore(target)) return false;

        var packet = this;
        if (attacker != null && attacker.isAlive && attacker.buffList.hasAttackOnEffect && infoAE != null)
        {
            MiniCopyTo(infoAE);
            attacker.buffList.OnAttackOn(pick, from, this, infoAE, source);
            packet = infoAE;
        }
        if (target.buffList.hasDamageByEffect && target.buffList.OnAttackBy(attacker, pick, from, packet, source)) return false;
        source?.OnAttackOn(pick);
        return packet.PassDefences(target, pick, from, attacker, source);
    }

    // The first layer rolls for the crit. What comes through a layer is overflow, and never critical.
    bool PassDefences(Unit target, TargetPick pick, Vector2 from, Unit attacker, IDamageSource source)
    {
        var damage = 0;
        var crit = false;
        var overflow = false;

        if (pick.shield != null && pick.shield.IsWork())
        {
            if (!shieldIgnore)
            {
                damage = GetAttackDamage(pick, out crit, pick.shield.resistanceList.Resistance(damageType));
                damage = pick.shield.TakeDamage(attacker, pick, from, this, crit, damage, source);
                if (damage < 1) return true;
                crit = false;
                overflow = true;
            }
            pick.ToUnit();
        }

        var isOnBody = pick.unit != null || pick.part != null && target.isAlive;
        if (!isOnBody) return overflow;

        var plate = armorIgnore ? null : PlateFacing(target, from);
        if (plate != null)
        {
            if (!overflow) damage = GetAttackDamage(pick, out crit, plate.resistanceList.Resistance(damageType));
            damage = plate.TakeDamage(attacker, pick, from, this, crit, damage, overflow, source);
            if (damage < 1) return true;
            crit = false;
            overflow = true;
        }

        if (!overflow) damage = GetAttackDamage(pick, out crit, target.resistanceList.Resistance(damageType));
        target.TakeDamage(attacker, pick, from, this, crit, damage, overflow, source);
        return true;
    }

    // A one-piece unit's plate is asked even when it is broken. A ship built from parts has one for each third of the circle.
    static Armor PlateFacing(Unit target, Vector2 from)
    {
        if (target is SimpleUnit simple) return simple.armor;
        if (target is not AssembleUnit ship) return null;
        var plate = TavoDir2D.Angle(from - ship.position, ship.up) switch
        {
            >= -120 and <= 0 => ship.armorLeft,
            > 0 and < 120 => ship.armorRight,
            _ => ship.armorBack,
        };
        return plate != null && plate.IsWork() ? plate : null;
    }
}
