using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Desktop;

/// <summary>Where the player's progress lives: a server inside this program, unless he was told of another one.</summary>
public sealed class Home : IDisposable
{
    readonly Task<GameServer>? server;
    readonly string address;

    /// <summary>Begins to start the server and does not wait for it: see <see cref="Enter"/>.</summary>
    /// <param name="line">What the other server has printed for its players; null takes what the game was delivered with.</param>
    public Home(string? line)
    {
        SecurityCfg.Init();
        address = SecurityCfg.TakeServerLine(line ?? ServerINI.instance.Get("Entry.URL", ""));
        if (address != "") return;
        var settings = new ServerSettings(DataFolder.File("server"), SecurityCfg.mainKey, TrustsBattles: true);
        server = Task.Run(() => GameServer.Start(settings));
    }

    /// <summary>From now on the game can ask it.</summary>
    public void Enter() => ServerINI.instance.configDict["Entry.URL"] = Server?.Address ?? address;

    GameServer? Server => server?.GetAwaiter().GetResult();

    /// <summary>Something that the player should know, or null.</summary>
    public string? Notice => Server?.Notice;

    /// <summary>After the game has said its last words.</summary>
    public void Dispose() => Server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
