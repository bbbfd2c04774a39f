using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Talks to one HTTP service in JSON. Every call gives its request at once; the reply comes on the main thread, as long
/// as the service's object lives.
/// </summary>
public class TavoStdWebService : Component
{
    public TavoStdWebServiceRequest Post(string url, Json jsonReq, int timeout) => Post<TavoStdWebServiceRequest>(url, jsonReq, timeout);
    public TavoStdWebServiceRequest Get(string url, int timeout) => Get<TavoStdWebServiceRequest>(url, timeout);

    /// <summary>Leaves no line in the log; for requests that themselves report the log.</summary>
    public TavoStdWebServiceRequest PostSilent(string url, Json jsonReq, int timeout)
    {
        var request = new TavoStdWebServiceRequest();
        return Begin(request, url, jsonReq, timeout, request.OnRspSilent);
    }

    public T Post<T>(string url, Json jsonReq, int timeout) where T : TavoStdWebServiceRequest, new()
    {
        var request = new T();
        return Begin(request, url, jsonReq, timeout, request.OnRsp);
    }

    public T Get<T>(string url, int timeout) where T : TavoStdWebServiceRequest, new() => Post<T>(url, null, timeout);

    public TavoStdWebServiceRequest2 Post2(string url, object req, Type rspType, int timeout) =>
        Post2<TavoStdWebServiceRequest2>(url, req, rspType, timeout);
    public TavoStdWebServiceRequest2 Get2(string url, Type rspType, int timeout) => Get2<TavoStdWebServiceRequest2>(url, rspType, timeout);

    public T Post2<T>(string url, object req, Type rspType, int timeout) where T : TavoStdWebServiceRequest2, new()
    {
        var request = new T { rspType = rspType };
        return Begin(request, url, req == null ? null : Json.Of(req), timeout, request.OnRsp);
    }

    public T Get2<T>(string url, Type rspType, int timeout) where T : TavoStdWebServiceRequest2, new() => Post2<T>(url, null, rspType, timeout);

    T Begin<T>(T request, string url, Json body, int timeout, Action onRsp) where T : WebRequestBase
    {
        var call = new WebCall(url, body?.ToString(), timeout);
        request.Init(call, request is TavoStdWebServiceRequest2 ? null : body, url);
        Run(Finish(call, onRsp));
        return request;
    }

    static IEnumerator Finish(WebCall call, Action onRsp)
    {
        yield return call;
        onRsp();
    }
}
