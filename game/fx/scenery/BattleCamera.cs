using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The camera of a battle: it stands where the battle wants it, and shakes when something large blows up.</summary>
public class BattleCamera : Component
{
    public enum CameraShakeTarget { Position, Rotation }

    /// <summary>The number says at which percent of its life a shake is strongest.</summary>
    public enum CameraShakeAmplitudeCurve { Constant, FadeInOut25, FadeInOut50, FadeInOut75 }

    /// <summary>One shake of the camera: a walk through smooth noise, on a path of its own for each axis.</summary>
    public class ShakeInfo
    {
        public float amplitude = 1, frequency = 1, duration, timeRemaining;
        public CameraShakeTarget target;
        public Curve amplitudeOverLifetimeCurve = new((0, 1, 0), (1, 0, 0));

        /// <summary>By how much the shake moves the camera in this frame.</summary>
        public Vector3 noise;

        Vector2 perlinNoiseX, perlinNoiseY, perlinNoiseZ;

        public bool IsAlive => timeRemaining > 0;

        public void Init(float amplitude, float frequency, float duration, CameraShakeTarget target)
        {
            this.amplitude = amplitude;
            this.frequency = frequency;
            this.duration = duration;
            this.target = target;
            Init();
        }

        public void Init()
        {
            static Vector2 Somewhere() => new(Dice.Looks.Range(-32f, 32f), Dice.Looks.Range(-32f, 32f));
            timeRemaining = duration;
            noise = default;
            (perlinNoiseX, perlinNoiseY, perlinNoiseZ) = (Somewhere(), Somewhere(), Somewhere());
        }

        internal void Advance()
        {
            if (!IsAlive) return;
            var strength = amplitudeOverLifetimeCurve.At(1 - timeRemaining / duration) * amplitude;
            noise = new Vector3(Walk(ref perlinNoiseX), Walk(ref perlinNoiseY), Walk(ref perlinNoiseZ)) * strength;
            timeRemaining -= Clock.Delta;
        }

        float Walk(ref Vector2 point)
        {
            point += new Vector2(frequency * Clock.Delta);
            return Noise.At(point.X, point.Y) - 0.5f;
        }
    }

    static readonly Curve[] curves = [new((0, 1, 0)), Swelling(0.25f), Swelling(0.5f), Swelling(0.75f)];

    public static BattleCamera instance;

    public float smoothDampTime = 0.025f;
    public readonly List<ShakeInfo> shakes = [];

    readonly Stack<ShakeInfo> spareShakes = [];
    Vector3 _position;
    bool _positionInit;
    Follower place, angle;

    static Curve Swelling(float peak) => new((0, 0, 0), (peak, 1, 0), (1, 0, 0));

    protected override void Created()
    {
        instance = this;
        if (!_positionInit) _position = Object.Position;
    }

    /// <summary>Puts the camera there at once.</summary>
    public void InitPosition(Vector3 p)
    {
        _positionInit = true;
        Object.Position = _position = p;
    }

    /// <summary>Lets the camera glide to a place; its depth stays.</summary>
    public void MovePosition(Vector3 p) => _position = p with { Z = _position.Z };

    public static bool DistanceLessThan(Vector3 p, float distance) =>
        instance != null && TavoDir2D.DistanceLessThan(p.AsVector2(), instance._position.AsVector2(), distance);

    public static void Shake()
    {
        if (instance != null) instance.AddShake();
    }

    public void AddShake() => Add(50, 20, 1, CameraShakeTarget.Position, CameraShakeAmplitudeCurve.FadeInOut25);

    public void Add(float amplitude, float frequency, float duration, CameraShakeTarget target, CameraShakeAmplitudeCurve amplitudeOverLifetimeCurve)
    {
        if (!Enum.IsDefined(amplitudeOverLifetimeCurve)) throw new ArgumentException("Unknown enum.");
        Add(amplitude, frequency, duration, target, curves[(int)amplitudeOverLifetimeCurve]);
    }

    public void Add(float amplitude, float frequency, float duration, CameraShakeTarget target, Curve amplitudeOverLifetimeCurve)
    {
        if (!spareShakes.TryPop(out var shake)) shake = new ShakeInfo();
        shake.Init(amplitude, frequency, duration, target);
        shake.amplitudeOverLifetimeCurve = amplitudeOverLifetimeCurve;
        shakes.Add(shake);
    }

    protected override void Frame()
    {
        var offset = Vector2.Zero;
        var tilt = 0f;
        foreach (var shake in shakes)
        {
            shake.Advance();
            if (shake.target == CameraShakeTarget.Rotation) tilt += shake.noise.Z;
            else offset += shake.noise.AsVector2();
            if (!shake.IsAlive) spareShakes.Push(shake);
        }
        shakes.RemoveAll(static shake => !shake.IsAlive);

        place.Value = Object.Position2;
        Object.Position = new Vector3(place.Follow(_position.AsVector2() + offset, smoothDampTime, Clock.Delta), _position.Z);
        angle.Value.X = Object.LocalAngle;
        Object.LocalAngle = angle.FollowAngle(tilt, smoothDampTime, Clock.Delta);
    }
}
