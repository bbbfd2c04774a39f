namespace Lampwarden.Game;

/// <summary>Steps that wait for their turn, the one that runs, and how it has ended.</summary>
public abstract class TaskQueue<TTask> where TTask : class
{
    public int totalTaskCount;
    public int rspCode = RspCode.Unknown;
    public RspState rspState = RspState.Waiting;
    public TTask curTask;
    public readonly Queue<TTask> q = new();
    public Action onAllComplete;

    public bool isErrorOrFail => rspState is RspState.RspFail or RspState.Error;
    public bool isDone => q.Count == 0 && rspState == RspState.RspSucc;
    protected bool hasWork => !isErrorOrFail && (curTask != null || q.Count > 0);

    public void AddTask(TTask task)
    {
        q.Enqueue(task);
        totalTaskCount++;
    }

    protected void Complete()
    {
        rspCode = RspCode.Succ;
        rspState = RspState.RspSucc;
        curTask = null;
        onAllComplete?.Invoke();
    }

    public void Clear()
    {
        var given = curTask;
        curTask = null;
        q.Clear();
        totalTaskCount = 0;
        rspCode = RspCode.Unknown;
        rspState = RspState.Waiting;
        onAllComplete = null;
        if (given != null) GiveUp(given);
    }

    protected abstract void GiveUp(TTask task);
}
