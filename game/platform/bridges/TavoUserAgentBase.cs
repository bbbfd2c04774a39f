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

    /// <summary>What the account service calls it.</summary>
    string platformName { get; }
}

/// <summary>Signs one test account in, whose name and token the channel configuration gives.</summary>
public class TavoUserAgentBase : ITavoUserAgent
{
    UserAgentLoginSuccDelegate onLoginSucc;
    UserAgentLoginFailDelegate onLoginFail;
    UserAgentLoginCancelDelegate onLoginCancel;
    UserAgentLogoutDelegate onLogout;
    string userId, loginData;

    public virtual string platformName => nameof(TavoUserAgentBase);

    public virtual void Init(TavoChlCfg cfg, TavoUserAgentInitParams initParams)
    {
        (onLoginSucc, onLoginFail, onLoginCancel, onLogout) = (initParams.onLoginSucc, initParams.onLoginFail, initParams.onLoginCancel, initParams.onLogout);
        userId = cfg.userAgentParams.GetValueOrDefault("userId", "testuser0001");
        loginData = cfg.userAgentParams.GetValueOrDefault("loginData", "");
    }

    public virtual void Login() => onLoginSucc?.Invoke(userId, loginData);
    public virtual void Logout() => onLogout?.Invoke();
}
