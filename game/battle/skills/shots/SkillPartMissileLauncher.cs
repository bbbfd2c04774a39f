using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Volleys of missiles from points spread around the ship's edge, one after another or at random moments.</summary>
public class SkillPartMissileLauncher() : ShootingSkill("Missile")
{
    int firePointCount, attackCount;
    float fireRange, attackAngleDelta, shootDuration;
    bool fireDirForward, sequence;
    Delayed<Vector2> launches;

    protected override void OnNew()
    {
        base.OnNew();
        firePointCount = Math.Max(1, attr.info.GetInt("firePointCount", 1));
        fireRange = attr.info.GetFloat("fireRange", 120);
        if (firePointCount == 1) fireRange = 0;
        fireDirForward = attr.info.GetBool("fireDirForward", true);
        attackCount = Math.Max(1, attr.GetInt("attackCount", 10));
        attackAngleDelta = Math.Max(0, attr.info.GetFloat("attackAngleDelta", 0));
        sequence = attr.info.GetBool("sequence", true);
        shootDuration = attr.info.GetFloat("shootDuration", 1);
        launches = Later<Vector2>(Launch);
    }

    protected override void OnStartCast()
    {
        for (var point = 0; point < firePointCount; point++)
        {
            var pointAngle = Spacing(fireRange, firePointCount) * point - fireRange / 2;
            var turn = point % 2 == 0 ? attackAngleDelta : -attackAngleDelta;
            for (var i = 0; i < attackCount; i++)
            {
                var delay = sequence ? i * Spacing(shootDuration, attackCount) : TavoRandom.Range(0, shootDuration);
                launches.Add(delay, Maths.Rotate(unit.up, pointAngle + turn * (i - attackCount / 2)));
            }
        }
    }

    void Launch(Vector2 outward)
    {
        if (CheckUnit() == null) return;
        PlayFireSound();
        Fire(unit.position + outward * unit.boundRadius, fireDirForward ? unit.up : outward, Scattered());
    }
}
