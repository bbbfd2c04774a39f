using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Steps that a skill or a buff takes later, such as the shots of a volley. A waiting step is a row in a list, not a task,
/// so a volley leaves no garbage. Whatever still waits is dropped with the battle.
/// </summary>
public abstract class Delayed
{
    static readonly List<Delayed> waiting = [];
    static Ticker ticker;
    bool isListed;

    public abstract void Clear();

    /// <summary>Takes the steps that are due; false when no more are waiting.</summary>
    protected abstract bool Step();

    public static void ClearAll()
    {
        foreach (var queue in waiting)
        {
            queue.Clear();
            queue.isListed = false;
        }
        waiting.Clear();
    }

    protected void Wake()
    {
        if (ticker == null)
        {
            ClearAll();
            ticker = new SceneObject("DelayedSteps").Add<Ticker>();
        }
        if (!isListed) waiting.Add(this);
        isListed = true;
    }

    // It lives in the battle's scene and ends with it.
    sealed class Ticker : Component
    {
        protected override void Frame()
        {
            for (var i = waiting.Count - 1; i >= 0; i--)
            {
                var queue = waiting[i];
                if (queue.Step()) continue;
                queue.isListed = false;
                waiting.RemoveAt(i);
            }
        }
    }
}

/// <param name="owner">Named when a step fails.</param>
/// <param name="realTime">The steps come even while the game is paused.</param>
public sealed class Delayed<T>(object owner, Action<T> step, bool realTime = false) : Delayed
{
    readonly List<(float Due, T Argument)> steps = [];

    float Now => realTime ? Clock.RealNow : Clock.Now;

    public void Add(float seconds, T argument)
    {
        Wake();
        steps.Add((Now + seconds, argument));
    }

    public override void Clear() => steps.Clear();

    protected override bool Step()
    {
        var now = Now;
        for (var i = 0; i < steps.Count; i++)
        {
            var (due, argument) = steps[i];
            if (due > now) continue;
            steps.RemoveAt(i--);
            try { step(argument); }
            catch (Exception error) { TavoLog.Exception(error, $"A delayed step of {owner}"); }
        }
        return steps.Count > 0;
    }
}
