using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A piece of a model or of an effect that wears the colour of its owner.</summary>
public interface ISetColor
{
    void SetColor(Color color);
}

/// <summary>A sprite in its owner's colour; its alpha is its own.</summary>
[Needs(typeof(SpriteRenderer))]
public class SpriteColor : Component, ISetColor
{
    public bool useFactionColor = true;
    public float whiteLerpWhenUseFactionColor;

    SpriteRenderer picture;

    // The sprite's renderer, looked up when first needed: a model may be coloured before it has ever been shown.
    protected SpriteRenderer _renderer => picture != null ? picture : picture = Get<SpriteRenderer>();

    public virtual void SetColor(Color color)
    {
        if (useFactionColor) _renderer.SetHue(color.Whiter(whiteLerpWhenUseFactionColor));
    }

    public virtual void Show() => _renderer.On = true;
    public virtual void Hide() => _renderer.On = false;
}

/// <summary>A glow that stays round, even on a model that is stretched.</summary>
public class SpriteGlow : SpriteColor
{
    public bool keepScaleRatio = true;

    float authoredRatio = 1;

    float Ratio => Object.Scale.X / Object.Scale.Y;

    protected override void Created() => authoredRatio = Ratio;

    protected override void Start()
    {
        var isStretched = MathF.Abs(Ratio - authoredRatio) > 0.01f;
        if (!keepScaleRatio || !isStretched) return;
        var stretch = Ratio / authoredRatio;
        Object.LocalScale *= stretch > 1 ? new Vector2(1, stretch) : new Vector2(1 / stretch, 1);
    }
}

/// <summary>A light that swells and ebbs, each at a pace of its own.</summary>
public class SpriteLightShine : SpriteGlow
{
    public float startAlpha = 0.75f, endAlpha = 0.25f, duration = 1;

    /// <summary>Slow or quick, by the frame in which it is made; <see cref="durationCounterAdd"/> lets neighbours differ.</summary>
    public bool durationDiff;
    public int durationCounterAdd;

    float timeDiff;

    protected override void Created()
    {
        base.Created();
        if (durationDiff)
        {
            var isSlow = (Clock.FrameCount + durationCounterAdd) % 2 != 0;
            duration *= isSlow ? Dice.Looks.Range(1f, 1.2f) : Dice.Looks.Range(0.3f, 0.5f);
        }
        else
        {
            duration *= Dice.Looks.Range(0.8f, 1.2f);
            timeDiff = Dice.Looks.Range(0f, duration);
        }
        if (duration <= 0) _renderer.SetAlpha(startAlpha);
    }

    protected override void Enabled() => Frame();

    // Moves only in every third frame: there are hundreds of these lights, and that is smooth enough.
    protected override void Frame()
    {
        if (Clock.FrameCount % 3 == 0) Shine(duration);
    }

    protected void Shine(float halfPeriod)
    {
        if (Common.pause || halfPeriod <= 0) return;
        _renderer.SetAlpha(Maths.Lerp(startAlpha, endAlpha, Pulse.At(Clock.Now + timeDiff, halfPeriod)));
    }
}

/// <summary>A warning light with three paces, each with its colour.</summary>
public class SpriteDrone : SpriteLightShine
{
    public float slowFactor = 2, fastFactor = 0.5f;

    Color colorNormal, colorFast, colorSlow;
    float factor = 1;

    protected override void Created()
    {
        base.Created();
        colorNormal = colorFast = colorSlow = _renderer.Color;
    }

    public override void SetColor(Color color)
    {
        _renderer.SetHue(colorNormal);
        base.SetColor(color);
        colorNormal = colorFast = colorSlow = _renderer.Color;
    }

    public void SetColorFast(Color color) => colorFast = color;
    public void SetColorSlow(Color color) => colorSlow = color;

    public void SetDurationFast() => SetPace(fastFactor, colorFast);
    public void SetDurationNormal() => SetPace(1, colorNormal);
    public void SetDurationSlow() => SetPace(slowFactor, colorSlow);

    void SetPace(float durationFactor, Color color)
    {
        factor = durationFactor;
        _renderer.SetHue(color);
    }

    protected override void Frame() => Shine(duration * factor);
}
