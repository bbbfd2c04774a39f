using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Particles in their owner's colour; their alphas are their own.</summary>
[Needs(typeof(ParticleSystem))]
public class PSColor : Component, ISetColor
{
    public float whiteLerpWhenUseFactionColor;

    public void SetColor(Color color) => Paint(Get<ParticleSystem>(), color.Whiter(whiteLerpWhenUseFactionColor));

    internal static void Paint(ParticleSystem particles, Color color)
    {
        var colors = particles.StartColor;
        for (var i = 0; i < colors.Length; i++) colors[i] = color.WithAlpha(colors[i].A);
    }
}

/// <summary>An effect that hands its colour to all its pieces that take one.</summary>
public abstract class ColoredEffect : Effect
{
    List<ISetColor> _setColors;

    protected override void Created()
    {
        base.Created();
        _setColors = Object.AllBelow<ISetColor>();
    }

    public override void Init(Color color)
    {
        foreach (var piece in _setColors) piece.SetColor(color);
    }
}

/// <summary>Particles that go with an action: its owner plays and stops them, and they last as long as it asks.</summary>
[Needs(typeof(ParticleSystem))]
public class PS2EffectPlay : ColoredEffect
{
    List<ParticleSystem> systems;

    protected override void Created()
    {
        base.Created();
        systems = Object.AllBelow<ParticleSystem>();
    }

    public override void SetDuration(float referenceDuration, float requireDuration)
    {
        base.SetDuration(referenceDuration, requireDuration);
        foreach (var system in systems) system.Speed = effectPlayDurationTime / actionRequireDuration;
    }

    public override float GetPlayDuration() => actionRequireDuration > 0 ? actionRequireDuration : effectPlayDurationTime;
    public override void Play() => systems[0].Play();
    public override void Stop() => systems[0].Stop();
}

/// <summary>Particles that run until their owner frees them.</summary>
[Needs(typeof(ParticleSystem))]
public class PS2EffectLoop : ColoredEffect
{
    public override void Init(Color color)
    {
        base.Init(color);
        Get<ParticleSystem>().Play();
    }
}

/// <summary>Particles that go back to the pool when the last has died.</summary>
public class PS2EffectOneOff : PS2EffectLoop
{
    const float checkInterval = 0.1f;

    protected bool startPlay;
    float timer = checkInterval;

    public override void Init(Color color)
    {
        base.Init(color);
        startPlay = true;
    }

    protected override void Frame()
    {
        timer -= Clock.Delta;
        if (timer > 0) return;
        timer = checkInterval;
        if (!startPlay || Get<ParticleSystem>().IsAlive) return;
        startPlay = false;
        Free();
    }
}

/// <summary>
/// Particles played once, of which only some take the colour, and only when the template wants that. No effect uses it at present.
/// </summary>
public class OneTimePS2Effect : PS2EffectOneOff
{
    public bool useFactionColor = true;

    List<PSColor> _ps;

    protected override void Created()
    {
        base.Created();
        _ps = Object.AllBelow<PSColor>();
    }

    public override void Init(Color color)
    {
        if (useFactionColor)
            foreach (var particles in _ps) particles.SetColor(color);
        Get<ParticleSystem>().Play();
        startPlay = true;
    }
}

/// <summary>One particle system in its own colours, played once and left to its owner. No effect uses it at present.</summary>
[Needs(typeof(ParticleSystem))]
public class PSOneTimeEffect : Effect
{
    public override void Init(Color color) => Get<ParticleSystem>().Play();
}

/// <summary>One particle system in the colour given. No effect uses it at present.</summary>
public class PSEffect : PSOneTimeEffect
{
    public override void Init(Color color)
    {
        PSColor.Paint(Get<ParticleSystem>(), color);
        base.Init(color);
    }
}

/// <summary>
/// One particle system that never loops, and goes back to the pool in the frame in which it ends. No effect uses it at present.
/// </summary>
public class OneTimePSEffect : PSOneTimeEffect
{
    public bool useTeamColor = true;

    bool startPlay;

    public override void Init(Color color)
    {
        var particles = Get<ParticleSystem>();
        if (useTeamColor) PSColor.Paint(particles, color);
        particles.Loops = false;
        base.Init(color);
        startPlay = true;
    }

    protected override void Frame()
    {
        if (!startPlay || Get<ParticleSystem>().IsAlive) return;
        startPlay = false;
        Free();
    }
}

/// <summary>A flip-book that goes with an action, and lasts as long as that asks. No effect uses it at present.</summary>
[Needs(typeof(SpriteAnim))]
public class SpriteAnimEffect : ColoredEffect
{
    public override void SetDuration(float referenceDuration, float requireDuration)
    {
        base.SetDuration(referenceDuration, requireDuration);
        Get<SpriteAnim>().SetDuration(actionRequireDuration);
    }

    public override float GetPlayDuration() => actionRequireDuration > 0 ? actionRequireDuration : effectPlayDurationTime;
    public override void Play() => Get<SpriteAnim>().PlayAnim(1);
    public override void Stop() => Get<SpriteAnim>().StopAnim();
}
