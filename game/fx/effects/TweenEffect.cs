using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Sprites that turn, grow and fade, each by its <see cref="TweenPlayer"/>s. It is over when the last of these is.</summary>
public class TweenEffect : ColoredEffect
{
    /// <summary>How many players are still running.</summary>
    public class Counter
    {
        public int count;
    }

    readonly Counter counter = new();
    bool isStart;

    public override void Init(Color color)
    {
        base.Init(color);
        counter.count = 0;
        Object.Tell<TweenPlayer, Counter>(counter, static (player, shared) => player.MC_Play(shared), below: true);
        isStart = true;
    }

    protected override void Frame()
    {
        if (!isStart || counter.count > 0) return;
        isStart = false;
        Free();
    }
}

/// <summary>One movement of a <see cref="TweenEffect"/>. It always begins as the template has it.</summary>
public class TweenPlayer : Component
{
    /// <summary>Color moves nothing.</summary>
    public enum TweenKind { Rotate, Scale, Color, Alpha }

    public TweenKind type;

    /// <summary>For turning: by <see cref="value"/> whole turns, instead of to that many degrees.</summary>
    public bool byOrTo;
    public Ease easeType;

    /// <summary>The alpha or the angle at the end, or the factor on the size.</summary>
    public float value;
    public float time, delay;

    TweenEffect.Counter counter;
    SpriteRenderer picture;
    Vector2 orignScale;
    float orginRotate, orginAlpha, elapsed;

    protected override void Created()
    {
        picture = Get<SpriteRenderer>();
        orignScale = Object.LocalScale;
        orginRotate = Object.Angle;
        orginAlpha = picture != null ? picture.Color.A : 1;
    }

    public void MC_Play(TweenEffect.Counter counter)
    {
        if (type == TweenKind.Color) return;    // it would never count itself out
        this.counter = counter;
        counter.count++;
        elapsed = -delay;
        Show(0);
    }

    protected override void Frame()
    {
        if (counter == null) return;
        elapsed += Clock.Delta;
        if (elapsed < 0) return;
        Show(elapsed < time ? Easing.At(easeType, elapsed / time) : 1);
        if (elapsed < time) return;
        counter.count--;
        counter = null;
    }

    void Show(float share)
    {
        switch (type)
        {
            case TweenKind.Alpha: picture.SetAlpha(orginAlpha + (value - orginAlpha) * share); break;
            case TweenKind.Scale: Object.LocalScale = orignScale * (1 + (value - 1) * share); break;
            case TweenKind.Rotate: Object.Angle = orginRotate + (byOrTo ? value * 360 : Maths.AngleBetween(orginRotate, value)) * share; break;
        }
    }
}
