using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Desktop;

/// <summary>Where the player's progress lives: a server inside this program, unless he was told of another one.</summary>
public sealed class Home : IDisposable
{
    readonly GameServer? server;

    /// <param name="line">What the other server has printed for its players; null takes what the game was delivered with.</param>
    public Home(string? line)
    {
        SecurityCfg.Init();
        var address = SecurityCfg.TakeServerLine(line ?? ServerINI.instance.Get("Entry.URL", ""));
        if (address == "")
        {
            server = GameServer.Start(new ServerSettings(DataFolder.File("server"), SecurityCfg.mainKey, TrustsBattles: true)).GetAwaiter().GetResult();
            address = server.Address;
        }
        ServerINI.instance.configDict["Entry.URL"] = address;
    }

    /// <summary>Something that the player should know, or null.</summary>
    public string? Notice => server?.Notice;

    /// <summary>After the game has said its last words.</summary>
    public void Dispose() => server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
