using System.Net;
using System.Runtime.InteropServices;
using Lampwarden.Engine;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Lampwarden.Server;

/// <summary>
/// Lets connections into a shared server, before anything costly is done for them. To greet one costs more than most that it can ask:
/// the households take turns, and nobody comes in while the machine has its hands full with those inside.
/// </summary>
sealed partial class Door(SocketTransportFactory street, Places places) : IConnectionListenerFactory
{
    const int FilesKept = 40;

    // What somebody can make the server keep who neither reads nor comes to an end.
    const long MemoryOfOne = 2 << 20;

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancel = default)
    {
        var listener = await street.BindAsync(endpoint, cancel);
        places.Most = (int)Math.Clamp(
            Math.Min(FilesLeft() - FilesKept, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / MemoryOfOne), 2, places.Most);
        return new Entrance(listener, places);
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

    sealed class Entrance : IConnectionListener
    {
        // So much work can wait without anybody noticing. However busy the machine is, some still come in; in milliseconds.
        const int HandsFull = 50, LongestPause = 20;

        readonly IConnectionListener listener;
        readonly Places places;
        readonly SemaphoreSlim arrivals = new(0);
        bool isClosed;

        public Entrance(IConnectionListener listener, Places places)
        {
            (this.listener, this.places) = (listener, places);
            _ = Watch();
        }

        public EndPoint EndPoint => listener.EndPoint;

        async Task Watch()
        {
            try
            {
                while (await listener.AcceptAsync() is { } connection)
                {
                    var place = new Place(Household.Of(((IPEndPoint)connection.RemoteEndPoint!).Address), connection.Abort, connection);
                    connection.Features.Set(place);
                    places.Take(place);
                    connection.ConnectionClosed.Register(() => SeeOff(place));    // at once, if he has left already
                    arrivals.Release();
                }
            }
            catch (Exception error) { Log.Exception(error, "Nobody can come in any more"); }
            isClosed = true;
            arrivals.Release();
        }

        // Whoever was greeted is seen off by the one who has greeted him.
        void SeeOff(Place place)
        {
            places.GiveBack(place);
            if (!place.IsGreeted) _ = place.Connection!.DisposeAsync().AsTask();
        }

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancel = default)
        {
            while (true)
            {
                await arrivals.WaitAsync(cancel);
                if (isClosed) return null;
                for (var pause = 0; pause < LongestPause && ThreadPool.PendingWorkItemCount > HandsFull; pause++) await Task.Delay(1, cancel);
                if (places.Greet() is not { Connection: { } connection }) continue;    // he has not waited
                connection.Transport = new PatientPipe(connection.Transport);
                return connection;
            }
        }

        public ValueTask UnbindAsync(CancellationToken cancel = default) => listener.UnbindAsync(cancel);
        public ValueTask DisposeAsync() => listener.DisposeAsync();
    }
}
