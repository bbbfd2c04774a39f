using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Hands out queued items one by one with a pause between them. An action may hold the rest back until something that
/// it has begun is over.
/// </summary>
/// <param name="unscaledTime">Goes on while the game is paused.</param>
public class TavoQueueExecutor<T>(bool unscaledTime)
{
    const float atOnce = -1;

    readonly Queue<T> _queue = [];
    float _time = atOnce, parallelAutoEndTime;
    bool _inParallelAction, parallelAutoEnd;

    /// <summary>While true, nothing is handed out.</summary>
    public bool isBlock;

    float Now => unscaledTime ? Clock.RealNow : Clock.Now;

    public int Count => _queue.Count;
    public void Enqueue(T e) => _queue.Enqueue(e);
    public void Clear() => _queue.Clear();
    public T Peek() => _queue.TryPeek(out var head) ? head : default;

    public void StartParallelAction()
    {
        _inParallelAction = true;
        parallelAutoEnd = false;
    }

    public void StartParallelAction(float autoEndDuration)
    {
        _inParallelAction = parallelAutoEnd = true;
        parallelAutoEndTime = Now + autoEndDuration;
    }

    public void EndParallelAction()
    {
        _inParallelAction = false;
        _time = Now;
    }

    /// <summary>Once a frame; hands out one item at most.</summary>
    public void Update(float interval, Action<T> action, Func<bool> blockFunc = null)
    {
        if (IsHeld(blockFunc)) return;
        if (_inParallelAction)
        {
            if (parallelAutoEnd && Now > parallelAutoEndTime) EndParallelAction();
            return;
        }
        if (!IsDue(interval)) return;
        if (!_queue.TryDequeue(out var item))
        {
            if (interval > 0) _time = atOnce;    // an item that comes after a lull need not wait
            return;
        }
        action(item);
        if (!_inParallelAction) _time = Now;
    }

    /// <summary>Passes the first item to the action and leaves it in the queue.</summary>
    public void UpdatePeek(float interval, Action<T> action, Func<bool> blockFunc = null)
    {
        if (IsHeld(blockFunc) || _inParallelAction || !IsDue(interval)) return;
        if (_queue.TryPeek(out var item)) action(item);
    }

    bool IsHeld(Func<bool> blockFunc) => isBlock || blockFunc != null && blockFunc();
    bool IsDue(float interval) => interval <= 0 || _time < 0 || Now > _time + interval;
}
