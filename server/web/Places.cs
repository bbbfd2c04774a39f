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

    /// <summary>Somebody has logged in here, and keeps the place as long as he likes.</summary>
    public bool IsPlayers { get; set; }

    /// <summary>How much has been asked here over HTTP.</summary>
    public int Questions { get; set; }
}

/// <summary>
/// All places of a shared server. When none is left, a stranger makes room for whoever comes: one of the household that has the most of
/// them here. So a crowd throws out its own, and nobody who plays.
/// </summary>
sealed class Places(int most, int mostOfOneHousehold)
{
    sealed class Family
    {
        public readonly List<Place> Places = [];
        public long LastGreeting;

        public int Strangers => Places.Count(place => !place.IsPlayers);
    }

    readonly Dictionary<IPAddress, Family> inside = [];
    readonly RateLimit news = new(1, TimeSpan.FromMinutes(10));
    long greetings;
    int taken;

    /// <summary>False when everybody plays who could make room.</summary>
    public bool Take(Place place)
    {
        Place? leaving = null;
        lock (inside)
        {
            var isHouseholdFull = inside.TryGetValue(place.Household, out var family) && family.Places.Count >= mostOfOneHousehold;
            if (isHouseholdFull || taken >= most)
            {
                leaving = OneOf(isHouseholdFull ? family! : inside.Values.MaxBy(other => other.Strangers)!);
                if (leaving == null) return false;
                GiveBack(leaving);
            }
            if (!inside.TryGetValue(place.Household, out family)) inside[place.Household] = family = new Family();
            family.Places.Add(place);
            taken++;
        }
        leaving?.End();
        return true;
    }

    // By lot: an honest one among the strangers has a chance, however slow his line is.
    Place? OneOf(Family crowd)
    {
        var strangers = crowd.Places.FindAll(place => !place.IsPlayers);
        if (strangers.Count == 0) return null;
        if (news.Allows())
            Log.Warning($"There are too many connections, {taken} in all. {strangers[0].Household} has {strangers.Count} on which nobody plays. " +
                "They make room for others.");
        return strangers[Random.Shared.Next(strangers.Count)];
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
