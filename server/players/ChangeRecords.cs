using System.Reflection;
using System.Text.Json;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Marks the method that does one kind of change to the stored player: <c>static void X(Request request, T record)</c>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RecordAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>
/// The game changes its own copy of the player first and then reports each change with the value before it. Here the
/// same is done to the stored player, in the order of the body: a part that is spent frees its id for the next one.
/// </summary>
public static class ChangeRecords
{
    /// <summary>Parts, ships and the like stand at the position of their id in the game's lists.</summary>
    public const int HighestId = 10_000;

    // Messages wait in the game until those before them are answered.
    static readonly TimeSpan longestQueue = TimeSpan.FromMinutes(1);

    static readonly Dictionary<string, Action<Request, JsonElement>> all = Find();

    internal static bool Exists(string name) => all.ContainsKey(name);

    internal static void Apply(Request request)
    {
        var seen = new HashSet<string>();
        foreach (var member in request.Body.EnumerateObject())
        {
            if (!all.TryGetValue(member.Name, out var change) || request.Event.Reads(member.Name)) continue;
            if (!request.Event.Takes(member.Name)) throw new Refusal($"\"{member.Name}\" does not belong here.");
            if (request.IsUnpaid && Event.IsPay(member.Name)) continue;
            if (!seen.Add(member.Name)) throw new Refusal($"\"{member.Name}\" stands twice.");
            change(request, member.Value);
        }
        if (seen.Overlaps(["partAdds", "partCosts", "customUnits"])) Shipyard.CheckSlots(request.Player);
        if (seen.Contains("customUnits")) Docks.CheckNew(request);
        if (seen.Count > 0) GrowthSteps.LookAgain(request.Player);
    }

    /// <summary>
    /// Compares the game's old value with the stored one. If they differ, the game's copy has drifted: what a player has clicked is
    /// refused then, what the game sends by itself is written down and done all the same.
    /// </summary>
    internal static void Expect<T>(this Request request, T stored, T old, string what)
    {
        if (EqualityComparer<T>.Default.Equals(stored, old)) return;
        var drift = $"{what} was {stored} here and {old} in the game.";
        if (!request.Event.Mark.IsAutomatic) throw new Refusal(drift);
        request.Complain(drift);
    }

    /// <summary>Logs times that differ, but refuses nothing: rounding and the hour that autumn repeats make them differ, too.</summary>
    internal static void Expect(this Request request, Moment stored, Moment old, string what)
    {
        if (stored != old && !request.Server.IsAlone) Log.Info($"{request.Event.Name}: {what} was {stored} here and {old} in the game.");
    }

    /// <summary>A time that the game has noted. Its clock may be a little ahead, but not more.</summary>
    internal static Moment NotAhead(this Request request, Moment moment) =>
        moment.Time is { } time ? WrongClock.Since(time, request.Now) : moment;

    /// <summary>
    /// A time that the game has noted just before it sent the message. An older one becomes now, since it would be worth
    /// something: fuel, battles and days are counted from it.
    /// </summary>
    internal static Moment JustNow(this Request request, Moment time) =>
        time.IsAfter(request.Now - longestQueue) ? request.NotAhead(time) : request.Now;

    public static int CheckedAmount(int amount) => amount > 0 ? amount : throw new Refusal($"An amount of {amount}.");

    public static void CheckId(int id)
    {
        if (id is < 1 or > HighestId) throw new Refusal($"The id {id} is out of range.");
    }

    static Dictionary<string, Action<Request, JsonElement>> Find()
    {
        var found = new Dictionary<string, Action<Request, JsonElement>>();
        var methods = typeof(ChangeRecords).Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic));
        foreach (var method in methods)
        {
            if (method.GetCustomAttribute<RecordAttribute>() is not { } mark) continue;
            var bind = typeof(ChangeRecords).GetMethod(nameof(Bind), BindingFlags.Static | BindingFlags.NonPublic)!
                .MakeGenericMethod(method.GetParameters()[1].ParameterType);
            found.Add(mark.Name, (Action<Request, JsonElement>)bind.Invoke(null, [mark.Name, method])!);
        }
        return found;
    }

    static Action<Request, JsonElement> Bind<T>(string name, MethodInfo method)
    {
        var change = method.CreateDelegate<Action<Request, T>>();
        return (request, member) => change(request, (T)Request.Read(typeof(T), name, member));
    }
}
