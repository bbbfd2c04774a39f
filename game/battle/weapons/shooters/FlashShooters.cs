using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lightning from the first fire point. While it cannot reach, it tries again in every frame.</summary>
public class FlashShooter : WeaponNormal
{
    AppointFlash[] m_myFlash = [];

    protected virtual int mostFlashes => 1;

    protected override void Start()
    {
        m_myFlash = Array.FindAll(Mount<AppointFlash>("Flash", mostFlashes), flash => flash != null);
        foreach (var flash in m_myFlash) flash.Init(_myUnit);
        base.Start();
    }

    protected override bool FireImp()
    {
        if (!livingTarget.Lives(out var target)) return false;
        var hasReached = false;
        foreach (var flash in m_myFlash) hasReached |= flash.Attack(_myUnit, target, attackInfoBuffed);
        if (!hasReached) return false;
        FlashMuzzle(0);
        Sound(KzAudio.FireFlash);
        return true;
    }
}

/// <summary>Lightning from every fire point that can turn to the target. No ship has such a weapon at present.</summary>
public class FlashShooterFA : FlashShooter
{
    protected override int mostFlashes => int.MaxValue;
    protected override bool swivelsFirePoints => true;
}
