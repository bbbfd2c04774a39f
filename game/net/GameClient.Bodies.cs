using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// Every request body begins with one of these.
public partial class GameClient
{
    /// <summary>The beginning of a request that changes or asks for the player's data.</summary>
    public static Json GenReqJson()
    {
        var body = new Json { { "v", KzConst.version } };
        AddId(body);
        if (KzWorldData.user is { token.Length: > 0 } user) body.Add("token", user.token);
        return body;
    }

    public static Json GenReqJsonWithLoginToken()
    {
        var body = new Json { { "v", KzConst.version } };
        AddId(body);
        if (KzWorldData.user != null && DataUser.instance is { loginToken.Length: > 0 } user) body.Add("loginToken", user.loginToken);
        body.Add("deviceId", Device.Id);
        return body;
    }

    /// <summary>The beginning of a request for a known account that has no token of this login yet, or needs none.</summary>
    public static Json GenReqJsonVersionWithoutToken()
    {
        var body = new Json();
        AddId(body);
        AddVersion(body);
        return body;
    }

    /// <summary>The beginning of a request from whoever has no account yet.</summary>
    public static Json GenReqJsonVersionWithoutIdToken()
    {
        var body = new Json();
        AddVersion(body);
        body.Add("platform", KzConst.platform);
        body.Add("chlName", TavoAppTool.cfg.chlName);
        return body;
    }

    static void AddId(Json body)
    {
        if (DataUser.instance is { id.Length: > 0 } user) body.Add("id", user.id);
    }

    static void AddVersion(Json body)
    {
        body.Add("v", KzConst.version);
        body.Add("appVer", Device.AppVersion);
        body.Add("appId", Device.AppIdentifier);
    }
}
