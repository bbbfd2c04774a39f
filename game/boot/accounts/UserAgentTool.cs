using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Signs players in who have an account with the channel that delivered the game.</summary>
public static class UserAgentTool
{
    /// <summary>How the sign-in has ended: 0 while nothing is decided, 1 signed in, −1 refused.</summary>
    public static int userAgentLoginState;
    public static int userAgentSignRspCode;
    public static bool isUserAgentLogin;

    /// <summary>We have asked for the logout ourselves; its report is no news.</summary>
    public static bool initiativeCallLogOutAndDoNotCallback;

    public static bool isUserAgentEnable => TavoAppTool.userAgent != null;

    public static void Init() => TavoAppTool.InitUserAgent(OnUserAgentLoginSucc, OnUserAgentLoginFail, null, OnUserAgentLogout);

    public static void Login()
    {
        if (!isUserAgentEnable) return;
        userAgentLoginState = 0;
        userAgentSignRspCode = 0;
        isUserAgentLogin = false;
        TavoAppTool.userAgent.Login();
    }

    public static void Logout()
    {
        initiativeCallLogOutAndDoNotCallback = true;
        TavoAppTool.userAgent?.Logout();
    }

    static void OnUserAgentLoginSucc(string userId, string loginData)
    {
        TavoLog.Debug("UserAgentTool.OnUserAgentLoginSucc: " + userId);
        var request = UserServer.UserAgentSignIn(TavoAppTool.userAgent.platformName, userId, loginData);
        request.AddRspSucc(r => End(r.rspCode, true)).AddRspFail(r => End(r.rspCode, false));
    }

    static void OnUserAgentLoginFail(string errorMsg)
    {
        TavoLog.Info("UserAgentTool.OnUserAgentLoginFail: " + errorMsg);
        End(RspCode.UserError_UserAgentLoginCheckFail, false);
    }

    static void End(int rspCode, bool isSignedIn)
    {
        userAgentSignRspCode = rspCode;
        userAgentLoginState = isSignedIn ? 1 : -1;
        isUserAgentLogin = isSignedIn;
    }

    static void OnUserAgentLogout()
    {
        isUserAgentLogin = false;
        if (!initiativeCallLogOutAndDoNotCallback) GameClient.SignOut(false);
        initiativeCallLogOutAndDoNotCallback = false;
    }
}
