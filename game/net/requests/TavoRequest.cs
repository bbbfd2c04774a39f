using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A question to the game server: an event with a body, answered by an object that begins with its code.</summary>
public class TavoRequest : RequestBase
{
    /// <summary>Null for the game's main connection.</summary>
    public TavoSocketIOClient socketIOClient;

    public TavoRequest() => Init();

    public TavoRequest(TavoSocketIOClient client)
    {
        socketIOClient = client;
        Init();
    }

    protected TavoSocketIOClient client => socketIOClient != null ? socketIOClient : TavoSocketIOClient.main;

    public virtual TavoRequest Init()
    {
        giveUp = false;
        ClearCallbacks();
        rspCode = RspCode.Unknown;
        rspState = RspState.NoStart;
        eventName = "";
        dataReq = null;
        return this;
    }

    public virtual TavoRequest Start(string ev, Json dataReq)
    {
        Begin(ev, dataReq);
        if (!client.Require(ev, dataReq, OnRsp)) NoConnection();
        return this;
    }

    public virtual TavoRequest StartNextFrame(string ev, Json dataReq)
    {
        Begin(ev, dataReq);
        if (!client.RequireNextFrame(ev, dataReq, OnRsp)) NoConnection();
        return this;
    }

    protected void Begin(string ev, Json dataReq, string logName = "req")
    {
        giveUp = false;
        eventName = ev;
        this.dataReq = dataReq;
        rspCode = RspCode.Unknown;
        rspState = RspState.Waiting;
        timeReq = DateTime.Now;
        if (isTraced) TavoLog.Debug2($"{logName}: {ev}:{Shown(dataReq)}");
    }

    // The callbacks hear of it one frame later, when the client hands over null in place of an answer.
    void NoConnection()
    {
        rspCode = RspCode.NoConnection;
        rspState = RspState.Error;
    }

    /// <param name="data">The answer's arguments, of which the first is the reply; null when it has not come in time.</param>
    public virtual void OnRsp(Json data)
    {
        timeRsp = DateTime.Now;
        if (giveUp)
        {
            TavoLog.Info2("rsp: is already giveUp, drop data");
        }
        else if (rspState == RspState.Error)
        {
            TavoLog.Error($"rsp: [{milliseconds}ms] : rspState ==Error, send error");
            End(rspCode, RspState.Error, null);
        }
        else if (data is { Count: > 0 })
        {
            if (isTraced) TavoLog.Debug2($"rsp: [{milliseconds}ms] :{Shown(data[0])}");
            End(data[0]);
        }
        else
        {
            TavoLog.Info($"rsp: [{milliseconds}ms] : data == null, maybe timeout");
            End(RspCode.RspTimeout, RspState.Error, null);
        }
    }

    protected override void LogGiveUp() => TavoLog.Debug2($"request give up, and ev={eventName}, rspState={rspState}");

    public override string ToString() =>
        $"TavoRequest:ev={eventName}|req={Shown(dataReq)}|rsp={Shown(dataRsp)}|rspCode={rspCode}|rspState={rspState}|giveUp={giveUp}" +
        (remark == "" ? "" : "|remark=" + remark);
}

/// <summary>
/// Stands for a request that was not sent. Nobody is ever called back, and whoever waits for it waits for ever: look at
/// <see cref="RequestBase.isError"/> first.
/// </summary>
public class TavoRequestError : TavoRequest
{
    public TavoRequestError() { }
    public TavoRequestError(string msg) => TavoLog.Info("TavoRequestError:" + msg);

    public override bool isError => true;

    public override TavoRequest Start(string ev, Json dataReq) => Nothing();
    public override TavoRequest StartNextFrame(string ev, Json dataReq) => Nothing();
    public override ITavoRequest AddRspSucc(Action<ITavoRequest> callback) => Nothing();
    public override ITavoRequest AddRspFail(Action<ITavoRequest> callback) => Nothing();
    public override void OnRsp(Json data) => Nothing();

    TavoRequest Nothing()
    {
        TavoLog.Debug("This is TavoRequestError. all action is invalid");
        return this;
    }
}

/// <summary>Counts those who still look at a shared request. Nothing uses it at present.</summary>
public class TavoRequestOB : TavoRequest
{
    public int observerCount;

    public bool hasObserverLock => observerCount > 0;

    public TavoRequestOB ObserverLock()
    {
        observerCount++;
        return this;
    }

    public TavoRequestOB ObserverRelease()
    {
        observerCount--;
        return this;
    }
}

/// <summary>A request that can be made invalid: then it neither sends nor hears. Nothing uses it at present.</summary>
public class TavoRequestRC : TavoRequest
{
    public bool valid;

    public override TavoRequest Init()
    {
        valid = true;
        return base.Init();
    }

    public void _Free() => valid = false;

    public override TavoRequest Start(string ev, Json dataReq) => valid ? base.Start(ev, dataReq) : this;

    public override void OnRsp(Json data)
    {
        if (valid) base.OnRsp(data);
        else TavoLog.Debug2("rsp: is not valid, drop data");
    }
}
