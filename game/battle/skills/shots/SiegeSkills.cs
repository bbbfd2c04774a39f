using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A skill that has no finder: it casts itself when its pilot has brought it near enough to the enemy's base or turret.</summary>
public abstract class SiegeSkill(string usualBullet) : ShootingSkill(usualBullet)
{
    protected virtual bool WantsToCast()
    {
        var enemyBase = Pilot.IsEnemyBaseInRange(castDistance);
        attackInfo.targetLocked = enemyBase != null ? enemyBase : Pilot.IsEnemyTurretInRange(castDistance);
        return attackInfo.targetLocked != null;
    }

    public override void OnUpdate()
    {
        if (IsReady && Pilot != null && WantsToCast()) Cast();
        StepStates();
    }
}

/// <summary>Fires from every "SkillPoint" of its model.</summary>
public class SkillSapper() : SiegeSkill("Missile")
{
    SceneObject[] firePoints;

    protected override void OnNew()
    {
        base.OnNew();
        firePoints = PointsNamed("SkillPoint");
    }

    protected override void OnStartCast()
    {
        foreach (var point in firePoints) Fire(point, attackInfo);
    }
}

/// <summary>Blows its ship up: also beside an enemy ship, and when it has left the field. No ship has this skill at present.</summary>
public class SkillMakeAOE() : SiegeSkill("")
{
    protected override bool WantsToCast()
    {
        if (base.WantsToCast()) return true;
        var enemy = Pilot.FindTargetUnit(castDistance);
        var isNearShip = enemy != null && enemy.defenceType != DefenceType.Building;
        return isNearShip || KzBattle.IsOutOfBattleField(unit.position, 0);
    }

    protected override void OnStartCast()
    {
        if (CheckUnit() == null) return;
        BulletManager.CreateAOE(attackInfo.aoeEffect, unit.position, attackInfo, unit, unit.faction, unit.playerId);
        unit.curHp = 0;
    }
}
