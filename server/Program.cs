using System.Data.Common;
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

// The server alone, for players who want to meet. What it prints is what they give to their game.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;    // as the tables write numbers
if (args.Contains("--help"))
{
    Console.WriteLine(ServerOptions.Help);
    return 0;
}
Log.Output = new LogWithTimes(Console.Error);
GameServer server;
try
{
    server = await Start(ServerOptions.Read(args));
}
catch (Exception mistake) when (mistake is FormatException or IOException or UnauthorizedAccessException or SocketException or DbException
    or FromNewerGame)
{
    if (mistake is DbException) Console.Error.WriteLine("The players' file cannot be used. Its disk may be full, or another program holds it.");
    Console.Error.WriteLine($"{mistake.Message}\nserver/run --help tells more.");
    return 1;
}

// Whatever is typed here is told to everybody.
_ = Task.Run(() =>
{
    while (true)
    {
        try
        {
            if (Console.ReadLine() is not { } line) return;
            if (line.Trim() != "") server.Announce(line.Trim());
        }
        catch (IOException) { Thread.Sleep(1000); }    // the terminal gives nothing to a program in the background
    }
});

var end = new TaskCompletionSource();
void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}
using (PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stop))    // the terminal was closed
using (PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop))
using (PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop)) await end.Task;
await server.DisposeAsync();
return 0;

static async Task<GameServer> Start(ServerOptions options)
{
    GameKinds.Register();
    if (!Common.InitConfigNow()) throw new FormatException("The tables of the game are not sound.");
    var keys = new ServerKeys(options.Folder);
    var certificate = options.Certificate == null ? keys.OwnCertificate(options.Host) : ServerKeys.Load(options.Certificate);
    var server = await GameServer.Start(
        new ServerSettings(options.Folder, keys.MainKey, options.Port, certificate, Name: options.Name, OnlyAt: options.OnlyAt));
    if (server.Loss != null) Console.WriteLine(server.Loss);
    var fingerprint = options.Certificate == null ? certificate.GetCertHashString(HashAlgorithmName.SHA256) : "";
    Console.WriteLine($"{new UriBuilder("https", options.Host, options.Port, "entry/")},{Convert.ToHexString(keys.MainKey)},{fingerprint}");
    return server;
}
