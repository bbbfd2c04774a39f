using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>One step of a login, or of the check before a battle.</summary>
public interface ILoadTask
{
    void Start();
    void GiveUp();
    void Update();
    bool isComplete { get; }
    bool isOK { get; }
    float progress { get; }
    string taskName { get; }
    int rspCode { get; }
}

/// <summary>Does the steps of a login one after another while the connection is up. The first that fails ends it.</summary>
public class LoadTaskQueue : TaskQueue<ILoadTask>
{
    public Action<string, int> onFail;

    public float progress
    {
        get
        {
            if (totalTaskCount == 0) return 0;
            var finished = totalTaskCount - q.Count - (curTask == null ? 0 : 1);
            return (curTask?.progress ?? 0) / totalTaskCount + (float)finished / totalTaskCount;
        }
    }

    public void SetFinish(Action onAllComplete, Action<string, int> onFail)
    {
        this.onAllComplete = onAllComplete;
        this.onFail = onFail;
    }

    /// <summary>Once a frame: starts a step, or looks at the one that runs.</summary>
    public void OnUpdate()
    {
        if (TavoSocketIOClient.main == null || !TavoSocketIOClient.main.isConnetOK || !hasWork) return;
        if (curTask != null)
        {
            curTask.Update();
            if (!curTask.isComplete) return;
            if (!curTask.isOK)
            {
                Fail(curTask);
                return;
            }
        }
        if (q.Count > 0)
        {
            curTask = q.Dequeue();
            curTask.Start();
            return;
        }
        Complete();
    }

    void Fail(ILoadTask task)
    {
        onFail?.Invoke(task.taskName, task.rspCode);
        rspState = RspState.RspFail;
        rspCode = task.rspCode;
        q.Clear();
        curTask = null;
    }

    protected override void GiveUp(ILoadTask task) => task.GiveUp();
}

/// <summary>How far a loader has come; a step-wise task can wait for its end.</summary>
public class LoadWait : Wait
{
    public bool isDone;
    public int totalCount, completeCount;

    public bool keepWaiting => !isDone;
    public override bool IsOver => isDone;
    public float progress => totalCount < 1 ? 0 : (float)completeCount / totalCount;
}
