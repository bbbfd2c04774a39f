using System.Net;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Lampwarden.Server;

/// <summary>
/// Lets connections into a shared server, before anything costly is done for them. No household can take all places, and nobody is
/// heard faster than games talk. There is room for a school behind one address.
/// </summary>
sealed partial class Door(SocketTransportFactory street) : IConnectionListenerFactory
{
    const int MostOfOneHousehold = 1000, MostPlaces = 5000, FilesKept = 40;

    readonly AddressLimit arrivals = new(1500, TimeSpan.FromSeconds(10));
    readonly Dictionary<IPAddress, int> inside = [];
    int places, taken;

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancel = default)
    {
        var listener = await street.BindAsync(endpoint, cancel);
        places = Math.Clamp(FilesLeft() - FilesKept, 2, MostPlaces);
        return new Entrance(this, listener);
    }

    bool LetsIn(IPAddress household)
    {
        lock (inside)
        {
            var family = inside.GetValueOrDefault(household);
            if (taken == places || family >= Math.Min(MostOfOneHousehold, places / 2) || !arrivals.Allows(household)) return false;
            inside[household] = family + 1;
            taken++;
            return true;
        }
    }

    void SeeOff(IPAddress household)
    {
        lock (inside)
        {
            taken--;
            if (--inside[household] == 0) inside.Remove(household);
        }
    }

    // Each connection is an open file for the system, and a program that can open none any more breaks down.
    static int FilesLeft()
    {
        const int filesOnLinux = 7, filesOnMac = 8;
        if (OperatingSystem.IsWindows() || GetLimit(OperatingSystem.IsMacOS() ? filesOnMac : filesOnLinux, out var files) != 0) return int.MaxValue;
        using var self = System.Diagnostics.Process.GetCurrentProcess();
        return (int)Math.Min(files.Now, int.MaxValue) - self.HandleCount;
    }

    struct Limit
    {
        public ulong Now, Highest;
    }

    [LibraryImport("libc", EntryPoint = "getrlimit")] private static partial int GetLimit(int kind, out Limit limit);

    sealed class Entrance(Door door, IConnectionListener listener) : IConnectionListener
    {
        public EndPoint EndPoint => listener.EndPoint;

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancel = default)
        {
            while (await listener.AcceptAsync(cancel) is { } connection)
            {
                var household = Household.Of(((IPEndPoint)connection.RemoteEndPoint!).Address);
                if (door.LetsIn(household))
                {
                    connection.ConnectionClosed.Register(() => door.SeeOff(household));
                    connection.Transport = new PatientPipe(connection.Transport);
                    return connection;
                }
                connection.Abort();
                await connection.DisposeAsync();
            }
            return null;
        }

        public ValueTask UnbindAsync(CancellationToken cancel = default) => listener.UnbindAsync(cancel);
        public ValueTask DisposeAsync() => listener.DisposeAsync();
    }
}
