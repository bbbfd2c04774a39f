using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What both kinds of web requests go through until somebody makes sense of the text.</summary>
public abstract class WebRequestBase : RequestBase
{
    protected const string module = nameof(TavoStdWebServiceRequest);

    public WebCall request;

    protected abstract string ownModule { get; }
    public bool isWebRequestDone => request is { IsOver: true };
    public bool isWebRequestError => request is { isError: true };

    public virtual void Init(WebCall request, Json dataReq, string eventName)
    {
        TavoLog.MDebug2(ownModule, "Init eventName(url)=" + eventName);
        this.request = request;
        this.dataReq = dataReq;
        this.eventName = eventName;
        rspState = RspState.Waiting;
        timeReq = DateTime.Now;
    }

    public virtual void OnRsp() => OnRsp(isSilent: false);

    protected void OnRsp(bool isSilent)
    {
        timeRsp = DateTime.Now;
        if (giveUp)
        {
            if (!isSilent) LogDropped();
            return;
        }
        if (rspState == RspState.Error)
        {
            if (!isSilent) LogPreset();
            End(rspCode, RspState.Error, null);
            return;
        }
        if (request.isError)
        {
            if (!isSilent) LogHttpError();
            End(request.isNetworkError ? RspCode.WebNetworkError : RspCode.WebHttpError - request.status, RspState.Error, null);
            return;
        }
        if (!isSilent && isTraced) TavoLog.MDebug2(module, $"Rsp[{eventName}][{milliseconds}ms]:{Secrets.Mask(request.text)}");
        Read(request.text);
    }

    protected abstract void Read(string text);

    protected virtual void LogDropped() => TavoLog.MInfo2(module, "already giveUp, drop data");
    protected virtual void LogPreset() => TavoLog.MError(module, $"[{milliseconds}ms] : rspState ==Error, send error");
    protected virtual void LogHttpError() => TavoLog.Debug2($"Rsp[{eventName}][{milliseconds}ms]: " +
        $"isHttpError={request.isHttpError},isNetworkError={request.isNetworkError},httpCode={request.status}");

    protected override void LogGiveUp() => TavoLog.MDebug2(ownModule, $"request give up, and ev={eventName}, rspState={rspState}");

    public override void SetError(int rspCode, string remark)
    {
        TavoLog.MDebug2(ownModule, $"SetError rspCode={rspCode}, remark={remark}");
        base.SetError(rspCode, remark);
    }
}

/// <summary>A question to one of the HTTP services, answered by a JSON object that carries its code.</summary>
public class TavoStdWebServiceRequest : WebRequestBase
{
    /// <summary>
    /// Makes sense of a good reply before anybody hears of it. When it cannot, the request has failed, whatever code the reply carries.
    /// </summary>
    public Action<Json> onReply;

    protected override string ownModule => module;

    protected override void Succeed(Json reply)
    {
        try { onReply?.Invoke(reply); }
        catch (Exception error)
        {
            TavoLog.MError(GetType().Name, "Load fail: " + error.Message, error.StackTrace);
            End(RspCode.RspDataParseError, RspState.RspFail, reply);
            return;
        }
        base.Succeed(reply);
    }

    protected override void Read(string text) => End(Json.Parse(text) is { IsObject: true } reply ? reply : new Json());

    public virtual void OnRspSilent() => OnRsp(isSilent: true);

    public override string ToString() => $"TavoStdWebServiceRequest:rspCode={rspCode}|rspState={rspState}rsp={Shown(dataRsp)}";
}

/// <summary>The base of replies that are read into a class of their own.</summary>
public class TavoStdResponseBody
{
    public int rspCode;
}

/// <summary>Like TavoStdWebServiceRequest, with a reply of a known class in place of a JSON object.</summary>
public class TavoStdWebServiceRequest2 : WebRequestBase, ITavoRequest
{
    public Type rspType;

    protected override string ownModule => nameof(TavoStdWebServiceRequest2);

    public new TavoStdResponseBody dataRsp { get; private set; }

    Json ITavoRequest.dataRsp
    {
        get
        {
            TavoLog.Error("this is a TavoStdWebServiceRequest2, you cannot visit dataRsp");
            return new Json();
        }
    }

    public void Init(WebCall request, string eventName) => Init(request, null, eventName);

    protected override void Read(string text)
    {
        try { dataRsp = Json.Parse(text).To(rspType) as TavoStdResponseBody; }
        catch (System.Text.Json.JsonException) { }
        if (dataRsp == null) End(RspCode.RspDataParseError, RspState.Error, null);
        else End(dataRsp.rspCode, dataRsp.rspCode == RspCode.Succ ? RspState.RspSucc : RspState.RspFail, null);
    }

    protected override void LogDropped() => TavoLog.Info2("rsp: is already giveUp, drop data");
    protected override void LogPreset() => TavoLog.Error($"rsp: [{milliseconds}ms] : rspState ==Error, send error");
    protected override void LogHttpError() =>
        TavoLog.MDebug2(ownModule,
            $"Rsp[{eventName}][{milliseconds}ms]: isHttpError{request.isHttpError},isNetworkError{request.isNetworkError},httpCode={request.status}");

    public override string ToString() => $"TavoStdWebServiceRequest2:rspCode={rspCode}|rspState={rspState}";
}

/// <summary>Stands for a request that could not be made at all: it has failed before anybody could send it.</summary>
public class TavoStdWebServiceRequestError : TavoStdWebServiceRequest
{
    public TavoStdWebServiceRequestError(string msg)
    {
        TavoLog.Error("TavoStdWebServiceRequestError:" + msg);
        rspCode = RspCode.ClientReqDataCheckError;
        rspState = RspState.Error;
    }
}

/// <summary>Stands for a request that a fault of the game's own data has prevented, which also stops its talk with the servers.</summary>
public class TavoStdWebServiceRequestDataCheckError : TavoStdWebServiceRequestError
{
    public TavoStdWebServiceRequestDataCheckError(string msg) : base(msg) => GameClient.SetClientReqDataCheckError(msg);
}
