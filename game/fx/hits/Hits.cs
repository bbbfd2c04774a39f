using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// The flashes where shots strike. Each plays once and goes back to the pool by itself.

/// <summary>Lets every second hit of a kind be heard; all of them would be a roar.</summary>
struct HitSound
{
    bool isDue;

    public void Play(KzAudio sound)
    {
        if (isDue) KzAudioPlayer.Play(sound);
        isDue = !isDue;
    }
}

/// <summary>A sprite, or a flip-book, that shrinks and fades.</summary>
[Needs(typeof(SpriteRenderer))]
public class HitEffect : Effect
{
    public float startAlpha = 1, startScale = 1, endScale = 0.2f, endAlpha = 0.2f, durationTime = 0.5f;
    public Sprite[] sprites = [];
    public TransparentRamp transparentRamp;

    readonly Anim anim = new();
    SpriteRenderer picture;
    Vector2 placedScale;
    float timer;

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        anim.Init(sprites, durationTime, transparentRamp);
    }

    public override void Init(Color color)
    {
        timer = 0;
        placedScale = Object.LocalScale;
        picture.Color = color;
        Show(0);
        if (sprites.Length == 0) return;
        anim.Stop();    // its last life may have been cut short
        anim.Play(1, false, 0);
        picture.Sprite = sprites[0];
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        timer += Clock.Delta;
        Show(timer / durationTime);
        anim.OnUpdate(picture);
        if (timer > durationTime) Free();
    }

    void Show(float share)
    {
        Object.LocalScale = placedScale * Maths.Lerp(startScale, endScale, share);
        picture.SetAlpha(Maths.Lerp(startAlpha, endAlpha, share));
    }
}

/// <summary>A core and a glow that flash once.</summary>
public class Hit2Effect : Effect
{
    const float shortest = 0.1f;
    static HitSound sound;

    public SpriteGlowOneTime core, glow;
    public bool useFactionColor;

    float timeLeft;

    public override void Init(Color color)
    {
        if (useFactionColor)
        {
            core.SetColor(color);
            glow.SetColor(color);
        }
        core.Play();
        glow.Play();
        sound.Play(KzAudio.EffectHit);
        timeLeft = shortest;
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        timeLeft -= Clock.Delta;
        if (timeLeft <= 0 && !core.inPlay && !glow.inPlay) Free();
    }
}

/// <summary>A core in a glow; they shrink to nothing in three quarters of their time.</summary>
public abstract class ShrinkingHit : Effect
{
    const float endScale = 0.001f, endAlpha = 0.2f, fadingGlowAlpha = 0.15f;

    public SpriteRenderer core, glow;
    public float durationTime = 0.5f;
    public KzAudio audioType;

    float timer;

    protected abstract float startAlpha { get; }

    public override void Init(Color color)
    {
        timer = 0;
        Show();
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        timer += Clock.Delta;
        Show();
        if (timer > durationTime) Free();
    }

    void Show()
    {
        var shrunk = timer / (0.75f * durationTime);
        Object.LocalScale = core.Object.LocalScale * Maths.Lerp(1, endScale, shrunk);
        core.SetAlpha(Maths.Lerp(startAlpha, endAlpha, shrunk));
        glow.SetAlpha(Maths.Lerp(fadingGlowAlpha, 0, timer / durationTime));
    }
}

public class HitEffect2 : ShrinkingHit
{
    static HitSound sound;

    public bool useFactionColor = true;

    protected override float startAlpha => 1;

    public override void Init(Color color)
    {
        if (useFactionColor)
        {
            glow.Color = color;
            core.Color = color.Whiter(0.5f);
        }
        base.Init(color);
        sound.Play(audioType);
    }
}

/// <summary>A paler hit whose sound is never left out. No effect uses it at present.</summary>
public class HitEffectNE : ShrinkingHit
{
    protected override float startAlpha => 0.5f;

    public override void Init(Color color)
    {
        glow.Color = color;
        core.Color = color.Whiter(0.8f);
        base.Init(color);
        KzAudioPlayer.Play(audioType);
    }
}

/// <summary>A spray of sparks. No effect uses it at present.</summary>
public class HitPS2EffectOneOff : PS2EffectOneOff
{
    static HitSound sound;

    public override void Init(Color color)
    {
        base.Init(color);
        sound.Play(KzAudio.EffectHit);
    }
}
