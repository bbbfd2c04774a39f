using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum RspState
{
    /// <summary>The reply carried code 0.</summary>
    RspSucc,
    /// <summary>The reply carried another code.</summary>
    RspFail,
    Waiting,
    /// <summary>There is no usable reply.</summary>
    Error,
    NoStart,
}

/// <summary>A question to one of the servers, over whatever road it travels. Callbacks run on the main thread.</summary>
public interface ITavoRequest
{
    int rspCode { get; }
    RspState rspState { get; }
    bool isRspFailOrError { get; }
    bool isRsp { get; }
    bool isRspOK { get; }
    bool isWaitingOrNoStart { get; }
    bool giveUp { get; }
    string eventName { get; }
    Json dataReq { get; }
    Json dataRsp { get; }
    DateTime timeReq { get; }
    DateTime timeRsp { get; }
    string remark { get; }

    /// <summary>Whoever asks can live with a failure: it does not stop the game's talk with the server.</summary>
    bool allowError { get; }

    void SetError(int rspCode, string remark);
    ITavoRequest AllowError(bool yes);
    ITavoRequest GiveUp();
    ITavoRequest AddRspSucc(Action<ITavoRequest> callback);
    ITavoRequest AddRspFail(Action<ITavoRequest> callback);
    ITavoRequest RemoveRspSucc(Action<ITavoRequest> callback);
    ITavoRequest RemoveRspFail(Action<ITavoRequest> callback);
    string ToString();
}
