using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum LoginState
{
    /// <summary>No login is wanted.</summary>
    Init,
    /// <summary>One is due as soon as there is a connection.</summary>
    NoLogin,
    Logining,
    OK,
    Error,
}

/// <summary>What follows an error; each scene says by lists of codes which ones it can live with.</summary>
public enum ErrorHandlingType { _None, AutoRelogin, ReturnToFirstMenu, FaultForceQuit }

/// <summary>
/// The middle of the game's talk with its server: logs in, and again when the connection was lost, gathers what goes
/// wrong anywhere, and decides what that means. Errors and their policy are in GameClient.Errors.cs, the beginnings of
/// all request bodies in GameClient.Bodies.cs.
/// </summary>
[Order(-280)]    // after those who may notice an error: whoever comes later finds login and connection in agreement
public partial class GameClient : Component
{
    /// <summary>How long a button rests whose request has joined the queue.</summary>
    public const float ANRequestButtonWaitTime = 0.2f;

    const string firstScene = "KzFirstLoading";

    static GameClient _instance;

    TavoSocketIOClient _ioClient;
    TavoRTRequestManager _rtReqMgr;
    TavoANRequestManager _anReqMgr;
    LoginState _loginState = LoginState.Init;
    readonly LoadTaskQueue _loginTaskList = new();

    Action<LoadTaskQueue> onCreateLoginTask;
    Action<string> onUserSignOut;
    Func<string, bool> onGameRecalc;
    Action onBeforeQuitClose;

    /// <summary>Digest and time of the resources that the game has; the server is told.</summary>
    public static string urListMD5 = "", urdataTime = "";

    /// <summary>Each scene calls this with its own callbacks.</summary>
    public static void Init(Action<LoadTaskQueue> onCreateLoginTask, Func<string, bool> onGameRecalc,
        Action<ITavoRequest> onHeart, Action<string> onUserSignOut, Action onBeforeQuitClose)
    {
        if (_instance == null) new SceneObject("GameClient").Add<GameClient>();
        _instance.onCreateLoginTask = onCreateLoginTask;
        _instance.onGameRecalc = onGameRecalc;
        _instance.onUserSignOut = onUserSignOut;
        _instance.onBeforeQuitClose = onBeforeQuitClose;
        TavoNetworkTime.onHeart = onHeart;
    }

    protected override void Created()
    {
        _instance = this;
        Scene.Keep(Object);
        SecurityCfg.Init();
        _ioClient = TavoSocketIOClient.Create("MainSocketIO", Object);
        _ioClient.onConnected = OnIOClientConnected;
        _ioClient.onDisconnected = OnIOClientDisconnected;
        _ioClient.onBeforQuitClose = OnBeforeQuitClose;
        _rtReqMgr = TavoRTRequestManager.Create(_ioClient, Object);
        _anReqMgr = TavoANRequestManager.Create(_ioClient, ServerINI.instance.GetInt("ANRequest.QueueCountToWait", -1),
            ServerINI.instance.GetFloat("ANRequest.TimeToWait", -1), Object);
        TavoNetworkTime.Create(_ioClient, Object);
        _ResetAllModule();
    }

    // ---- what others see ----

    public static TavoSocketIOClient IOClient => _instance._ioClient;
    public static TavoRTRequestManager RTRequestManager => _instance._rtReqMgr;
    public static TavoANRequestManager ANRequestManager => _instance._anReqMgr;
    public static SceneObject gameObject => _instance.Object;

    public static LoginState loginState => _instance != null ? _instance._loginState : LoginState.Init;
    public static bool isLoginOK => loginState == LoginState.OK;

    /// <summary>Whether a login is due, even when the connection has only just broken and the next frame will notice it.</summary>
    public static bool isLoginDue => loginState is LoginState.NoLogin or LoginState.Logining or LoginState.Error || isLoginOK && !isConnectionOK;

    public static bool isLoginError => _instance == null || loginState == LoginState.Error;
    public static bool isConnectionOK => _instance != null && _instance._ioClient.isConnetOK;
    public static float loginProgress => _instance._loginTaskList.progress;

    public static bool isInWaiting => _instance != null &&
        (_instance._rtReqMgr.inRspWaiting || _instance._anReqMgr.inRspWaiting || TavoNetworkTime.requestState == RspState.Waiting);

    /// <summary>Changes reach the server only while nothing is wrong.</summary>
    public static bool allowDataAPI => _instance != null && !_instance.hasError && loginState is LoginState.Logining or LoginState.OK;

    public static void InitNetwork() => IOClient.Init();
    public static void FreeNetwork() => IOClient.Free();

    // ---- coming and going ----

    public static void Login()
    {
        if (_instance == null) return;
        switch (_instance._loginState)
        {
            case LoginState.Init:
                _instance._loginState = LoginState.NoLogin;
                break;
            case LoginState.OK:
                if (_instance.onGameRecalc?.Invoke(DataUser.instance.id) == false) _instance._SetClientError(RspCode.UserDataLoadError);
                break;
            case LoginState.Error:
                _instance.StartAnew();
                break;
        }
    }

    public static void Relogin()
    {
        if (isLoginOK && isConnectionOK) _instance._loginState = LoginState.NoLogin;
    }

    public static void Clear()
    {
        _instance._loginState = LoginState.Init;
        _instance._ResetAllModule();
    }

    public static void SignOut(bool userAgentLogout)
    {
        _instance.onUserSignOut?.Invoke(DataUser.instance.id);
        if (isLoginOK && KzWorldData.isDataOK) KzWorldData.LazyPush();
        _instance.SayGoodbye();
        _instance.CloseQuietly();
        DataUser.instance.SignOutClear();
        if (userAgentLogout) UserAgentTool.Logout();
        Scene.Load(firstScene);
    }

    /// <summary>The player has had enough of an error: everything begins anew.</summary>
    public static void ReturnToFirstMenu()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick, 1);
        KzAudioPlayer.ResetBGM();
        ScreenLoading.GotoFirstLoading();
    }

    public static void LoginOut()
    {
        UserAPI.LogOut();
        _instance.CloseQuietly();
    }

    // A connection that closes says goodbye for whoever is still logged in. Here that has been done already.
    void CloseQuietly()
    {
        _loginState = LoginState.Init;
        FreeNetwork();
    }

    // ---- frame by frame ----

    protected override void Frame()
    {
        if (_loginState == LoginState.Init) return;
        _loginTaskList.OnUpdate();
        if (hasError) HandleErrors();
        if (_loginState == LoginState.NoLogin)
        {
            // The server refuses the old token as soon as there is a new one, so whatever is on its way or in the queue goes first.
            if (isConnectionOK && !_anReqMgr.inRspWaiting) _Login();
        }
        else if (_loginState == LoginState.Error && _errorHandlingType == ErrorHandlingType.AutoRelogin)
        {
            autoReloginTimer += Clock.RealDelta;
            if (autoReloginTimer > timeToRelogin) StartAnew();
        }
    }

    void StartAnew()
    {
        _loginState = LoginState.NoLogin;
        _ResetAllModule();
    }

    void _Login()
    {
        _loginState = LoginState.Logining;
        _loginTaskList.Clear();
        if (DataUser.instance == null) DataUser.LoadLocalData();
        if (DataUser.instance.id == "")
        {
            Scene.Load(firstScene);
            _loginState = LoginState.Init;
            _errRspCode = RspCode.Unknown;
            return;
        }
        KzWorldData.Clear();
        OnlineSystem.Clear();
        _loginTaskList.AddTask(UserAPI.Login_Task(_ioClient));
        _loginTaskList.AddTask(TavoNetworkTime.InitTask());
        onCreateLoginTask?.Invoke(_loginTaskList);
        _loginTaskList.SetFinish(OnLoginComplete, OnLoginFail);
    }

    void OnLoginComplete()
    {
        TavoLog.MDebug("GameClient", $"Login: loginTaskList finish succ: nickName={KzWorldData.user.nickName}," +
            $"ClientError={clientError},TavoNetworkTime.isStateOK={TavoNetworkTime.isStateOK}");
        if (clientError || !TavoNetworkTime.isStateOK) return;
        try
        {
            if (onGameRecalc == null || onGameRecalc(DataUser.instance.id)) _loginState = LoginState.OK;
            else LatchClientError(RspCode.UserDataLoadError);
        }
        catch (Exception error)
        {
            TavoLog.MError("GameClient", "Login: loginTaskList fail:", error.StackTrace);
            _loginState = LoginState.Error;
            LatchClientError(RspCode.UserDataLoadError);
        }
    }

    void OnLoginFail(string taskName, int code)
    {
        TavoLog.MWarning2("GameClient", "Login loginTaskList fail: taskName: " + taskName);
        loginTaskError = true;
        if (clientError) code = _errRspCode;    // the task has only given up because of it
        _errRspCode = code;
        loginTaskErrorMsg = RspCode.GetMsg(code);
    }

    void OnIOClientConnected()
    {
        TavoLog.Debug($"GameClient: OnIOClientConnected, _loginState={_loginState}, _errorHandlingType={_errorHandlingType}");
        // A server that cannot save hangs up at once. Until the next try the player reads why.
        if (HomeServer.IsOutOfRoom) return;
        if (_loginState == LoginState.Error && _errorHandlingType is ErrorHandlingType._None or ErrorHandlingType.AutoRelogin) StartAnew();
    }

    void OnIOClientDisconnected()
    {
        TavoLog.Debug($"GameClient: OnIOClientDisconnected, _loginState={_loginState}, _errorHandlingType={_errorHandlingType}");
        if (_loginState is LoginState.Logining or LoginState.OK)
        {
            _loginState = LoginState.Error;
            _errRspCode = RspCode.NoConnection;
            _errorMsg = RspCode.GetMsg(RspCode.NoConnection);
            _SetErrorType();
        }
        _ioClient.ClearReqAck(true);
    }

    // The last changes leave in their order, and after them the word that the player has gone.
    void OnBeforeQuitClose()
    {
        onBeforeQuitClose?.Invoke();
        SayGoodbye();
    }

    // The last changes go out before the logout, after which the server would refuse them.
    void SayGoodbye()
    {
        _anReqMgr.SendAllNow();
        if (_loginState is LoginState.Logining or LoginState.OK) UserAPI.LogOut();
    }

    void _ResetAllModule()
    {
        _loginTaskList.Clear();
        _rtReqMgr.Clear();
        _anReqMgr.Clear();
        TavoNetworkTime.Clear();
        FullScreenBlockController.Clear();
        ForgetErrors();
    }
}
