using System.Data.Common;
using System.Net;
using System.Security.Cryptography.X509Certificates;
using Lampwarden.Engine;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Lampwarden.Server;

/// <summary>
/// Where the players' progress is kept. Runs inside the game, reachable from this machine only, or alone
/// (<c>server/run</c>) for several players.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>How game and server talk to each other; both sides must speak the same.</summary>
    public const string Protocol = "1.9.8a";

    // Each takes memory and an open file. Those who have come to play are counted separately.
    const int MostConnections = 3000;

    readonly Stream folderLock;
    readonly CancellationTokenSource stop = new();
    readonly HashSet<Task> games = [];
    readonly Func<DateTime> clock;
    WebApplication? web;

    GameServer(ServerSettings settings, Stream folderLock, MailTexts mailTexts, WordFilter wordFilter, HullPlans hullPlans)
    {
        Settings = settings;
        clock = settings.Clock ?? (() => DateTime.UtcNow);
        this.folderLock = folderLock;
        MailTexts = mailTexts;
        WordFilter = wordFilter;
        HullPlans = hullPlans;
        Store = Backups.Open(settings.Folder, clock(), out var loss);
        Loss = loss;
        Complaints = new Complaints(IsAlone);
        Facts = new Facts(Store);
        Calendar = new Calendar(this);
        Players = new Players(this);
        Online = new Online(this);
        Worker = new Worker(Store, Players);
        Upkeep = new Upkeep(this);
    }

    public ServerSettings Settings { get; }
    public bool IsAlone => Settings.Certificate != null;

    /// <summary>What has happened to the saved players, if anything has; they should be told.</summary>
    public Loss? Loss { get; }

    /// <summary>Where the game begins: the address of the entry service.</summary>
    public string Address { get; private set; } = "";

    public Store Store { get; }
    public Players Players { get; }
    public Online Online { get; }
    public Worker Worker { get; }
    internal Households Households { get; } = new();
    internal Complaints Complaints { get; }
    internal Facts Facts { get; }
    internal Calendar Calendar { get; }
    internal MailTexts MailTexts { get; }
    internal WordFilter WordFilter { get; }
    internal HullPlans HullPlans { get; }
    internal Upkeep Upkeep { get; }

    /// <summary>The week is being settled: fleets cannot be changed.</summary>
    public bool CruiseSettle { get; internal set; }

    public DateTime Now => clock();

    /// <summary>Reads the game's content on the caller's thread and does everything else in the background.</summary>
    public static Task<GameServer> Start(ServerSettings settings)
    {
        var mailTexts = new MailTexts();
        var wordFilter = new WordFilter();
        var hullPlans = new HullPlans();
        return Task.Run(async () =>
        {
            var folderLock = Lock(settings.Folder);
            GameServer? server = null;
            try
            {
                server = new GameServer(settings, folderLock, mailTexts, wordFilter, hullPlans);
                await server.Listen();
                return server;
            }
            catch
            {
                if (server != null) await server.DisposeAsync();
                await folderLock.DisposeAsync();
                throw;
            }
        });
    }

    /// <summary>Whether an account is one of those that are kept in a folder. No server needs to run there.</summary>
    public static bool HasAccount(string folder, string account)
    {
        var file = Path.Combine(folder, Backups.PlayersFile);
        if (!File.Exists(file)) return false;
        try
        {
            using var store = new Store(file);
            return store.Value<string>($"SELECT id FROM accounts WHERE id = {account}") != null;
        }
        catch (Exception error) when (error is DbException or UnauthorizedAccessException) { return true; }    // nobody can tell
    }

    static FileStream Lock(string folder)
    {
        Directory.CreateDirectory(folder);
        CloseToOthers(folder);
        try { return new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException error) when (File.Exists(Path.Combine(folder, "lock"))) { throw new FolderInUse(folder, error); }
    }

    // The folder holds names, mail addresses and digests of passwords, so only its owner may read it. Some disks that machines share, and
    // folders of another user, cannot be closed to others.
    static void CloseToOthers(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        try { File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Other users of this machine may be able to read the players: {error.Message}");
        }
    }

    /// <summary>A line of the operator, shown to everybody who plays.</summary>
    public void Announce(string line) => Worker.Post(() => { }, _ => Online.PushAll("system.broadcast", new { message = line }));

    async Task Listen()
    {
        // Empty: settings of other web servers on this machine, in files or in the environment, must not change this one.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = Settings.Folder });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, NoSignals>();
        builder.WebHost.UseKestrelCore().UseKestrelHttpsConfiguration();
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = 1 << 16;
            kestrel.Limits.MaxConcurrentConnections = MostConnections;
            kestrel.Limits.MaxConcurrentUpgradedConnections = MostConnections;
            kestrel.AddServerHeader = false;
            if (Settings.Certificate is not { } certificate) kestrel.Listen(IPAddress.Loopback, Settings.Port);
            else if (Settings.OnlyAt is { } address) kestrel.Listen(address, Settings.Port, Share);
            else kestrel.ListenAnyIP(Settings.Port, Share);

            void Share(ListenOptions listen)
            {
                listen.Protocols = HttpProtocols.Http1;    // the games speak no other
                listen.Use(LimitHouseholds);
                listen.UseHttps(certificate);
            }
        });
        web = builder.Build();
        web.Use(RefusePages);
        web.UseWebSockets(new WebSocketOptions { KeepAliveInterval = Timeout.InfiniteTimeSpan });
        web.Map("/main/{**rest}", Play);
        HttpRoutes.Open(web, this);
        await Upkeep.Start();
        await web.StartAsync();
        var addresses = web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses;
        var address = new Uri(addresses.First().Replace("[::]", "localhost"));
        Address = $"{address.Scheme}://{address.Host}:{address.Port}/entry/";
    }

    ConnectionDelegate LimitHouseholds(ConnectionDelegate next) => async connection =>
    {
        using var place = Households.Connections.AttemptAcquire(Households.Of(((IPEndPoint)connection.RemoteEndPoint!).Address));
        if (place.IsAcquired) await next(connection);
        else connection.Abort();
    };

    // Any page on the web can make a player's browser talk to a server on the same machine. Browsers then name the page; games have none.
    static Task RefusePages(HttpContext context, RequestDelegate next)
    {
        if (context.Request.Headers.Origin.Count == 0) return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    async Task Play(HttpContext context)
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = 400;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        var game = new Connection(this, socket, Households.Of(context)).Run(stop.Token);
        lock (games) games.Add(game);
        try { await game; }
        finally { lock (games) games.Remove(game); }
    }

    /// <summary>Lets games that are just leaving send their last changes, saves everything and stops.</summary>
    public async ValueTask DisposeAsync()
    {
        if (stop.IsCancellationRequested) return;
        Task[] leaving;
        lock (games) leaving = [.. games];
        await Task.WhenAny(Task.WhenAll(leaving), Task.Delay(2000));
        await stop.CancelAsync();
        await Task.WhenAny(Task.WhenAll(leaving), Task.Delay(2000));
        if (web != null) await web.DisposeAsync();
        await Upkeep.DisposeAsync();
        Worker.Dispose();
        Store.Dispose();
        Households.Dispose();
        Complaints.Dispose();
        await folderLock.DisposeAsync();
        stop.Dispose();
    }

    // The game that the server lives in decides when the program ends.
    sealed class NoSignals : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}

/// <summary>Two servers on the same players would not know of each other's changes.</summary>
public sealed class FolderInUse(string folder, Exception cause) : IOException($"Another server is using {folder}.", cause);

/// <param name="Folder">Where the players are kept.</param>
/// <param name="MainKey">Hides the login token on its way; the game has the same.</param>
/// <param name="Port">0 lets the system choose.</param>
/// <param name="Certificate">With one, other machines can reach the server.</param>
/// <param name="Clock">UTC; for tests.</param>
/// <param name="Name">What players read in the list of servers; empty for the server inside the game.</param>
/// <param name="TrustsBattles">Accepts the loot that games report, even if it looks too good.</param>
/// <param name="OnlyAt">The one address of this machine at which it listens; null for all.</param>
/// <param name="MostPlayers">Whoever comes when this many play has to wait.</param>
public sealed record ServerSettings(
    string Folder, byte[] MainKey, int Port = 0, X509Certificate2? Certificate = null, Func<DateTime>? Clock = null, string Name = "",
    bool TrustsBattles = false, IPAddress? OnlyAt = null, int MostPlayers = 1000);
