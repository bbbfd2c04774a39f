using System.Net;
using System.Net.Sockets;
using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>What the operator has told <c>server/run</c>.</summary>
/// <param name="Host">Where the players' games look for it: a name or an address.</param>
/// <param name="OnlyAt">The one address of this machine at which it listens; null for all.</param>
/// <param name="Certificate">The file of one that an authority vouches for; null for the server's own.</param>
sealed record ServerOptions(string Folder, int Port, string Name, string Host, IPAddress? OnlyAt, string? Certificate)
{
    const int UsualPort = 19089;

    static string UsualFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Lampwarden", "server");

    public const string Help = """
        server/run [--port 19089] [--data FOLDER] [--name TEXT] [--host ADDRESS] [--certificate FILE.pfx]
          --port         where it listens
          --data         the FOLDER in which the players are kept; without it
                         Lampwarden/server where this machine keeps programs' data (on Linux ~/.local/share)
          --name         what they read in the list of servers
          --host         where their games look for it, when they are not in this network: a name, or your router's address
          --certificate  one that an authority vouches for; without it the server makes its own

        It prints the line that players give to ./play --server. Nobody can begin to play without it. Ctrl+C ends the server,
        and saves everything. A renewed certificate is read when it starts again.

        When a thousand play, whoever comes waits until somebody leaves. One address can have 500 connections, and behind a
        proxy all players have the same. A flood from very many addresses is the business of your firewall.

        To let it run on when you log out:    nohup server/run > server.log 2>&1 &
        server.log then has the line, and tells what goes wrong. To end it, use kill with the number that the shell has shown.

        Announcements: a line that you type here is shown to everybody who plays. What they should read before they play
        goes into FOLDER/announcement/en.txt and zh.txt: a title, ##SPLIT##, and the text.

        Updates: bring the server up to date before the games. One that is newer may ask for what the server does not know yet,
        and is closed then.

        Copies: FOLDER/backups has one of each of the last seven days. To go back to one, end the server, move players.db
        and all files whose names begin like that out of FOLDER, and copy the day's file there as players.db.
        """;

    /// <exception cref="FormatException">The message tells the operator what is wrong.</exception>
    public static ServerOptions Read(string[] words)
    {
        var values = CommandLine.Read(words, "--port", "--data", "--name", "--host", "--certificate");
        var port = UsualPort;
        if (values.TryGetValue("--port", out var text) && !(int.TryParse(text, out port) && port is > 0 and <= IPEndPoint.MaxPort))
            throw new FormatException($"--port wants a number from 1 to {IPEndPoint.MaxPort}, and not \"{text}\".");
        var folder = values.GetValueOrDefault("--data") ?? UsualFolder;
        var host = values.GetValueOrDefault("--host");
        if (host != null && Uri.CheckHostName(host) == UriHostNameType.Unknown)
            throw new FormatException($"--host wants only a name or an address, like lamps.example or 203.0.113.7, and not \"{host}\".");
        return new ServerOptions(CommandLine.Folder(folder), port, values.GetValueOrDefault("--name") ?? host ?? Environment.MachineName,
            host ?? AddressInNetwork() ?? Environment.MachineName, host == null ? null : OwnAddress(host), values.GetValueOrDefault("--certificate"));
    }

    // Other machines find this one by its name only where there is a name server. The system chooses the card; nothing is sent.
    static string? AddressInNetwork()
    {
        using var way = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        try { way.Connect(IPAddress.Parse("192.0.2.1"), UsualPort); }
        catch (SocketException) { return null; }    // there is no network
        return (way.LocalEndPoint as IPEndPoint)?.Address.ToString();
    }

    // A name, or the address of a router in front of this machine, says nothing of where to listen.
    static IPAddress? OwnAddress(string host)
    {
        if (host == "localhost") return IPAddress.Loopback;
        return IPAddress.TryParse(host, out var address) && OwnAddresses.Has(address) ? address : null;
    }
}
