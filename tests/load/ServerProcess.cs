using System.Diagnostics;
using Lampwarden.Server;

namespace Lampwarden.Load;

/// <summary>The server as players run it, in a process that can be killed.</summary>
sealed class ServerProcess(string folder)
{
    Process? process;

    public Uri Address { get; private set; } = null!;
    public long Memory
    {
        get
        {
            process!.Refresh();
            return process.WorkingSet64 >> 20;
        }
    }

    public async Task Start()
    {
        process = Process.Start(new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--port",
            "19097", "--data", folder, "--host", "localhost"]) { RedirectStandardOutput = true, RedirectStandardInput = true })!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.StartsWith("https://")) continue;
            Address = new Uri(line.Split(',')[0]);
            return;
        }
        throw new InvalidOperationException("The server has not started.");
    }

    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
    }
}
