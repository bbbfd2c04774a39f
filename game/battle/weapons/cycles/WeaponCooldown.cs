using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Single shots with a cooldown between them. No ship has such a weapon at present.</summary>
public abstract class WeaponCooldown : Weapon
{
    public bool defaultFireRotateStop = true;
    protected float _fireCDTimer;
    SkillState _state = SkillState.Ready;

    public override bool isFireReady => _fireCDTimer <= 0;
    public override AttackMode attackMode => AttackMode.Cooldown;

    /// <summary>Fires, and sets <see cref="_fireCDTimer"/>: usually to the buffed cooldown.</summary>
    protected abstract bool FireImp();

    protected override void Enabled()
    {
        base.Enabled();
        _state = SkillState.Ready;
        _fireCDTimer = 0;
    }

    protected override void _UpdateFire()
    {
        if (_state == SkillState.Cooldown)
        {
            _fireCDTimer = Math.Max(0, _fireCDTimer - Clock.Delta);
            if (_fireCDTimer == 0) _state = SkillState.Ready;
        }
        else if (_fireMode != FireControl.Release && FireImp())
        {
            if (defaultFireRotateStop) FireRotateStopCD();
            _state = SkillState.Cooldown;
            if (_fireMode == FireControl.Once) _fireMode = FireControl.Release;
        }
        if (_fireMode == FireControl.OnceRightNow) _fireMode = FireControl.Release;
    }
}
