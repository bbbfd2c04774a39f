namespace Lampwarden.Game;

public delegate void UserAgentLoginSuccDelegate(string userId, string loginData);
public delegate void UserAgentLoginFailDelegate(string errorMsg);
public delegate void UserAgentLoginCancelDelegate();
public delegate void UserAgentLogoutDelegate();

public class TavoUserAgentInitParams
{
    public UserAgentLoginSuccDelegate onLoginSucc;
    public UserAgentLoginFailDelegate onLoginFail;
    public UserAgentLoginCancelDelegate onLoginCancel;
    public UserAgentLogoutDelegate onLogout;
}

/// <summary>A channel's own accounts, used in place of ours.</summary>
public interface ITavoUserAgent
{
    void Init(TavoChlCfg cfg, TavoUserAgentInitParams initParams);
    void Login();
    void Logout();

    /// <summary>The name by which the account service knows the channel.</summary>
    string platformName { get; }
}

/// <summary>Signs one test account in, whose name and token the channel configuration gives. No channel names it at present.</summary>
public class TavoUserAgentBase : ITavoUserAgent
{
    UserAgentLoginSuccDelegate onLoginSucc;
    UserAgentLoginFailDelegate onLoginFail;
    UserAgentLogoutDelegate onLogout;
    string userId, loginData;

    public virtual string platformName => nameof(TavoUserAgentBase);

    public virtual void Init(TavoChlCfg cfg, TavoUserAgentInitParams initParams)
    {
        onLoginSucc = initParams.onLoginSucc;
        onLoginFail = initParams.onLoginFail;
        onLogout = initParams.onLogout;
        userId = cfg.userAgentParams.GetValueOrDefault("userId", "");
        loginData = cfg.userAgentParams.GetValueOrDefault("loginData", "");
    }

    // Refuses without a test account. None is built in: every player of the channel would be the same person.
    public virtual void Login()
    {
        if (userId == "" || loginData == "") onLoginFail?.Invoke("The channel names no test account.");
        else onLoginSucc?.Invoke(userId, loginData);
    }

    public virtual void Logout() => onLogout?.Invoke();
}
