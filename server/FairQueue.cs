using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Lampwarden.Server;

/// <summary>
/// What waits for its answer. The households take turns, so who asks the most keeps only his own waiting; what the server does by
/// itself has a turn, too.
/// </summary>
sealed class FairQueue<T> where T : class
{
    readonly Dictionary<IPAddress, Queue<T>> waiting = [];
    readonly Queue<IPAddress> next = [];
    bool isOver;

    /// <param name="household">Null for the server itself.</param>
    public void Add(IPAddress? household, T job)
    {
        household ??= IPAddress.None;
        lock (next)
        {
            if (isOver) return;
            if (!waiting.TryGetValue(household, out var own))
            {
                waiting[household] = own = [];
                next.Enqueue(household);
            }
            own.Enqueue(job);
            Monitor.Pulse(next);
        }
    }

    /// <summary>Waits until there is something; false at the end.</summary>
    public bool Wait([NotNullWhen(true)] out T? job)
    {
        lock (next)
        {
            while (next.Count == 0 && !isOver) Monitor.Wait(next);
            return TryTake(out job);
        }
    }

    public bool TryTake([NotNullWhen(true)] out T? job)
    {
        lock (next)
        {
            job = null;
            if (!next.TryDequeue(out var household)) return false;
            var own = waiting[household];
            job = own.Dequeue();
            if (own.Count > 0) next.Enqueue(household);
            else waiting.Remove(household);
            return true;
        }
    }

    /// <summary>Nothing more is taken in.</summary>
    public void End()
    {
        lock (next)
        {
            isOver = true;
            Monitor.PulseAll(next);
        }
    }
}
