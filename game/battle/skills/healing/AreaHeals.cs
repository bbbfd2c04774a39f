using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Mends "hpRecoverPercent" of the hull of every other friend within "radius", whenever it is ready. No ship has this skill at
/// present.
/// </summary>
public class SkillMedic : Skill
{
    public float hpRecoverPercent, radius;

    protected override void OnNew()
    {
        mode = SkillMode.TriggerCast;
        hpRecoverPercent = attr.Get("hpRecoverPercent");
        radius = attr.Get("radius");
    }

    protected override void OnStartCast()
    {
        foreach (var friend in UnitManager.GetUnits(unit.playerId))
        {
            if (friend == null || friend == unit || !friend.isAlive || !IsWithin(radius, friend)) continue;
            EffectManager.CreateEffect("Medic", "", Color.White, friend.style, new Vector3(friend.position, 0));
            Points.Refill(ref friend.curHp, friend.hp, (int)(hpRecoverPercent / 100 * friend.hp));
        }
    }

    protected override void OnEndCast() { }
}

/// <summary>Gives "recover" points to every worn shield within "radius", its own too. The medic's pilot casts it.</summary>
public class SkillMedicShield : Skill
{
    public int recover;
    public float radius;

    protected override void OnNew()
    {
        recover = attr.GetInt("recover");
        radius = attr.Get("radius");
    }

    protected override void OnStartCast()
    {
        EffectManager.CreateEffect("MedicShield", "", Color.White, unit.style, new Vector3(unit.position, 0));
        foreach (var friend in UnitManager.GetUnits(unit.playerId))
        {
            if (friend == null || !friend.isAlive || !IsWithin(radius, friend)) continue;
            var shield = friend.shield;
            if (shield == null || shield.curHp >= shield.hp) continue;
            UnitPop.ShieldGain(friend, Points.Refill(ref shield.curHp, shield.hp, recover), height: 1);
            shield.Renew();
        }
    }

    protected override void OnEndCast() { }
}
