using System.Net;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// The player's proxy for all servers but those on this machine, among them the game's own: a proxy would look for them on its side.
/// </summary>
public sealed class ProxyForOthers(IWebProxy proxy) : IWebProxy
{
    /// <summary>From now on all connections go this way. Called before the first one.</summary>
    public static void Use() => HttpClient.DefaultProxy = new ProxyForOthers(HttpClient.DefaultProxy);

    public ICredentials Credentials { get => proxy.Credentials; set => proxy.Credentials = value; }

    public Uri GetProxy(Uri destination) => IsBypassed(destination) ? null : proxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => OwnAddresses.Has(host.DnsSafeHost) || proxy.IsBypassed(host);
}
