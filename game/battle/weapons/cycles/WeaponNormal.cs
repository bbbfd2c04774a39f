using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Fires at a rate for as long as it is told to. A shot may be a salvo, whose pieces follow by the timetable.</summary>
public abstract class WeaponNormal : Weapon
{
    /// <summary>One piece of a salvo.</summary>
    /// <param name="Number">Its place within its fire point's burst.</param>
    /// <param name="Life">Which of the target's lives was meant.</param>
    protected readonly record struct Shot(int Point, int Number = 0, Unit Target = null, int Life = 0)
    {
        public bool hasLivingTarget => Target != null && Target.isAlive && Target.life == Life;
    }

    /// <summary>Whether each shot holds up the turning.</summary>
    public bool defaultFireRotateStop = true;

    readonly Timetable<Shot> salvo = new();
    float _fireCDTimer, _firstCDTimer;

    public override bool isFireReady => _fireCDTimer <= 0;
    public override int attackCount => 1;
    public override AttackMode attackMode => AttackMode.Normal;

    /// <summary>Ships that arrive together would otherwise fire in step.</summary>
    bool delaysFirstShot => !hasTurret && !swivelsFirePoints;

    /// <returns>False when nothing could be fired; the cycle tries again in the next frame.</returns>
    protected abstract bool FireImp();

    protected virtual void Shoot(Shot shot) { }

    /// <param name="frames">Pieces of one burst leave at least a frame apart. 0 frames and no delay means at once.</param>
    protected void ShootAfter(float delay, int frames, Shot shot)
    {
        if (frames == 0 && delay <= 0) Shoot(shot);
        else salvo.Add(shot, delay, frames);
    }

    /// <summary>The time between some events, of which the first and the last lie a duration apart.</summary>
    protected static float Interval(float duration, int count) => count > 1 ? duration / (count - 1) : duration;

    protected override void _LoadInfo(XmlNode infoNode)
    {
        if (delaysFirstShot && fireRateBuffed > 0) _firstCDTimer = Math.Min(1, 1 / fireRateBuffed * TavoRandom.Range(0, 0.75f));
    }

    protected override void Enabled()
    {
        base.Enabled();
        _fireCDTimer = 0;
        salvo.Clear();
    }

    // A salvo that has begun is fired to its end, even by a dying ship.
    protected override void Frame()
    {
        base.Frame();
        if (Common.pause) return;
        salvo.Advance();
        while (salvo.TakeDue(out var shot)) Shoot(shot);
    }

    protected override void _UpdateFire()
    {
        if (_fireMode == FireControl.Release)
        {
            if (_fireCDTimer > 0) _fireCDTimer = Math.Max(0, _fireCDTimer - Clock.Delta);
            return;
        }
        if (_firstCDTimer > 0) _firstCDTimer -= Clock.Delta;
        else if (fireRateBuffed > 0) FireWhenReloaded();
        if (_fireMode == FireControl.OnceRightNow) _fireMode = FireControl.Release;
    }

    // What a frame overshoots counts for the next shot, so the rate is the same at every frame rate.
    void FireWhenReloaded()
    {
        _fireCDTimer -= Clock.Delta;
        if (_fireCDTimer > 0) return;
        _fireCDTimer = FireImp() ? _fireCDTimer + 1 / fireRateBuffed : 0;
        if (defaultFireRotateStop) FireRotateStopCD();
        if (_fireMode == FireControl.Once) _fireMode = FireControl.Release;
    }
}

/// <summary>Has an unseen turret that follows the target, so the hull need not point at it.</summary>
public abstract class WeaponNormalAA : WeaponNormal
{
    protected override bool hasTurret => true;
}

/// <summary>
/// Turns each fire point to the target by itself, and fires as soon as one is on it. No ship has such a weapon at present.
/// </summary>
public abstract class WeaponNormalFA : WeaponNormal
{
    protected override bool swivelsFirePoints => true;
}

/// <summary>
/// Fires whenever its unit says so, wherever it points: for what finds its own way. No ship has such a weapon at present.
/// </summary>
public abstract class WeaponNormalNA : WeaponNormal
{
    protected override bool AimAt(TargetFinder finder) => true;
}
