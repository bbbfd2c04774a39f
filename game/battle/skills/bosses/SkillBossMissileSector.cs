using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Waves of missiles over the cast, each a row that flies straight down the field.</summary>
public class SkillBossMissileSector() : ShootingSkill("Missile")
{
    const int rowWidth = 400;

    readonly record struct Shot(SceneObject Point, float OffsetX);

    int attackCount, circleCount;
    SceneObject[] firePoints;
    Delayed<Shot> shots;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount");
        circleCount = attr.GetInt("circleCount");
        firePoints = PointsNamed(attr.info.GetStr("firePoint", "SectorPoint"));
        shots = Later<Shot>(Shoot);
    }

    protected override void OnInit() => HoldBack(3);

    protected override void OnStartCast()
    {
        var waveTime = Spacing(duration, circleCount);
        var gap = (int)Spacing(rowWidth, attackCount);
        foreach (var point in firePoints)
            for (var wave = 0; wave < circleCount; wave++)
                for (var i = 0; i < attackCount; i++)
                    shots.Add(waveTime * (wave + TavoRandom.Range(0, 0.25f)), new Shot(point, gap * i - rowWidth / 2));
    }

    void Shoot(Shot shot)
    {
        if (unit != null) Fire(shot.Point.Position2 + new Vector2(shot.OffsetX, 0), -Vector2.UnitY, Scattered(turnRate: 0));
    }
}
