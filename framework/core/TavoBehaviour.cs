using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A component that can put off an action and repeat it, in game time, for as long as its object lives and is active.</summary>
public abstract class TavoBehaviour : Component
{
    /// <param name="loop">How often in all; 0 or less never ends.</param>
    public void StartActionTask(Action action, float delay, float interval, int loop) => Run(Repeat(action, delay, interval, loop));
    public void StartActionTask(Action action, float delay) => StartActionTask(action, delay, 0, 1);

    static IEnumerator Repeat(Action action, float delay, float interval, int loop)
    {
        yield return Wait.Seconds(delay);
        for (var done = 1; ; done++)
        {
            action();
            if (loop > 0 && done >= loop) yield break;
            yield return Wait.Seconds(interval);
        }
    }
}
