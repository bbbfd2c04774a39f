using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>One lance that holds the first enemy ship straight ahead of its point. No ship has this skill at present.</summary>
public class SkillBossRayLance() : ShootingSkill("Lance_1")
{
    const float searchInterval = 0.2f;

    static readonly Hit[] hits = new Hit[Const.CAST_HIT_CACHE_COUNT];

    readonly TargetPick pick = new();
    SceneObject point;
    AppointLance lance;
    Unit ahead;
    float pickTimer;

    protected override void OnNew()
    {
        base.OnNew();
        point = PointsNamed(attr.info.GetStr("firePoint", "LancePoint")).FirstOrDefault();
        if (point == null) return;
        lance = Mount<AppointLance>(flyerTypeName, "Lance", point, depth: -1);
        lance.Init(unit, null, attackInfo);
    }

    protected override void OnInit()
    {
        HoldBack(1);
        ahead = null;
        pickTimer = 0;
    }

    protected override void OnFree()
    {
        if (lance != null) lance.EndAttack();
    }

    public override void OnUpdate()
    {
        if (allowCast && lance != null)
        {
            if (pickTimer <= 0)
            {
                ahead = FirstShipAhead();
                pickTimer = searchInterval;
            }
            pickTimer -= Clock.Delta;
            if (!lance.inAttack && ahead != null && ahead.isAlive) lance.Attack(ahead, attackInfo, duration);
        }
        base.OnUpdate();
    }

    Unit FirstShipAhead()
    {
        var count = Collisions.Ray(point.Position2, point.Up, castDistance, LayerManager.GetLayer(unit).oppUnitMask, hits);
        for (var i = 0; i < count; i++)
            if (pick.From(hits[i]) && !pick.ownUnit.isSpecial && pick.ownUnit.defenceType != DefenceType.Building) return pick.ownUnit;
        return null;
    }
}
