using System.Net;
using System.Net.NetworkInformation;

namespace Lampwarden.Engine;

/// <summary>Under which addresses this machine is known, to itself and to others.</summary>
public static class OwnAddresses
{
    public static bool Has(IPAddress address)
    {
        var own = NetworkInterface.GetAllNetworkInterfaces().SelectMany(card => card.GetIPProperties().UnicastAddresses);
        return IPAddress.IsLoopback(address) || own.Any(each => each.Address.Equals(address));
    }

    /// <param name="host">A name or an address, as it stands in a link.</param>
    public static bool Has(string host) => host.Equals("localhost", StringComparison.OrdinalIgnoreCase)
        || host.Equals(Environment.MachineName, StringComparison.OrdinalIgnoreCase)
        || IPAddress.TryParse(host, out var address) && Has(address);
}
