using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's identity with the game service of the device.</summary>
public interface IDeviceGameService
{
    void Authenticate(Action<bool> onResult);
    string id { get; }
    string userName { get; }
    bool isUnderage { get; }

    /// <summary>What lets the account service check that identity.</summary>
    string token { get; }
}

/// <summary>Signs in by that identity, or binds it to the account.</summary>
public static class UserSocialPlatform
{
    public static bool socialPlatformEnable = true;
    public static string socialPlatformType = "";

    /// <summary>The game service of the device. A desktop has none.</summary>
    public static IDeviceGameService service;

    /// <summary>What players call the platform.</summary>
    public static string displayName => TavoLocalization.GetEmptyIfNull(TavoLocalization.Common, "SocoalPlatformType", socialPlatformType);

    public static void SignIn(Action onSucc, Action<int> onFail) => Authenticate(onFail, () =>
        UserServer.SocialPlatformSignIn(socialPlatformType, service.id, service.token).AddRspSucc(_ => onSucc())
            .AddRspFail(r => Fail("SignIn", r, onFail)));

    public static void Bind(Action<string, string> onSucc, Action<int> onFail) => Authenticate(onFail, () =>
        UserServer.Bind(socialPlatformType, service.id, service.token).AddRspSucc(_ => onSucc(service.id, service.userName))
            .AddRspFail(r => Fail("Bind", r, onFail)));

    /// <summary>Is it the bound identity that is signed in on this device?</summary>
    public static void BindQuery(Action<string> onCurrent, Action onOther, Action<int> onFail) => Authenticate(onFail, () =>
    {
        if (DataUser.instance.socialPlatformBindUserId == service.id) onCurrent(service.userName);
        else onOther();
    });

    static void Authenticate(Action<int> onFail, Action onSucc)
    {
        if (service == null) Answer(false);
        else service.Authenticate(Answer);

        void Answer(bool isProven)
        {
            if (!isProven)
            {
                TavoLog.Info("Authentication failed");
                onFail(RspCode.SocialPlatformAuthFail);
                return;
            }
            TavoLog.Info($"Authentication successful: Username: {service.userName}\nUser ID: {service.id}\nIsUnderage: {service.isUnderage}");
            onSucc();
        }
    }

    static void Fail(string what, ITavoRequest request, Action<int> onFail)
    {
        TavoLog.Info($"UserSocialPlatform.{what} failed:{request}");
        onFail(request.rspCode);
    }
}
