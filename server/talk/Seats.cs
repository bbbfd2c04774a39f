using System.Net;

namespace Lampwarden.Server;

/// <summary>
/// Who may play on a shared server: no machine can bear any number. When all seats are taken, whoever comes waits until somebody leaves or
/// has done nothing for an hour.
/// </summary>
/// <param name="seeOff">Ends a player's login, and gives back his seat.</param>
sealed class Seats(Places places, Action<string> seeOff)
{
    // Of all places, one in so many is no seat: whoever wants to play must come in, if only to read that he has to wait.
    const int ShareOfStrangers = 5;

    static readonly TimeSpan longestRest = TimeSpan.FromHours(1);

    // Whose line breaks finds his seat again: his game tries to come back in the first seconds.
    static readonly TimeSpan longestWayBack = TimeSpan.FromSeconds(30);

    readonly Dictionary<string, (IPAddress? Household, DateTime KeptUntil)> taken = [];

    /// <summary>Gives a player a seat, or his own for another hour. False when he has to wait.</summary>
    public bool Take(string player, IPAddress? household, DateTime now)
    {
        if (!taken.ContainsKey(player) && !HasRoom(household, now)) return false;
        taken[player] = (household, now + longestRest);
        return true;
    }

    // One household gets half of the seats, so that it does not fill the server alone.
    bool HasRoom(IPAddress? household, DateTime now)
    {
        var most = places.Most - places.Most / ShareOfStrangers;
        if (2 * taken.Count < most) return true;
        foreach (var (idler, seat) in taken)
            if (seat.KeptUntil <= now) seeOff(idler);
        return taken.Count < most && 2 * taken.Values.Count(seat => Equals(seat.Household, household)) < most;
    }

    /// <summary>His line has broken.</summary>
    public void Keep(string player, IPAddress? household, DateTime now) => taken[player] = (household, now + longestWayBack);

    /// <summary>He has left.</summary>
    public void GiveBack(string player) => taken.Remove(player);
}
