using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A request whose body is made when its turn comes.</summary>
public class TavoRequestTask : TavoRequest
{
    public Func<Json> onCreateReq;

    public TavoRequestTask(TavoSocketIOClient client, string ev, Func<Json> onCreateReq, Action<ITavoRequest> onRspSucc,
        Action<ITavoRequest> onRspFail) : base(client)
    {
        eventName = ev;
        this.onCreateReq = onCreateReq;
        AddRspSucc(onRspSucc);
        AddRspFail(onRspFail);
    }

    public void StartTask()
    {
        Begin(eventName, onCreateReq());
        TavoSocketIOClient.main.Require(eventName, dataReq, OnRsp);
    }
}

/// <summary>
/// Runs requests one after another until one fails. The body of each is made when its turn comes. Nothing uses it at present.
/// </summary>
public class TavoRequestTaskList(TavoSocketIOClient client) : TaskQueue<TavoRequestTask>
{
    public Action<TavoRequest> onFail;
    public TavoSocketIOClient ioClient = client;

    public float progress => totalTaskCount == 0 ? 0 : (float)(totalTaskCount - q.Count) / totalTaskCount;

    public void AddTask(string ev, Func<Json> onCreateReq, Action<ITavoRequest> onRspSucc) =>
        AddTask(new TavoRequestTask(ioClient, ev, onCreateReq, onRspSucc, null));

    public void SetFinish(Action onAllComplete, Action<TavoRequest> onFail)
    {
        this.onAllComplete = onAllComplete;
        this.onFail = onFail;
    }

    public void OnUpdate()
    {
        if (ioClient == null || !ioClient.isConnetOK || !hasWork) return;
        if (curTask is { isRspFailOrError: true })
        {
            rspState = curTask.rspState;
            rspCode = curTask.rspCode;
            onFail?.Invoke(curTask);
        }
        else if (curTask is { isRspOK: true } && q.Count == 0) Complete();
        else if (curTask is null or { isRspOK: true })
        {
            curTask = q.Dequeue();
            curTask.StartTask();
        }
    }

    protected override void GiveUp(TavoRequestTask task) => task.GiveUp();
}
