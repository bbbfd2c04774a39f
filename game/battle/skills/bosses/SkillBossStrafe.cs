using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Each of its points sweeps a quarter circle with shots, to and fro without a break; neighbours sweep in opposite directions.</summary>
public class SkillBossStrafe() : ShootingSkill("Missile")
{
    const float arc = 90, firstSweep = 1;
    const int muzzleWidth = 160;

    readonly record struct Shot(SceneObject Point, float OffsetX, Vector2 Direction);

    int attackCount;
    SceneObject[] firePoints;
    Delayed<Shot> shots;
    float fireTimer;
    bool isBackwards;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount");
        firePoints = PointsNamed("Strafe");
        shots = Later<Shot>(Shoot);
    }

    protected override void OnInit()
    {
        fireTimer = Common.isInBattle ? firstSweep : float.PositiveInfinity;
        isBackwards = false;
    }

    public override void OnUpdate()
    {
        if ((fireTimer -= Clock.Delta) <= 0)
        {
            for (var k = 0; k < firePoints.Length; k++) Sweep(firePoints[k], backwards: k % 2 == 0 ? isBackwards : !isBackwards);
            isBackwards = !isBackwards;
            fireTimer += duration;
        }
        base.OnUpdate();
    }

    void Sweep(SceneObject point, bool backwards)
    {
        var rightmost = KzUtils.DirToAngle(point.Up) - arc / 2;
        var gap = (int)Spacing(muzzleWidth, attackCount);
        for (var i = 0; i < attackCount; i++)
        {
            var place = backwards ? attackCount - 1 - i : i;
            var direction = KzUtils.AngleToDir(rightmost + Spacing(arc, attackCount) * place);
            shots.Add(Spacing(duration, attackCount) * i, new Shot(point, muzzleWidth / 2 - gap * place, direction));
        }
    }

    void Shoot(Shot shot)
    {
        if (unit == null || shot.Point == null) return;
        var right = TavoDir2D.Rotate90(shot.Point.Up, -1);
        Fire(shot.Point.Position2 + right * shot.OffsetX, shot.Direction, attackInfo);
    }
}
