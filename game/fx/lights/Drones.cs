using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A warning light that flashes once in each period; its owner sets the pace.</summary>
[Needs(typeof(SpriteRenderer))]
public class DroneEffect : Effect
{
    const float ON_TIME = 0.05f;

    public float duration = 0.2f;
    public bool autoPlay = true;

    /// <summary>Seconds by which the light's flash comes earlier, so that neighbours flash one after another.</summary>
    public float delay;

    SpriteRenderer picture;
    float authoredScale;
    bool isPlaying;

    /// <summary>Whether a light of this period is in its flash, which is the period's end.</summary>
    internal static bool IsFlashing(float time, float period) => time % period > period - ON_TIME;

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        isPlaying = picture.On = autoPlay;
        authoredScale = Object.LocalScale.X;
    }

    public override void Init(Color color)
    {
        picture.Color = color.WithAlpha(0.75f);
        Object.LocalScale = new Vector2(authoredScale);
    }

    public override void Play()
    {
        if (!isPlaying) isPlaying = picture.On = true;
    }

    public override void Stop() => isPlaying = picture.On = false;

    public void SetDurationFast() => duration = 0.2f;
    public void SetDurationNormal() => duration = 0.5f;
    public void SetDurationSlow() => duration = 1;

    protected override void Frame()
    {
        if (isPlaying && !Common.pause) picture.On = IsFlashing(Clock.Now + delay, duration);
    }
}

/// <summary>A set of lights that are coloured, shown and hidden together.</summary>
public class Light2Effect : Effect
{
    List<SpriteColor> lights;

    protected override void Created()
    {
        base.Created();
        lights = Object.AllBelow<SpriteColor>();
    }

    public override void Init(Color color)
    {
        foreach (var light in lights) light.SetColor(color);
    }

    public override void Play()
    {
        foreach (var light in lights) light.Show();
    }

    public override void Stop()
    {
        foreach (var light in lights) light.Hide();
    }
}

/// <summary>A set of warning lights: those of a missile that waits, and then attacks.</summary>
public class Drone2Effect : Light2Effect
{
    List<SpriteDrone> drones;

    protected override void Created()
    {
        base.Created();
        drones = Object.AllBelow<SpriteDrone>();
    }

    public void SetColorFast(Color color)
    {
        foreach (var drone in drones) drone.SetColorFast(color);
    }

    public void SetColorSlow(Color color)
    {
        foreach (var drone in drones) drone.SetColorSlow(color);
    }

    public void SetDurationFast() => drones.ForEach(static drone => drone.SetDurationFast());
    public void SetDurationNormal() => drones.ForEach(static drone => drone.SetDurationNormal());
    public void SetDurationSlow() => drones.ForEach(static drone => drone.SetDurationSlow());
}

/// <summary>A faint light with a bright flash, whose colour and pace tell how things stand.</summary>
[Needs(typeof(SpriteRenderer))]
public class IndicatorEffect : Effect
{
    public Color colorGood = Color.White, colorNormal = Color.White, colorWarning = Color.White, colorDangerous = Color.White;
    public float duration = 0.2f;
    public bool autoPlay = true;

    SpriteRenderer picture;
    bool isPlaying;

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        isPlaying = picture.On = autoPlay;
        SetStateGood();
    }

    /// <summary>Takes no colour: the indicator's colours are its own.</summary>
    public override void Init(Color color) { }

    public override void Play() => isPlaying = true;
    public override void Stop() => isPlaying = false;

    public void SetStateGood() => (picture.Color, duration) = (colorGood, 0.5f);
    public void SetStateNormal() => (picture.Color, duration) = (colorNormal, 0.5f);
    public void SetStateWarning() => (picture.Color, duration) = (colorWarning, 0.1f);
    public void SetStateDangerous() => (picture.Color, duration) = (colorDangerous, 0.2f);

    protected override void Frame()
    {
        if (isPlaying && !Common.pause) picture.SetAlpha(DroneEffect.IsFlashing(Clock.Now, duration) ? 0.7f : 0.2f);
    }
}
