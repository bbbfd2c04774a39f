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
sealed partial class Door(SocketTransportFactory street) : IConnectionListenerFactory
{
    // There is room for a school behind one address.
    const int MostOfOneHousehold = 1000, MostPlaces = 5000, FilesKept = 40;

    // What somebody can make the server keep who neither reads nor comes to an end.
    const long MemoryOfOne = 2 << 20;

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancel = default)
    {
        var listener = await street.BindAsync(endpoint, cancel);
        var most = (int)Math.Clamp(Math.Min(FilesLeft() - FilesKept, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / MemoryOfOne), 2, MostPlaces);
        return new Entrance(listener, new Places(most, Math.Min(MostOfOneHousehold, most / 2)));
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
        // So much work can wait without anybody noticing.
        const int HandsFull = 50;

        readonly IConnectionListener listener;
        readonly Places places;
        readonly FairQueue<ConnectionContext> waiting = new();
        readonly SemaphoreSlim arrivals = new(0);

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
                    var household = Household.Of(((IPEndPoint)connection.RemoteEndPoint!).Address);
                    if (places.Take(household, connection.Abort) is not { } place)
                    {
                        connection.Abort();
                        await connection.DisposeAsync();
                        continue;
                    }
                    connection.Features.Set(place);
                    connection.ConnectionClosed.Register(() => places.GiveBack(place));
                    waiting.Add(household, connection);
                    arrivals.Release();
                }
            }
            catch (Exception error) { Log.Exception(error, "Nobody can come in any more"); }
            arrivals.Release();
        }

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancel = default)
        {
            while (true)
            {
                await arrivals.WaitAsync(cancel);
                while (ThreadPool.PendingWorkItemCount > HandsFull) await Task.Delay(1, cancel);
                if (!waiting.TryTake(out var connection)) return null;    // the door is closed
                if (!connection.ConnectionClosed.IsCancellationRequested)
                {
                    connection.Transport = new PatientPipe(connection.Transport);
                    return connection;
                }
                await connection.DisposeAsync();    // he has not waited
            }
        }

        public ValueTask UnbindAsync(CancellationToken cancel = default) => listener.UnbindAsync(cancel);
        public ValueTask DisposeAsync() => listener.DisposeAsync();
    }
}
