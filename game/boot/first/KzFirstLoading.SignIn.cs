using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class KzFirstLoading
{
    /// <summary>A first start goes straight into the game, as a guest on the recommended server.</summary>
    const bool FastEnterGameWhenNewInstall = true;

    const float refusedTime = 3;

    string serverId;
    bool isResLoaded;

    /// <summary>
    /// One try, from the account on this machine to the lobby. It ends early when the player signs out, or when his
    /// account is refused; then the next try begins without it.
    /// </summary>
    IEnumerator SignInAndLogin()
    {
        state = State.UserSignAuto;
        stateDesc = "";
        progress = -1;
        serverId = "";
        DataUser.LoadLocalData();
        var refusal = new Refusal();
        yield return SignIn(refusal);
        if (refusal.Code == 0 && !isGameStartError)
        {
            if (serverId == "") yield return ChooseServer();
            if (serverId == null) yield break;
            yield return Enter(refusal);
        }
        if (refusal.Code != 0) yield return Refuse(refusal);
    }

    /// <summary>Why the account cannot be used.</summary>
    sealed class Refusal
    {
        public int Code;
        public string Message;
    }

    IEnumerator Refuse(Refusal refusal)
    {
        stateDesc = Red(refusal.Message ?? RspCode.GetMsg(refusal.Code));
        yield return Wait.RealSeconds(refusedTime);
        // Only an account that is no more takes its saves along.
        if (refusal.Code == RspCode.UserError_NoUser) DataUser.instance.DeleteLocalData();
        else DataUser.instance.ForgetAccount();
    }

    IEnumerator SignIn(Refusal refusal)
    {
        if (UserAgentTool.isUserAgentEnable)
        {
            state = State.UserSignInput;
            UserAgentTool.Login();
            yield return Wait.Until(() => UserAgentTool.userAgentLoginState != 0);
            if (UserAgentTool.userAgentLoginState < 0) refusal.Code = UserAgentTool.userAgentSignRspCode;
        }
        else if (DataUser.instance.id != "")
        {
            var request = UserServer.SaveSignIn();
            yield return request;
            if (!request.isRspFailOrError) yield break;
            if (RspCode.IsUserError(request.rspCode)) refusal.Code = request.rspCode;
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

    /// <summary>Leaves no server id when the player has signed out instead.</summary>
    IEnumerator ChooseServer()
    {
        state = State.ServerSelect;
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
        watchTemp.Restart();
        var server = entryInfo.FindOrRecommended(serverId);
        yield return _MainServerConnect(server.mainURL);
        if (isGameStartError) yield break;
        GlobalLoginServerInfo.Apply(server);
        DataUser.instance.serverId = server.id;
        DataUser.instance.Save();

        state = State.UserLogin;
        _UserLogin();
        var start = 0f;
        if (!isResLoaded)
        {
            yield return _ResLoad(0, 0.25f);
            if (!isGameStartError) yield return _ResLoad2(0.25f, 0.25f);
            if (isGameStartError) yield break;
            yield return _LoadScene(0.5f, 0.3f);
            isResLoaded = true;
            start = 0.73f;
        }
        stateDesc = Text("InitState", "UserLogin");
        while (GameClient.loginState is not (LoginState.OK or LoginState.Error))
        {
            progress = start + Math.Clamp(GameClient.loginProgress, 0, 1) * (1 - start);
            yield return null;
        }
        if (GameClient.isLoginOK) OpenLobby();
        else
        {
            Tell("login_error");
            if (RspCode.IsUserError(GameClient.errorRspCode)) (refusal.Code, refusal.Message) = (GameClient.errorRspCode, GameClient.errorMsg);
            else FailWith(GameClient.errorMsg);
        }
    }

    // This scene tells of errors itself.
    static void _UserLogin()
    {
        GameClient.enableErrorHandling = false;
        GameClient.Login();
    }

    void OpenLobby()
    {
        newInstall.value = false;
        Tell("login_ok");
        enterTutorial = !KzWorldData.userState.tutorial.Contains("T1");
        state = State.OK;
        gameInitAndLoginOK = true;
        sceneLoadAsync.AllowActivation = true;
    }
}
