using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Keeps an impulse on every fire point. It goes on turning while they grow, or they would slide off the target.</summary>
public abstract class ImpulseWeapon : WeaponNormal
{
    AppointImpulse[] m_myImpulse = [];

    protected int impulseCount => m_myImpulse.Length;

    protected override void Start()
    {
        defaultFireRotateStop = false;
        m_myImpulse = Mount<AppointImpulse>("Impulse");
        foreach (var impulse in m_myImpulse)
            if (impulse != null) impulse.Init(_myUnit, this);
        base.Start();
    }

    protected void Strike(int point, Unit target)
    {
        if (m_myImpulse[point] != null) m_myImpulse[point].Attack(_myUnit, target, attackInfoBuffed);
        FlashMuzzle(point);
    }
}

/// <summary>Fires an impulse from each fire point in turn.</summary>
public class ImpulseShooter : ImpulseWeapon
{
    protected override bool FireImp()
    {
        if (livingTarget != null && impulseCount > 0)
        {
            Strike(turn.index, livingTarget);
            Sound(KzAudio.FireLance);
        }
        turn.Step(impulseCount);
        return true;
    }
}

/// <summary>Fires an impulse from all fire points at once. No ship has such a weapon at present.</summary>
public class ImpulseShooterTogether : ImpulseWeapon
{
    public override int attackCount => _firePoints.Count;

    protected override bool FireImp()
    {
        if (livingTarget == null || impulseCount == 0) return false;
        for (var i = 0; i < impulseCount; i++) Strike(i, livingTarget);
        Sound(KzAudio.FireLance);
        return true;
    }
}

/// <summary>Fires a wave of impulses along the fire points, and back the next time. No ship has such a weapon at present.</summary>
public class ImpulseShooterSalvoUniform : ImpulseWeapon
{
    public float shootDuration = 0.4f;
    bool runsForward;

    public override int attackCount => _firePoints.Count;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootDuration = TavoXmlUtils.ReadAttrFloat(infoNode, "shootDuration", shootDuration);
    }

    // One step more than there are fire points: that one turns the wave round.
    protected override bool FireImp()
    {
        var target = livingTarget;
        if (target == null || impulseCount == 0) return true;
        for (var step = 0; step <= impulseCount; step++)
            ShootAfter(step * Interval(shootDuration, impulseCount), step, new Shot(0, step, target, target.life));
        return true;
    }

    protected override void Shoot(Shot shot)
    {
        if (shot.Number == impulseCount) runsForward = !runsForward;
        else if (shot.hasLivingTarget)
        {
            Sound(KzAudio.FireLance);
            Strike(runsForward ? shot.Number : impulseCount - 1 - shot.Number, shot.Target);
        }
    }
}

/// <summary>Every fire point strikes several times, and begins when it likes. No ship has such a weapon at present.</summary>
public class ImpulseMultiShooterRandom : ImpulseWeapon
{
    const float latestStart = 0.5f, shortestInterval = 0.7f;

    public float shootDuration = 2;

    public override int attackCount => infoAttackCount * _firePoints.Count;
    public override int attackCountChar => weaponInfo.attackCountChar * _firePoints.Count;

    protected override void _LoadInfo(XmlNode infoNode) =>
        shootDuration = Math.Max(TavoXmlUtils.ReadAttrFloat(infoNode, "shootDuration", shootDuration), infoAttackCount * 0.5f);

    protected override bool FireImp()
    {
        var target = livingTarget;
        if (target == null) return true;
        var interval = Math.Max(Interval(shootDuration, infoAttackCount), shortestInterval);
        for (var point = 0; point < impulseCount; point++)
        {
            var start = TavoRandom.Range(0, latestStart);
            for (var i = 0; i < infoAttackCount; i++) ShootAfter(start + i * interval, 1, new Shot(point, i, target, target.life));
        }
        return true;
    }

    protected override void Shoot(Shot shot)
    {
        if (!shot.hasLivingTarget) return;
        Strike(shot.Point, shot.Target);
        if (shot.Point == 0) Sound(KzAudio.FireLance);
    }
}
