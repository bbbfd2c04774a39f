using System.Net;
using System.Net.Sockets;

namespace Lampwarden.Server;

/// <summary>
/// Who shares a connection to the internet: a family, a school, or one attacker. In the older network all of them have one
/// address; in the newer one each has as many as he likes, which begin alike.
/// </summary>
static class Household
{
    const int SharedBytes = 6;

    public static IPAddress Of(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6) return address;
        var start = address.GetAddressBytes();
        start.AsSpan(SharedBytes).Clear();
        return new IPAddress(start);
    }
}
