using System.Net;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

// The server alone, for players who want to meet. What it prints is what they give to their game.
string? Option(string name) => Array.IndexOf(args, name) is var at and >= 0 && at + 1 < args.Length ? args[at + 1] : null;

// A name, or the address of a router in front of this machine, says nothing of where to listen.
IPAddress? OwnAddress(string host)
{
    if (host == "localhost") return IPAddress.Loopback;
    if (!IPAddress.TryParse(host, out var address)) return null;
    var own = NetworkInterface.GetAllNetworkInterfaces().SelectMany(card => card.GetIPProperties().UnicastAddresses);
    return IPAddress.IsLoopback(address) || own.Any(each => each.Address.Equals(address)) ? address : null;
}

if (args.Contains("--help"))
{
    Console.WriteLine("server/run [--port 19089] [--data FOLDER] [--name WHAT_PLAYERS_READ] [--host NAME_OR_ADDRESS] [--certificate FILE.pfx]");
    return 0;
}
if (!int.TryParse(Option("--port") ?? "19089", out var port))
{
    Console.Error.WriteLine("--port wants a number.");
    return 1;
}
var folder = Path.GetFullPath(Option("--data") ??
    Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Lampwarden", "server"));
var host = Option("--host") ?? Environment.MachineName;
Registry.Add(typeof(TavoBehaviour).Assembly);
Registry.Add(typeof(PartQuality).Assembly);
if (!Common.InitConfigNow())
{
    Console.Error.WriteLine("The tables of the game are not sound.");
    return 1;
}
var keys = new ServerKeys(folder);
var bought = Option("--certificate");
var certificate = bought == null ? keys.OwnCertificate(host) : ServerKeys.Load(bought);

var server = await GameServer.Start(new ServerSettings(folder, keys.MainKey, port, certificate,
    Name: Option("--name") ?? host, OnlyAt: OwnAddress(host)));
if (server.Loss != null) Console.WriteLine(server.Loss);
var fingerprint = bought == null ? certificate.GetCertHashString(HashAlgorithmName.SHA256) : "";
Console.WriteLine($"https://{host}:{port}/entry/,{Convert.ToHexString(keys.MainKey)},{fingerprint}");

// Whatever is typed here is told to everybody.
_ = Task.Run(() =>
{
    while (Console.ReadLine() is { } line)
        if (line.Trim() != "") server.Announce(line.Trim());
});

var end = new TaskCompletionSource();
void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}
using (PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop))
using (PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop)) await end.Task;
await server.DisposeAsync();
return 0;
