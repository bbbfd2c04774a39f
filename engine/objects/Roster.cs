using System.Diagnostics;

namespace Lampwarden.Engine;

/// <summary>
/// The components with a Frame (or Late) hook, in class order, then in the order of creation.
/// Who sleeps is dropped while it is walked; who comes is sorted in before the next walk.
/// </summary>
internal sealed class Roster
{
    readonly List<Component> arrivals = [];
    Component?[] members = new Component[256];
    int count;

    public void Add(Component component) => arrivals.Add(component);

    public void Walk(bool isLate)
    {
        if (arrivals.Count > 0) TakeIn();
        var all = members;
        int next = 0, kept = 0;
        var isTimed = Costs.AreByClass;
        while (next < count)
        {
            try
            {
                while (next < count)
                {
                    var component = all[next++]!;
                    if (!component.IsRunning)
                    {
                        if (isLate) component.IsInLateRoster = false;
                        else component.IsInFrameRoster = false;
                        continue;
                    }
                    all[kept++] = component;
                    var since = isTimed ? Stopwatch.GetTimestamp() : 0;
                    if (isLate) component.CallLate();
                    else component.CallFrame();
                    if (isTimed) Costs.Add(component, since);
                }
            }
            catch (Exception error)
            {
                Life.Report(all[kept - 1]!, error);
            }
        }
        Array.Clear(all, kept, count - kept);
        count = kept;
    }

    void TakeIn()
    {
        arrivals.Sort(static (a, b) => Compare(a, b));
        var total = count + arrivals.Count;
        if (total > members.Length) Array.Resize(ref members, total * 2);
        for (int to = total - 1, old = count - 1, add = arrivals.Count - 1; add >= 0; to--)
            members[to] = old >= 0 && Compare(members[old]!, arrivals[add]) > 0 ? members[old--] : arrivals[add--];
        count = total;
        arrivals.Clear();
    }

    static int Compare(Component a, Component b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Serial.CompareTo(b.Serial);
}
