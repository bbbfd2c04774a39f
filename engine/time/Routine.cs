using System.Collections;

namespace Lampwarden.Engine;

/// <summary>A running step-wise task: its handle for stopping and for waiting until it ends.</summary>
public sealed class Routine : Wait
{
    static readonly List<Routine> running = [];

    readonly Component host;
    readonly IEnumerator steps;
    List<Routine>? waiters;
    Wait? wait;
    long notBefore;
    bool isGoing;

    Routine(Component host, IEnumerator steps)
    {
        this.host = host;
        this.steps = steps;
    }

    public bool HasEnded { get; private set; }
    public override bool IsOver => HasEnded;

    internal static Routine Begin(Component host, IEnumerator steps)
    {
        var routine = new Routine(host, steps);
        if (host.IsDestroyed || host.Object is not { IsActive: true })
        {
            Log.Error($"{host} is inactive and cannot run a task.");
            routine.HasEnded = true;
            return routine;
        }
        running.Add(routine);
        (host.Routines ??= []).Add(routine);
        routine.Go();
        return routine;
    }

    public void Stop() => End();

    internal static void StopAll(Component host)
    {
        if (host.Routines is not { Count: > 0 } routines) return;
        var ended = routines.ToArray();
        routines.Clear();
        foreach (var routine in ended) routine.HasEnded = true;    // all at once, or one could go on because another has ended
        foreach (var routine in ended) routine.Leave();
    }

    internal static void StepAll()
    {
        var count = running.Count;    // one that starts now has had its first stretch already
        for (var i = 0; i < count; i++)
        {
            var routine = running[i];
            if (routine.HasEnded || Clock.Tick < routine.notBefore) continue;
            if (routine.wait is null || routine.IsReady()) routine.Go();
        }
        running.RemoveAll(static r => r.HasEnded);
    }

    bool IsReady()
    {
        try { return wait!.IsOver; }
        catch (Exception error)
        {
            Life.Report(host, error);
            End();
            return false;
        }
    }

    // One stretch, up to the next wait.
    void Go()
    {
        wait = null;
        notBefore = Clock.Tick + 1;
        try
        {
            isGoing = true;
            var isThrough = !steps.MoveNext();
            isGoing = false;
            if (HasEnded) Close();    // its own stretch has stopped it or put its object to sleep
            else if (isThrough) End();
            if (HasEnded) return;
            wait = steps.Current switch
            {
                null => null,
                Wait other => other,
                IEnumerator inner => Begin(host, inner),
                var odd => throw new InvalidOperationException($"A task cannot wait for {odd}."),
            };
            if (wait is Routine { HasEnded: false } awaited) (awaited.waiters ??= []).Add(this);
        }
        catch (Exception error)
        {
            isGoing = false;
            Life.Report(host, error);
            End();
        }
    }

    void End()
    {
        if (HasEnded) return;
        HasEnded = true;
        host.Routines?.Remove(this);
        Leave();
    }

    // A task that waits goes on in the same frame, unless it has begun to wait in this very frame.
    void Leave()
    {
        if (!isGoing) Close();
        if (waiters is null) return;
        foreach (var next in waiters)
            if (!next.HasEnded && ReferenceEquals(next.wait, this) && Clock.Tick >= next.notBefore && next.host.Object.IsActive) next.Go();
    }

    // What the task has written into "finally" runs now.
    void Close()
    {
        try { (steps as IDisposable)?.Dispose(); }
        catch (Exception error) { Life.Report(host, error); }
    }
}
