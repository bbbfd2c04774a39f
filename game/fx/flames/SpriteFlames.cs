using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A flame that grows, burns and dies down. Stopped while it grows, it is out at once; started while it dies, it burns at once.</summary>
public abstract class StagedFlame : FlameEffectBase
{
    public enum State { Starting, Stoping, Doing, Stopped }

    float timer;

    public State state { get; private set; } = State.Stopped;

    protected abstract float startDurationTime { get; }
    protected abstract float stopDurationTime { get; }

    protected abstract void SetVisible(bool isVisible);

    /// <param name="share">0 is the smallest flame, 1 the whole one.</param>
    protected abstract void ShowGrowing(float share);
    protected virtual void ShowDying(float share) => ShowGrowing(share);

    /// <param name="time">Seconds since it began to burn.</param>
    protected abstract void ShowBurning(float time);

    public override void StartFlame()
    {
        if (state is State.Starting or State.Doing) return;
        Enter(state == State.Stopped ? State.Starting : State.Doing);
        ShowGrowing(state == State.Starting ? 0 : 1);
    }

    public override void StopFlame()
    {
        if (state == State.Starting) Enter(State.Stopped);
        else if (state == State.Doing) Enter(State.Stoping);
    }

    void Enter(State next)
    {
        state = next;
        timer = 0;
        SetVisible(next != State.Stopped);
    }

    protected override void Frame()
    {
        if (state == State.Stopped || Common.pause) return;
        timer += Clock.Delta;
        if (state == State.Doing) ShowBurning(timer);
        else if (state == State.Starting)
        {
            ShowGrowing(Maths.Clamp01(timer / startDurationTime));
            if (timer > startDurationTime) Enter(State.Doing);
        }
        else if (timer > stopDurationTime) Enter(State.Stopped);
        else ShowDying(1 - timer / stopDurationTime);
    }

    /// <summary>A time close to this one, so that each flame flickers at a pace of its own.</summary>
    protected static float AboutAsLong(float seconds) => seconds * Dice.Looks.Range(0.9f, 1.1f);
}

/// <summary>A sprite that fades in and burns steadily.</summary>
[Needs(typeof(SpriteRenderer))]
public class FlameEffect : StagedFlame
{
    const float startAlpha = 0.4f, startScale = 0.5f;

    public Sprite thrusterSprite;

    SpriteRenderer picture;

    protected override float startDurationTime => 0.3f;
    protected override float stopDurationTime => 0.05f;

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        picture.Sprite = thrusterSprite;
        picture.On = false;
    }

    public override void Init(Color color) => picture.SetHue(color);

    protected override void SetVisible(bool isVisible) => picture.On = isVisible;
    protected override void ShowBurning(float time) { }

    protected override void ShowGrowing(float share)
    {
        picture.SetAlpha(Maths.Lerp(startAlpha, 1, share));
        Object.LocalScale = new Vector2(Maths.Lerp(startScale, 1, share));
    }
}

/// <summary>A sprite that flickers, and is large and yellow in a sprint. The flame of nearly every ship.</summary>
[Needs(typeof(SpriteRenderer))]
public class FlameTKEffect : StagedFlame
{
    const float startScale = 0.1f, doingScaleA = 0.9f, doingScaleB = 1.1f;
    static readonly Vector2 sprintScale = new(1.6f, 1.5f);
    static readonly Color sprintColor = new(1, 0.92156863f, 0.015686275f);

    public float durationTime = 0.05f;

    SpriteRenderer picture;
    Color color = Color.White;
    bool inSprint;

    protected override float startDurationTime => 0.25f;
    protected override float stopDurationTime => 0.25f;

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        picture.On = false;
        durationTime = AboutAsLong(durationTime);
    }

    public override void Init(Color color)
    {
        this.color = color;
        Paint();
    }

    public override void StartSprint(float duration) => Sprint(true);
    public override void StopSprint() => Sprint(false);

    void Sprint(bool isOn)
    {
        inSprint = isOn;
        Paint();
    }

    // Colours the flame but keeps the template's alpha: flames must be fainter than shots of the same colour.
    void Paint() => picture.SetHue(inSprint ? sprintColor : color);

    protected override void SetVisible(bool isVisible) => picture.On = isVisible;
    protected override void ShowGrowing(float share) => ShowSize(Maths.Lerp(startScale, doingScaleA, share));
    protected override void ShowBurning(float time) => ShowSize(Maths.Lerp(doingScaleA, doingScaleB, Pulse.At(Clock.Now, durationTime)));

    void ShowSize(float size) => Object.LocalScale = (inSprint ? sprintScale : Vector2.One) * size;
}

/// <summary>A whitish core in a coloured glow, which swings between two sizes. Its whole object is off while it is out.</summary>
public abstract class CoredFlame : StagedFlame
{
    public bool alphaTrans, scaleTrans = true;
    public float minCoreAlpha = 0.3f, minGlowAlpha = 0.2f, coreWhiteFactor = 0.6f;

    protected float durationTime;
    Vector2 authoredScale, swing;

    /// <summary>The object that grows and swings.</summary>
    protected abstract SceneObject Body { get; }
    protected abstract Vector2 Smallest { get; }
    protected abstract Vector2 Largest { get; }

    Vector2 AtRest => scaleTrans ? Smallest : Vector2.One;

    protected override float stopDurationTime => startDurationTime;

    protected override void Created()
    {
        base.Created();
        authoredScale = Body.LocalScale;
    }

    protected override void SetVisible(bool isVisible) => Object.IsOn = isVisible;
    protected override void ShowDying(float share) => Body.LocalScale = authoredScale * swing * share;

    protected override void ShowGrowing(float share)
    {
        swing = AtRest;
        ShowDying(share);
    }

    protected override void ShowBurning(float time)
    {
        if (!scaleTrans) return;
        swing = Maths.Lerp(Smallest, Largest, Pulse.At(time, durationTime));
        ShowDying(1);
    }
}

/// <summary>
/// A cored flame whose core swings slowly. Both parts have materials of their own, which makes two draw calls for each, so few ships have it.
/// </summary>
public class Flame2Effect : CoredFlame
{
    public SpriteRenderer spriteCore, spriteGlow;
    public Vector2 minScale = Vector2.One, maxScale = new(1.2f);
    public float maxCoreAlpha = 0.75f, maxGlowAlpha = 0.3f, coreLightFactor = 1;

    protected override float startDurationTime => 0.5f;
    protected override SceneObject Body => spriteCore.Object;
    protected override Vector2 Smallest => minScale;
    protected override Vector2 Largest => maxScale;

    protected override void Created()
    {
        base.Created();
        spriteCore.Material = new Material("Effect");
        spriteGlow.Material = new Material("Effect");
        durationTime = Dice.Looks.Range(0.4f, 0.6f);
    }

    public override void Init(Color color)
    {
        spriteGlow.Color = color;
        spriteCore.Color = color.Whiter(coreWhiteFactor);
        spriteCore.Material.Set("_Glow", coreLightFactor);
        ShowAlpha(0);
    }

    public override void Shutdown() => StopFlame();

    protected override void ShowBurning(float time)
    {
        base.ShowBurning(time);
        if (alphaTrans) ShowAlpha(Pulse.At(time, durationTime));
    }

    void ShowAlpha(float share)
    {
        spriteCore.Material.Set("_Alpha", Maths.Lerp(minCoreAlpha, maxCoreAlpha, share));
        spriteGlow.Material.Set("_Alpha", Maths.Lerp(minGlowAlpha, maxGlowAlpha, share));
    }
}

/// <summary>A cored flame whose core and glow flicker together, as plain sprites.</summary>
public class FlameTK2Effect : CoredFlame
{
    public SpriteRenderer tkSpriteCore, tkSpriteGlow;
    public float minScale = 1, maxScale = 1.2f;

    protected override float startDurationTime => 0.25f;
    protected override SceneObject Body => Object;
    protected override Vector2 Smallest => new(minScale);
    protected override Vector2 Largest => new(maxScale);

    protected override void Created()
    {
        base.Created();
        durationTime = AboutAsLong(0.05f);
    }

    public override void Init(Color color)
    {
        tkSpriteGlow.SetHue(color);
        tkSpriteCore.SetHue(color.Whiter(coreWhiteFactor));
        if (!alphaTrans) return;
        tkSpriteGlow.SetAlpha(minGlowAlpha);
        tkSpriteCore.SetAlpha(minCoreAlpha);
    }
}
