using System.Diagnostics;

namespace Lampwarden.Engine;

/// <summary>
/// The components with a Frame (or Late) hook, in class order, then in the order of creation.
/// Whoever wakes is due from the next walk on, even one that slept only for a moment, as in a pool. Sleepers are passed
/// over, and struck off after the walk.
/// </summary>
internal sealed class Roster(bool isLate)
{
    readonly List<Component> arrivals = [], woken = [];
    Component[] members = new Component[256];
    int count, current;
    bool hasSleepers;

    public void Add(Component component)
    {
        woken.Add(component);
        ref var isListed = ref isLate ? ref component.IsInLateRoster : ref component.IsInFrameRoster;
        if (isListed) return;
        isListed = true;
        arrivals.Add(component);
    }

    public void Walk()
    {
        if (arrivals.Count > 0) TakeIn();
        foreach (var component in woken) IsDue(component) = component.IsRunning;
        woken.Clear();
        for (var next = 0; next < count;)
        {
            try
            {
                if (Costs.AreByClass) CallTimed(next);
                else if (isLate) CallLates(next);
                else CallFrames(next);
                next = count;
            }
            catch (Exception error)
            {
                Life.Report(members[current], error);
                next = current + 1;
            }
        }
        if (hasSleepers) StrikeOff();
    }

    ref bool IsDue(Component component) => ref isLate ? ref component.IsDueForLate : ref component.IsDueForFrame;

    // Runs for up to ten thousand components in every frame, so it stores no references and catches nothing; a call that fails is
    // caught outside.
    void CallFrames(int from)
    {
        var all = members;
        for (var i = from; i < count; i++)
        {
            current = i;
            if (all[i].IsDueForFrame) all[i].CallFrame();
            else hasSleepers = true;
        }
    }

    void CallLates(int from)
    {
        var all = members;
        for (var i = from; i < count; i++)
        {
            current = i;
            if (all[i].IsDueForLate) all[i].CallLate();
            else hasSleepers = true;
        }
    }

    // The same with a clock on every call, while F3 shows what a frame costs.
    void CallTimed(int from)
    {
        for (var i = from; i < count; i++)
        {
            var component = members[current = i];
            if (!IsDue(component))
            {
                hasSleepers = true;
                continue;
            }
            var since = Stopwatch.GetTimestamp();
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            if (isLate) component.CallLate();
            else component.CallFrame();
            Costs.Add(component, since, GC.GetAllocatedBytesForCurrentThread() - allocated);
        }
    }

    void StrikeOff()
    {
        hasSleepers = false;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var component = members[i];
            if (component.IsRunning)
            {
                if (kept != i) members[kept] = component;
                kept++;
            }
            else if (isLate) component.IsInLateRoster = false;
            else component.IsInFrameRoster = false;
        }
        Array.Clear(members, kept, count - kept);
        count = kept;
    }

    void TakeIn()
    {
        arrivals.Sort(static (a, b) => Compare(a, b));
        var total = count + arrivals.Count;
        if (total > members.Length) Array.Resize(ref members, total * 2);
        for (int to = total - 1, old = count - 1, add = arrivals.Count - 1; add >= 0; to--)
            members[to] = old >= 0 && Compare(members[old], arrivals[add]) > 0 ? members[old--] : arrivals[add--];
        count = total;
        arrivals.Clear();
    }

    static int Compare(Component a, Component b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Serial.CompareTo(b.Serial);
}
