namespace Lampwarden.Game;

// How many projectiles leave at once is what players compare guns by.

/// <summary>One projectile a shot, from each fire point in turn.</summary>
public class NormalShooter : WeaponNormal
{
    public override int attackCount => 1;
}

/// <summary>One from a fire point and one from its opposite.</summary>
public class NormalShooterDouble : NormalShooter
{
    public override int attackCount => 2;
}

/// <summary>One from every fire point.</summary>
public class NormalShooterTogether : WeaponNormal
{
    public override int attackCount => _firePoints.Count;
}

/// <summary>One from every fire point of the side that faces the enemy.</summary>
public class NormalShooterTwoFace : WeaponNormal
{
    /// <summary>True fires the left side.</summary>
    public bool leftOrRightFace;
    public override int attackCount => _firePoints.Count / 2;
}

/// <summary>A burst from every fire point, wider and wider.</summary>
public class MultiShooterTogetherMachineGun : WeaponNormal
{
    public override int attackCount => infoAttackCount * _firePoints.Count;
    public override int attackCountChar => weaponInfo.attackCountChar * _firePoints.Count;
}

/// <summary>Strikes its target at once, from each fire point in turn.</summary>
public class ImpulseShooter : NormalShooter;

/// <summary>Lightning.</summary>
public class FlashShooter : WeaponNormal
{
    public override int attackCount => 1;
}

/// <summary>Burns everything in front of it.</summary>
public class FlameShooter : WeaponDPCAR;

/// <summary>Holds a beam on its target from every fire point.</summary>
public class LanceShooter : WeaponDPC
{
    public override int attackCount => _firePoints.Count;
}

public class NormalShooterAutoUp : NormalShooter
{
    public System.Numerics.Vector2 upDirSpecified;
}
