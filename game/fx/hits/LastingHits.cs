using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// What glows at the end of a beam for as long as it fires. The weapon places, plays, stops and frees it.

/// <summary>Glows that fade in and out with the beam.</summary>
public abstract class GlowingHit<TGlow> : Effect where TGlow : SpriteGlowOnOff
{
    protected List<TGlow> glows;

    protected override void Created()
    {
        base.Created();
        glows = Object.AllBelow<TGlow>();
    }

    public override void Init(Color color)
    {
        foreach (var glow in glows) glow.SetColor(color);
    }

    public override void Play()
    {
        foreach (var glow in glows) glow.Play();
    }

    public override void Stop()
    {
        foreach (var glow in glows) glow.Stop();
    }

    public void SetTime(float onDuration, float offDuration)
    {
        foreach (var glow in glows)
        {
            glow.onDuration = onDuration;
            glow.offDuration = offDuration;
        }
    }
}

public class HitImpulseEffect : GlowingHit<SpriteGlowOnOff>;

public class HitLance2Effect : GlowingHit<SpriteGlowOnOffLoop>
{
    public void SetTime(float onDuration, float offDuration, float loopDuration)
    {
        SetTime(onDuration, offDuration);
        foreach (var glow in glows) glow.loopDuration = loopDuration;
    }
}

/// <summary>One sprite that grows out of nothing and then throbs between two sizes, A and B. No effect uses it at present.</summary>
[Needs(typeof(SpriteRenderer))]
public class HitLanceEffect : Effect
{
    public float startAlpha = 0.3f, startScale = 0.3f, scaleA = 0.8f, alphaA = 0.8f, scaleB = 1, alphaB = 1;
    public float durationTime = 0.3f, startTime = 0.3f;
    public Sprite[] sprites = [];
    public TransparentRamp transparentRamp;

    readonly Anim anim = new();
    SpriteRenderer picture;
    Vector2 authoredScale;

    /// <summary>Seconds since the sprite reached its full size; below 0 while it grows.</summary>
    float timer;

    protected override void Created()
    {
        base.Created();
        authoredScale = Object.LocalScale;
        picture = Get<SpriteRenderer>();
        Init(picture.Color);
    }

    public override void Init(Color color)
    {
        Object.LocalScale = authoredScale;
        timer = -durationTime;
        picture.On = false;
        picture.Color = color;
        if (sprites.Length == 0) return;
        anim.Init(sprites, durationTime, transparentRamp);
        anim.Play(-1, false, 0);
    }

    public override void Play() => picture.On = true;
    public override void Stop() => picture.On = false;

    protected override void Frame()
    {
        if (Common.pause) return;
        var isGrowing = timer < 0;
        timer += Clock.Delta;
        if (isGrowing)
        {
            var grown = Easing.At(Ease.OutQuad, Maths.Clamp01((timer + durationTime) / MathF.Min(startTime, durationTime)));
            Show(Maths.Lerp(startScale, scaleA, grown), Maths.Lerp(startAlpha, alphaA, grown));
        }
        else
        {
            var throb = Pulse.At(timer, durationTime);
            Show(Maths.Lerp(scaleA, scaleB, throb), Maths.Lerp(alphaA, alphaB, throb));
        }
        anim.OnUpdate(picture);
    }

    void Show(float scale, float alpha)
    {
        Object.LocalScale = authoredScale * scale;
        picture.SetAlpha(alpha);
    }
}

/// <summary>Another name for the throbbing sprite of <see cref="HitLanceEffect"/>. No effect uses it at present.</summary>
public class HitLinkEffect : HitLanceEffect;
