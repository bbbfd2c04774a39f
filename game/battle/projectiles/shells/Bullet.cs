using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A shell: it flies straight, strikes the first thing that it touches, and ends there or at its range.</summary>
public class Bullet : Projectile, ITouching
{
    public AttackInfo attackInfo;
    public Vector2 direction;
    public float speed, rotateSpeed, distance, leftDistance;
    public Unit myUnit;
    public int playerId;

    /// <summary>Whether the shell has met something and ends in its next step.</summary>
    public bool collided;
    public string hitEffect;
    public readonly TargetPick targetPick = new();
    protected FactionLayer side;

    protected Vector2 position { get => Object.Position2; set => Object.Position2 = value; }
    protected bool isSpent => leftDistance < 0 || collided;

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        side = LayerManager.GetLayer(fromUnit);
        Object.Layer = side.flyerLayer;
        Object.Position = new Vector3(p, 0);
        Object.Up = direction = dir;
        myUnit = fromUnit;
        this.playerId = fromUnit.playerId;
        attackInfo = info;
        speed = info.bulletSpeed;
        rotateSpeed = info.bulletRotateSpeed;
        distance = info.bulletDistance;
        hitEffect = info.hitEffect;
        leftDistance = distance * TavoRandom.Range(0.95f, 1.05f);
        collided = false;
    }

    public virtual void FindTarget() { }

    protected override void Frame()
    {
        if (Common.pause) return;
        Advance(speed);
        if (isSpent) SelfDestory();
    }

    protected void Advance(float pace)
    {
        var step = pace * Clock.Delta;
        position += direction * step;
        leftDistance -= step;
    }

    public virtual void Touched(Hit hit)
    {
        if (collided) return;
        collided = true;
        if (targetPick.From(hit)) attackInfo.AttackOn(targetPick, position, myUnit, hitEffect, faction, model.color, null);
        else if (targetPick.pickedButInvalid) ShowHit(hit.Point, targetPick.invalidUnit.tempEffectNode);
    }

    public virtual void SelfDestory()
    {
        if (!collided) ShowHit(position);
        Free();
    }

    protected void ShowHit(Vector2 point, SceneObject on = null) =>
        EffectManager.CreateHitEffect(hitEffect, faction, model.color, new Vector3(point, 0), on);

    /// <summary>Sets off the packet's area attack where the shell is.</summary>
    protected void Burst(string blast, AttackInfo info) => BulletManager.CreateAOE(blast, position, info, myUnit, faction, playerId);
}

/// <summary>A shell that flies on through everything, and strikes each unit once.</summary>
public class BulletPenetrate : Bullet
{
    readonly AttackUtils.AttackRangeFilter m_Filter = new();

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        m_Filter.Clear();
    }

    public override void Touched(Hit hit)
    {
        if (collided || !targetPick.From(hit) || !m_Filter.Test(targetPick)) return;
        attackInfo.AttackOn(targetPick, position, myUnit, hitEffect, faction, null);
    }
}

/// <summary>A shell that draws a trail, and stays where it ends until that has faded.</summary>
public class BulletTrail : Bullet
{
    Trail _renderer;
    Collider _collider;
    SpriteRenderer head;
    bool destroyed;
    float fadeLeft;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        _renderer = Object.GetBelow<Trail>();
        _collider = Get<Collider>();
        head = Get<SpriteRenderer>();
        if (_renderer != null) _renderer.Time = infoBullet.param.GetFloat("trailTime", _renderer.Time);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        if (_renderer != null) _renderer.Clear();
        SetDestroyed(false);
    }

    protected override void Frame()
    {
        if (!destroyed) base.Frame();
        else if ((fadeLeft -= Clock.RealDelta) <= 0) Free();
    }

    public override void SelfDestory()
    {
        if (destroyed) return;
        if (!collided) ShowHit(position);
        SetDestroyed(true);
        if (_renderer != null) fadeLeft = _renderer.Time;
        else Free();
    }

    void SetDestroyed(bool isDestroyed)
    {
        destroyed = isDestroyed;
        if (_collider != null) _collider.On = !isDestroyed;
        if (head != null) head.On = !isDestroyed;
    }
}
