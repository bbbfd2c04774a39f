using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One projectile from every fire point, spread over a short time. The kinds differ in who fires when.</summary>
public abstract class SalvoShooter : WeaponNormal
{
    public float shootDuration = 0.1f;

    public override int attackCount => _firePoints.Count;

    protected abstract void PlanSalvo(int count);

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootDuration = TavoXmlUtils.ReadAttrFloat(infoNode, "shootDuration", shootDuration);
    }

    protected override bool FireImp()
    {
        if (_firePoints.Count == 1) Shoot(new Shot(0));
        else PlanSalvo(_firePoints.Count);
        return true;
    }

    protected override void Shoot(Shot shot)
    {
        Sound(KzAudio.FireNormal);
        Launch(shot.Point);
    }
}

/// <summary>From the first to the last, evenly.</summary>
public class NormalShooterSalvoUniform : SalvoShooter
{
    protected override void PlanSalvo(int count)
    {
        for (var i = 0; i < count; i++) ShootAfter(i * Interval(shootDuration, count), i, new Shot(i));
    }
}

/// <summary>Each whenever it likes.</summary>
public class NormalShooterSalvoRandom : SalvoShooter
{
    protected override void PlanSalvo(int count)
    {
        for (var i = 0; i < count; i++) ShootAfter(TavoRandom.Range(0, shootDuration), 1, new Shot(i));
    }
}

/// <summary>The same without aiming.</summary>
public class NormalShooterSalvoRandomNA : NormalShooterSalvoRandom
{
    protected override bool AimAt(TargetFinder finder) => true;
}

/// <summary>Evenly, in a new order every time.</summary>
public class NormalShooterSalvoDisorder : SalvoShooter
{
    protected override void PlanSalvo(int count)
    {
        Span<int> order = stackalloc int[count];
        for (var i = 0; i < count; i++)
        {
            var place = TavoRandom.Range(0, i + 1);
            order[i] = order[place];
            order[place] = i;
        }
        for (var i = 0; i < count; i++) ShootAfter(i * Interval(shootDuration, count), 1, new Shot(order[i]));
    }
}

/// <summary>The same as soon as its turret is on the target. The shots still leave where the fire points face.</summary>
public class NormalShooterSalvoDisorderAA : NormalShooterSalvoDisorder
{
    protected override bool hasTurret => true;
}
