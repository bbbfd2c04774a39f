using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// The small state machine of battle skills: it reads game time itself, so its timers stand still with the game,
/// and it tells of states entered, never of states left.
/// </summary>
public class StateMachine<T, E>
{
    public enum AutoNext { No, Always, Once }

    /// <summary>What a state does in an update; it returns the state to be in.</summary>
    public delegate T StateFuncDelegate();
    public delegate void StateTriggerDelegate(T stateLeave, T stateEnter, E triggerEvent);

    readonly Dictionary<T, StateInfo> m_StateDict = [];
    protected T m_CurState;

    sealed class StateInfo
    {
        public StateFuncDelegate onState;
        public StateTriggerDelegate enterState;
        public readonly Dictionary<E, (T Next, StateTriggerDelegate Trigger)> events = [];
        public AutoNext autoNextByTime;
        public float duration, timeLeft;
        public T nextState;

        public void Leave()
        {
            if (autoNextByTime == AutoNext.Once)
            {
                autoNextByTime = AutoNext.No;
                duration = 0;
            }
            timeLeft = duration;
        }
    }

    public T curState => m_CurState;

    /// <summary>Sets the state without telling anybody and without touching the timers.</summary>
    public T initState { set => m_CurState = value; }
    public float leftTime => m_StateDict[m_CurState].timeLeft;
    public float duration => m_StateDict[m_CurState].duration;

    /// <summary>Changes to another state and winds all timers back; one-time timers are switched off.</summary>
    public void ResetCurState(T s, bool trigger)
    {
        if (EqualityComparer<T>.Default.Equals(s, m_CurState)) return;
        if (trigger) m_StateDict[s].enterState?.Invoke(m_CurState, s, default);
        foreach (var info in m_StateDict.Values)
        {
            info.timeLeft = info.duration;
            if (info.autoNextByTime == AutoNext.Once) info.autoNextByTime = AutoNext.No;
        }
        m_CurState = s;
    }

    public void AddState(T state, StateFuncDelegate func, StateTriggerDelegate enterFunc) =>
        m_StateDict.Add(state, new StateInfo { onState = func, enterState = enterFunc });

    public void SetStateAutoNext(T state, T nextStateAuto, float duration) => SetTimer(state, AutoNext.Always, duration, nextStateAuto);
    public void SetStateAutoNextOnce(T state, T nextStateAuto, float duration) => SetTimer(state, AutoNext.Once, duration, nextStateAuto);

    void SetTimer(T state, AutoNext mode, float duration, T next)
    {
        if (!m_StateDict.TryGetValue(state, out var info)) return;
        info.autoNextByTime = mode;
        info.duration = info.timeLeft = duration;
        info.nextState = next;
    }

    public void AddEvent(T state, E e, T nextState, StateTriggerDelegate trigger = null)
    {
        if (m_StateDict.TryGetValue(state, out var info)) info.events.Add(e, (nextState, trigger));
    }

    public void RemoveEvent(T state, E e)
    {
        if (m_StateDict.TryGetValue(state, out var info)) info.events.Remove(e);
    }

    /// <summary>False when the present state knows no such event.</summary>
    public bool TriggerEvent(E e)
    {
        if (!m_StateDict[m_CurState].events.TryGetValue(e, out var way)) return false;
        Go(way.Next, e, way.Trigger);
        return true;
    }

    public void OnUpdate()
    {
        var state = m_StateDict[m_CurState];
        var next = state.onState == null ? m_CurState : state.onState();
        if (state.autoNextByTime != AutoNext.No && (state.timeLeft -= Clock.Delta) <= 0) next = state.nextState;
        else if (EqualityComparer<T>.Default.Equals(next, m_CurState)) return;
        Go(next, default, null);
    }

    void Go(T next, E e, StateTriggerDelegate trigger)
    {
        m_StateDict[m_CurState].Leave();
        trigger?.Invoke(m_CurState, next, e);
        m_StateDict[next].enterState?.Invoke(m_CurState, next, e);
        m_CurState = next;
    }
}

/// <summary>A state machine whose events are texts.</summary>
public class StateMachine<T> : StateMachine<T, string>;
