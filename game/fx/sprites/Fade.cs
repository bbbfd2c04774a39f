using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A number on its way, stepped by its owner. Bars and glows begin such a way many times a second: unlike a tween, this
/// leaves no garbage, and a new way always takes the place of the old one.
/// </summary>
public struct Fade
{
    float from, to, duration, elapsed;
    Ease ease;

    public float Value { get; private set; }
    public bool IsRunning { get; private set; }

    /// <summary>Stands still at a value.</summary>
    public void Set(float value) => (Value, IsRunning) = (value, false);

    public void Stop() => IsRunning = false;

    /// <summary>Begins a way from where it is.</summary>
    public void To(float end, float seconds, Ease how = Ease.OutExpo) =>
        (from, to, duration, elapsed, ease, IsRunning) = (Value, end, seconds, 0, how, true);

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

/// <summary>A time that runs up to a duration and back, again and again.</summary>
public struct Pulse
{
    float timer;
    bool isFalling;

    /// <summary>How often it has turned round.</summary>
    public int Turns { get; private set; }

    /// <summary>Goes on by this frame's game time, and tells where it is, from 0 to 1.</summary>
    public float Step(float duration)
    {
        timer += isFalling ? -Clock.Delta : Clock.Delta;
        if (timer > duration || timer < -0.001f)
        {
            isFalling = !isFalling;
            Turns++;
        }
        timer = Math.Clamp(timer, 0, duration);
        return timer / duration;
    }

    /// <summary>The same for a time that somebody else counts.</summary>
    public static float At(float time, float duration) => Maths.PingPong(time, duration) / duration;
}

public static class Tint
{
    public static void SetAlpha(this IColored picture, float alpha) => picture.Color = picture.Color.WithAlpha(alpha);

    /// <summary>Takes the colour, and keeps its own alpha.</summary>
    public static void SetHue(this IColored picture, Color color) => picture.Color = color.WithAlpha(picture.Color.A);

    /// <summary>Hot things are whiter than the light that they give.</summary>
    public static Color Whiter(this Color color, float share) => Color.Lerp(color, Color.White, share);
}
