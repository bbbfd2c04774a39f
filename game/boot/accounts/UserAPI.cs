using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the game server hears of the account: coming, being there, going, and another name or face.</summary>
public static class UserAPI
{
    public static LoadTaskRequest Login_Task(TavoSocketIOClient client) =>
        new(client, "user.login", LoginBody, request => KzWorldData.user.Rsp_Login(request.dataRsp), null);

    static Json LoginBody()
    {
        var user = DataUser.instance;
        var body = GameClient.GenReqJsonVersionWithoutToken();
        body.Add("loginToken", user.loginToken);
        body.Add("lang", TavoLocalization.languageName);
        UserServer.SetCommon(body, "");    // the token is proof enough
        body.Add("language", TavoLocalization.languageName);
        var offset = TimeZoneInfo.Local.GetUtcOffset(DateTime.Now).Hours;
        body.Add("timeZone", offset.ToString("+00;-00"));
        if (user.useSocialPlatformLogin)
        {
            body.Add("socialPlatformType", user.socialPlatformType);
            body.Add("socialPlatformId", user.socialPlatformId);
        }
        var size = Screen.Area.Size;
        var safe = Screen.Area;
        body.Add("screenInfo", $"w={size.X}&h={size.Y}&sx={safe.Min.X}&sy={safe.Min.Y}&sw={safe.Size.X}&sh={safe.Size.Y}");
        return body;
    }

    public static void DataComplete() => GameClient.ANRequestManager.Add("user.dataComplete", GameClient.GenReqJson(), null, null);
    public static void Online() => GameClient.ANRequestManager.Add("user.online", GameClient.GenReqJson(), null, null);

    public static void LogOut()
    {
        if (DataUser.instance is { id.Length: > 0 }) GameClient.IOClient.Notice("user.logout", GameClient.GenReqJsonVersionWithoutToken());
    }

    public static TavoRequest NickNameModify(string nickName) => Modify("nickName", nickName, () =>
    {
        KzWorldData.user.nickName = nickName;
        KzWorldData.user.nickNameModifyCount--;
    });

    public static TavoRequest AvatarModify(string avatar) => Modify("avatar", avatar, () => KzWorldData.user.avatar = avatar);

    static TavoRequest Modify(string what, string value, Action onSucc)
    {
        var body = GameClient.GenReqJsonVersionWithoutToken();
        UserServer.SetCommon(body, "");
        body.Add(what, value);
        var request = GameClient.RTRequestManager.Get(true);
        request.AddRspSucc(_ => onSucc());
        return request.Start($"user.{what}Modify", body);
    }
}
