using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A shell with an engine. How it steers is up to the packet's <see cref="MissileType"/>.</summary>
public class Missile : Bullet
{
    /// <summary>How fast a missile drifts from its launcher before its engine starts.</summary>
    protected const float driftSpeed = 150;

    public Unit destTarget;

    /// <summary>Where on a very large target the missile aims.</summary>
    public Vector2 largeDestOffset;
    public readonly FlameCtrl flame = new();

    /// <summary>The lane in which it looks for targets; -1 for none.</summary>
    public int channel = -1;
    public MissileType missileType = MissileType.Normal;

    protected bool hasTarget => destTarget != null && destTarget.isAlive;
    protected Vector2 wayToTarget => destTarget.position + largeDestOffset - position;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        Unit.TakeLooks(Get<SpriteRenderer>(), "Model/Bullet", faction);
        flame.AddEffect(Object, faction, model);
        Object.Tell<ISetSpeed, float>(infoBullet.param.GetFloat("speed", 0), static (trail, speed) => trail.MC_SetSpeed(speed), below: true);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        missileType = info.missileType;
        flame.Start(FlameCtrl.MAIN);
        channel = fromUnit != null && fromUnit.Get<KzUnitAI>() is { } pilot ? pilot.channel : -1;
        destTarget = null;
        largeDestOffset = Vector2.Zero;
        if (missileType is not (MissileType.Guide or MissileType.Trace or MissileType.GuideAuto)) return;

        destTarget = info.targetLocked != null ? info.targetLocked : fromUnit.targetLocked;
        if (!hasTarget && channel >= 0) FindTarget();
        else if (destTarget != null && destTarget.isVeryLarge)
            largeDestOffset = destTarget.boundCenter2 + TavoRandom.InsideCircle() * destTarget.boundRadius2 * 0.8f;
    }

    /// <summary>An enemy of its lane, else the lane's turret, else its base.</summary>
    public override void FindTarget()
    {
        destTarget = null;
        largeDestOffset = Vector2.Zero;
        if (channel < 0 || playerId is not (0 or 1) || KzBattle.chlUnits == null) return;
        var enemy = FactionRelationship.GetOppPlayerId(playerId);
        destTarget = FindShip(KzBattle.chlUnits[enemy][channel]);
        if (destTarget == null && KzBattle.hasTurret) destTarget = KzBattle.GetBaseTurret(enemy, channel);
        if (!hasTarget) destTarget = KzBattle.GetBase(enemy, channel);
        if (destTarget != null && destTarget.isVeryLarge) largeDestOffset = TavoRandom.InsideCircle() * destTarget.boundRadius;
    }

    // The list begins with the foremost ship. In a single wide lane that need not be the nearest.
    Unit FindShip(TavoLinkedList<KzUnitAI> lane)
    {
        Unit nearest = null;
        var least = float.MaxValue;
        foreach (var pilot in lane)
        {
            var ship = pilot == null ? null : pilot.unit;
            if (ship == null || !ship.isAlive || Math.Abs(ship.position.Y) > KzConst.battleFaraway) continue;
            if (KzBattle.isBattleKz) return ship;
            var distance = Vector2.DistanceSquared(ship.position, position);
            if (distance < least) (nearest, least) = (ship, distance);
        }
        return nearest;
    }

    protected override void Frame()
    {
        // The dead come back from the pool as other ships.
        if (!hasTarget) destTarget = null;
        Step();
    }

    protected virtual void Step()
    {
        if (missileType == MissileType.GuideAuto && !hasTarget) FindTarget();
        if (hasTarget && Follows(wayToTarget)) TurnTo(wayToTarget, rotateSpeed);
        if (missileType != MissileType.Error) Advance(speed);
        if (isSpent) SelfDestory();
    }

    bool Follows(Vector2 way) => missileType switch
    {
        MissileType.Guide => Vector2.Dot(direction, way) > 0,
        MissileType.Trace or MissileType.GuideAuto => true,
        _ => false,
    };

    protected void TurnTo(Vector2 way, float turnRate)
    {
        if (turnRate > 0) KzUtils.RotateToDir(way, Object, turnRate);
        direction = Object.Up;
    }

    /// <summary>Its blinking lights, in its side's colour; null when it has none.</summary>
    protected Drone2Effect FindLights()
    {
        var lights = Object.GetBelow<Drone2Effect>();
        if (lights != null) lights.SetColorFast(Common.factions[faction].focusColor);
        return lights;
    }
}

/// <summary>Drifts with a cold engine for a time before it sets off.</summary>
public class MissileDelay : Missile
{
    public float delay = 2;
    float delayTimer;

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        delayTimer = delay;
        flame.Stop(FlameCtrl.MAIN);
    }

    protected override void Step()
    {
        delayTimer -= Clock.Delta;
        if (delayTimer >= 0)
        {
            Advance(driftSpeed);
            return;
        }
        flame.Start(FlameCtrl.MAIN);
        base.Step();
    }
}

/// <summary>A missile that is only for show: it hurts nobody and leaves no mark.</summary>
public class MissileViewOnly : Missile
{
    public override void Touched(Hit hit) => collided = true;
    public override void SelfDestory() => Free();
}

/// <summary>Does no damage, but cripples the engines of all ordinary ships near where it strikes.</summary>
public class MissileEngineTearer : Missile
{
    const UnitType unmoved = UnitType.SuperShip | UnitType.Building | UnitType.Base;

    /// <summary>The skill that the missile comes from; its launcher sets it right after the launch.</summary>
    public Skill skill;
    readonly AreaSweep sweep = new();

    public override void OnFree() => skill = null;

    public override void Touched(Hit hit)
    {
        if (collided) return;
        collided = true;
        ShowHit(hit.Point);
        if (skill == null) return;
        sweep.Circle(position, attackInfo.aoeRadius, side);
        while (sweep.NextUnit())
            if (!sweep.pick.ownUnit.IsTypeUnit(unmoved)) Buff.Give(sweep.pick.ownUnit, skill, "EngineTearer");
    }
}
