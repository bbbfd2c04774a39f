using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Lightning from the first fire point. While it cannot reach, it tries again in every frame.</summary>
public class FlashShooter : WeaponNormal
{
    AppointFlash[] m_myFlash = [];

    protected override void Start()
    {
        m_myFlash = Mount<AppointFlash>("Flash", most: 1);
        foreach (var flash in m_myFlash)
            if (flash != null) flash.Init(_myUnit);
        base.Start();
    }

    protected override bool FireImp()
    {
        if (!AppointFlash.AttackWithAll(m_myFlash, _myUnit, livingTarget, attackInfoBuffed)) return false;
        FlashMuzzle(0);
        Sound(KzAudio.FireFlash);
        return true;
    }
}

/// <summary>Lightning from every fire point that can turn to the target.</summary>
public class FlashShooterFA : WeaponNormalFA
{
    AppointFlash[] m_myFlash = [];

    protected override void Start()
    {
        m_myFlash = Mount<AppointFlash>("Flash");
        foreach (var flash in m_myFlash)
            if (flash != null) flash.Init(_myUnit);
        base.Start();
    }

    protected override bool FireImp()
    {
        if (!AppointFlash.AttackWithAll(m_myFlash, _myUnit, livingTarget, attackInfoBuffed)) return false;
        FlashMuzzle(0);
        Sound(KzAudio.FireFlash);
        return true;
    }
}
