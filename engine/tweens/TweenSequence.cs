namespace Lampwarden.Engine;

/// <summary>
/// Tweens, pauses and calls one after another. It can loop, and begin again after its end:
/// <c>new TweenSequence().Then(star.ScaleTo(1.2f, 0.1f)).Then(star.ScaleTo(1, 0.1f)).Idle(1).Loop()</c>
/// </summary>
public sealed class TweenSequence : Tween
{
    readonly List<(float Start, Tween Tween)> members = [];

    public TweenSequence() : base(0) => Ease(Engine.Ease.Linear);

    public TweenSequence Then(Tween next) => Add(Duration, next);

    /// <summary>Begins together with the one before.</summary>
    public TweenSequence And(Tween next) => Add(members.Count > 0 ? members[^1].Start : 0, next);
    public TweenSequence Idle(float seconds) => Then(new IdleTween(seconds));
    public TweenSequence Call(Action action) => Then(new IdleTween(0).OnDone(action));

    TweenSequence Add(float start, Tween next)
    {
        if (float.IsInfinity(next.Length)) throw new ArgumentException("A sequence cannot wait for an endless tween.");
        next.IsMember = true;
        members.Add((start, next));
        Duration = MathF.Max(Duration, start + next.Length);
        return this;
    }

    private protected override void Show(float share)
    {
        if (share == 0) RewindMembers();
        foreach (var (start, tween) in members)
        {
            if (share >= 1) tween.GoTo(float.PositiveInfinity);
            else if (share * Duration >= start) tween.GoTo(share * Duration - start);
        }
    }

    private protected override void NextLeg() => RewindMembers();

    // From the last to the first, so that a value that several have changed is again what it was.
    void RewindMembers()
    {
        for (var i = members.Count - 1; i >= 0; i--) members[i].Tween.Rewind();
    }

    internal override bool HasLostOwner => base.HasLostOwner || members.Exists(static m => m.Tween.HasLostOwner);
    internal override bool IsOf(object owner)
    {
        if (base.IsOf(owner)) return true;
        foreach (var (_, tween) in members)
            if (tween.IsOf(owner)) return true;
        return false;
    }
}
