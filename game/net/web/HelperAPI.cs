using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Reports of the game's own troubles, for whoever looks after the server.</summary>
public static class HelperAPI
{
    public static TavoRequest Verison() => new TavoRequest(GameClient.IOClient).Start("helper.version", new Json
    {
        { "v", KzConst.version },
        { "appVer", Device.AppVersion },
        { "appId", Device.AppIdentifier },
        { "chlName", TavoAppTool.cfg.chlName },
        { "platform", KzConst.platform },
    });

    public static void Bug(string type, string msg, string trace) =>
        Report("helper.bug", ("type", type), ("msg", Clean(msg)), ("trace", Clean(trace)));
    public static void BattleReport(string msg) => Report("helper.battleReport", ("msg", Clean(msg)));

    static string Clean(string text)
    {
        TavoLog.HandleCharForJSON(ref text);
        return text;
    }

    static void Report(string ev, params (string Name, string Text)[] fields)
    {
        if (!GameClient.isConnectionOK) return;
        var body = GameClient.GenReqJsonVersionWithoutToken();
        foreach (var (name, text) in fields) body.Add(name, text);
        GameClient.IOClient.Notice(ev, body);
    }
}

/// <summary>A place far away for things that must go on whatever scene is shown.</summary>
public class HelperNode : Component
{
    public static HelperNode instance;

    public static void Init()
    {
        if (instance != null) return;
        var holder = new SceneObject("HelperNode") { LocalPosition = new Vector3(20000, 20000, 0) };
        instance = holder.Add<HelperNode>();
        Scene.Keep(holder);
    }
}

/// <summary>Server, version, frame rate and ping in a corner.</summary>
public class GameStateShow : TavoShowFPS
{
    public string serverName = "";

    protected override void Start()
    {
        serverName = $"{GlobalLoginServerInfo.name}({GlobalLoginServerInfo.id})";
        base.Start();
    }

    protected override string Describe(int frameRate) => $"{serverName}\nv{KzConst.version}\nFPS: {frameRate}\nPING: {GameClient.IOClient.ping}\n";
}
