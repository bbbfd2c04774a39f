using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Lampwarden.Server;

/// <summary>
/// What waits for its answer. The households take turns, so one that asks a lot keeps only itself waiting, and one that has not asked
/// lately comes first. What the server does by itself has a turn, too.
/// </summary>
sealed class FairQueue<T> where T : class
{
    readonly Dictionary<IPAddress, Queue<T>> waiting = [];
    readonly Queue<IPAddress> first = [], next = [];
    bool isOver;

    /// <param name="household">Null for the server itself.</param>
    public void Add(IPAddress? household, T job)
    {
        household ??= IPAddress.None;
        lock (waiting)
        {
            if (isOver) return;
            if (!waiting.TryGetValue(household, out var own))
            {
                waiting[household] = own = [];
                first.Enqueue(household);
            }
            own.Enqueue(job);
            Monitor.Pulse(waiting);
        }
    }

    /// <summary>Waits until there is something; false at the end.</summary>
    public bool Wait([NotNullWhen(true)] out T? job)
    {
        lock (waiting)
        {
            while (!TryTake(out job))
            {
                if (isOver) return false;
                Monitor.Wait(waiting);
            }
            return true;
        }
    }

    public bool TryTake([NotNullWhen(true)] out T? job)
    {
        lock (waiting)
        {
            while (first.TryDequeue(out var household) || next.TryDequeue(out household))
            {
                if (waiting[household].TryDequeue(out job))
                {
                    next.Enqueue(household);    // even with nothing left: until its next turn it does not count as new
                    return true;
                }
                waiting.Remove(household);
            }
            job = null;
            return false;
        }
    }

    /// <summary>Nothing more is taken in.</summary>
    public void End()
    {
        lock (waiting)
        {
            isOver = true;
            Monitor.PulseAll(waiting);
        }
    }
}
