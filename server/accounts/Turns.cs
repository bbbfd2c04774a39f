using System.Net;

namespace Lampwarden.Server;

/// <summary>Lets only a few do something at the same time. The households that wait take turns.</summary>
sealed class Turns(int atOnce)
{
    readonly FairQueue<TaskCompletionSource> waiting = new();
    int free = atOnce;

    /// <param name="household">Null for this machine's own player.</param>
    public async Task<T> Do<T>(IPAddress? household, Func<T> work)
    {
        await Begin(household);
        try { return work(); }
        finally { End(); }
    }

    Task Begin(IPAddress? household)
    {
        lock (waiting)
        {
            if (free > 0)
            {
                free--;
                return Task.CompletedTask;
            }
            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Add(household, turn);
            return turn.Task;
        }
    }

    void End()
    {
        lock (waiting)
        {
            if (waiting.TryTake(out var next)) next.SetResult();
            else free++;
        }
    }
}
