using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The account service: guests, registered accounts, sign-ins. What it answers goes into the local account record before
/// any caller hears of it.
/// </summary>
public class UserServer : TavoStdWebService
{
    const int timeout = 5;

    public static UserServer instance;

    public string url = "";

    static DataUser user => DataUser.instance;

    /// <param name="host">Should outlive the scene.</param>
    public static UserServer Create(string url, SceneObject host)
    {
        if (instance != null) return instance;
        (host != null ? host : new SceneObject("UserServer")).Add<UserServer>().Init(url);
        return instance;
    }

    public void Init(string url) => this.url = url.EndsWith('/') ? url : url + "/";

    protected override void Created() => instance = this;

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }

    // ---- signing in ----

    public static TavoStdWebServiceRequest NewGuest() => SignUp("newGuest", "");

    public static TavoStdWebServiceRequest NewRegister(string phoneNumber, string email, string password) =>
        SignUp("newRegister", password, ("phoneNumber", phoneNumber), ("email", email));

    static TavoStdWebServiceRequest SignUp(string word, string password, params (string, string)[] fields) =>
        Ask(word, NewBody(), password, fields, reply =>
        {
            SignedIn(reply, UserLoginMode.Normal);
            user.password = password;
            ForgetSocialPlatform();
            ForgetUserAgent();
        });

    public static TavoStdWebServiceRequest SignIn(string phoneNumber, string email, string password)
    {
        user.password = password;
        user.loginMode = UserLoginMode.Normal;
        return Ask("signIn", NewBody(), password, [("phoneNumber", phoneNumber), ("email", email)], reply =>
        {
            SignedIn(reply, UserLoginMode.Normal);
            ForgetSocialPlatform();
            ForgetUserAgent();
        }, () =>
        {
            user.loginMode = UserLoginMode.Normal;
            user.password = "";
        });
    }

    /// <summary>Signs in with what the local record holds, which stays unless the service refuses the account itself.</summary>
    public static TavoStdWebServiceRequest SaveSignIn()
    {
        user.loginMode = UserLoginMode.Normal;
        return Ask("saveSignIn", NewBody(), user.password, [("id", user.id), LoginToken], reply =>
        {
            var id = user.id;
            SignedIn(reply, UserLoginMode.Normal);
            user.id = id;
            ForgetSocialPlatform();
            ForgetUserAgent();
        });
    }

    public static TavoStdWebServiceRequest SocialPlatformSignIn(string socialPlatformType, string socialPlatformId, string token)
    {
        user.password = "";
        user.socialPlatformType = socialPlatformType;
        user.socialPlatformId = socialPlatformId;
        user.loginMode = UserLoginMode.SocialPlatform;
        return Ask("socialPlatformSignIn", NewBody(), "",
            [("socialPlatformType", socialPlatformType), ("socialPlatformId", socialPlatformId), ("socialPlatformToken", token)], reply =>
        {
            SignedIn(reply, UserLoginMode.SocialPlatform);
            user.password = "";
            user.socialPlatformBind = true;
            user.socialPlatformBindUserId = socialPlatformId;
            ForgetUserAgent();
        }, () =>
        {
            user.loginMode = UserLoginMode.Normal;
            ForgetSocialPlatform();
        });
    }

    public static TavoStdWebServiceRequest UserAgentSignIn(string userAgentPlatformName, string userAgentId, string loginData)
    {
        user.password = "";
        user.userAgentPlatformName = userAgentPlatformName;
        user.userAgentId = userAgentId;
        user.userAgentLoginData = loginData;
        user.loginMode = UserLoginMode.UserAgent;
        return Ask("userAgentSignIn", NewBody(), "",
            [("userAgentId", userAgentId), ("userAgentLoginData", loginData), ("userAgentPlatfromName", userAgentPlatformName)], reply =>
        {
            SignedIn(reply, UserLoginMode.UserAgent);
            user.isRegister = true;
            user.password = user.phoneNumber = user.email = "";
            ForgetSocialPlatform();
        }, () =>
        {
            ForgetUserAgent();
            user.loginMode = UserLoginMode.Normal;
        });
    }

    // ---- the account that is signed in ----

    /// <summary>Makes the guest a registered account, which keeps everything.</summary>
    public static TavoStdWebServiceRequest Register(string phoneNumber, string email, string password)
    {
        user.password = password;
        user.phoneNumber = phoneNumber;
        user.email = email;
        return Ask("register", OwnBody(), password, [("phoneNumber", phoneNumber), ("email", email), LoginToken], _ => user.isRegister = true);
    }

    public static TavoStdWebServiceRequest PasswordModify(string password, string passwordOld) => !user.isRegister
        ? new TavoStdWebServiceRequestDataCheckError("PasswordModify when user is not registered")
        : Ask("passwordModify", OwnBody(), password, [("passwordOld", passwordOld)], _ => user.password = password);

    public static TavoStdWebServiceRequest Bind(string socialPlatformType, string socialPlatformId, string token)
    {
        user.socialPlatformType = socialPlatformType;
        user.socialPlatformId = socialPlatformId;
        return Ask("socialPlatformBind", OwnBody(), "",
            [("socialPlatformType", socialPlatformType), ("socialPlatformId", socialPlatformId), ("socialPlatformToken", token), LoginToken], _ =>
        {
            user.socialPlatformBindUserId = socialPlatformId;
            if (!user.isRegister) user.loginMode = UserLoginMode.SocialPlatform;
            user.socialPlatformBind = true;
        }, ForgetSocialPlatform);
    }

    public static TavoStdWebServiceRequest RemoveGuest() => instance == null ? null : Ask("removeGuest", OwnBody(), "", [LoginToken]);

    // ---- bodies ----

    static Json NewBody() => GameClient.GenReqJsonVersionWithoutIdToken();
    static Json OwnBody() => GameClient.GenReqJsonVersionWithoutToken();

    // An account's id is no secret: whoever changes the account shows the login token, too.
    static (string, string) LoginToken => ("loginToken", user.loginToken);

    /// <summary>The fields that every account request carries.</summary>
    public static void SetCommon(Json body, string password)
    {
        var hello = string.Concat(Enumerable.Range(0, 8).Select(_ => TavoRandom.Range(0, 10)));
        body.Add("deviceId", Device.Id);
        body.Add("password", password);
        body.Add("auth", SecurityCfg.EncryptMainKey(Device.Id + password + hello + SecurityCfg.authText));
        body.Add("hello", hello);
        AddIfKnown("uniqueDeviceId", TavoAppTool.systemUtils?.GetUniqueDeviceId());
        AddIfKnown("macAddress", TavoAppTool.systemUtils?.GetMacAddress());
        body.Add("chlName", TavoAppTool.cfg.chlName);
        body.Add("platform", KzConst.platform);
        body.Add("deviceModel", Device.Model);
        body.Add("deviceName", Device.Name);

        void AddIfKnown(string name, string value)
        {
            if (!string.IsNullOrEmpty(value)) body.Add(name, value);
        }
    }

    static TavoStdWebServiceRequest Ask(string word, Json body, string password, (string Name, string Value)[] fields,
        Action<Json> onSucc = null, Action onFail = null)
    {
        SetCommon(body, password);
        foreach (var (name, value) in fields) body.Add(name, value);
        var request = instance.Post(instance.url + word, body, timeout);
        if (onSucc != null)
        {
            request.onReply = onSucc;
            request.AddRspSucc(_ => user.Save());
        }
        if (onFail != null) request.AddRspFail(_ => onFail());
        return request;
    }

    // ---- the record ----

    static void SignedIn(Json reply, UserLoginMode mode)
    {
        user.loginToken = SecurityCfg.DecryptMainKey(reply["loginToken"].Text);
        user.id = reply["id"].Text;
        user.loginMode = mode;
        user.isRegister = TavoJSONObjectReader.ReadBool(reply, "isRegister", false);
        user.phoneNumber = TavoJSONObjectReader.ReadStr(reply, "phoneNumber", "");
        user.email = TavoJSONObjectReader.ReadStr(reply, "email", "");
    }

    static void ForgetSocialPlatform() => user.socialPlatformType = user.socialPlatformId = "";
    static void ForgetUserAgent() => user.userAgentId = user.userAgentPlatformName = user.userAgentLoginData = "";
}
