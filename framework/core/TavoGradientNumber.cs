using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A shown number that runs towards the real one instead of jumping: at a set speed, or faster when that would take
/// longer than a set time.
/// </summary>
public class TavoGradientNumber
{
    float _value, _curValue, _speed, _maxTime, _timeModeSpeed;
    bool _timeMode;

    public TavoGradientNumber(float value, float speed, float maxChangeTime) => Init(value, speed, maxChangeTime);

    public void Init(float value, float speed, float maxChangeTime)
    {
        Init(value);
        _speed = speed;
        _maxTime = maxChangeTime;
        _timeMode = false;
    }

    /// <summary>Shows the value at once.</summary>
    public void Init(float value) => _value = _curValue = value;

    /// <param name="speed">Below 0 keeps the present speed.</param>
    public void Set(float newValue, float speed = -1)
    {
        if (speed >= 0) _speed = speed;
        _value = newValue;
        var gap = Math.Abs(_curValue - _value);
        if (_timeMode) _timeModeSpeed = Math.Max(_timeModeSpeed, gap / _maxTime);    // a catch-up never slows down
        else if (gap > _speed * _maxTime)
        {
            _timeMode = true;
            _timeModeSpeed = gap / _maxTime;
        }
    }

    public float Get() => _curValue;
    public float GetReal() => _value;

    public void Update(float delatTime)
    {
        _curValue = Maths.MoveTowards(_curValue, _value, (_timeMode ? _timeModeSpeed : _speed) * delatTime);
        if (Math.Abs(_curValue - _value) <= 0.0001f) _timeMode = false;
    }
}

/// <summary>
/// Two numbers for a bar that shrinks: the shown one drops, and a trail follows when that has come to rest, or after half a second at
/// the latest. Nothing uses it at present.
/// </summary>
public class TavoTrailNumber
{
    const float trailWaitingValueStayDuration = 0.1f, trailWaitingTimeoutDuration = 0.5f, near = 0.00001f;

    float _value;
    Runner shown, trail;
    float _trailWaitingValueStayTimer = trailWaitingValueStayDuration, _trailWaitingTimeoutTimer = trailWaitingTimeoutDuration;

    struct Runner(float speed, float maxTime)
    {
        public float Value;
        float timeModeSpeed;
        bool timeMode;

        public void Aim(float target)
        {
            var gap = Math.Abs(Value - target);
            timeMode = gap > speed * maxTime;
            timeModeSpeed = gap / maxTime;
        }

        public void Run(float target, float deltaTime) => Value = Maths.MoveTowards(Value, target, (timeMode ? timeModeSpeed : speed) * deltaTime);
    }

    public TavoTrailNumber(float value, float speed, float maxTime, float trailSpeed, float trailMaxTime) =>
        Init(value, speed, maxTime, trailSpeed, trailMaxTime);

    public void Init(float value, float speed, float maxTime, float trailSpeed, float trailMaxTime)
    {
        shown = new Runner(speed, maxTime);
        trail = new Runner(trailSpeed, trailMaxTime);
        Init(value);
    }

    public void Init(float value) => _value = shown.Value = trail.Value = value;

    public void Set(float newValue)
    {
        _value = newValue;
        shown.Aim(newValue);
        trail.Aim(newValue);
    }

    public float Value() => shown.Value;
    public float Real() => _value;
    public float Trail() => trail.Value;

    public void Update(float delatTime)
    {
        shown.Run(_value, delatTime);
        if (Math.Abs(shown.Value - _value) < near) _trailWaitingValueStayTimer -= delatTime;
        else _trailWaitingValueStayTimer = trailWaitingValueStayDuration;

        if (Math.Abs(trail.Value - shown.Value) < near) _trailWaitingTimeoutTimer = trailWaitingTimeoutDuration;
        else _trailWaitingTimeoutTimer -= delatTime;

        if (_trailWaitingTimeoutTimer <= 0 || _trailWaitingValueStayTimer <= 0) trail.Run(shown.Value, delatTime);
    }
}
