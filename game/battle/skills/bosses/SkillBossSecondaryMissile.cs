using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>From each point, at some moment of the cast, a missile that bursts into a ring of "bullet2".</summary>
public class SkillBossSecondaryMissile() : ShootingSkill("MissileShort")
{
    int attackCount;
    string flyerTypeName2;
    float attack2scale, attackDistance2, speed2;
    SceneObject[] firePoints;
    Delayed<SceneObject> shots;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount");
        firePoints = PointsNamed(attr.info.GetStr("firePoint", "SecondaryPoint"));
        flyerTypeName2 = attr.info.GetStr("bullet2", "");
        attack2scale = attr.info.GetFloat("attack2scale", 0.5f);
        attackDistance2 = attr.info.GetFloat("attackDistance2", attackInfo.bulletDistance);
        speed2 = attr.info.GetFloat("speed2", 1000);
        shots = Later<SceneObject>(Shoot);
    }

    protected override void OnInit() => HoldBack(3);

    protected override void OnStartCast()
    {
        foreach (var point in firePoints) shots.Add(TavoRandom.Range(0, duration), point);
    }

    void Shoot(SceneObject point)
    {
        if (unit == null) return;
        var shot = Scattered(range: 0.3f, turnRate: 0);
        shot.bulletSpeed *= Around(0.2f);
        var fired = Fire(point, shot);
        if (fired is MissileSecondary missile)
        {
            missile.flyerTypeName = flyerTypeName2;
            missile.attackCount = attackCount;
            missile.attack2scale = attack2scale;
            missile.attackDistance2 = attackDistance2;
            missile.speed2 = speed2;
        }
        else if (Mortal.Alive(fired)) TavoLog.Error($"{this}: the projectile \"{flyerTypeName}\" is no {nameof(MissileSecondary)} and cannot split.");
    }
}
