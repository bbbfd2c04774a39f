using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>"fireRate" volleys a second: the even points at the first enemy of the lane, the odd ones at the second.</summary>
public class SkillBossAutoShooter() : ShootingSkill("Missile")
{
    const float searchInterval = 0.25f, muzzleScatter = 30;

    readonly Unit[] targets = new Unit[2];
    SceneObject[] firePoints;
    float fireRate, fireTimer, searchTimer;

    protected override void OnNew()
    {
        base.OnNew();
        fireRate = attr.Get("fireRate");
        firePoints = PointsNamed("AutoFire");
    }

    protected override void OnInit()
    {
        HoldBack(1);
        fireTimer = searchTimer = 0;
        Array.Clear(targets);
    }

    public override void OnUpdate()
    {
        searchTimer -= Clock.Delta;
        if ((fireTimer -= Clock.Delta) <= 0)
        {
            if (!IsThere(targets[0]) || !IsThere(targets[1])) FindTargets();
            for (var k = 0; k < firePoints.Length; k++) Shoot(firePoints[k].Position2, targets[k % 2]);
            fireTimer += 1 / fireRate;
        }
        base.OnUpdate();
    }

    static bool IsThere(Unit enemy) => enemy != null && enemy.isAlive;

    void FindTargets()
    {
        if (searchTimer > 0) return;
        searchTimer = searchInterval;
        Array.Clear(targets);
        var found = 0;
        foreach (var enemy in EnemiesInLane)
        {
            if (Math.Abs(enemy.position.Y) <= KzConst.battleFaraway) targets[found++] = enemy;
            if (found == targets.Length) return;
        }
    }

    void Shoot(Vector2 from, Unit enemy)
    {
        if (!IsThere(enemy) || Math.Abs(enemy.position.Y - from.Y) > castDistance) return;
        Fire(from + KzUtils.V3toV2(TavoRandom.InsideSphere()) * muzzleScatter, DirectionTo(enemy, from), attackInfo);
    }
}
