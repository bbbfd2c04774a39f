using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Whether a ship has run ahead of its line, as its pilot last saw it. The pilot looks only now and then.</summary>
struct LeadWatch(float firstLook)
{
    const float lookEvery = 0.75f;

    float timer = firstLook;

    public bool isFirst;

    /// <summary>Lets this frame pass. True when it is time to look again.</summary>
    public bool IsDue()
    {
        timer -= Clock.Delta;
        if (timer > 0) return false;
        timer = lookEvery;
        return true;
    }
}
