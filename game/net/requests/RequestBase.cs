using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What all requests share: their outcome, and who wants to hear of it. A step-wise task can wait for one.</summary>
public abstract class RequestBase : Wait, ITavoRequest
{
    Action<ITavoRequest> onRspSucc, onRspFail;

    public string eventName { get; protected set; } = "";
    public Json dataReq { get; protected set; }
    public Json dataRsp { get; protected set; }
    public int rspCode { get; protected internal set; }
    public RspState rspState { get; protected internal set; }
    public bool giveUp { get; protected set; }
    public DateTime timeReq { get; protected set; }
    public DateTime timeRsp { get; protected set; }
    public string remark { get; private set; } = "";
    public bool allowError { get; private set; }

    public bool isRspOK => rspState == RspState.RspSucc;
    public bool isRspFailOrError => rspState is RspState.RspFail or RspState.Error;
    public virtual bool isError => rspState == RspState.Error;
    public bool isRsp => isRspOK || isRspFailOrError;
    public bool isWaitingOrNoStart => rspState is RspState.Waiting or RspState.NoStart;
    public bool keepWaiting => !isRsp;
    public override bool IsOver => isRsp;

    public ITavoRequest AllowError(bool yes)
    {
        allowError = yes;
        return this;
    }

    public virtual ITavoRequest AddRspSucc(Action<ITavoRequest> callback)
    {
        onRspSucc += callback;
        return this;
    }

    public virtual ITavoRequest AddRspFail(Action<ITavoRequest> callback)
    {
        onRspFail += callback;
        return this;
    }

    public ITavoRequest RemoveRspSucc(Action<ITavoRequest> callback)
    {
        onRspSucc -= callback;
        return this;
    }

    public ITavoRequest RemoveRspFail(Action<ITavoRequest> callback)
    {
        onRspFail -= callback;
        return this;
    }

    /// <summary>Marks the request as failed; nobody is told now.</summary>
    public virtual void SetError(int rspCode, string remark)
    {
        this.rspCode = rspCode;
        rspState = RspState.Error;
        this.remark = remark;
    }

    /// <summary>Whoever waits is told that nothing comes any more, and a late reply is dropped.</summary>
    public virtual ITavoRequest GiveUp()
    {
        if (rspState != RspState.Waiting) return this;
        LogGiveUp();
        giveUp = true;
        End(RspCode.GiveUp, RspState.Error, null);
        return this;
    }

    protected abstract void LogGiveUp();

    protected void ClearCallbacks() => onRspSucc = onRspFail = null;

    /// <summary>Sets code and state first, and then calls those who wait for a success or those who wait for a failure.</summary>
    protected void End(int code, RspState state, Json reply)
    {
        dataRsp = reply;
        rspCode = code;
        rspState = state;
        Call(state == RspState.RspSucc ? onRspSucc : onRspFail);
    }

    /// <summary>A reply says by its code how it went.</summary>
    protected void End(Json reply)
    {
        if (reply.Find("rspCode") is not { IsNumber: true } code) End(RspCode.NoCodeError, RspState.Error, reply);
        else if (code.Int == RspCode.Succ) Succeed(reply);
        else End(code.Int, RspState.RspFail, reply);
    }

    protected virtual void Succeed(Json reply) => End(RspCode.Succ, RspState.RspSucc, reply);

    // One listener's fault must not keep the others, an open overlay say, from hearing.
    void Call(Action<ITavoRequest> listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(this); }
            catch (Exception error) { TavoLog.Exception(error, $"Answer to {eventName}"); }
        }
    }

    protected string milliseconds => (DateTime.Now - timeReq).TotalMilliseconds.ToString("F0");

    /// <summary>Bodies are written to the log only for those who look for a fault, and never with their secrets.</summary>
    protected static bool isTraced => TavoLog.level == TavoLogLevel.Debug2;
    protected static string Shown(Json json) => json == null ? "null" : Secrets.Mask(json.ToString());
}
