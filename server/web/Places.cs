using System.Net;
using Lampwarden.Engine;
using Microsoft.AspNetCore.Connections;

namespace Lampwarden.Server;

/// <summary>Who has a place; whoever comes later in this list keeps it longer.</summary>
enum Visitor
{
    /// <summary>Nobody is logged in there, or not any more.</summary>
    Stranger,
    /// <summary>A player who has not won a battle yet: anybody can be thousands of them.</summary>
    Newcomer,
    Player,
}

/// <summary>A connection's place in a shared server.</summary>
/// <param name="end">Ends the connection.</param>
sealed class Place(IPAddress household, Action end, ConnectionContext? connection = null)
{
    public IPAddress Household => household;
    public Action End => end;
    public ConnectionContext? Connection => connection;

    /// <summary>Whether the server talks with it. It waits at the door until then.</summary>
    public bool IsGreeted { get; set; }

    public Visitor Visitor { get; set; }

    /// <summary>How much has been asked here over HTTP.</summary>
    public int Questions { get; set; }
}

/// <summary>
/// All places of a shared server. When none is left, somebody makes room for whoever comes: a stranger, if there are many, and always one
/// of the household that has the most of his kind here. So a crowd throws out its own.
/// </summary>
sealed class Places(int most, int mostOfOneHousehold)
{
    // Of all places, one in so many is kept for strangers, or players who never leave would keep everybody else out.
    const int ShareOfStrangers = 5;

    sealed class Family
    {
        public readonly List<Place> Places = [];
        public long LastGreeting;

        public int Count(Visitor visitor) => Places.Count(place => place.Visitor == visitor);
    }

    readonly Dictionary<IPAddress, Family> inside = [];
    readonly RateLimit news = new(1, TimeSpan.FromMinutes(10));
    long greetings;
    int taken;

    /// <summary>False when nobody makes room.</summary>
    public bool Take(Place place)
    {
        Place? leaving = null;
        lock (inside)
        {
            var isHouseholdFull = inside.TryGetValue(place.Household, out var family) && family.Places.Count >= mostOfOneHousehold;
            if (isHouseholdFull || taken >= most)
            {
                leaving = isHouseholdFull ? WhoMakesRoom([family!], mostOfOneHousehold) : WhoMakesRoom(inside.Values, most);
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

    Place? WhoMakesRoom(IReadOnlyCollection<Family> families, int places)
    {
        var kind = families.Sum(family => family.Count(Visitor.Stranger)) >= places / ShareOfStrangers ? Visitor.Stranger
            : families.Any(family => family.Count(Visitor.Newcomer) > 0) ? Visitor.Newcomer
            : Visitor.Player;
        var crowd = families.MaxBy(family => family.Count(kind))!.Places.FindAll(place => place.Visitor == kind);
        if (crowd.Count == 0) return null;
        if (news.Allows())
            Log.Warning($"There are too many connections, {taken} in all. {crowd[0].Household} has the most of one kind ({kind}), {crowd.Count}. " +
                "They make room for others.");
        // By lot an honest one among the strangers has a chance, however slow his line is. Who plays longer than others plays on.
        return kind == Visitor.Stranger ? crowd[Random.Shared.Next(crowd.Count)] : crowd[^1];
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
