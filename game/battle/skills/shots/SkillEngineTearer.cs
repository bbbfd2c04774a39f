using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One missile at the target. Its blast slows the enemies around by "speedDownPercent" for "effectTime". No ship has this skill at
/// present.
/// </summary>
[GivesBuffs(typeof(BuffEngineTearer))]
public class SkillEngineTearer() : ShootingSkill("PositionAOEMissile")
{
    protected override void OnStartCast()
    {
        if (target == null || target.single == null)
        {
            TavoLog.Error($"SkillEngineTearer.OnStartCast: {(target == null ? "target" : "target.single")} is null");
            return;
        }
        attackInfo.targetLocked = target.single;
        var direction = DirectionTo(target.single, unit.position);
        PlayFireSound();
        if (Fire(unit.position + direction * unit.boundRadius, direction, attackInfo) is MissileEngineTearer missile) missile.skill = this;
    }
}
