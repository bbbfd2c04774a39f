namespace Lampwarden.Game;

/// <summary>
/// A ray through everything in its line. A shot counts even while the ray is still busy with the last one. No ship has such a weapon
/// at present.
/// </summary>
public class RayPierceShooter : WeaponNormal
{
    RayPierce m_MyRay;

    protected override void Start()
    {
        m_MyRay = Mount<RayPierce>("RayPierce", most: 1, depth: 0).FirstOrDefault();
        if (m_MyRay != null) m_MyRay.Init(_myUnit);
        base.Start();
    }

    protected override bool FireImp()
    {
        if (m_MyRay == null) return true;
        m_MyRay.Attack(attackInfoBuffed);
        FlashMuzzle(0);
        Sound(KzAudio.FireLance);
        return true;
    }
}
