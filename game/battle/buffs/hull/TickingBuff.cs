using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A buff that acts ten times a second, first in its first frame.</summary>
public abstract class TickingBuff : Buff
{
    protected const float tick = 0.1f;
    float timer;

    protected abstract void OnTick();

    protected override void OnStart() => timer = 0;

    protected override void OnUpdate()
    {
        if ((timer -= Clock.Delta) > 0) return;
        timer += tick;    // what the frame overshot counts, or a repair would give less than its text says
        OnTick();
    }
}
