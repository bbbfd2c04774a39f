using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lets its pilot make the ship proof against all damage for a moment.</summary>
public class BuffAssassin : Buff
{
    const float invincibleSeconds = 1.5f;

    public float timerInvincible;

    public void StartInvincible() => timerInvincible = invincibleSeconds;
    public void EndInvincible() => timerInvincible = 0;

    protected override void OnInit()
    {
        damageByEffect = true;
        timerInvincible = 0;
    }

    protected override void OnUpdate()
    {
        if (timerInvincible > 0) timerInvincible -= Clock.Delta;
    }

    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Protect(ref realDamageModify);
    public override void OnShieldDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Protect(ref realDamageModify);
    public override void OnArmorDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => Protect(ref realDamageModify);

    void Protect(ref int damage)
    {
        if (timerInvincible > 0) damage = 0;
    }
}
