using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A missile that strikes nothing itself: wherever it ends, it bursts.</summary>
public class MissileAOE : Missile
{
    public string aoeEffect;

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        aoeEffect = info.aoeEffect;
    }

    public override void Touched(Hit hit) => collided = true;

    public override void SelfDestory()
    {
        Explode();
        Free();
    }

    protected void Explode()
    {
        ShowHit(position);
        Burst(aoeEffect, attackInfo);
    }
}

/// <summary>An area missile that leaves smoke, and stays unseen after its burst until that has cleared.</summary>
public class MissileAOEPS : MissileAOE
{
    ParticleSystem _ps;
    SpriteRenderer body;
    bool _psFree;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        body = Object.GetBelow<SpriteRenderer>();
        _ps = Object.GetBelow<ParticleSystem>();
        base.OnNew(model, infoBullet, faction);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        _psFree = false;
        body.On = true;
        if (_ps != null) _ps.Play();
    }

    public override void SelfDestory()
    {
        Explode();
        if (_ps == null)
        {
            Free();
            return;
        }
        _psFree = true;
        body.On = false;
        flame.Shutdown(FlameCtrl.MAIN);
        _ps.Stop();
    }

    protected override void Step()
    {
        if (!_psFree) base.Step();
        else if (!_ps.IsAlive) Free();
    }
}

/// <summary>An area missile that drifts for a time before it sets off; its lights blink faster then.</summary>
public class MissileDelayAOE : MissileAOE
{
    public float delay = 1.5f;
    float delayTimer;
    bool changeColor;
    Drone2Effect effect;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        effect = FindLights();
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        changeColor = false;
        delayTimer = delay;
        if (effect != null) effect.SetDurationNormal();
    }

    protected override void Step()
    {
        delayTimer -= Clock.Delta;
        if (delayTimer >= 0)
        {
            Advance(driftSpeed);
            return;
        }
        if (!changeColor && effect != null) effect.SetDurationFast();
        changeColor = true;
        base.Step();
    }
}

/// <summary>An area missile that flies over everything to the place that the packet names, and bursts there.</summary>
public class MissilePositionAOE : Missile
{
    // Kept here: whoever sent it may aim the packet elsewhere for the next one.
    Vector2 destination;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        if (Get<Collider>() is { } collider) collider.On = false;
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        destination = info.positionDest;
        leftDistance = distance * TavoRandom.Range(0.995f, 1.005f);
    }

    public override void Touched(Hit hit) { }

    protected override void Step()
    {
        if (Common.pause) return;
        if (isSpent || Vector2.DistanceSquared(position, destination) < 1)
        {
            SelfDestory();
            return;
        }
        leftDistance -= speed * Clock.Delta;
        Object.Up = direction = destination - position;
        position = Maths.MoveTowards(position, destination, speed * Clock.Delta);
    }

    public override void SelfDestory()
    {
        Burst(attackInfo.aoeEffect, attackInfo);
        Free();
    }
}

/// <summary>A missile that bursts and throws a ring of smaller projectiles. Its launcher says which, right after the launch.</summary>
public class MissileSecondary : Missile
{
    public string flyerTypeName;
    public int attackCount;
    public float speed2 = 1000, attack2scale = 0.5f, attackDistance2;

    // One packet for all pieces, as for all shots of a gun. Each reads its distance when it sets off.
    readonly AttackInfo piece = new();

    public override void OnFree() => attackCount = 0;
    public override void Touched(Hit hit) => collided = true;

    public override void SelfDestory()
    {
        Burst(attackInfo.aoeEffect, attackInfo);
        attackInfo.CopyTo(piece);
        piece.bulletSpeed = speed2;
        piece.attack = (int)(attack2scale * piece.attack);
        for (var i = 0; i < attackCount && myUnit != null; i++)
        {
            piece.bulletDistance = attackDistance2 * TavoRandom.Range(0.8f, 1.2f);
            BulletManager.CreateBullet(flyerTypeName, KzUtils.AngleToDir(360f / attackCount * i), position, myUnit, piece);
        }
        Free();
    }
}
