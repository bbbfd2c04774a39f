using System.Net;
using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>A connection's place in a shared server.</summary>
/// <param name="End">Ends the connection.</param>
sealed record Place(IPAddress Household, Action End)
{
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
    readonly Dictionary<IPAddress, List<Place>> inside = [];
    readonly RateLimit news = new(1, TimeSpan.FromMinutes(10));
    int taken;

    /// <summary>Null when everybody plays who could make room.</summary>
    public Place? Take(IPAddress household, Action end)
    {
        Place? leaving = null;
        var place = new Place(household, end);
        lock (inside)
        {
            var isHouseholdFull = inside.TryGetValue(household, out var family) && family.Count >= mostOfOneHousehold;
            if (isHouseholdFull || taken >= most)
            {
                var strangers = Strangers(isHouseholdFull ? family! : inside.Values.MaxBy(other => Strangers(other).Count())!).ToList();
                if (strangers.Count == 0) return null;
                if (news.Allows())
                    Log.Warning($"No place is left: {taken} connections are open. {strangers[0].Household} has the most of those on which nobody " +
                        $"plays, {strangers.Count}. They make room for others.");
                // By lot: an honest one among them has a chance, however slow his line is.
                leaving = strangers[Random.Shared.Next(strangers.Count)];
                GiveBack(leaving);
            }
            if (!inside.TryGetValue(household, out family)) inside[household] = family = [];
            family.Add(place);
            taken++;
        }
        leaving?.End();
        return place;
    }

    public void GiveBack(Place place)
    {
        lock (inside)
        {
            if (!inside.TryGetValue(place.Household, out var family) || !family.Remove(place)) return;
            taken--;
            if (family.Count == 0) inside.Remove(place.Household);
        }
    }

    static IEnumerable<Place> Strangers(List<Place> family) => family.Where(place => !place.IsPlayers);
}
