namespace Lampwarden.Engine;

/// <summary>How a value gets from its start to its end. OutExpo is what a tween does unless it is told otherwise.</summary>
public enum Ease
{
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,

    /// <summary>Swings past the end and settles.</summary>
    Spring,

    /// <summary>Swings about the start and comes to rest there.</summary>
    Punch,
}

public static class Easing
{
    /// <summary>The share of the way that is done after a share of the time.</summary>
    public static float At(Ease ease, float time)
    {
        switch (ease)
        {
            case Ease.Linear: return time;
            case Ease.Spring: return (MathF.Sin(time * MathF.PI * (0.2f + 2.5f * time * time * time)) * MathF.Pow(1 - time, 2.2f) + time) *
                (1 + 1.2f * (1 - time));
            case Ease.Punch: return time >= 1 ? 0 : MathF.Pow(2, -10 * time) * MathF.Sin(time * MathF.Tau / 0.3f);
        }
        // The rest are families of three: away from the start, towards the end, and both.
        var family = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(family, time),
            1 => 1 - In(family, 1 - time),
            _ => time < 0.5f ? In(family, time * 2) / 2 : 1 - In(family, 2 - time * 2) / 2,
        };
    }

    static float In(int family, float t) => t <= 0 ? 0 : t >= 1 ? 1 : family switch
    {
        0 => t * t,
        1 => t * t * t,
        2 => t * t * t * t,
        3 => t * t * t * t * t,
        4 => 1 - MathF.Cos(t * MathF.PI / 2),
        5 => MathF.Pow(2, 10 * (t - 1)),
        6 => 1 - MathF.Sqrt(1 - t * t),
        7 => t * t * (2.70158f * t - 1.70158f),
        8 => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
        _ => 1 - Bounce(1 - t),
    };

    // Four arcs, each lower and shorter than the one before.
    static float Bounce(float t)
    {
        const float steepness = 7.5625f;
        if (t < 1 / 2.75f) return steepness * t * t;
        var (middle, floor) = t < 2 / 2.75f ? (1.5f, 0.75f) : t < 2.5f / 2.75f ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= middle / 2.75f;
        return steepness * t * t + floor;
    }
}
