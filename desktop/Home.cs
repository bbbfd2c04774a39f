using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Desktop;

/// <summary>Where the player's progress lives: a server inside this program, unless they have named another one.</summary>
public sealed class Home : IDisposable
{
    /// <summary>Scripted play replaces it, to bring a clock and players of its own.</summary>
    internal static Func<ServerSettings, Task<GameServer>> StartServer = GameServer.Start;

    Task<GameServer>? starting;

    static string FolderOfServer => DataFolder.File("server");

    /// <summary>Starts the server in the background; the first scene waits for it.</summary>
    /// <param name="line">The line that the other server prints for its players; null for the one in the game's own settings.</param>
    public Home(string? line)
    {
        var address = SecurityCfg.TakeServerLine(line ?? ServerINI.instance.Get("Entry.URL", ""));
        if (address == "")
        {
            HomeServer.Begin(Open);
            return;
        }
        ServerINI.instance.configDict["Entry.URL"] = address;
        AccountPerServer.Use(ServerTrust.NameOf(address), account => GameServer.HasAccount(FolderOfServer, account));
    }

    async Task<string> Open()
    {
        GameServer server;
        try
        {
            SecurityCfg.Init();
            starting = StartServer(new ServerSettings(FolderOfServer, SecurityCfg.mainKey, TrustsBattles: true));
            server = await starting;
        }
        catch (FolderInUse error) { throw new HomeServerFault("OpenTwice", error); }
        catch (FromNewerGame error) { throw new HomeServerFault("NewerGame", error); }
        if (server.Loss is { } loss) HomeServer.news = loss.CopyOf == null ? ("SavesLost", "") : ("SavesFromCopy", loss.CopyOf);
        return server.Address;
    }

    /// <summary>Called when the game has sent its last messages. Whoever leaves at once has a server that is still starting.</summary>
    public void Dispose()
    {
        if (starting == null) return;
        Task.WhenAny(starting).Wait();
        if (starting.IsCompletedSuccessfully) starting.Result.DisposeAsync().AsTask().Wait();
    }
}
