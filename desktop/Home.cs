using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Desktop;

/// <summary>Where the player's progress lives: a server inside this program, unless he was told of another one.</summary>
public sealed class Home : IDisposable
{
    /// <summary>Whoever plays the game by script puts his own clock and players in here.</summary>
    internal static Func<ServerSettings, Task<GameServer>> StartServer = GameServer.Start;

    GameServer? server;

    /// <summary>Begins to start the server; the first scene waits for it.</summary>
    /// <param name="line">What the other server has printed for its players; null takes what the game was delivered with.</param>
    public Home(string? line)
    {
        var address = SecurityCfg.TakeServerLine(line ?? ServerINI.instance.Get("Entry.URL", ""));
        if (address == "") HomeServer.Begin(Open);
        else ServerINI.instance.configDict["Entry.URL"] = address;
    }

    async Task<string> Open()
    {
        try
        {
            SecurityCfg.Init();
            server = await StartServer(new ServerSettings(DataFolder.File("server"), SecurityCfg.mainKey, TrustsBattles: true));
        }
        catch (FolderInUse error) { throw new HomeServerFault("OpenTwice", error); }
        catch (FromNewerGame error) { throw new HomeServerFault("NewerGame", error); }
        if (server.Loss is { } loss) HomeServer.news = loss.CopyOf == null ? ("SavesLost", "") : ("SavesFromCopy", loss.CopyOf);
        return server.Address;
    }

    /// <summary>After the game has said its last words.</summary>
    public void Dispose() => server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
