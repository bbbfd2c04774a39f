namespace Lampwarden.Framework;

/// <summary>
/// States with what is done in them each update, what is done on the way in and out, and the events and timers that lead on.
/// The owner tells the time; nothing happens outside <see cref="Update"/> and <see cref="TriggerEvent"/>.
/// </summary>
public class TavoStateMachine<T, E>
{
    public enum AutoNext { No, Always, Once }

    /// <summary>What a state does in an update; the result is the state to be in.</summary>
    public delegate T StateFuncDelegate(float deltaTime);

    /// <param name="runCount">How many updates the state has had since it was entered.</param>
    /// <param name="enterData">What the state was entered with.</param>
    /// <param name="envData">What belongs to the state for good; may be replaced.</param>
    /// <param name="newEnterData">What the next state is entered with, if this update leads to one.</param>
    public delegate T StateFuncDelegate2(float deltaTime, int runCount, object enterData, ref object envData, ref object newEnterData);

    public delegate void StateTriggerDelegate();
    public delegate void StateTriggerDelegate2(T stateLeave, T stateEnter, E triggerEvent, object enterData);

    readonly Dictionary<T, StateInfo> m_StateDict = [];
    protected T m_CurState;

    sealed class StateInfo
    {
        public StateFuncDelegate2 onState;
        public StateTriggerDelegate2 enterState, leaveState;
        public readonly Dictionary<E, (T Next, StateTriggerDelegate2 Trigger)> events = [];
        public AutoNext autoNextByTime;
        public float duration, timeLeft;
        public T nextState;
        public object envData, enterData;
        public int runCount;

        public void SetTimer(AutoNext mode, float seconds)
        {
            autoNextByTime = mode;
            duration = timeLeft = seconds;
        }

        public void Enter(object data)
        {
            runCount = 0;
            enterData = data;
            timeLeft = duration;
        }

        public void Leave()
        {
            Enter(null);
            if (autoNextByTime == AutoNext.Once) SetTimer(AutoNext.No, 0);
        }
    }

    public T curState => m_CurState;
    public float leftTime => m_StateDict[m_CurState].timeLeft;
    public float duration => m_StateDict[m_CurState].duration;
    public T initState { set => Reset(value, null); }

    /// <summary>Begins anew in a state, with all timers at their start. Nobody is told.</summary>
    public void Reset(T s, object enterData)
    {
        foreach (var info in m_StateDict.Values) info.Leave();
        if (m_StateDict.TryGetValue(s, out var state)) state.enterData = enterData;
        m_CurState = s;
    }

    public void AddState(T state, StateFuncDelegate func, StateTriggerDelegate enterFunc, StateTriggerDelegate leaveFunc) => AddState(state, null,
        func == null ? null : (float deltaTime, int _, object _, ref object _, ref object _) => func(deltaTime), Plain(enterFunc), Plain(leaveFunc));

    public void AddState(T state, object envData, StateFuncDelegate2 func, StateTriggerDelegate2 enterFunc, StateTriggerDelegate2 leaveFunc) =>
        m_StateDict.Add(state, new StateInfo { envData = envData, onState = func, enterState = enterFunc, leaveState = leaveFunc });

    /// <summary>After this many seconds in one state the machine goes on to another, each time.</summary>
    public void SetStateAutoNext(T state, T nextStateAuto, float duration) => SetTimer(state, AutoNext.Always, duration, nextStateAuto);

    /// <summary>The same for the next time only.</summary>
    public void SetStateAutoNextOnce(T state, T nextStateAuto, float duration) => SetTimer(state, AutoNext.Once, duration, nextStateAuto);
    public void SetStateAutoNextDisable(T state) => SetTimer(state, AutoNext.No, 0, default);

    void SetTimer(T state, AutoNext mode, float duration, T next)
    {
        if (!m_StateDict.TryGetValue(state, out var info)) return;
        info.SetTimer(mode, duration);
        info.nextState = next;
    }

    public void AddEvent(T state, E e, T nextState, StateTriggerDelegate trigger = null) => AddEvent(state, e, nextState, Plain(trigger));

    public void AddEvent(T state, E e, T nextState, StateTriggerDelegate2 trigger)
    {
        if (m_StateDict.TryGetValue(state, out var info)) info.events.Add(e, (nextState, trigger));
    }

    public void RemoveEvent(T state, E e)
    {
        if (m_StateDict.TryGetValue(state, out var info)) info.events.Remove(e);
    }

    /// <summary>False when the present state knows no such event.</summary>
    public bool TriggerEvent(E e, object enterData = null)
    {
        if (!m_StateDict[m_CurState].events.TryGetValue(e, out var way)) return false;
        Go(way.Next, e, way.Trigger, enterData);
        return true;
    }

    public void OnUpdate(float deltaTime) => Update(deltaTime);

    public void Update(float deltaTime)
    {
        var state = m_StateDict[m_CurState];
        object newEnterData = null;
        var next = state.onState == null
            ? m_CurState
            : state.onState(deltaTime, state.runCount++, state.enterData, ref state.envData, ref newEnterData);
        // A timer that ends overrules what the state itself wants.
        if (state.autoNextByTime != AutoNext.No && (state.timeLeft -= deltaTime) <= 0) next = state.nextState;
        else if (EqualityComparer<T>.Default.Equals(next, m_CurState)) return;
        Go(next, default, null, newEnterData);
    }

    // The callbacks run while the old state is still the present one.
    void Go(T next, E e, StateTriggerDelegate2 trigger, object enterData)
    {
        var from = m_CurState;
        var left = m_StateDict[from];
        var entered = m_StateDict[next];
        left.Leave();
        left.leaveState?.Invoke(from, next, e, enterData);
        trigger?.Invoke(from, next, e, enterData);
        entered.enterState?.Invoke(from, next, e, enterData);
        entered.Enter(enterData);
        m_CurState = next;
    }

    static StateTriggerDelegate2 Plain(StateTriggerDelegate call) => call == null ? null : (_, _, _, _) => call();
}

/// <summary>A state machine whose events are texts.</summary>
public class TavoStateMachine<T> : TavoStateMachine<T, string>;
