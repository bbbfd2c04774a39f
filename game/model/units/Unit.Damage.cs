using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// The hull's side of a hit, who gets the credit for it, and how the hull mends.
public abstract partial class Unit
{
    public const float RECOVERY_CYCLE = 0.5f;

    static readonly Hit[] __tempHits = new Hit[16];

    /// <summary>All units that have hit its hull, shield or plates: they share in the kill.</summary>
    public readonly List<Unit> unitTakeDamage = [];

    /// <summary>Seconds until the hull mends again.</summary>
    protected float m_RTimer;

    /// <summary>Takes a hit's damage off the hull. It never kills: a unit without hull points dies in its own next frame.</summary>
    public virtual void TakeDamage(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit, int damage,
        bool overflow, IDamageSource damageSource)
    {
        if (!Common.isInBattle || !isAlive) return;
        var loss = AttackCalc.DamageOnUnit(this, attacker, target, attackFromPos, info, crit, damage, overflow, damageSource);
        if (loss == 0) return;
        curHp = AfterLoss(curHp, loss);
        if (curHp <= 0) CreditKill(attacker);
    }

    /// <summary>What is left of some hull points. A loss below 0 heals; a real one pauses the mending.</summary>
    protected int AfterLoss(int points, int loss)
    {
        if (loss < 0) return Math.Min(hp, points - loss);
        m_RTimer = ConfigBattleCalc.unitRecoveryStopOnDamage;
        return Math.Max(0, points - loss);
    }

    protected void CreditKill(Unit killer)
    {
        if (killer != null && killer.isAlive) killer.OnKillEnemy(this);
        for (var i = 0; i < unitTakeDamage.Count; i++)
        {
            var helper = unitTakeDamage[i];
            if (helper != null && helper != killer && helper.isAlive) helper.OnKillAssist(this);
        }
    }

    public virtual void OnKillEnemy(Unit unitKilled) { }
    public virtual void OnKillAssist(Unit unitKilled) { }

    // ---- called by the damage formulas: the buffs of both units may still change what is dealt ----

    public void OnDamageBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit, int realDamage,
        ref int realDamageModify, IDamageSource damageSource)
    {
        if (isAlive) buffList.OnDamageBy(attacker, target, attackFromPos, info, isCrit, realDamage, ref realDamageModify, damageSource);
        if (NoteAttacker(attacker))
            attacker.buffList.OnDamageOn(target, attackFromPos, info, isCrit, realDamage, ref realDamageModify, damageSource);
        damageSource?.OnDamageOn(this, realDamage);
    }

    public void OnShieldDamageBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit, int realDamage,
        ref int realDamageModify, IDamageSource damageSource)
    {
        if (isAlive)
            buffList.OnShieldDamageBy(attacker, target, attackFromPos, info, isCrit, realDamage, ref realDamageModify, damageSource);
        if (NoteAttacker(attacker))
            attacker.buffList.OnShieldDamageOn(target, attackFromPos, info, isCrit, realDamage, ref realDamageModify, damageSource);
        damageSource?.OnShieldDamageOn(this, realDamage);
    }

    public void OnArmorDamageBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit, int realDamage,
        ref int realDamageModify, IDamageSource damageSource)
    {
        if (isAlive)
            buffList.OnArmorDamageBy(attacker, target, attackFromPos, info, isCrit, realDamage, ref realDamageModify, damageSource);
        if (NoteAttacker(attacker))
            attacker.buffList.OnArmorDamageOn(target, attackFromPos, info, isCrit, realDamage, ref realDamageModify, damageSource);
        damageSource?.OnArmorDamageOn(this, realDamage);
    }

    /// <summary>Notes who has hit the unit. False when there is no living attacker.</summary>
    bool NoteAttacker(Unit attacker)
    {
        if (attacker == null || !attacker.isAlive) return false;
        if (isAlive && !unitTakeDamage.Contains(attacker)) unitTakeDamage.Add(attacker);
        return true;
    }

    /// <summary>Whether the unit has no working shield of its own, but stands within that of a friend.</summary>
    public bool IsProjectByOtherShield()
    {
        if (shield != null && shield.IsWork()) return false;
        var count = Collisions.Ray(Object.Position2, Vector2.Zero, 0, LayerManager.GetLayer(this).unitMask, __tempHits);
        for (var i = 0; i < count; i++)
            if (__tempHits[i].Collider.Get<Shield>() is { } other && other.IsWork()) return true;
        return false;
    }

    void Regenerate()
    {
        var rate = hpRpsBuffed;
        if (rate < 1) return;
        m_RTimer -= Clock.Delta;
        if (m_RTimer >= 0) return;
        m_RTimer += RECOVERY_CYCLE;
        curHp = Math.Min(hp, curHp + (int)(rate * RECOVERY_CYCLE));
    }
}
