using System.Net;

namespace Lampwarden.Server;

/// <summary>
/// Who may play on a shared server: no machine can bear any number. Nobody is sent away for another. When all seats are taken, whoever
/// comes waits until somebody leaves.
/// </summary>
/// <param name="isThere">Whether a player has a connection.</param>
sealed class Seats(Places places, Func<string, bool> isThere)
{
    // Of all places, one in so many is no seat: whoever wants to play must come in, if only to read that he has to wait.
    const int ShareOfStrangers = 5;

    // Whose line breaks finds his seat again: his game tries to come back in the first seconds.
    static readonly TimeSpan keptFor = TimeSpan.FromSeconds(30);

    readonly Dictionary<string, (IPAddress? Household, DateTime LastSeen)> taken = [];

    /// <summary>False when he has to wait. One household may have half of the seats, so that it does not fill the server alone.</summary>
    public bool Take(string player, IPAddress? household, DateTime now)
    {
        foreach (var (other, seat) in taken)
            if (!isThere(other) && (now - seat.LastSeen).Duration() > keptFor) taken.Remove(other);
        var most = places.Most - places.Most / ShareOfStrangers;
        var ofHousehold = taken.Values.Count(seat => Equals(seat.Household, household));
        if (!taken.ContainsKey(player) && (taken.Count >= most || 2 * ofHousehold >= most)) return false;
        taken[player] = (household, now);
        return true;
    }

    /// <summary>His line has broken.</summary>
    public void Keep(string player, IPAddress? household, DateTime now) => taken[player] = (household, now);

    /// <summary>He has left.</summary>
    public void GiveBack(string player) => taken.Remove(player);
}
