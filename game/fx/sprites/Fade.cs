using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A number on its way to another, stepped by its owner. Bars and glows start a fade many times a second: unlike a tween, this
/// leaves no garbage, and a new fade always takes the place of the old one.
/// </summary>
public struct Fade
{
    float from, to, duration, elapsed;
    Ease ease;

    public float Value { get; private set; }
    public bool IsRunning { get; private set; }

    /// <summary>Stands still at a value.</summary>
    public void Set(float value)
    {
        Value = value;
        IsRunning = false;
    }

    public void Stop() => IsRunning = false;

    /// <summary>Begins a fade from the present value.</summary>
    public void To(float end, float seconds, Ease how = Ease.OutExpo)
    {
        from = Value;
        to = end;
        duration = seconds;
        elapsed = 0;
        ease = how;
        IsRunning = true;
    }

    /// <summary>Goes on by this frame's game time. False when it was at rest, so that there is nothing new to show.</summary>
    public bool Step()
    {
        if (!IsRunning) return false;
        elapsed += Clock.Delta;
        IsRunning = elapsed < duration;
        Value = IsRunning ? from + (to - from) * Easing.At(ease, elapsed / duration) : to;
        return true;
    }
}
