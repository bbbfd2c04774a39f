using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A value that follows another one as fast as it can without swinging past it: cameras, bars, flames.</summary>
public struct Follower
{
    public Vector2 Value, Velocity;

    /// <param name="time">About how long it takes to arrive.</param>
    public Vector2 Follow(Vector2 target, float time, float delta)
    {
        if (delta <= 0) return Value;
        var pull = 2 / MathF.Max(time, 1e-4f);
        var fade = MathF.Exp(-pull * delta);
        var gap = Value - target;
        var push = (Velocity + gap * pull) * delta;
        Velocity = (Velocity - push * pull) * fade;
        return Value = target + (gap + push) * fade;
    }

    public float Follow(float target, float time, float delta) => Follow(new Vector2(target, 0), time, delta).X;

    /// <summary>The shorter way round; the value stays in [0, 360).</summary>
    public float FollowAngle(float target, float time, float delta)
    {
        var near = Value.X + Maths.AngleBetween(Value.X, target);
        return Value.X = Maths.Repeat(Follow(near, time, delta), 360);
    }
}
