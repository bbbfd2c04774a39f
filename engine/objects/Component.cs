using System.Collections;

namespace Lampwarden.Engine;

/// <summary>
/// What makes an object do something. A subclass overrides the hooks it needs; only those are called.
/// Public fields are what templates set.
/// </summary>
public abstract class Component : Mortal
{
    bool isOn = true;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public SceneObject Object { get; private set; } = null!;
    public string Name => Object.Name;
    internal ComponentKind Kind { get; }

    /// <summary>The component's own switch. Off, it gets no Frame and no Late, but its tasks and messages go on.</summary>
    public bool On
    {
        get => isOn;
        set
        {
            if (isOn == value || IsDestroyed) return;
            isOn = value;
            if (Object is not null) Life.FollowSwitch(this);
        }
    }

    // ---- hooks, in the order of a life ----

    /// <summary>Once, when the object is first active; fields of the template are set, companions exist.</summary>
    protected virtual void Created() { }

    /// <summary>At every change to active and switched on; always paired with <see cref="Disabled"/>.</summary>
    protected virtual void Enabled() { }

    /// <summary>Once in life, after the creating code has finished and before the first Frame. Not again for pooled objects.</summary>
    protected virtual void Start() { }

    protected virtual void Frame() { }

    /// <summary>After everything has moved: cameras, parallax, billboards.</summary>
    protected virtual void Late() { }

    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }

    /// <summary>The window was minimised or hidden (true), or came back; also once before closing.</summary>
    protected virtual void Paused(bool isPaused) { }
    protected virtual void Quit() { }

    // ---- step-wise tasks ----

    /// <summary>
    /// Starts a task. Its first stretch runs now; each <c>yield return</c> of null (a frame), a <see cref="Wait"/>,
    /// another task or its handle lasts at least to the next frame. It ends for good when the object is deactivated.
    /// </summary>
    public Routine Run(IEnumerator steps) => Routine.Begin(this, steps);
    public void StopAll() => Routine.StopAll(this);

    // ---- shortcuts to the object ----

    public T? Get<T>() where T : class => Object.Get<T>();
    public void Destroy()
    {
        if (!IsDestroyed) Life.End(this);
    }

    internal virtual void Join(SceneObject owner) => Object = owner;

    /// <summary>Undoes what <see cref="Join"/> has done, even for one that never woke.</summary>
    internal virtual void Leave() { }

    // The hooks, for those who call them.
    internal void CallCreated() => Created();
    internal void CallEnabled() => Enabled();
    internal void CallStart() => Start();
    internal void CallFrame() => Frame();
    internal void CallLate() => Late();
    internal void CallDisabled() => Disabled();
    internal void CallDestroyed() => Destroyed();
    internal void CallPaused(bool isPaused) => Paused(isPaused);
    internal void CallQuit() => Quit();

    // Notes of Life and of the rosters about this component.
    internal bool WasCreated, WasStarted, IsRunning;
    internal bool IsInFrameRoster, IsInLateRoster, IsDueForFrame, IsDueForLate, AwaitsStart;
    internal long Serial;
    internal List<Routine>? Routines;

    // Events that a content file has tied to methods; copies get the same.
    internal EventBinding[] Bindings = [];

    public override string ToString() => $"{GetType().Name} of {Object?.Path}";
}

/// <summary>
/// When a class gets its Created, Start, Frame and Late compared with others; lower comes first, 0 is usual.
/// Network −300, holders with a static instance −200, scene scripts −100, units −30 to −10.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Companions that are added first when the object lacks them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NeedsAttribute(params Type[] components) : Attribute
{
    public Type[] Components { get; } = components;
}
