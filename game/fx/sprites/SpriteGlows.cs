using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A glow that swells and ebbs for ever. Nothing uses it at present.</summary>
public class SpriteGlowLoop : SpriteGlow
{
    public float startAlpha, endAlpha, duration;

    float time;

    public bool inPlay { get; private set; }

    protected override void Created()
    {
        base.Created();
        inPlay = _renderer.On = true;
    }

    protected override void Frame()
    {
        if (duration <= 0) return;
        time += Clock.Delta;
        _renderer.SetAlpha(Maths.Lerp(startAlpha, endAlpha, Easing.At(Ease.OutExpo, Pulse.At(time, duration))));
    }
}

/// <summary>A glow that fades in when it is played and out when it is stopped.</summary>
public class SpriteGlowOnOff : SpriteGlow
{
    public float offAlpha, onAlpha, onDuration, offDuration = 0.2f;

    /// <summary>How the glow goes out. The usual way is all but dark after a third of the time.</summary>
    public Ease offEase = Ease.OutExpo;

    protected Fade alpha;

    public bool inPlay { get; private set; }

    protected override void Created()
    {
        base.Created();
        GoDark();
    }

    protected override void Disabled() => GoDark();

    public virtual void Play()
    {
        if (inPlay) return;
        inPlay = _renderer.On = true;
        alpha.To(onAlpha, onDuration);
    }

    public void Stop()
    {
        if (!inPlay) return;
        inPlay = false;
        alpha.To(offAlpha, offDuration, offEase);
    }

    protected override void Frame()
    {
        if (!alpha.Step()) return;
        _renderer.SetAlpha(alpha.Value);
        if (!alpha.IsRunning && !inPlay) _renderer.On = false;
    }

    void GoDark()
    {
        inPlay = _renderer.On = false;
        alpha.Set(0);
        _renderer.SetAlpha(0);
    }
}

/// <summary>A glow that fades in and out, and throbs while it is on.</summary>
public class SpriteGlowOnOffLoop : SpriteGlowOnOff
{
    public float loopAlphaMax, loopDuration;

    float loopTime;

    public override void Play()
    {
        if (!inPlay) loopTime = 0;
        base.Play();
    }

    protected override void Frame()
    {
        if (!inPlay || alpha.IsRunning || loopDuration <= 0)
        {
            base.Frame();
            return;
        }
        loopTime += Clock.Delta;
        alpha.Set(Maths.Lerp(onAlpha, loopAlphaMax, Easing.At(Ease.OutExpo, Pulse.At(loopTime, loopDuration))));
        _renderer.SetAlpha(alpha.Value);
    }
}

/// <summary>A glow that lights up, stays, and goes out, once for each <see cref="Play"/>.</summary>
public class SpriteGlowOneTime : SpriteGlow
{
    public float offAlpha, onAlpha, onDuration, stayDuration, offDuration = 0.1f;

    float time;

    public bool inPlay { get; private set; }

    protected override void Created()
    {
        base.Created();
        Stop();
    }

    protected override void Disabled() => Stop();

    public void Play()
    {
        if (inPlay) return;
        inPlay = _renderer.On = true;
        time = 0;
        _renderer.SetAlpha(AlphaAt(0));
    }

    public void Stop()
    {
        inPlay = _renderer.On = false;
        _renderer.SetAlpha(offAlpha);
    }

    protected override void Frame()
    {
        if (!inPlay) return;
        time += Clock.Delta;
        if (time >= onDuration + stayDuration + offDuration) Stop();
        else _renderer.SetAlpha(AlphaAt(time));
    }

    float AlphaAt(float moment)
    {
        if (moment < onDuration) return Maths.Lerp(offAlpha, onAlpha, Easing.At(Ease.OutExpo, moment / onDuration));
        var fading = moment - onDuration - stayDuration;
        return fading <= 0 ? onAlpha : Maths.Lerp(onAlpha, offAlpha, Easing.At(Ease.OutExpo, fading / offDuration));
    }
}
