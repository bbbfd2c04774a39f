using System.Numerics;
using Lampwarden.Engine;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>A missile to a point, which leaves a gun post where it strikes.</summary>
public class SkillBaseShootGuard() : BaseShootingSkill(CastType.Click, "BigPositionAOEMissile")
{
    const string unitName = "Human_ShootGuard";
    const float buildDelay = 0.25f;

    float lifeDuration;
    IBullet missile;
    Vector2 buildPoint;
    int lane;
    Unit guard;
    bool isGuardPlaced;
    Delayed<Vector2> building;

    protected override void OnNew()
    {
        base.OnNew();
        lifeDuration = attr.Get("lifeDuration");
        castRadius = attackInfo.aoeRadius;
        building = Later<Vector2>(PlaceGuard);
    }

    public override void ApplySkillAttrToUnitAttr() => PassBonusTo(unitName, WeaponAttackAddPercent, HpAddPercent, DefenceAddPercent);

    protected override void OnStartCast()
    {
        attackInfo.positionDest = buildPoint = castPosition;
        missile = Fire(BehindBase(castPosition.X, 400), Forward, attackInfo);
        lane = Lanes._CheckNearestChannel(castPosition.X);
        isGuardPlaced = false;
    }

    public override void OnUpdate()
    {
        if (Mortal.Alive(missile)) FollowMissile();
        if (isGuardPlaced && (guard == null || guard.isDie)) Cancel();
        base.OnUpdate();
    }

    void FollowMissile()
    {
        if (!missile.isFree && missile.Object.IsActive)
        {
            buildPoint = missile.Object.Position2;
            return;
        }
        missile = null;
        building.Add(buildDelay, buildPoint);
    }

    void PlaceGuard(Vector2 point)
    {
        if (KzBattle.isGameEnd || Kz2BattleMain.instance == null || unit == null) return;
        guard = Send(unitName, lane);
        if (guard == null) return;
        guard.ResetPosition(point, isPlayer0 ? 0 : 180);
        guard.Get<KzUnitAI_ShootGuard>().InitShootGuard(lifeDuration);
        isGuardPlaced = true;
    }
}
