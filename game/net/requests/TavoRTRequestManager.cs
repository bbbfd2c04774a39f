using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A request that does not wait for others.</summary>
public class TavoRTRequest(TavoSocketIOClient client) : TavoRequest(client)
{
    public override string ToString() => $"{base.ToString()}|allowError={allowError}";
}

/// <summary>Hands out requests that are sent at once, past the queue, and looks after them until they are answered.</summary>
[Order(-290)]
public class TavoRTRequestManager : RequestManager
{
    public static TavoRTRequestManager instance;

    public readonly LinkedList<TavoRTRequest> requestInUse = new();

    public static TavoRTRequestManager Create(TavoSocketIOClient ioClient, SceneObject goAttachOn)
    {
        if (instance != null) return instance;
        (goAttachOn != null ? goAttachOn : new SceneObject("TavoRTRequestManager")).Add<TavoRTRequestManager>().Init(ioClient);
        return instance;
    }

    protected override void Created()
    {
        instance = this;
        Scene.Keep(Object);
    }

    public void Init(TavoSocketIOClient ioClient) => this.ioClient = ioClient;

    public bool inRspWaiting => requestInUse.Count > 0;
    public bool isReady => !inRspWaiting && !rspError;

    public static TavoRequest GetRequire() => instance.Get(false);

    /// <summary>A new request, which the caller starts.</summary>
    public TavoRequest Get(bool allowError)
    {
        if (rspError) return new TavoRequestError("TavoRTRequestManager rspError");
        if (clientStateError) return new TavoRequestError("TavoRTRequestManager clientStateError");
        if (inRspWaiting) Frame();
        if (inRspWaiting)
            TavoLog.Warning("TavoRTRequestManager: you cannot get another RTRequest when there is some waiting request. request=" +
                requestInUse.First!.Value);
        var request = new TavoRTRequest(ioClient);
        request.AllowError(allowError);
        requestInUse.AddLast(request);
        return request;
    }

    protected override void Frame()
    {
        for (var node = requestInUse.First; node != null;)
        {
            var next = node.Next;
            if (node.Value.isRsp)
            {
                if (LatchFailure(node.Value)) TavoLog.Error("TavoRTRequestManager: rsp error: " + node.Value);
                requestInUse.Remove(node);
            }
            node = next;
        }
    }

    public void Clear()
    {
        var waiting = requestInUse.ToArray();
        requestInUse.Clear();
        BeginAnew(waiting);
    }
}
