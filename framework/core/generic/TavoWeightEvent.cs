using System.Text;

namespace Lampwarden.Framework;

/// <summary>
/// Events, each as likely as its weight. One with a negative weight is the default: the others then read as percentages,
/// and it takes what they leave.
/// </summary>
public class TavoWeightEvent<T>
{
    public readonly record struct EventInfo(T eventId, float weight);

    /// <summary>The lightest first, the default last.</summary>
    protected readonly List<EventInfo> events = [];
    protected float w;
    public float maxProb = 100;

    public static TavoWeightEvent<T> New() => new();

    public int Count => events.Count;
    public float totalWeight => w;
    public bool hasDefault => events.Count > 0 && events[^1].weight < 0;

    public void Clear()
    {
        events.Clear();
        w = 0;
    }

    public TavoWeightEvent<T> AddEvent(T eventId, float weight)
    {
        var info = new EventInfo(eventId, weight);
        if (weight < 0)
        {
            // Of two defaults the more negative one stays.
            if (!hasDefault) events.Add(info);
            else if (weight < events[^1].weight) events[^1] = info;
            return this;
        }
        w += weight;
        var place = events.FindIndex(e => e.weight < 0 || e.weight > weight);
        events.Insert(place < 0 ? events.Count : place, info);
        return this;
    }

    /// <summary>
    /// Adds to the weight of an event that is there already. A new one goes to the end, after a default, which then no longer counts as one.
    /// </summary>
    public TavoWeightEvent<T> AddEventMerge(T eventId, float weight) =>
        AddEventMerge(eventId, weight, id => EqualityComparer<T>.Default.Equals(id, eventId));

    public TavoWeightEvent<T> AddEventMerge(T eventId, float weight, Predicate<T> matchFunc)
    {
        if (weight < 0) return this;
        w += weight;
        var found = events.FindIndex(e => matchFunc(e.eventId));
        if (found < 0) events.Add(new EventInfo(eventId, weight));
        else events[found] = new EventInfo(eventId, events[found].weight + weight);
        return this;
    }

    public T Get()
    {
        if (events.Count == 0) return default;
        if (events.Count == 1) return events[0].eventId;

        if (hasDefault && w > maxProb) TavoLog.Warning("TavoWeightEvent: total weight is greater than maxProb");
        var r = TavoRandom.Range(0f, hasDefault ? Math.Max(w, maxProb) : w);
        var sum = 0f;
        foreach (var (id, weight) in events)
        {
            if (r < sum + weight) return id;
            sum += weight;
        }
        if (hasDefault) return events[^1].eventId;
        TavoLog.Warning($"TavoWeightEvent: no default, and pick none: random={r}debug={Debug()}");
        return default;
    }

    /// <summary>The first event that matches, without a draw.</summary>
    public T Find_(Predicate<T> matchFunc)
    {
        foreach (var info in events)
            if (matchFunc(info.eventId)) return info.eventId;
        return default;
    }

    public string Debug()
    {
        var text = new StringBuilder($"totalWeight={w}\n");
        for (var i = 0; i < events.Count; i++) text.Append($"{i + 1}: id={events[i].eventId},weight={events[i].weight}\n");
        return text.ToString();
    }
}

/// <summary>Draws a category first, then an event of that category. Only a table class that nothing uses at present needs it.</summary>
public class TavoWeightEvent2L<T, C>
{
    public class TavoWeightEventCataInfo
    {
        public C catagory;
        public readonly TavoWeightEvent<T> events = new();

        public TavoWeightEventCataInfo AddEvent(T eventId, float weight)
        {
            events.AddEvent(eventId, weight);
            return this;
        }
    }

    public readonly TavoWeightEvent<TavoWeightEventCataInfo> weCatagory = new();

    public static TavoWeightEvent2L<T, C> New() => new();

    public void Clear() => weCatagory.Clear();

    public TavoWeightEventCataInfo AddCatagory(C catagory, float catagoryWeight)
    {
        var info = new TavoWeightEventCataInfo { catagory = catagory };
        weCatagory.AddEvent(info, catagoryWeight);
        return info;
    }

    public TavoWeightEventCataInfo GetCataInfo() => weCatagory.Get();

    public C GetCatagory() => GetCataInfo() is { } info ? info.catagory : default;

    public T GetInCatagory(C catagory) =>
        weCatagory.Find_(c => EqualityComparer<C>.Default.Equals(c.catagory, catagory)) is { } info ? info.events.Get() : default;
}
