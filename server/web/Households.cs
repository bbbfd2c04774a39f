using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Lampwarden.Server;

/// <summary>
/// How much one household may take of the server, so that the others have enough. A household is all who share a connection to the internet:
/// a family, a school, or one attacker.
/// </summary>
sealed class Households : IDisposable
{
    /// <summary>Enough for a school, though a game that starts takes three, and too few to keep others out.</summary>
    public PartitionedRateLimiter<IPAddress> Connections { get; } = AtOnce(500);

    /// <summary>Passwords take long to hash, which must leave the machine time for the games.</summary>
    public PartitionedRateLimiter<IPAddress> Hashing { get; } = AtOnce(Math.Max(1, Environment.ProcessorCount / 2));

    /// <summary>Reading a large message takes long, too.</summary>
    public PartitionedRateLimiter<IPAddress> Reading { get; } = AtOnce(Math.Max(1, Environment.ProcessorCount / 2));

    public PartitionedRateLimiter<IPAddress> WrongPasswords { get; } = Within(TimeSpan.FromMinutes(1), 10);

    /// <summary>Each takes room in the store, but a whole school may begin on the same day.</summary>
    public PartitionedRateLimiter<IPAddress> NewPlayers { get; } = Within(TimeSpan.FromDays(1), 1000);

    static PartitionedRateLimiter<IPAddress> AtOnce(int most) => PartitionedRateLimiter.Create<IPAddress, IPAddress>(household =>
        RateLimitPartition.GetConcurrencyLimiter(household, _ => new ConcurrencyLimiterOptions { PermitLimit = most, QueueLimit = int.MaxValue }));

    static PartitionedRateLimiter<IPAddress> Within(TimeSpan span, int most) => PartitionedRateLimiter.Create<IPAddress, IPAddress>(household =>
        RateLimitPartition.GetFixedWindowLimiter(household, _ => new FixedWindowRateLimiterOptions { PermitLimit = most, Window = span }));

    public static IPAddress Of(HttpContext context) => Of(context.Connection.RemoteIpAddress!);

    /// <summary>
    /// In the older network all of a household have one address; in the newer one each has as many as they like, which begin alike.
    /// </summary>
    public static IPAddress Of(IPAddress address)
    {
        const int sharedBytes = 6;
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6) return address;
        var start = address.GetAddressBytes();
        start.AsSpan(sharedBytes).Clear();
        return new IPAddress(start);
    }

    public void Dispose()
    {
        foreach (var limit in new[] { Connections, Hashing, Reading, WrongPasswords, NewPlayers }) limit.Dispose();
    }
}
