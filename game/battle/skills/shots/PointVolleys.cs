using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One shot from each of a row of named points: all at once, or one after another over the cast. With "angleDiff" each point's
/// missile turns at a different rate, so the volley opens like a hand. A volley that has begun outlives its ship.
/// </summary>
public abstract class PointVolley(string usualBullet) : ShootingSkill(usualBullet)
{
    const float instant = 0.001f;

    readonly record struct Shot(SceneObject Point, float TurnFactor);

    SceneObject[] firePoints;
    protected SceneObject[] firePoints2 = [];
    protected bool randomTime;
    bool angleDiff;
    Delayed<Shot> shots;

    protected override void OnNew()
    {
        base.OnNew();
        firePoints = PointsNamed(attr.info.GetStr("firePoint", ""));
        angleDiff = attr.info.GetBool("angleDiff", false);
        shots = Later<Shot>(Shoot);
    }

    protected override void OnStartCast()
    {
        Volley(firePoints, firstTurnFactor: 1.2f, turnSpread: duration < instant ? -0.4f : -0.2f);
        Volley(firePoints2, firstTurnFactor: 0.8f, turnSpread: 0.4f);
    }

    void Volley(SceneObject[] points, float firstTurnFactor, float turnSpread)
    {
        // Both rows step by the size of the first.
        var turnStep = turnSpread / Math.Max(1, firePoints.Length);
        for (var i = 0; i < points.Length; i++)
        {
            var shot = new Shot(points[i], angleDiff ? firstTurnFactor + turnStep * i : 1);
            if (duration < instant) Shoot(shot);
            else shots.Add(randomTime ? TavoRandom.Range(0, duration) : Spacing(duration, points.Length) * i, shot);
        }
    }

    void Shoot(Shot shot)
    {
        if (unit == null) return;
        var attack = Scattered(turnRate: 0);
        attack.bulletRotateSpeed *= shot.TurnFactor;
        Fire(shot.Point, attack);
    }
}

/// <summary>No ship has this skill at present.</summary>
public class SkillStone() : PointVolley("Stone1")
{
    float delay;

    protected override void OnNew()
    {
        base.OnNew();
        randomTime = attr.info.GetBool("randomTime", false);
        delay = attr.info.GetFloat("delay", 3);
    }

    protected override void OnInit() => HoldBack(delay);
}
