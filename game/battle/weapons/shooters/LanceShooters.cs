using System.Numerics;

namespace Lampwarden.Game;

/// <summary>Holds a beam on its target from every fire point.</summary>
public class LanceShooter : WeaponDPC
{
    /// <summary>One for each fire point; null where it could not be made.</summary>
    protected AppointLance[] m_MyLance = [];

    public override int attackCount => _firePoints.Count;

    /// <summary>The beams that a cast waits for and ends.</summary>
    protected virtual ReadOnlySpan<AppointLance> lancesOfCast => m_MyLance;

    /// <summary>Whether each beam of a shot is heard, or only the first.</summary>
    protected virtual bool soundsEachBeam => true;

    protected override void Start()
    {
        m_MyLance = Mount<AppointLance>("Lance");
        foreach (var lance in m_MyLance)
            if (lance != null) lance.Init(_myUnit, this, attackInfo);
        base.Start();
    }

    protected override bool FireImp()
    {
        var hasBegun = false;
        for (var i = 0; i < m_MyLance.Length; i++)
        {
            if (!Ignite(i)) continue;
            if (!hasBegun || soundsEachBeam) Sound(KzAudio.FireLance);
            hasBegun = true;
        }
        return hasBegun;
    }

    protected virtual bool Ignite(int point)
    {
        var lance = m_MyLance[point];
        if (lance == null || livingTarget == null) return false;
        lance.TakeReach(attackInfoBuffed);
        if (!lance.Attack(livingTarget, attackInfoBuffed, durationBuffed)) return false;
        FlashMuzzle(point);
        return true;
    }

    protected override bool IsCastingBreakOff()
    {
        foreach (var lance in lancesOfCast)
            if (lance != null && lance.inAttack) return false;
        return true;
    }

    protected override void StopFireImp()
    {
        foreach (var lance in lancesOfCast)
            if (lance != null) lance.EndAttack();
    }

    public override Unit GetCurTarget()
    {
        foreach (var lance in lancesOfCast)
            if (lance != null && lance.target != null) return lance.target;
        return null;
    }
}

/// <summary>Its beams turn to the target by themselves, wherever the hull points. No ship has such a weapon at present.</summary>
public class LanceShooterAA : LanceShooter
{
    Vector2 _lastTargetPos;

    public override int attackCount => 1;
    protected override bool soundsEachBeam => false;
    protected override bool hasTurret => true;

    protected override bool Ignite(int point)
    {
        var lance = m_MyLance[point];
        if (lance == null || livingTarget == null) return false;
        lance.PointAt(livingTarget.position);
        if (!base.Ignite(point)) return false;
        _lastTargetPos = livingTarget.position;
        return true;
    }

    // A fading beam whose target is gone keeps pointing to where that was.
    protected override void Frame()
    {
        base.Frame();
        foreach (var lance in m_MyLance)
        {
            if (lance == null) continue;
            if (lance.inAttack) _lastTargetPos = lance.target.position;
            if (lance.inAttack || lance.inDisapper) lance.PointAt(_lastTargetPos);
        }
    }
}

/// <summary>
/// One beam a shot, from each fire point in turn. The cast looks at the beam whose turn is next, so it ends at once and the one that
/// was fired burns on through the cooldown. No ship has such a weapon at present.
/// </summary>
public class LanceShooterOneByOne : LanceShooter
{
    public override int attackCount => 1;
    protected override ReadOnlySpan<AppointLance> lancesOfCast => m_MyLance.Length == 0 ? [] : m_MyLance.AsSpan(turn.index, 1);

    protected override bool FireImp()
    {
        var hasBegun = m_MyLance.Length > 0 && Ignite(turn.index);
        if (hasBegun) Sound(KzAudio.FireLance);
        turn.Step(m_MyLance.Length);
        return hasBegun;
    }
}
