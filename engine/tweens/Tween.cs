namespace Lampwarden.Engine;

public enum LoopKind
{
    /// <summary>Each leg begins at the start again.</summary>
    Restart,

    /// <summary>There and back; both ways count.</summary>
    BackAndForth,

    /// <summary>Each leg goes on from where the last one ended.</summary>
    Onward,
}

/// <summary>
/// Something that goes on for a time by itself: a value on its way, a delayed call, a sequence of such. It starts when
/// it is made, in game time. <c>panel.MoveLocalX(0, 0.25f).OnRealTime().Tag(this).OnDone(Show)</c>
/// </summary>
public abstract partial class Tween : Wait
{
    const int Endless = -1;

    float delay, elapsed;
    int legs = 1, legsDone;
    long bornIn = Clock.Tick;
    bool isReal, hasBegun, isListed;
    Ease ease = Engine.Ease.OutExpo;
    Action? onBegin, onDone, onKill;
    Action<float>? onStep;

    protected Tween(float duration)
    {
        Duration = duration;
        Enlist();
    }

    /// <summary>How long one leg takes, in seconds.</summary>
    public float Duration { get; private protected set; }
    public bool HasEnded { get; private set; }
    public override bool IsOver => HasEnded;
    public bool IsPaused { get; set; }
    private protected LoopKind LoopKind { get; private set; }

    /// <summary>What it changes; the tween ends when that is destroyed.</summary>
    internal object? Target { get; init; }
    object? tag;

    /// <summary>A sequence drives it, not the frame.</summary>
    internal bool IsMember { get; set; }

    // ---- options ----

    /// <summary>Seconds before it begins. It touches nothing before.</summary>
    public Tween Delay(float seconds) { delay = seconds; return this; }
    public Tween Ease(Ease how) { ease = how; return this; }

    /// <summary>Goes on while the game is paused.</summary>
    public Tween OnRealTime() { isReal = true; return this; }

    /// <summary>By whom it can be killed. It also ends when that object is destroyed.</summary>
    public Tween Tag(object? owner) { tag = owner; return this; }

    /// <param name="count">Legs in all; without one it never ends.</param>
    public Tween Loop(LoopKind kind = LoopKind.Restart, int count = Endless) { (LoopKind, legs) = (kind, count); return this; }

    /// <summary>The duration given was a speed: units of the value a second.</summary>
    public virtual Tween BySpeed() => this;

    /// <summary>Runs from the value given to the present one, which is read now.</summary>
    public virtual Tween FromThere() => this;

    public Tween OnBegin(Action call) { onBegin += call; return this; }

    /// <summary>After each step, with the share of the way that is done.</summary>
    public Tween OnStep(Action<float> call) { onStep += call; return this; }
    public Tween OnDone(Action call) { onDone += call; return this; }

    /// <summary>When it is killed; never after <see cref="OnDone"/>.</summary>
    public Tween OnKill(Action call) { onKill += call; return this; }

    // ---- control ----

    /// <summary>Stops it where it is. What was to happen at its end does not.</summary>
    public void Kill()
    {
        if (HasEnded) return;
        HasEnded = true;
        if (!HasLostOwner) Call(onKill);
    }

    /// <summary>Goes to its end now, with all that happens there.</summary>
    public void Complete()
    {
        if (HasEnded) return;
        Begin();
        if (legs == Endless) Step(1);
        else while (!HasEnded && legsDone < legs) EndLeg();
        End();
    }

    /// <summary>Begins anew, even after its end.</summary>
    public void Restart()
    {
        Rewind();
        IsPaused = false;
    }

    /// <summary>Goes back to its start and waits there.</summary>
    public virtual void Rewind()
    {
        if (hasBegun) Show(0);
        elapsed = 0;
        legsDone = 0;
        hasBegun = false;
        HasEnded = false;
        IsPaused = true;
        bornIn = Clock.Tick;
        Enlist();
    }

    // ---- going on ----

    /// <summary>Puts the value where it belongs after a share of the way; may lie outside 0 to 1.</summary>
    private protected abstract void Show(float share);

    /// <summary>Reads where the value starts from.</summary>
    private protected virtual void ReadStart() { }

    /// <summary>A leg is done and another one follows.</summary>
    private protected virtual void NextLeg() { }

    /// <summary>Seconds until its end, with its delay and all its legs.</summary>
    internal float Length => legs == Endless ? float.PositiveInfinity : delay + Duration * legs;

    /// <summary>Puts the value where it is after this many seconds. A sequence drives its members by this.</summary>
    internal void GoTo(float time)
    {
        if (!HasEnded && time >= elapsed) Advance(time - elapsed);
    }

    void Advance(float delta)
    {
        elapsed += delta;
        if (elapsed < delay) return;
        Begin();
        while (!HasEnded)
        {
            var time = elapsed - delay - legsDone * Duration;
            if (time < Duration)
            {
                Step(time / Duration);
                return;
            }
            EndLeg();
            if (legsDone == legs) End();
            else if (Duration <= 0) return;    // an endless one without length takes a leg a frame
        }
    }

    void Begin()
    {
        if (hasBegun) return;
        hasBegun = true;
        ReadStart();
        Call(onBegin);
    }

    void Step(float time)
    {
        if (LoopKind == LoopKind.BackAndForth && legsDone % 2 == 1) time = 1 - time;
        var share = Easing.At(ease, time);
        try
        {
            Show(share);
            onStep?.Invoke(share);
        }
        catch (Exception error) { Report(error); }
    }

    void EndLeg()
    {
        Step(1);
        legsDone++;
        if (legsDone != legs) NextLeg();
    }

    void End()
    {
        if (HasEnded) return;    // killed by its own last step
        HasEnded = true;
        Call(onDone);
    }

    void Call(Action? callback)
    {
        try { callback?.Invoke(); }
        catch (Exception error) { Report(error); }
    }

    void Report(Exception error) => Log.Exception(error, $"Tween of {tag ?? Target}");
}
