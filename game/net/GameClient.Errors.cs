using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What goes wrong, and what follows from it.
public partial class GameClient
{
    const float errorCloseTime = 8, readingTime = 5;

    /// <summary>Off while a scene deals with errors by itself.</summary>
    public static bool enableErrorHandling = true;

    /// <summary>Codes after which the game logs in again by itself; a type t stands for t to t + 99.</summary>
    public static int[] autoReloginAllowRspCode = RspCode.healedByLogin, autoReloginAllowRspCodeType = [];
    public static float autoReloginTime = 5;

    /// <summary>Codes that lead back to the first menu.</summary>
    public static int[] returnToFirstMenuRspCode = [], returnToFirstMenuRspCodeType = [];

    /// <summary>Not null during <see cref="TryRead"/>.</summary>
    static List<string> forgivenFaults;

    int _errRspCode = RspCode.Unknown;
    string _errorMsg = "";
    ErrorHandlingType _errorHandlingType;
    float autoReloginTimer;
    float errorCloseTimer = errorCloseTime;
    bool clientError, loginTaskError;
    string clientErrorMsg = "", loginTaskErrorMsg = "";

    public static ErrorHandlingType errorHandlingType => _instance != null ? _instance._errorHandlingType : ErrorHandlingType._None;
    public static string errorMsg => _instance != null ? _instance._errorMsg : "";
    public static int errorRspCode => _instance != null ? _instance._errRspCode : RspCode.Unknown;
    public static bool isClientSideNoError => _instance != null && !_instance.clientError;
    public static bool errorRspCodeAllowRelogin => IsAmong(errorRspCode, autoReloginAllowRspCode, autoReloginAllowRspCodeType);
    public static bool errorRspCodeAllowReturnToFirstMenu => IsAmong(errorRspCode, returnToFirstMenuRspCode, returnToFirstMenuRspCodeType);

    /// <summary>The server is well, but gives nothing for what the player has done.</summary>
    public static bool wasDoubted => errorRspCode == RspCode.Doubted;

    /// <summary>The player gets in as soon as somebody else leaves.</summary>
    public static bool isServerFull => errorRspCode == RspCode.ServerFull;

    // In the lobby a box says why nothing was given. The new login closes the box, so it comes late enough to read that. After a battle the
    // result says why.
    static float timeToRelogin => wasDoubted && !Common.isInBattle ? readingTime : autoReloginTime;

    static bool IsAmong(int code, int[] codes, int[] types) => codes.Contains(code) || types.Any(t => t <= code && code < t + 100);

    public static string stateDebugMsg => _instance == null ? "none" :
        $"rtReqMgr.rspError={RTRequestManager.rspError},anReqMgr.rspError={ANRequestManager.rspError}," +
        $"TavoNetworkTime.isStateError={TavoNetworkTime.isStateError},clientError={_instance.clientError}," +
        $"loginTaskError={_instance.loginTaskError},loginState={loginState}";

    bool hasError => _rtReqMgr.rspError || _anReqMgr.rspError || TavoNetworkTime.isStateError || clientError || loginTaskError;

    // ---- faults that others report; the first one counts, the rest follows from it ----

    public static void SetRspDataParseError(string dataType, ITavoRequest request, string errorMsg, string stackTrace = null) =>
        Fault(RspCode.RspDataParseError,
            $"GameClient.RspDataParseError: {dataType}:{request.eventName}\n{Secrets.Mask(request.dataRsp?.ToString())}\n{errorMsg}", stackTrace);

    public static void SetRspDataParseError(string dataType, string data, string errorMsg, string stackTrace) =>
        Fault(RspCode.RspDataParseError, $"GameClient.RspDataParseError: {dataType}\n{Secrets.Mask(data)}\n{errorMsg}", stackTrace);

    public static void SetRspDataParseError(string dataType, Json data, string errorMsg, string stackTrace) =>
        SetRspDataParseError(dataType, data?.ToString(), errorMsg, stackTrace);

    public static void SetClientReqDataCheckError(string errorMsg, string stackTrace = null) =>
        Fault(RspCode.ClientReqDataCheckError, "GameClient.ClientDataError: " + errorMsg, stackTrace);
    public static void SetClientGameLogicError(string errorMsg, string stackTrace = null) =>
        Fault(RspCode.ClientGameLogicError, "GameClient.SetClientGameLogicError: " + errorMsg, stackTrace);
    public static void SetClientDataLogicError(string errorMsg, string stackTrace = null) =>
        Fault(RspCode.ClientDataLogicError, "GameClient.SetClientDataLogicError: " + errorMsg, stackTrace);
    public static void SetServerRspError(int rspCode, string errorMsg) =>
        Fault(rspCode, $"GameClient.SetServerRspError: rspCode={rspCode}, {errorMsg}");
    public static void SetClientRspPending(string msg, TavoRequest req) =>
        Fault(RspCode.ClienRspPending, $"GameClient.SetClientRspPending :{msg}{(req == null ? "" : ",req=" + req)}");

    public static void SetClientVersionNoSupport(string name)
    {
        forgivenFaults?.Add($"This version has no {name}.");
        if (forgivenFaults != null || !isClientSideNoError) return;
        TavoLog.Info($"GameClient.SetClientVersionNoSupport [{name}]");
        _instance._SetClientError(RspCode.ClienVersionNoSupport);
    }

    /// <summary>For data that the game can do without, such as an opponent's: a fault in it does not end the login.</summary>
    /// <returns>Whether it was read without one.</returns>
    public static bool TryRead(Action read)
    {
        var faults = forgivenFaults = [];
        try { read(); }
        catch (Exception error) { faults.Add(error.Message); }
        finally { forgivenFaults = null; }
        if (faults.Count > 0) TavoLog.Info("GameClient.TryRead: " + faults[0]);
        return faults.Count == 0;
    }

    static void Fault(int code, string message, string stackTrace = null)
    {
        forgivenFaults?.Add(message);
        if (forgivenFaults != null || !isClientSideNoError) return;
        TavoLog.Error(message, stackTrace);
        _instance._SetClientError(code);
    }

    void _SetClientError(int code)
    {
        _rtReqMgr.clientStateError = _anReqMgr.clientStateError = true;
        LatchClientError(code);
    }

    void LatchClientError(int code)
    {
        clientError = true;
        _errRspCode = code;
        clientErrorMsg = RspCode.GetMsg(code);
    }

    void ForgetErrors()
    {
        clientError = loginTaskError = false;
        _errorMsg = clientErrorMsg = loginTaskErrorMsg = "";
        _errRspCode = RspCode.Unknown;
        autoReloginTimer = 0;
        _errorHandlingType = ErrorHandlingType._None;
        errorCloseTimer = errorCloseTime;
    }

    // ---- what follows ----

    // The number after the text tells support where it comes from. Of several sources the last one is shown.
    void HandleErrors()
    {
        if (_rtReqMgr.rspError) (_errorMsg, _errRspCode) = (_rtReqMgr.errorMsg + "-9901", _rtReqMgr.rspCode);
        if (_anReqMgr.rspError) (_errorMsg, _errRspCode) = (_anReqMgr.errorMsg + "-9902", _anReqMgr.rspCode);
        if (wasDoubted) _errorMsg = RspCode.GetMsg(_errRspCode);    // which is no fault
        if (TavoNetworkTime.isStateError)
        {
            _errorMsg = TavoNetworkTime.errorMsg + "-9903";
            _errRspCode = TavoNetworkTime.errorRspCode;
        }
        if (clientError) _errorMsg = clientErrorMsg + "-9904";
        if (loginTaskError) _errorMsg = isServerFull ? loginTaskErrorMsg : loginTaskErrorMsg + "-9905";
        _loginState = LoginState.Error;
        if (_errorHandlingType == ErrorHandlingType._None && enableErrorHandling) _SetErrorType();

        errorCloseTimer = Math.Max(errorCloseTimer - Clock.RealDelta, -1);
        if (!_ioClient.isConnetOK || _errorHandlingType != ErrorHandlingType.FaultForceQuit || errorCloseTimer > 0) return;
        _ioClient.Free();
        errorCloseTimer = 0;
    }

    void _SetErrorType()
    {
        if (_loginState == LoginState.Error && enableErrorHandling)
        {
            // A lesson cannot go on after an error.
            var hadGuide = TavoUIGuide.instance != null && TavoUIGuide.instance.isShown;
            if (hadGuide)
            {
                TavoUIGuide.Close();
                GlobalTutorial.Reset();
            }
            _errorHandlingType =
                errorRspCodeAllowRelogin ? hadGuide ? ErrorHandlingType.ReturnToFirstMenu : ErrorHandlingType.AutoRelogin
                : errorRspCodeAllowReturnToFirstMenu ? ErrorHandlingType.ReturnToFirstMenu
                : ErrorHandlingType.FaultForceQuit;
        }
        TavoLog.Debug($"GameClient: _SetErrorType, _loginState={_loginState}, enableErrorHandling={enableErrorHandling}, " +
            $"_errRspCode={_errRspCode}, _errorHandlingType={_errorHandlingType}");
    }
}
