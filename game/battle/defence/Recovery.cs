using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The beat by which shields and plates mend: a tick every half second, put off by every hit.</summary>
struct Recovery
{
    public const float RECOVERY_CYCLE = 0.5f;

    // The points that a broken shield or plate regains in a tick if it never regenerates otherwise: it must come back all the same.
    const float leastRepair = 2.5f;

    float timeLeft;

    public void Wait(float seconds) => timeLeft = seconds;

    /// <summary>Lets this frame's time pass.</summary>
    public bool IsDue()
    {
        timeLeft -= Clock.Delta;
        if (timeLeft >= 0) return false;
        timeLeft += RECOVERY_CYCLE;
        return true;
    }

    public static int Regained(int perSecond) => (int)(perSecond * RECOVERY_CYCLE);
    public static int Repaired(int perSecond, float factor) => (int)((perSecond < 1 ? leastRepair : perSecond * RECOVERY_CYCLE) * factor);
}
