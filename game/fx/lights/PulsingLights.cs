using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A lamp on a hull that swells and ebbs for as long as it exists.</summary>
public abstract class PulsingLight : Effect
{
    protected float authoredScale;
    Pulse pulse;

    /// <summary>Seconds from faintest to brightest.</summary>
    public float duration { get; private set; }

    protected abstract float DrawDuration();

    /// <param name="share">0 is faintest.</param>
    protected abstract void Show(float share);

    protected override void Created()
    {
        base.Created();
        authoredScale = Object.LocalScale.X;
        duration = DrawDuration();
        Play();
    }

    public override void Play()
    {
        pulse = default;
        Show(0);
    }

    protected override void Frame()
    {
        if (!Common.pause) Show(pulse.Step(duration));
    }

    /// <summary>Quick and slow lights take turns, so that neighbours fall out of step.</summary>
    protected static float InTurn(ref bool isSlow, Vector2 quick, Vector2 slow)
    {
        var range = isSlow ? slow : quick;
        isSlow = !isSlow;
        return Dice.Looks.Range(range.X, range.Y);
    }
}

/// <summary>A lamp of one sprite.</summary>
[Needs(typeof(SpriteRenderer))]
public class LightBlinkEffect : PulsingLight
{
    static bool isNextSlow;

    SpriteRenderer picture;

    protected override void Created()
    {
        picture = Get<SpriteRenderer>();
        base.Created();
    }

    public override void Init(Color color) => picture.SetHue(color);

    protected override float DrawDuration() => InTurn(ref isNextSlow, new(0.1f, 0.3f), new(0.4f, 0.7f));

    protected override void Show(float share)
    {
        Object.LocalScale = new Vector2(Maths.Lerp(0.8f, 0.9f, share));
        picture.SetAlpha(Maths.Lerp(0.2f, 1.2f, share));
    }
}

/// <summary>A lamp with a core in a glow.</summary>
public class LightBlinkEffect2 : PulsingLight
{
    const float glowAlpha = 0.25f, coreAlpha = 0.75f;
    protected static readonly Vector2 quick = new(0.1f, 0.5f), slow = new(0.6f, 0.9f);
    static bool isNextSlow;

    public SpriteRenderer glow, core;

    public override void Init(Color color)
    {
        glow.Color = color.WithAlpha(glowAlpha);
        core.Color = color.WithAlpha(coreAlpha);
    }

    protected override float DrawDuration() => InTurn(ref isNextSlow, quick, slow);

    protected override void Show(float share)
    {
        Object.LocalScale = new Vector2(authoredScale * Maths.Lerp(1, 1.2f, share));
        var brightness = Maths.Lerp(0.3f, 1, share);
        glow.SetAlpha(brightness * glowAlpha);
        core.SetAlpha(brightness * coreAlpha);
    }
}

/// <summary>A lamp with a whiter core in a glow.</summary>
public class LightEffect : LightBlinkEffect2
{
    static bool isNextSlow;

    public override void Init(Color color)
    {
        base.Init(color);
        core.SetHue(color.Whiter(0.5f));
    }

    protected override float DrawDuration() => InTurn(ref isNextSlow, quick, slow);
}

/// <summary>A lamp with a core in a glow, and rays over both.</summary>
public class LightShineEffect : PulsingLight
{
    public SpriteRenderer glow, core, shine;
    public float minCoreAlpha = 0.3f, maxCoreAlpha = 0.75f, minShineAlpha, maxShineAlpha = 0.8f, minGlowAlpha = 0.2f, maxGlowAlpha = 0.3f;
    public float minScale = 1, maxScale = 1.2f;
    public bool scaleTrans;

    public override void Init(Color color)
    {
        glow.SetHue(color);
        core.SetHue(color.Whiter(0.5f));
        shine.SetHue(color.Whiter(0.7f));
    }

    protected override float DrawDuration() => Dice.Looks.Range(0, 2) == 1 ? Dice.Looks.Range(0.9f, 1.2f) : Dice.Looks.Range(0.2f, 0.5f);

    protected override void Show(float share)
    {
        if (scaleTrans) Object.LocalScale = new Vector2(authoredScale * Maths.Lerp(minScale, maxScale, share));
        core.SetAlpha(Maths.Lerp(minCoreAlpha, maxCoreAlpha, share));
        glow.SetAlpha(Maths.Lerp(minGlowAlpha, maxGlowAlpha, share));
        shine.SetAlpha(Maths.Lerp(minShineAlpha, maxShineAlpha, share));
    }
}

/// <summary>A steady glow, as large in the world as its node says. Its sprite is one unit wide.</summary>
[Needs(typeof(SpriteRenderer))]
public class HaloEffect : Effect
{
    SpriteRenderer picture;
    float fullAlpha;
    Fade alpha;

    public bool inPlay { get; private set; }

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        fullAlpha = picture.Color.A;
    }

    public override void ApplyParams(EffectParams effectParams, Color effectColor, float effectScale)
    {
        if (effectParams is EffectParamsHalo halo) Object.LocalScale = new Vector2(halo.sizeX, halo.sizeY) * effectScale / Object.Parent.Scale;
    }

    public override void Init(Color color)
    {
        picture.SetHue(color);
        Play();
    }

    public override void Play() => Switch(true);
    public override void Stop() => Switch(false);

    /// <summary>Fades in.</summary>
    public void Play(float duration)
    {
        if (inPlay) return;
        inPlay = picture.On = true;
        alpha.To(fullAlpha, duration);
    }

    /// <summary>Fades out.</summary>
    public void Stop(float duration)
    {
        if (!inPlay) return;
        inPlay = false;
        alpha.To(0, duration);
    }

    void Switch(bool isOn)
    {
        inPlay = picture.On = isOn;
        alpha.Set(isOn ? fullAlpha : 0);
        picture.SetAlpha(alpha.Value);
    }

    protected override void Frame()
    {
        if (!alpha.Step()) return;
        picture.SetAlpha(alpha.Value);
        picture.On = inPlay || alpha.IsRunning;
    }
}
