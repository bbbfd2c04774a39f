using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A beam that is held on a target and burns whatever it touches there: the target, or a shield in the way. How it looks
/// and whether it hurts are separate: it still hurts while it begins to fade.
/// </summary>
public class AppointLance : Beam
{
    const float loopTime = 0.6f, targetDieDisapperTime = 0.35f;

    /// <summary>Between two casts of its ray it trusts the last one.</summary>
    const int framesPerCast = 3;

    enum State { Idle, Growing, On, Disappearing }

    public Unit target;
    public float distance;
    protected AttackInfo m_Info;
    protected float _duration;

    Weapon _weapon;
    HitLance2Effect m_HitEffect;
    State _state;
    float infoDistance, _growthDuration, _fireRotateStopCD;
    float _attackTimer, _stateTimer, _dscTimer, _lastAttackDistance, _alpha;

    public bool inAttack => _attackTimer > 0 && target != null && target.isAlive;
    public bool inDisapper => _state == State.Disappearing;
    public bool isIdle => _state == State.Idle;
    float fadeTime => m_myUnit.isAlive ? _fireRotateStopCD : targetDieDisapperTime;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        infoDistance = infoBullet.param.GetFloat("distance", 0);
        _fireRotateStopCD = infoBullet.param.GetFloat("weaponFireRotateStopCD", 0);
        _growthDuration = infoBullet.param.GetFloat("growthDuration", 0);
        m_HitEffect = MakeGlow<HitLance2Effect>(model.color);
        if (m_HitEffect != null) m_HitEffect.SetTime(0.75f * _growthDuration, 0.75f * _fireRotateStopCD, loopTime);
    }

    /// <param name="weapon">Null for the beam of a skill.</param>
    public void Init(Unit fromUnit, Weapon weapon, AttackInfo attackInfo)
    {
        _weapon = weapon;
        OnInit(Vector2.Zero, Vector2.Zero, fromUnit, -1, attackInfo);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        TakeReach(info);
    }

    public void TakeReach(AttackInfo info) => distance = info is { bulletDistance: >= 0 } ? info.bulletDistance : infoDistance;

    /// <returns>False while it is busy or still fading, and when it does not reach the target.</returns>
    public virtual bool Attack(Unit t, AttackInfo info, float duration)
    {
        if (!isIdle || !_targetPick.PickAppointed_BehindShields(t, origin, Object.Up, distance)) return false;
        target = t;
        m_Info = info;
        _duration = duration;
        Enter(State.Growing, 0);
        _alpha = 0;

        // The ticks lie in the middle of their intervals, and the last one must not be missed by a hair.
        _dscTimer = 0.5f * info.dsc;
        _attackTimer = _dscTimer + duration + 0.01f;
        _lastAttackDistance = lengthToPick;
        PutGlow(m_HitEffect, _lastAttackDistance);
        Light(m_HitEffect, true);
        return true;
    }

    public virtual void EndAttack() => LetGo();

    void LetGo()
    {
        Disappear();
        _attackTimer = 0;
        target = null;
    }

    protected override void Disabled()
    {
        Enter(State.Idle, 0);
        _attackTimer = 0;
        target = null;
        Hide();
        Light(m_HitEffect, false);
    }

    protected override void Frame()
    {
        if (Common.pause || isIdle && _attackTimer <= 0) return;
        if (_attackTimer > 0) Burn();
        Animate();
        if (isIdle) return;
        if (inAttack && _targetPick.picked) _lastAttackDistance = lengthToPick;
        PutGlow(m_HitEffect, _lastAttackDistance);
        _OnUpdateMesh(_alpha, _lastAttackDistance);
    }

    void Burn()
    {
        _attackTimer -= Clock.Delta;
        if (_attackTimer < _fireRotateStopCD) Disappear();
        if (!inAttack || !m_myUnit.isAlive || !_TakeAttack()) LetGo();
    }

    // Burns what the beam touches. False when it has lost touch.
    bool _TakeAttack()
    {
        if (_dscTimer > 0) _dscTimer -= Clock.Delta;
        if (Clock.FrameCount % framesPerCast != 0) return true;
        if (!_targetPick.PickAppointed_BehindShields(target, origin, Object.Up, distance)) return false;
        if (_dscTimer > 0) return true;
        _dscTimer += m_Info.dsc;
        m_Info.AttackOn(_targetPick, origin, m_myUnit, faction, null);
        return _targetPick.isAlive;
    }

    void Animate()
    {
        switch (_state)
        {
            case State.Growing:
                _alpha = Share(_stateTimer, _growthDuration);
                _stateTimer += Clock.Delta;
                if (_stateTimer > _growthDuration) Enter(State.On, 0);
                break;
            case State.On:
                _OnAttack(_targetPick);
                _stateTimer += Clock.Delta;
                _alpha = Maths.Lerp(1, 0.4f, Maths.PingPong(_stateTimer, loopTime) / loopTime);
                break;
            case State.Disappearing:
                _alpha = Share(_stateTimer, fadeTime);
                _stateTimer -= Clock.Delta;
                if (_stateTimer >= 0) break;
                Enter(State.Idle, 0);
                Hide();
                break;
        }
    }

    /// <summary>Called in every frame in which the beam is fully on.</summary>
    protected virtual void _OnAttack(TargetPick targetPick) { }

    // The fade goes on from the width that it has. Its weapon holds still meanwhile, or the beam would sweep the field.
    void Disappear()
    {
        if (_state is not (State.Growing or State.On)) return;
        Enter(State.Disappearing, fadeTime * _alpha);
        if (_weapon != null) _weapon.FireRotateStopCD(_fireRotateStopCD);
        Light(m_HitEffect, false);
    }

    void Enter(State state, float time)
    {
        _state = state;
        _stateTimer = time;
    }
}

/// <summary>A lance whose picture flows towards the target.</summary>
public class AppointLanceTex : AppointLance
{
    /// <summary>How many pictures flow by in a second, and how long one picture is.</summary>
    public float textureSpeed = 1, textureLength = 100;
    float m_coreV;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        textureSpeed = looks.GetFloat("textureSpeed", textureSpeed);
        textureLength = looks.GetFloat("textureLength", textureLength);
    }

    protected override void _OnUpdateMesh(float growth, float length)
    {
        base._OnUpdateMesh(growth, length);
        m_coreV = Maths.Repeat(m_coreV - Clock.Delta * textureSpeed, 1);
        LayTexture(_renderer.Mesh.Uvs, m_coreV, m_coreV + length / textureLength);
    }
}
