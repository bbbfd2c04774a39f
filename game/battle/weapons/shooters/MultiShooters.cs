using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Every fire point fires a burst, of as many projectiles as the definition's attack count says.</summary>
public abstract class MultiShooter : WeaponNormal
{
    /// <summary>How long one burst takes.</summary>
    public float shootDuration = 0.2f;

    public override int attackCount => infoAttackCount * _firePoints.Count;
    public override int attackCountChar => weaponInfo.attackCountChar * _firePoints.Count;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootDuration = TavoXmlUtils.ReadAttrFloat(infoNode, "shootDuration", shootDuration);
    }

    protected override bool FireImp()
    {
        for (var point = 0; point < _firePoints.Count; point++)
            for (var number = 0; number < infoAttackCount; number++) Plan(new Shot(point, number));
        return true;
    }

    /// <summary>Decides when each shot of a burst leaves.</summary>
    protected abstract void Plan(Shot shot);

    protected float TimeInBurst(Shot shot) => shot.Number * Interval(shootDuration, infoAttackCount);

    /// <summary>Angle and offset count to the right. Only the first fire point is heard.</summary>
    protected void Launch(Shot shot, float angle, float offset)
    {
        if (shot.Point == 0) Sound(KzAudio.FireNormal);
        Launch(shot.Point, Maths.Rotate(_firePoints[shot.Point].Up, -angle), offset);
    }
}

/// <summary>
/// The shots of a burst fan out from left to right. An even number has one more on the left. No ship has such a weapon at present.
/// </summary>
public abstract class FanShooter : MultiShooter
{
    public float shootPointSpace = 10, shootPointAngleSpace;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootPointSpace = TavoXmlUtils.ReadAttrFloat(infoNode, "shootPointSpace", shootPointSpace);
        shootPointAngleSpace = TavoXmlUtils.ReadAttrFloat(infoNode, "shootPointAngleSpace", shootPointAngleSpace);
    }

    protected override void Shoot(Shot shot)
    {
        var fromMiddle = shot.Number - infoAttackCount / 2;
        Launch(shot, Math.Max(0, shootPointAngleSpace) * fromMiddle, shootPointSpace * fromMiddle);
    }
}

/// <summary>Fires a fan from all fire points at once. No ship has such a weapon at present.</summary>
public class MultiShooterTogether : FanShooter
{
    protected override void Plan(Shot shot) => ShootAfter(TimeInBurst(shot), shootDuration > 0 ? shot.Number : 0, shot);
}

/// <summary>
/// Fires a fan from one fire point after the other, and the other way round the next time. No ship has such a weapon at present.
/// </summary>
public class MultiShooterSequence : FanShooter
{
    /// <summary>Seconds from the first burst's beginning to the last one's.</summary>
    public float sequenceDuration = 0.2f;
    public bool firePointOrderTurnOrder = true;
    bool runsForward = true;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        sequenceDuration = TavoXmlUtils.ReadAttrFloat(infoNode, "sequenceDuration", sequenceDuration);
        firePointOrderTurnOrder = TavoXmlUtils.ReadAttrBool(infoNode, "firePointOrderTurnOrder", firePointOrderTurnOrder);
    }

    protected override bool FireImp()
    {
        base.FireImp();
        if (firePointOrderTurnOrder) runsForward = !runsForward;
        return true;
    }

    protected override void Plan(Shot shot)
    {
        var place = runsForward ? shot.Point : _firePoints.Count - 1 - shot.Point;
        ShootAfter(place * Interval(sequenceDuration, _firePoints.Count) + TimeInBurst(shot), 1 + shot.Number, shot);
    }
}

/// <summary>Fires every shot of the fan at a moment of its own. No ship has such a weapon at present.</summary>
public class MultiShooterTogetherRandom : FanShooter
{
    /// <summary>The moments lie on a grid, with twice as many places as there are shots.</summary>
    public bool shootTimeAvoidOverlap;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootTimeAvoidOverlap = TavoXmlUtils.ReadAttrBool(infoNode, "shootTimeAvoidOverlap", shootTimeAvoidOverlap);
    }

    protected override void Plan(Shot shot)
    {
        var places = 2 * infoAttackCount;
        ShootAfter(shootTimeAvoidOverlap ? shootDuration / places * TavoRandom.Range(0, places) : TavoRandom.Range(0, shootDuration), 1, shot);
    }
}

/// <summary>Begins true and sprays wider and wider, now left, now right.</summary>
public class MultiShooterTogetherMachineGun : MultiShooter
{
    public float shootPointRange, shootAngleRange = 20;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        base._LoadInfo(infoNode);
        shootPointRange = TavoXmlUtils.ReadAttrFloat(infoNode, "shootPointRange", shootPointRange);
        shootAngleRange = TavoXmlUtils.ReadAttrFloat(infoNode, "shootAngleRange", shootAngleRange);
    }

    protected override void Plan(Shot shot) => ShootAfter(TimeInBurst(shot), shot.Number, shot);

    protected override void Shoot(Shot shot)
    {
        var angle = Spray(shot.Number);
        var offset = shootPointRange > 0 ? TavoRandom.Range(-shootPointRange / 2, shootPointRange / 2) : 0;
        Launch(shot, shot.Number % 2 == 0 ? angle : -angle, offset);
    }

    // In the second half of a burst every third shot goes wide.
    float Spray(int number)
    {
        var widest = shootAngleRange / 2;
        var firstHalf = infoAttackCount / 2;
        if (number < firstHalf) return TavoRandom.Range(0, widest * number / firstHalf);
        return number % 3 == 0 ? TavoRandom.Range(widest / 2, widest) : TavoRandom.Range(0, widest / 2);
    }
}
