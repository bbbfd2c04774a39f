using System.Text;

namespace Lampwarden.Framework;

/// <summary>Events that may each ask for something, such as a level; a draw can be limited to those whose condition is met.</summary>
public class TavoConditionalWeightEvent<T, C>
{
    public readonly record struct EventInfo(T eventId, float weight, C conditionRequire);

    readonly List<EventInfo> events = [], tmp = [];
    float w;

    public static TavoConditionalWeightEvent<T, C> New() => new();

    public int Count => events.Count;

    public void Clear()
    {
        events.Clear();
        w = 0;
    }

    public TavoConditionalWeightEvent<T, C> AddEvent(T eventId, C conditionRequire, float weight)
    {
        w += weight;
        events.Add(new EventInfo(eventId, weight, conditionRequire));
        return this;
    }

    public T Get()
    {
        var r = TavoRandom.Range(0f, w);
        if (Pick(events, r, out var id)) return id;
        TavoLog.Warning($"TavoConditionalWeightEvent: no default, and pick none: random={r}debug={Debug()}");
        return default;
    }

    /// <summary>Draws among the events whose condition is met. The check must not draw from this same table.</summary>
    public T Get(Func<C, bool> conditionCheck)
    {
        tmp.Clear();
        var sum = 0f;
        foreach (var info in events)
        {
            if (!conditionCheck(info.conditionRequire)) continue;
            tmp.Add(info);
            sum += info.weight;
        }
        Pick(tmp, TavoRandom.Range(0f, sum), out var id);
        return id;
    }

    /// <summary>How often each event comes in draws without a condition, from 0 to 1.</summary>
    public IEnumerable<(T Event, float Odds)> Odds => events.Select(info => (info.eventId, info.weight / w));

    public string Debug()
    {
        var text = new StringBuilder($"totalWeight={w}\n");
        for (var i = 0; i < events.Count; i++)
            text.Append($"{i + 1}: id={events[i].eventId},weight={events[i].weight},condition={events[i].conditionRequire}\n");
        return text.ToString();
    }

    static bool Pick(List<EventInfo> from, float r, out T id)
    {
        var sum = 0f;
        foreach (var info in from)
        {
            if (r < sum + info.weight)
            {
                id = info.eventId;
                return true;
            }
            sum += info.weight;
        }
        id = default;
        return false;
    }
}
