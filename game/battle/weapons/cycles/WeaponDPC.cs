using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Burns for a time, then rests. However soon a cast ends, the whole cooldown follows.</summary>
public abstract class WeaponDPC : Weapon
{
    SkillState _state = SkillState.Ready;
    float _fireDUTimer, _fireCDTimer;

    public override bool isFireReady => _fireCDTimer <= 0;
    public override int attackCount => 1;
    public override AttackMode attackMode => AttackMode.DPC;
    public override DamageMode defaulDamageMode => DamageMode.DPC;

    /// <returns>Whether a cast has begun.</returns>
    protected abstract bool FireImp();
    protected virtual bool IsCastingBreakOff() => false;
    protected virtual void StopFireImp() { }
    public virtual Unit GetCurTarget() => null;

    protected override void Enabled()
    {
        base.Enabled();
        _state = SkillState.Ready;
        _fireDUTimer = _fireCDTimer = 0;
    }

    protected override void _UpdateFire()
    {
        switch (_state)
        {
            case SkillState.Ready:
                if (_fireMode == FireControl.Release || !FireImp()) break;
                _state = SkillState.Casting;
                _fireDUTimer = durationBuffed;
                if (_fireMode == FireControl.Once) _fireMode = FireControl.Release;
                break;
            case SkillState.Casting:
                _fireDUTimer -= Clock.Delta;
                if (_fireDUTimer > 0 && !IsCastingBreakOff() && _fireMode != FireControl.Release) break;
                StopFireImp();
                _state = SkillState.Cooldown;
                _fireCDTimer = cooldownBuffed;
                break;
            case SkillState.Cooldown:
                _fireCDTimer = Math.Max(0, _fireCDTimer - Clock.Delta);
                if (_fireCDTimer == 0) _state = SkillState.Ready;
                break;
        }
        if (_fireMode == FireControl.OnceRightNow) _fireMode = FireControl.Release;
    }
}

/// <summary>Has an unseen turret that follows the target, so the hull need not point at it. No ship has such a weapon at present.</summary>
public abstract class WeaponDPCAA : WeaponDPC
{
    protected override bool hasTurret => true;
}

/// <summary>Burns while the target is anywhere within its arc.</summary>
public abstract class WeaponDPCAR : WeaponDPC
{
    protected override bool AimAt(TargetFinder finder) => AngleOff(finder.curTarget, Object) <= weaponInfo.attackArc / 2;
}
