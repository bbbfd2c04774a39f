using System.Collections.Concurrent;
using System.Net;

namespace Lampwarden.Server;

/// <summary>Lets each household do something so many times in a span of time.</summary>
sealed class AddressLimit(int most, TimeSpan span)
{
    const int mostAddresses = 10_000;

    readonly ConcurrentDictionary<IPAddress, RateLimit> limits = [];

    public bool Allows(IPAddress address)
    {
        if (limits.Count > mostAddresses) limits.Clear();
        var limit = limits.GetOrAdd(Household.Of(address), _ => new RateLimit(most, span));
        lock (limit) return limit.Allows();
    }

    public bool IsUsedUp(IPAddress address) => limits.TryGetValue(Household.Of(address), out var limit) && limit.IsUsedUp;
}
