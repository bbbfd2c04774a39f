using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The richest flame: always lit, and drawn by a shader of its own. Each costs a draw call, so few ships have it.</summary>
public class FlameGlowShiftEffect : FlameEffectBase
{
    public FlameGlowShift flame;

    /// <summary>The flame and the glow at its nozzle; either may be missing.</summary>
    public FlameGlow glow, halo;
    public bool useFactionColor;

    FlameGlow[] glows;

    protected override void Created()
    {
        base.Created();
        glows = Array.FindAll([glow, halo], each => each != null);
    }

    public override void Init(Color color)
    {
        if (!useFactionColor) return;
        flame.SetColor(color);
        foreach (var each in glows) each.SetColor(color);
    }

    public override void StartFlame() => Shift(FlameGlowShift.State.Thrust, flashes: true);
    public override void StartBack() => Shift(FlameGlowShift.State.Back, flashes: true);
    public override void StopFlame() => Shift(FlameGlowShift.State.Idle, flashes: false);
    public override void StopBack() => Shift(FlameGlowShift.State.Idle, flashes: false);
    public override void Shutdown() => Shift(FlameGlowShift.State.Shutdown, flashes: false);

    public override void StartSprint(float duration)
    {
        foreach (var each in glows) each.StartSprint();
    }

    public override void StopSprint()
    {
        foreach (var each in glows) each.StopSprint();
    }

    void Shift(FlameGlowShift.State look, bool flashes)
    {
        flame.HeadFor(look);
        foreach (var each in glows)
        {
            if (flashes) each.PlayOneTime();
            else each.Stop();
        }
    }
}

/// <summary>A flame that hangs down from its nozzle and shifts between four looks. From one to another it goes through idle.</summary>
[Needs(typeof(MeshRenderer))]
public class FlameGlowShift : Component
{
    public enum State { Thrust, Back, Idle, Shutdown }

    const float intoShutdownDuration = 0.25f;

    public float width = 128, length = 100;
    public float intoThrustDuration = 2, thrustScale = 3, thrustGlowBrightnetss = 1.2f, thrustFlameBrightnetss = 0.5f;
    public float intoIdleDuration = 2, idleScale = 1, idleFlameBrightnetss = 1.2f, idleGlowBrightnetss = 0.5f;
    public float intoBackDuration = 2, backScale = 1, backFlameBrightnetss = 1.2f, backGlowBrightnetss = 0.5f;
    public Color glowColor = Color.White, flameColor = Color.White;

    Material _material;

    /// <summary>The look that it has, and how much of it: 0 is idle.</summary>
    State look = State.Idle;
    Fade progress;

    public State destState { get; private set; } = State.Idle;

    protected override void Created() => Init();

    public void Init()
    {
        var quad = Get<MeshRenderer>();
        quad.SortingLayer = SortingLayer.Effect;
        quad.Order = -5;
        quad.Mesh = new Mesh();
        quad.Mesh.AddPoint(new Vector2(-width / 2, 0), new Vector2(0, 0), Color.White);
        quad.Mesh.AddPoint(new Vector2(width / 2, 0), new Vector2(1, 0), Color.White);
        quad.Mesh.AddPoint(new Vector2(width / 2, -length), new Vector2(1, 1), Color.White.WithAlpha(0));
        quad.Mesh.AddPoint(new Vector2(-width / 2, -length), new Vector2(0, 1), Color.White.WithAlpha(0));
        quad.Mesh.AddQuad(0, 1, 2, 3);
        quad.Material = _material = new Material("Flame");
        Paint();
        UpdateToThrust(0);
    }

    public void SetColor(Color color)
    {
        flameColor = color.Whiter(0.5f).WithAlpha(flameColor.A);
        glowColor = color.WithAlpha(glowColor.A);
        Paint();
    }

    void Paint()
    {
        _material.Set("_ColorFlame", flameColor);
        _material.Set("_ColorGlow", glowColor);
    }

    public void Thrust() => HeadFor(State.Thrust);
    public void Back() => HeadFor(State.Back);
    public void Idle() => HeadFor(State.Idle);
    public void Shutdown() => HeadFor(State.Shutdown);

    /// <summary>Turns towards another look. The nearer the flame is to it already, the less time that takes.</summary>
    public void HeadFor(State next)
    {
        if (next == destState) return;
        destState = next;
        GoOn();
    }

    void GoOn()
    {
        var done = Maths.Clamp01(progress.Value);
        if (look != destState && done > 0)
        {
            progress.To(0, done * intoIdleDuration);
            return;
        }
        look = destState;
        switch (look)
        {
            case State.Thrust: progress.To(1, (1 - done) * intoThrustDuration, Ease.OutBack); break;
            case State.Back: progress.To(1, (1 - done) * intoBackDuration, Ease.Linear); break;
            case State.Shutdown: progress.To(1, (1 - done) * intoShutdownDuration, Ease.Linear); break;
            default: progress.Set(0); break;
        }
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        _material.Set("_TexAnimFactor", Pulse.At(Clock.Now, 0.6f));
        _material.Set("_TexGlowVShift", Clock.Now % 1);
        if (!progress.Step()) return;
        if (look == State.Thrust) UpdateToThrust(progress.Value);
        else if (look == State.Back) UpdateToBack(progress.Value);
        else UpdateToShutdown(progress.Value);
        if (!progress.IsRunning && look != destState) GoOn();
    }

    public void UpdateToThrust(float f) => Show(f, thrustScale, thrustFlameBrightnetss, thrustGlowBrightnetss);
    public void UpdateToBack(float f) => Show(f, backScale, backFlameBrightnetss, backGlowBrightnetss);

    public void UpdateToShutdown(float f)
    {
        Show(f, idleScale, 0, 0);
        _material.Set("_TexGlowVCount", 1);
    }

    void Show(float share, float fullScale, float fullFlame, float fullGlow)
    {
        var scale = idleScale + (fullScale - idleScale) * share;    // a thrust overshoots
        Object.LocalScale = new Vector2(1, scale);
        _material.Set("_TexGlowVCount", scale / 3);
        _material.Set("_BrightnessFlame", Maths.Lerp(idleFlameBrightnetss, fullFlame, share));
        _material.Set("_BrightnessGlow", Maths.Lerp(idleGlowBrightnetss, fullGlow, share));
    }
}

/// <summary>The glow at a nozzle: it flashes when the flame starts, and stays lit through a sprint.</summary>
public class FlameGlow : SpriteGlow
{
    enum Mode { Dark, Flash, Lit }

    public float offAlpha, onAlpha, onDuration, stayDuration, offDuration = 0.2f;

    Mode mode;
    Fade alpha;
    float flashTime;

    public bool inPlay => mode != Mode.Dark;

    protected override void Created()
    {
        base.Created();
        StopOneTime();
    }

    protected override void Disabled() => StopOneTime();

    public void PlayOneTime()
    {
        if (mode == Mode.Flash) return;
        alpha.Set(offAlpha);
        LightUp(Mode.Flash);
    }

    public void StopOneTime()
    {
        mode = Mode.Dark;
        _renderer.On = false;
        alpha.Set(0);
        _renderer.SetAlpha(0);
    }

    public void PlayOnOff()
    {
        if (mode != Mode.Lit) LightUp(Mode.Lit);
    }

    public void StopOnOff()
    {
        if (mode != Mode.Lit) return;
        mode = Mode.Dark;
        alpha.To(offAlpha, offDuration);
    }

    public void Stop()
    {
        if (mode == Mode.Flash) StopOneTime();
        else StopOnOff();
    }

    public void StartSprint() => PlayOnOff();
    public void StopSprint() => StopOnOff();

    void LightUp(Mode how)
    {
        mode = how;
        flashTime = 0;
        _renderer.On = true;
        alpha.To(onAlpha, onDuration);
    }

    protected override void Frame()
    {
        if (!_renderer.On) return;
        flashTime += Clock.Delta;
        if (alpha.Step()) _renderer.SetAlpha(alpha.Value);
        else if (mode == Mode.Dark || mode == Mode.Flash && alpha.Value == offAlpha) StopOneTime();
        else if (mode == Mode.Flash && flashTime >= onDuration + stayDuration) alpha.To(offAlpha, offDuration);
    }
}
