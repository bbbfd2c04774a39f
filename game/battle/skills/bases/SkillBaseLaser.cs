using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Pairs of piercing rays along a whole lane: the first of a pair anywhere in it, the second a good way beside the first.</summary>
public class SkillBaseLaser() : BaseShootingSkill(CastType.Click, "RayLaser")
{
    const float halfWidth = KzConst.battleKzmoveChannelHalfWidth, secondRayLag = 0.35f;

    readonly record struct Shot(RayPierce Ray, float X);

    RayPierce ray, ray2;
    Delayed<Shot> shots;

    protected override void OnNew()
    {
        base.OnNew();
        (ray, ray2) = (MakeRay(), MakeRay());
        shots = Later<Shot>(Shoot);
    }

    RayPierce MakeRay()
    {
        var made = BulletManager.CreateUnmanaged<RayPierce>(flyerTypeName, unit, unit.Object);
        if (made == null) return null;
        Keep(made.Object);
        made.Init(unit);
        return made;
    }

    protected override void OnStartCast()
    {
        var center = KzBattle.gameMode == KzGameMode.Movie ? 0 : LaneX;
        var pairTime = Spacing(duration, attackCount);
        for (var i = 0; i < attackCount; i++)
        {
            var first = TavoRandom.Range(-halfWidth, halfWidth);
            var second = first + TavoRandom.Range(halfWidth / 2, halfWidth);
            if (second > halfWidth) second -= 2 * halfWidth;
            shots.Add(pairTime * i, new Shot(ray, center + first));
            shots.Add(pairTime * (i + secondRayLag), new Shot(ray2, center + second));
        }
    }

    void Shoot(Shot shot)
    {
        if (shot.Ray == null) return;
        shot.Ray.Object.Position = new Vector3(BehindBase(shot.X, 1000), -1);
        shot.Ray.Object.Up = Forward;
        shot.Ray.Attack(attackInfo);
    }
}
