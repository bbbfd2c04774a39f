using System.Numerics;

namespace Lampwarden.Game;

// Guns whose shots leave where the fire points face. Each counts as having fired, even without a fire point.

/// <summary>One projectile a shot, from each fire point in turn.</summary>
public class NormalShooter : WeaponNormal
{
    protected override bool FireImp()
    {
        if (_firePoints.Count == 0) return true;
        FireFrom(turn.index);
        turn.Step(_firePoints.Count);
        return true;
    }

    protected virtual void FireFrom(int point)
    {
        Sound(KzAudio.FireNormal);
        Launch(point);
    }
}

/// <summary>Like <see cref="NormalShooter"/>, without aiming. No ship has such a weapon at present.</summary>
public class NormalShooterNA : NormalShooter
{
    protected override bool AimAt(TargetFinder finder) => true;
}

/// <summary>Fires one projectile from a fire point and one from its opposite.</summary>
public class NormalShooterDouble : NormalShooter
{
    public override int attackCount => 2;

    protected override void FireFrom(int point)
    {
        base.FireFrom(point);
        Launch(_firePoints.Count - 1 - point);
    }
}

/// <summary>Fires in one direction of the field, however the ship is turned. No ship has such a weapon at present.</summary>
public class NormalShooterAutoUp : NormalShooter
{
    /// <summary>The direction of the shots; zero is towards the enemy's end of the field.</summary>
    public Vector2 upDirSpecified;

    protected override void Frame()
    {
        base.Frame();
        if (_myUnit == null) return;
        var forward = _myUnit.playerId == 0 ? Vector2.UnitY : -Vector2.UnitY;
        foreach (var point in _firePoints) point.Up = upDirSpecified == Vector2.Zero ? forward : upDirSpecified;
    }
}

/// <summary>Fires one projectile from every fire point.</summary>
public class NormalShooterTogether : WeaponNormal
{
    public override int attackCount => _firePoints.Count;

    protected override bool FireImp()
    {
        if (_firePoints.Count > 0) Sound(KzAudio.FireNormal);
        for (var i = 0; i < _firePoints.Count; i++) Launch(i);
        return true;
    }
}

/// <summary>A broadside: one from every fire point of the side that faces the enemy, and from those on the keel.</summary>
public class NormalShooterTwoFace : WeaponNormal
{
    /// <summary>Which side fires: true for the left one.</summary>
    public bool leftOrRightFace;

    public override int attackCount => _firePoints.Count / 2;

    protected override bool FireImp()
    {
        Sound(KzAudio.FireNormal);
        for (var i = 0; i < _firePoints.Count; i++)
        {
            var x = _firePoints[i].LocalPosition.X;
            if (leftOrRightFace ? x <= 0 : x >= 0) Launch(i);
        }
        return true;
    }
}
