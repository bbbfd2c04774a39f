using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A time that runs up to a duration and back, again and again.</summary>
public struct Pulse
{
    float timer;
    bool isFalling;

    /// <summary>How often it has turned round.</summary>
    public int Turns { get; private set; }

    /// <summary>Goes on by this frame's game time, and says where it is, from 0 to 1.</summary>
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
