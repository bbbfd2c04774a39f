using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// Guns that fire at the target itself, wherever the hull points.

/// <summary>One projectile a shot, from each fire point in turn.</summary>
public class NormalShooterAA : WeaponNormalAA
{
    protected override bool FireImp()
    {
        if (_firePoints.Count == 0) return true;
        Sound(KzAudio.FireNormal);
        Launch(turn.index, AimFrom(turn.index));
        turn.Step(_firePoints.Count);
        return true;
    }

    /// <summary>A unit may order fire without a target: the shot goes straight ahead then.</summary>
    protected virtual Vector2 AimFrom(int point)
    {
        var target = attackInfoBuffed.targetLocked;
        var direction = target == null ? Vector2.Zero : AttackUtils.Towards(_firePoints[point].Position2, target.position);
        return direction == Vector2.Zero ? _firePoints[point].Up : direction;
    }
}

/// <summary>The first shot flies true, sustained fire scatters. No ship has such a weapon at present.</summary>
public class NormalShooterAARecoil : NormalShooterAA
{
    const int intervalsToSettle = 4, scatter = 5;

    float lastFireTime = -1;

    protected override Vector2 AimFrom(int point)
    {
        var hasSettled = Clock.Now - lastFireTime > intervalsToSettle / fireRateBuffed;
        lastFireTime = Clock.Now;
        return hasSettled ? base.AimFrom(point) : Maths.Rotate(base.AimFrom(point), -TavoRandom.Range(-scatter, scatter));
    }
}

/// <summary>All fire points at once, sweeping to and fro across the target. No ship has such a weapon at present.</summary>
public class NormalShooterAAStrafe : NormalShooterAA
{
    public float shootPointSpace = 3;
    public int shootPointCount = 6;
    readonly PingPong sweep = new();

    public override int attackCount => _firePoints.Count;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootPointSpace = TavoXmlUtils.ReadAttrFloat(infoNode, "shootPointSpace", shootPointSpace);
        shootPointCount = TavoXmlUtils.ReadAttrInt(infoNode, "shootPointCount", shootPointCount);
        sweep.Reset(shootPointCount / 2);
    }

    protected override void Enabled()
    {
        base.Enabled();
        sweep.Reset(shootPointCount / 2);
    }

    protected override bool FireImp()
    {
        var toTheRight = shootPointSpace * (sweep.index - shootPointCount / 2);
        for (var i = 0; i < _firePoints.Count; i++)
        {
            Sound(KzAudio.FireNormal);
            Launch(i, Maths.Rotate(AimFrom(i), -toTheRight));
        }
        sweep.Step(shootPointCount);
        return true;
    }
}
