using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Missiles at the target, by turns a little left and right of it.</summary>
public class SkillTechMissileShooter() : ShootingSkill("PositionAOEMissile")
{
    const float sideAngle = 10;

    int attackCount;
    Delayed<float> launches;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount", 1);
        launches = Later<float>(Launch);
    }

    protected override void OnStartCast()
    {
        for (var i = 0; i < attackCount; i++)
        {
            PlayFireSound();
            launches.Add(i == 0 ? 0 : TavoRandom.Range(0.2f, 0.4f), i % 2 == 0 ? sideAngle : -sideAngle);
        }
    }

    void Launch(float turn)
    {
        if (unit == null) return;
        var enemy = target?.single;
        var shot = Scattered();
        shot.targetLocked = enemy != null && enemy.isAlive ? enemy : null;
        var aim = shot.targetLocked != null ? DirectionTo(enemy, unit.position) : unit.up;
        var direction = Maths.Rotate(aim, turn);
        Fire(unit.position + direction * unit.boundRadius, direction, shot);
    }
}
