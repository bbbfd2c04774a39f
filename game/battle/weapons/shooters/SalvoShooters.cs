using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One projectile from every fire point, spread over a short time. The kinds differ in who fires when. No ship has such a weapon at
/// present.
/// </summary>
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

/// <summary>Fires the salvo from the first fire point to the last, evenly. No ship has such a weapon at present.</summary>
public class NormalShooterSalvoUniform : SalvoShooter
{
    protected override void PlanSalvo(int count)
    {
        for (var i = 0; i < count; i++) ShootAfter(i * Interval(shootDuration, count), i, new Shot(i));
    }
}

/// <summary>Fires each projectile of the salvo at a random moment. No ship has such a weapon at present.</summary>
public class NormalShooterSalvoRandom : SalvoShooter
{
    protected override void PlanSalvo(int count)
    {
        for (var i = 0; i < count; i++) ShootAfter(TavoRandom.Range(0, shootDuration), 1, new Shot(i));
    }
}

/// <summary>Like <see cref="NormalShooterSalvoRandom"/>, without aiming. No ship has such a weapon at present.</summary>
public class NormalShooterSalvoRandomNA : NormalShooterSalvoRandom
{
    protected override bool AimAt(TargetFinder finder) => true;
}

/// <summary>Fires the salvo evenly, in a new order every time. No ship has such a weapon at present.</summary>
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

/// <summary>
/// Like <see cref="NormalShooterSalvoDisorder"/>, as soon as its turret is on the target. The shots still leave where the fire points
/// face. No ship has such a weapon at present.
/// </summary>
public class NormalShooterSalvoDisorderAA : NormalShooterSalvoDisorder
{
    protected override bool hasTurret => true;
}
