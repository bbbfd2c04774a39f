using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Server, version, frame rate and ping for whoever looks for a fault.</summary>
public class GameStateShow : TavoShowFPS
{
    public string serverName = "";

    protected override void Start()
    {
        serverName = $"{GlobalLoginServerInfo.name}({GlobalLoginServerInfo.id})";
        base.Start();
    }

    protected override string Describe(int frameRate) =>
        $"{serverName}\nv{KzConst.version}\nFPS: {frameRate}\nPING: {(GameClient.isConnectionOK ? GameClient.IOClient.ping : -1)}\n";
}
