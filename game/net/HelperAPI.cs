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
