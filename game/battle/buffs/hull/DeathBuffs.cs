using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// While the owner of the aura lives, a unit that dies in it fires the aura's projectile. No ship gets this buff at present.
/// </summary>
public class BuffAuraDeathAttack : Buff
{
    public override void OnDie()
    {
        if (srcSkill is not SkillAuraBuffAttackInfo aura || aura.unit == null || !aura.unit.isAlive) return;
        BulletManager.CreateBullet(aura.bulletName, unitOn.up, unitOn.position, unitOn, aura.attackInfo);
    }
}

/// <summary>
/// When its unit dies the screen flashes red, and a moment later every enemy is struck. No ship gets this buff at present.
/// </summary>
public class BuffDeathAllDamage : Buff
{
    const float delay = 0.3f;

    // By then the buff and its unit may be back in their pools.
    readonly record struct Death(Unit Unit, Vector2 Position, int PlayerId, int Faction, AttackInfo Attack);

    static readonly Delayed<Death> strikes = new(nameof(BuffDeathAllDamage), StrikeAll, realTime: true);
    static readonly TargetPick pick = new();
    static readonly List<Unit> enemies = [];

    public override void OnDie()
    {
        if (srcSkill is not SkillSelfBuffAttackInfo skill) return;
        var unit = skill.unit;
        EffectManager.CreateEffect("ScreenBlink", "Red", Color.White, unit.style, Vector3.Zero);
        strikes.Add(delay, new Death(unit, unit.position, unit.playerId, unit.faction, skill.attackInfo));
    }

    static void StrikeAll(Death death)
    {
        if (KzBattle.isGameStop) return;
        enemies.AddRange(UnitManager.GetUnits(1 - death.PlayerId));
        try
        {
            foreach (var enemy in enemies)
                if (enemy != null && enemy.isAlive && pick.From(enemy, death.Position, randomPoint: true))
                    death.Attack.AttackOn(pick, death.Position, death.Unit, death.Attack.hitEffect, death.Faction, null);
        }
        finally { enemies.Clear(); }
    }
}
