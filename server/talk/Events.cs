using System.Reflection;

namespace Lampwarden.Server;

public enum Needs
{
    /// <summary>The token that "user.login" has given, as nearly all do.</summary>
    Token,
    /// <summary>A login on this connection, but no token in the body.</summary>
    Login,
    Nothing,
}

/// <summary>
/// Marks the method that answers an event: <c>[Event("parts.levelUp", Records = Price + " partLevelUp")]</c>. The method
/// checks the rules against the player as stored; the change records named here are applied after it, in the order of
/// the body. Records that are not named must not come with the event. The method stays empty where the records are checked by
/// themselves.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class EventAttribute(string name) : Attribute
{
    public string Name { get; } = name;
    public string Records { get; set; } = "";

    /// <summary>Records that the method carries out by itself.</summary>
    public string Reads { get; set; } = "";
    public Needs Needs { get; set; }

    /// <summary>
    /// The game sends this event by itself, after every login or on a timer. A refusal would throw the player out each time, so what
    /// is unsound is passed over and the answer is 0.
    /// </summary>
    public bool IsAutomatic { get; set; }

    /// <summary>It says how a battle has ended. That stands even where the server doubts what the battle has brought.</summary>
    public bool IsResult { get; set; }

    /// <summary>
    /// The game sends this event past its queue, so it may come before the gain that pays for it: it waits a while until it fits.
    /// </summary>
    public bool MayWait { get; set; }
}

/// <summary>What the server does when an event comes in.</summary>
public sealed class Event
{
    // The records in which a body lists prices and rewards.
    public const string Price = " accountCosts playerItemCosts playerCollectionCosts blueprintCost partCosts ";
    public const string Gain = " accountAdds playerItemAdds playerCollectionAdds blueprintAdds partAdds customUnits playerBaseExpAdd ";

    static readonly string[] pay = [.. Gain.Split(' ', StringSplitOptions.RemoveEmptyEntries), "cruiseWinPointAdd"];
    static readonly Dictionary<string, Event> all = Find();

    readonly HashSet<string> records, read;

    Event(EventAttribute mark, Action<Request> answer)
    {
        Name = mark.Name;
        Mark = mark;
        Answer = answer;
        records = [.. mark.Records.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        read = [.. mark.Reads.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        foreach (var record in records.Concat(read))
            if (!ChangeRecords.Exists(record)) throw new InvalidOperationException($"{Name}: nobody knows the change record \"{record}\".");
    }

    public string Name { get; }
    public EventAttribute Mark { get; }
    internal Action<Request> Answer { get; }

    internal bool Takes(string record) => records.Contains(record);
    internal bool Reads(string record) => read.Contains(record);

    /// <summary>Whether it is something that battles pay to the player.</summary>
    internal static bool IsPay(string record) => pay.Contains(record);

    public static Event? Named(string name) => all.GetValueOrDefault(name);

    static Dictionary<string, Event> Find()
    {
        var found = new Dictionary<string, Event>();
        foreach (var type in typeof(Event).Assembly.GetTypes())
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
                foreach (var mark in method.GetCustomAttributes<EventAttribute>())
                    found.Add(mark.Name, new Event(mark, method.CreateDelegate<Action<Request>>()));
        return found;
    }
}
