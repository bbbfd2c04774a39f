namespace Lampwarden.Engine;

/// <summary>
/// A number on its way that belongs to an object, which has only one: a new one takes the place of the old.
/// A content file ties <see cref="Step"/> and <see cref="Done"/> to methods; code calls <see cref="Run"/>.
/// </summary>
public sealed class ValueAnimation : Component
{
    public float from, to = 1, duration = 1, delay;
    public Ease ease = Ease.OutExpo;
    public LoopKind loop;
    public int legs = 1;
    public bool onRealTime, playsWhenEnabled;
    Tween? current;

    public event Action<float>? Step;
    public event Action? Done;

    protected override void Enabled()
    {
        if (playsWhenEnabled) Play();
    }

    public Tween Play()
    {
        var tween = Start(Tween.Number(from, to, duration, value => Step?.Invoke(value)).OnDone(() => Done?.Invoke()));
        if (onRealTime) tween.OnRealTime();
        return tween.Delay(delay).Ease(ease).Loop(loop, legs);
    }

    public static Tween Run(SceneObject thing, float from, float to, float duration, Action<float> step, Action? done = null)
    {
        var holder = thing.Get<ValueAnimation>() ?? thing.Add<ValueAnimation>();
        var tween = holder.Start(Tween.Number(from, to, duration, step));
        return done == null ? tween : tween.OnDone(done);
    }

    Tween Start(Tween tween)
    {
        current?.Kill();
        return current = tween.Tag(this);
    }
}
