using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class KzFirstLoading
{
    /// <summary>A first start goes straight into the game, as a guest on the recommended server.</summary>
    const bool FastEnterGameWhenNewInstall = true;

    const float refusedTime = 3, longestFarewell = 2;

    string serverId, refusedId;
    bool isResLoaded;

    /// <summary>
    /// One try, from the account on this machine to the lobby. It ends early when the player signs out, or when the
    /// account is refused; then the next try begins without it.
    /// </summary>
    IEnumerator SignInAndLogin()
    {
        state = State.UserSignAuto;
        stateDesc = "";
        progress = -1;
        serverId = "";
        var hadRecord = TavoXmlFile.Exists(DataUser.filename);
        try { DataUser.LoadLocalData(); }
        catch (IOException error)
        {
            TavoLog.Warning(error.Message);
            Fail("AccountFileLocked");
            yield break;
        }
        if (hadRecord && DataUser.instance.id == "") stateDesc = Text("InitError", "AccountFile");
        if (DataUser.instance.id == refusedId) DataUser.instance = new DataUser();
        var refusal = new Refusal();
        yield return SignIn(refusal);
        if (refusal.Code == 0)
        {
            if (serverId == "") yield return ChooseServer();
            if (serverId == null) yield break;
            yield return Enter(refusal);
        }
        if (refusal.Code != 0) yield return Refuse(refusal);
    }

    /// <summary>Notes why the account cannot be used.</summary>
    sealed class Refusal
    {
        public int Code { get; private set; }
        public string Message { get; private set; }

        public void Set(string step, int code, string message = null)
        {
            TavoLog.Debug2($"{step} fail (user error) :{code}");
            Code = code;
            Message = message;
        }
    }

    IEnumerator Refuse(Refusal refusal)
    {
        stateDesc = Red(refusal.Message ?? RspCode.GetMsg(refusal.Code));
        yield return Wait.RealSeconds(refusedTime);
        // The saves are deleted only when their account no longer exists. A guest stays on record, since nothing else leads back to
        // that account; but now the player can choose another.
        if (refusal.Code == RspCode.UserError_NoUser) DataUser.instance.DeleteLocalData();
        else if (DataUser.instance.isGuest) refusedId = DataUser.instance.id;
        else DataUser.instance.ForgetAccount();
    }

    IEnumerator SignIn(Refusal refusal)
    {
        if (UserAgentTool.isUserAgentEnable)
        {
            state = State.UserSignInput;
            TavoLog.Debug("userAgent: start login");
            UserAgentTool.Login();
            TavoLog.Debug("userAgent: login wait ....");
            yield return Wait.Until(() => UserAgentTool.userAgentLoginState != 0);
            TavoLog.Debug("userAgent: login wait ok! userAgentLoginState=" + UserAgentTool.userAgentLoginState);
            if (UserAgentTool.userAgentLoginState < 0) refusal.Set("UserAgentSignIn", UserAgentTool.userAgentSignRspCode);
        }
        else if (DataUser.instance.id != "")
        {
            var request = UserServer.SaveSignIn();
            yield return request;
            if (!request.isRspFailOrError) yield break;
            if (RspCode.IsUserError(request.rspCode)) refusal.Set("SaveSignIn", request.rspCode);
            else FailWith(RspCode.GetMsg(request.rspCode));
        }
        else if (FastEnterGameWhenNewInstall && newInstall)
        {
            var request = UserServer.NewGuest();
            yield return request;
            if (request.isRspFailOrError) FailWith(RspCode.GetMsg(request.rspCode));
            else serverId = entryInfo.GetFirstRecommandServerId();
        }
        else
        {
            state = State.UserSignInput;
            yield return userSignInPanel.Show();
        }
    }

    /// <summary>Asks for a server. When the player signs out instead, no server id is left.</summary>
    IEnumerator ChooseServer()
    {
        state = State.ServerSelect;
        stateDesc = "";
        var choice = serverSelectPanel.Show(entryInfo, DataUser.instance.serverId);
        yield return choice;
        serverId = choice.serverId;
        if (!choice.isSignOut) yield break;
        serverId = null;
        DataUser.instance.SignOutClear();
        UserAgentTool.Logout();
    }

    /// <summary>Connects and logs in; meanwhile the game loads what the login waits for, and the lobby.</summary>
    IEnumerator Enter(Refusal refusal)
    {
        ResetTempWatch();
        var server = entryInfo.FindOrRecommended(serverId);
        yield return _MainServerConnect(server.mainURL);
        GlobalLoginServerInfo.Apply(server);
        DataUser.instance.serverId = server.id;
        DataUser.instance.Save();

        state = State.UserLogin;
        _UserLogin();
        progress = 0;
        if (!isResLoaded)
        {
            yield return _ResLoad(0, 0.25f);
            yield return _ResLoad2(0.25f, 0.25f);
            yield return _LoadScene(0.5f, 0.3f);
            isResLoaded = true;
        }
        yield return FollowLogin();
        if (GameClient.isLoginOK)
        {
            OpenLobby();
            yield break;
        }
        Tell("login_error");
        var code = GameClient.errorRspCode;
        var message = GameClient.errorMsg;
        GameClient.IOClient.Close();    // or it would log in again by itself, behind the player's back
        if (RspCode.IsUserError(code)) refusal.Set("Login", code, message);
        else
        {
            TavoLog.Debug2("Login fail :" + code);
            // A connection that breaks after the login leaves no message behind.
            if (string.IsNullOrEmpty(message)) Fail("Connecting");
            else if (code == RspCode.FilesRefused) Fail("Access");
            else FailWith(message);
        }
    }

    /// <summary>
    /// Waits until the login is done or has failed. One whose connection is gone and does not come back would report neither.
    /// </summary>
    static IEnumerator FollowLogin()
    {
        stateDesc = Text("InitState", "UserLogin");
        var start = progress;
        var timeAlone = 0f;
        var waitsForPlace = false;
        while (GameClient.loginState != LoginState.OK)
        {
            if (GameClient.loginState == LoginState.Error)
            {
                if (GameClient.isServerFull)
                {
                    waitsForPlace = true;
                    stateDesc = GameClient.errorMsg;
                }
                // Those who wait long may lose their connection while they do.
                if (!waitsForPlace || !GameClient.errorRspCodeAllowRelogin) break;
                yield return Wait.RealSeconds(GameClient.autoReloginTime);
                if (GameClient.loginState == LoginState.Error) GameClient.Login();
            }
            progress = start + Math.Clamp(GameClient.loginProgress, 0, 1) * (1 - start);
            timeAlone = GameClient.isConnectionOK ? 0 : timeAlone + Clock.RealDelta;
            if (timeAlone > connectTime)
            {
                GameClient.IOClient.Close();
                Fail("Connecting");
            }
            yield return null;
        }
        // A new player's first ships are still being reported to the server. In the lobby that would cover the screen.
        for (var time = 0f; GameClient.isLoginOK && GameClient.isInWaiting && time < longestFarewell; time += Clock.RealDelta) yield return null;
    }

    // Logs in without the game's usual answer to errors: this scene tells of them itself.
    static void _UserLogin()
    {
        GameClient.enableErrorHandling = false;
        GameClient.Login();
    }

    void OpenLobby()
    {
        newInstall.value = false;
        Tell("login_ok");
        enterTutorial = !KzWorldData.userState.HasTutorial("T1", false);
        state = State.OK;
        gameInitAndLoginOK = true;
        sceneLoadAsync.AllowActivation = true;
    }
}
