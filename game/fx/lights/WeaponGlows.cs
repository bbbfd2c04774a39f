using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The glow in a muzzle. From its first shot on it throbs; with <see cref="autoPlay"/> it is only dimly lit, always.</summary>
[Needs(typeof(SpriteRenderer))]
public class FirePointEffect : Component
{
    public float duration;
    public Color color = Color.White;
    public bool autoPlay = true;

    SpriteRenderer picture;
    Pulse pulse;
    bool isPlaying;

    protected override void Created()
    {
        picture = Get<SpriteRenderer>();
        isPlaying = picture.On = autoPlay;
        if (autoPlay) Show(0);
    }

    public void Play()
    {
        if (isPlaying || picture == null) return;
        isPlaying = picture.On = true;
        Show(duration > 0 ? 0 : 1);
    }

    protected override void Frame()
    {
        if (isPlaying && !autoPlay && duration > 0 && !Common.pause) Show(pulse.Step(duration));
    }

    void Show(float share)
    {
        Object.LocalScale = new Vector2(Maths.Lerp(1.1f, 1.2f, share));
        picture.Color = color.WithAlpha(Maths.Lerp(0.2f, 0.4f, share));
    }
}

/// <summary>
/// The light that gathers in a weapon before it fires: it follows two curves while <see cref="isfire"/> is set. Nothing uses it at
/// present.
/// </summary>
public class FireGuildingEffect : Component
{
    const float glowAlpha = 0.25f, coreAlpha = 0.75f;

    public Curve curveAlpha = Curve.Linear(0, 0, 1, 1), curveScale = Curve.Linear(0, 0, 1, 1);
    public float duration = 1;
    public bool isfire;
    public SpriteRenderer glow, core;

    Vector2 authoredScale;
    float timer;

    protected override void Created()
    {
        authoredScale = Object.LocalScale;
        isfire = false;
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        glow.On = core.On = isfire;
        timer = isfire ? timer + Clock.Delta : 0;
        if (!isfire) return;
        var alpha = curveAlpha.At(timer / duration);
        glow.SetAlpha(alpha * glowAlpha);
        core.SetAlpha(alpha * coreAlpha);
        Object.LocalScale = authoredScale * curveScale.At(timer / duration);
    }
}
