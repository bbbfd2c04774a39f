using System.Net;
using Lampwarden.Engine;
using Microsoft.AspNetCore.Connections;

namespace Lampwarden.Server;

/// <summary>A connection's place in a shared server.</summary>
/// <param name="end">Ends the connection.</param>
sealed class Place(IPAddress household, Action end, ConnectionContext? connection = null)
{
    public IPAddress Household => household;
    public Action End => end;
    public ConnectionContext? Connection => connection;

    /// <summary>Whether the server talks with it. It waits at the door until then.</summary>
    public bool IsGreeted { get; set; }

    /// <summary>Whether somebody plays here. All others are strangers.</summary>
    public bool IsPlayers { get; set; }

    /// <summary>How much has been asked here over HTTP.</summary>
    public int Questions { get; set; }
}

/// <summary>
/// All places of a shared server. When none is left, a stranger makes room for whoever comes: one of the household that has the most of
/// them here. So a crowd throws out its own.
/// </summary>
sealed class Places(int most)
{
    sealed class Family
    {
        public readonly List<Place> Places = [];
        public long LastGreeting;

        public IEnumerable<Place> Strangers => Places.Where(place => !place.IsPlayers);
    }

    readonly Dictionary<IPAddress, Family> inside = [];
    readonly RateLimit news = new(1, TimeSpan.FromMinutes(10));
    long greetings;
    int taken;

    /// <summary>So many connections can be open at once.</summary>
    public int Most { get; set; } = most;

    public void Take(Place place)
    {
        Place? leaving = null;
        lock (inside)
        {
            if (taken >= Most) leaving = WhoMakesRoom();
            if (leaving != null) GiveBack(leaving);
            if (!inside.TryGetValue(place.Household, out var family)) inside[place.Household] = family = new Family();
            family.Places.Add(place);
            taken++;
        }
        leaving?.End();
    }

    // Chosen by lot, so that an honest one in a crowd has a chance, however slow his line is.
    Place? WhoMakesRoom()
    {
        Place[] crowd = [.. inside.Values.MaxBy(family => family.Strangers.Count())!.Strangers];
        if (crowd.Length == 0) return null;
        if (news.Allows())
            Log.Warning($"There are too many connections, {taken} in all. {crowd[0].Household} has the most where nobody plays, {crowd.Length}. " +
                "They make room for others.");
        return crowd[Random.Shared.Next(crowd.Length)];
    }

    /// <summary>Who is greeted now, out of the household whose last turn is the longest ago; null when nobody waits.</summary>
    public Place? Greet()
    {
        lock (inside)
        {
            var next = inside.Values.Where(family => family.Places.Exists(place => !place.IsGreeted)).MinBy(family => family.LastGreeting);
            if (next == null) return null;
            next.LastGreeting = ++greetings;
            var place = next.Places.Find(place => !place.IsGreeted)!;
            place.IsGreeted = true;
            return place;
        }
    }

    public void GiveBack(Place place)
    {
        lock (inside)
        {
            if (!inside.TryGetValue(place.Household, out var family) || !family.Places.Remove(place)) return;
            taken--;
            if (family.Places.Count == 0) inside.Remove(place.Household);
        }
    }
}
