using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A skill with an attack and a projectile of its own. It takes no exclusive lock.</summary>
/// <param name="usualBullet">For a table that names no "bullet".</param>
public abstract class ShootingSkill(string usualBullet) : Skill
{
    public AttackInfo attackInfo;
    public string flyerTypeName = usualBullet;

    protected override void OnNew()
    {
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        flyerTypeName = attr.info.GetStr("bullet", flyerTypeName);
    }

    protected override void OnStartCast() { }
    protected override void OnEndCast() { }

    protected void PlayFireSound() =>
        KzAudioPlayer.Play(InfoBullet.Get(flyerTypeName)?.param.GetEnum("fireSound", KzAudio.FireNormal) ?? KzAudio.None);

    protected IBullet Fire(Vector2 from, Vector2 direction, AttackInfo shot) =>
        BulletManager.CreateBullet(flyerTypeName, direction, from, unit, shot);

    protected IBullet Fire(SceneObject point, AttackInfo shot) => Fire(point.Position2, point.Up, shot);

    /// <summary>A copy of the attack whose range and turn rate are off by up to these shares, so that no two missiles fly alike.</summary>
    protected AttackInfo Scattered(float range = 0.2f, float turnRate = 0.1f)
    {
        var shot = attackInfo.Copy();
        shot.bulletDistance *= Around(range);
        if (turnRate > 0) shot.bulletRotateSpeed *= Around(turnRate);
        return shot;
    }

    protected static float Around(float share) => TavoRandom.Range(1 - share, 1 + share);

    /// <summary>Missiles to all sides, the first at the given angle.</summary>
    protected void FireRing(Vector2 center, int count, float firstAngle)
    {
        const float radius = 200;
        for (var i = 0; i < count; i++)
        {
            var direction = KzUtils.AngleToDir(360f / count * i + firstAngle);
            Fire(center + direction * radius, direction, Scattered(turnRate: 0.3f));
        }
    }
}
