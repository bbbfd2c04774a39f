using System.Runtime.InteropServices;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// What is to happen a little later: the shots of a salvo, the damage of a flash. Unlike a task it makes no garbage, and
/// hundreds of these start every second. Its owner calls <see cref="Advance"/> in each frame and takes what is due.
/// </summary>
public class Timetable<T>
{
    // Three steps of 0.1 s are 0.3 s, whatever floats make of it.
    const float tolerance = 0.0001f;

    record struct Entry(T What, float TimeLeft, int Added, int Earliest);

    readonly List<Entry> entries = [];

    public void Clear() => entries.Clear();

    /// <param name="frames">It waits at least this many, however short the delay.</param>
    public void Add(T what, float delay, int frames = 1) => entries.Add(new Entry(what, delay, Clock.FrameCount, Clock.FrameCount + frames));

    public void Advance()
    {
        foreach (ref var entry in CollectionsMarshal.AsSpan(entries))
            if (entry.Added != Clock.FrameCount) entry.TimeLeft -= Clock.Delta;
    }

    public bool TakeDue(out T what)
    {
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i].TimeLeft > tolerance || Clock.FrameCount < entries[i].Earliest) continue;
            what = entries[i].What;
            entries.RemoveAt(i);
            return true;
        }
        what = default;
        return false;
    }
}
