using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Lampwarden.Server;

namespace Lampwarden.Load;

/// <summary>The server as players run it, in a process that can be killed.</summary>
sealed class ServerProcess(string folder)
{
    Process? process;

    public int Port { get; } = FreePort();

    /// <summary>With it games and server encrypt secrets on their way.</summary>
    public byte[] Key { get; private set; } = [];

    public ClientAddress ClientAt(IPAddress address) => new(address, Port, Key);

    public long Memory
    {
        get
        {
            process!.Refresh();
            return process.WorkingSet64 >> 20;
        }
    }

    public int Files
    {
        get
        {
            process!.Refresh();
            return process.HandleCount;
        }
    }

    /// <summary>What the players take on the disk, in KB.</summary>
    public long Store => Directory.GetFiles(folder, "players.db*").Sum(file => new FileInfo(file).Length) >> 10;

    public async Task Start()
    {
        process = Process.Start(new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--port",
            Port.ToString(), "--data", folder, "--host", "localhost"]) { RedirectStandardOutput = true, RedirectStandardInput = true })!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.StartsWith("https://")) continue;
            Key = Convert.FromHexString(line.Split(',')[1]);
            return;
        }
        throw new InvalidOperationException("The server has not started.");
    }

    static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
    }
}
