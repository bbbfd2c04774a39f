using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A request of the queue.</summary>
public class TavoANRequest : TavoRequest
{
    public TavoANRequest(TavoSocketIOClient client, string ev, Json dataReq, Action<ITavoRequest> onRspSucc, Action<ITavoRequest> onRspFail)
        : base(client)
    {
        eventName = ev;
        this.dataReq = dataReq;
        AddRspSucc(onRspSucc);
        AddRspFail(onRspFail);
    }

    /// <summary>Gives the request up, even while it waits for its turn. Whoever waits for it hears of that.</summary>
    public override ITavoRequest GiveUp()
    {
        if (rspState == RspState.NoStart) rspState = RspState.Waiting;
        return base.GiveUp();
    }

    public void StartTask()
    {
        Begin(eventName, dataReq);
        client.Require(eventName, dataReq, OnRsp);
    }
}

/// <summary>
/// The game's changes go to the server in the order in which they were made: one is on its way, the others wait for its answer.
/// </summary>
[Order(-290)]
public class TavoANRequestManager : RequestManager
{
    const string module = "TavoANRequestManager";

    public static TavoANRequestManager instance;

    public readonly Queue<TavoANRequest> requestQueue = new();
    public TavoANRequest curRequest;
    public int queueCountToWait = 2;
    public float timeToWait = 7;
    public bool inBusy;
    public bool _waitTimeout;
    DateTime lastTaskStartTime;

    public static TavoANRequestManager Create(TavoSocketIOClient ioClient, int queueCountToWait, float timeToWait, SceneObject goAttachOn)
    {
        if (instance != null) return instance;
        (goAttachOn != null ? goAttachOn : new SceneObject(module)).Add<TavoANRequestManager>().Init(ioClient, queueCountToWait, timeToWait);
        return instance;
    }

    protected override void Created()
    {
        instance = this;
        Scene.Keep(Object);
    }

    public void Init(TavoSocketIOClient ioClient, int queueCountToWait, float timeToWait)
    {
        if (queueCountToWait > 0) this.queueCountToWait = queueCountToWait;
        if (timeToWait > 0) this.timeToWait = timeToWait;
        this.ioClient = ioClient;
    }

    public int curQueueCount => requestQueue.Count;
    public bool isReady => !inBusy && !rspError;
    public bool inRspWaiting => outstanding > 0;
    public bool inRspWaiitingAndManyTask => curQueueCount >= queueCountToWait / 2;
    int outstanding => curQueueCount + (curRequest == null ? 0 : 1);

    public static TavoRequest AddRequire(string ev, Json dataReq, Action<ITavoRequest> onRspSucc, Action<ITavoRequest> onRspFail) =>
        instance.Add(ev, dataReq, onRspSucc, onRspFail);
    public static TavoRequest AddRequire(TavoANRequest task) => instance.Add(task);

    public TavoRequest AddL(string ev, Json dataReq, Action<ITavoRequest> onRspSucc, Action<ITavoRequest> onRspFail) =>
        Add(ev, dataReq, onRspSucc, onRspFail);

    public TavoRequest Add(string ev, Json dataReq, Action<ITavoRequest> onRspSucc, Action<ITavoRequest> onRspFail) =>
        Refusal("clientStateError") ?? Queue(new TavoANRequest(ioClient, ev, dataReq, onRspSucc, onRspFail),
            $"the task queue is busy, queueCount={outstanding}, waitTimeout={_waitTimeout}, curRequest={curRequest?.ToString() ?? "null"}");

    public TavoRequest Add(TavoANRequest task) => Refusal("stateError") ?? Queue(task, "The task queue is busy ");

    TavoRequestError Refusal(string clientState) =>
        rspError ? new TavoRequestError("TavoANRequireManager rspError")
        : clientStateError ? new TavoRequestError("TavoANRequireManager " + clientState) : null;

    TavoRequest Queue(TavoANRequest request, string warning)
    {
        if (inBusy) TavoLog.MWarning2(module, warning);
        if (curRequest != null) requestQueue.Enqueue(request);
        else Send(request);
        return request;
    }

    void Send(TavoANRequest request)
    {
        curRequest = request;
        lastTaskStartTime = DateTime.UtcNow;
        request.StartTask();
    }

    protected override void Frame()
    {
        if (curRequest is { isRsp: true })
        {
            if (LatchFailure(curRequest)) TavoLog.MError(module, "rsp error: " + curRequest);
            curRequest = null;
        }
        if (curRequest == null && curQueueCount > 0) Send(requestQueue.Dequeue());
        if (inBusy)
        {
            if (!inRspWaiting) inBusy = _waitTimeout = false;
            return;
        }
        if (curRequest != null && (DateTime.UtcNow - lastTaskStartTime).TotalSeconds > timeToWait) inBusy = _waitTimeout = true;
        if (outstanding < queueCountToWait) return;
        inBusy = true;
        _waitTimeout = false;
    }

    /// <summary>The player leaves: what still waits goes out at once, in its order, without waiting for answers.</summary>
    public void SendAllNow()
    {
        while (requestQueue.TryDequeue(out var request)) request.StartTask();
    }

    public void Clear()
    {
        var waiting = requestQueue.ToArray();
        requestQueue.Clear();
        curRequest = null;
        inBusy = _waitTimeout = false;
        BeginAnew(waiting);
    }
}
