using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Wanders towards its target in zigzags, then pounces.</summary>
public class MissileCruise : MissileAOE
{
    const float pounceSpeed = 3, pounceTurning = 4;

    /// <summary>Earliest and latest end of the wandering, after a random delay.</summary>
    public float readyTimeMin = 0.5f, readyTimeMax = 1.5f, randomDelayTime = 0.5f;

    /// <summary>It pounces early once the target is nearer than the missile's range, shortened by this share.</summary>
    public float readyDistanceRate = 0.2f;
    public bool attackState;

    Vector2 randomTarget;
    float readyTimer, readyTargetDistance;
    int nextTurn = 1;
    Drone2Effect effect;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        readyTimeMin = infoBullet.param.GetFloat("readyTimeMin", readyTimeMin);
        readyTimeMax = infoBullet.param.GetFloat("readyTimeMax", readyTimeMax);
        readyDistanceRate = infoBullet.param.GetFloat("readyDistanceRate", readyDistanceRate);
        randomDelayTime = infoBullet.param.GetFloat("randomDelayTime", randomDelayTime);
        base.OnNew(model, infoBullet, faction);
        effect = FindLights();
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        readyTimer = -TavoRandom.Range(0, randomDelayTime);
        readyTargetDistance = TavoRandom.Range(0.8f, 1.2f) * distance * (1 - readyDistanceRate);
        nextTurn = TavoRandom.Range(0, 2) == 0 ? 1 : -1;
        attackState = false;
        _SetNewRandomTarget();
        if (effect != null) effect.SetDurationSlow();
    }

    void _SetNewRandomTarget()
    {
        var ahead = destTarget != null && !destTarget.isVeryLarge ? AttackUtils.Towards(position, destTarget.position) : Object.Up;
        randomTarget = position + Maths.Rotate(ahead, -TavoRandom.Range(20f, 40f) * nextTurn) * TavoRandom.Range(300f, 400f);
        nextTurn = -nextTurn;
    }

    protected override void Step()
    {
        if (!hasTarget)
        {
            FindTarget();
            _SetNewRandomTarget();
        }
        if (!attackState) PounceWhenReady();
        if (attackState)
        {
            if (hasTarget) TurnTo(wayToTarget, pounceTurning * rotateSpeed);
            Advance(pounceSpeed * speed);
        }
        else Wander();
        if (isSpent) SelfDestory();
    }

    void PounceWhenReady()
    {
        readyTimer += Clock.Delta;
        if (readyTimer <= readyTimeMin || !hasTarget) return;
        attackState = readyTimer > readyTimeMax || TavoDir2D.DistanceLessThan(position, destTarget.position, readyTargetDistance);
        if (attackState && effect != null) effect.SetDurationFast();
    }

    void Wander()
    {
        var way = randomTarget - position;
        if (Vector2.Dot(Object.Up, way) <= 0 || way.LengthSquared() < 25) _SetNewRandomTarget();
        TurnTo(way, rotateSpeed);
        Advance(speed);
    }
}
