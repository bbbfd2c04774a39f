using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Every "cooldown" each of its piercing rays fires three times, once in each third of "duration".</summary>
public class SkillBossRayLaser() : ShootingSkill("RayLaser")
{
    const int bursts = 3;

    RayPierce[] rays;
    Delayed<RayPierce> shots;
    float fireTimer;

    protected override void OnNew()
    {
        base.OnNew();
        var points = PointsNamed(attr.info.GetStr("skillPointName", ""));
        rays = Array.ConvertAll(points, point => Mount<RayPierce>(flyerTypeName, "Ray", point));
        foreach (var ray in rays) ray.Init(unit);
        shots = Later<RayPierce>(Shoot);
    }

    protected override void OnInit()
    {
        HoldBack(1);
        fireTimer = 0;
    }

    public override void OnUpdate()
    {
        if (HasLane && allowCast && (fireTimer -= Clock.Delta) < 0)
        {
            for (var burst = 0; burst < bursts; burst++)
                foreach (var ray in rays) shots.Add(duration / bursts * (burst + TavoRandom.Range(0f, 1f)), ray);
            fireTimer += cooldown;
            ShowUse();
        }
        base.OnUpdate();
    }

    void Shoot(RayPierce ray)
    {
        if (ray != null) ray.Attack(attackInfo);
    }
}
