using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A number, vector or colour on its way.</summary>
sealed class ValueTween : Tween
{
    readonly Func<Vector4>? read;
    readonly Action<Vector4> write;
    readonly float timeOrSpeed;
    Vector4 from, to;
    bool isStartGiven, isBySpeed;

    /// <summary>From what the value is when it begins.</summary>
    public ValueTween(Func<Vector4> read, Action<Vector4> write, Vector4 to, float duration) : base(duration)
    {
        this.read = read;
        this.write = write;
        this.to = to;
        timeOrSpeed = duration;
    }

    public ValueTween(Vector4 from, Vector4 to, Action<Vector4> write, float duration) : base(duration)
    {
        this.from = from;
        this.to = to;
        this.write = write;
        timeOrSpeed = duration;
        isStartGiven = true;
    }

    /// <summary>The way is added to the start instead of ending at a fixed value.</summary>
    public bool IsRelative { get; init; }

    public override Tween BySpeed()
    {
        isBySpeed = true;
        return this;
    }

    public override Tween FromThere()
    {
        (from, to) = (to, read!());
        isStartGiven = true;
        return this;
    }

    private protected override void ReadStart()
    {
        if (!isStartGiven)
        {
            from = read!();
            if (IsRelative) to += from;
            isStartGiven = true;
        }
        if (isBySpeed) Duration = timeOrSpeed > 0 ? (to - from).Length() / timeOrSpeed : 0;
    }

    private protected override void NextLeg()
    {
        if (LoopKind == LoopKind.Onward) (from, to) = (to, to + (to - from));
    }

    private protected override void Show(float share) => write(share == 1 ? to : share == 0 ? from : from + (to - from) * share);
}

/// <summary>Does nothing for a while.</summary>
sealed class IdleTween(float duration) : Tween(duration)
{
    private protected override void Show(float share) { }
}
