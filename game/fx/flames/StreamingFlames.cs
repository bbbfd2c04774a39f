using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A column of puffs that drift away, grow and fade. A sprint stretches them and lights a flare.</summary>
public class FlameExEffect : FlameEffectBase
{
    public enum State { Doing, Stoping, Stopped }

    const int puffCount = 10;
    const float durationTime = 1, interval = 0.2f, speed = 40, startAlpha = 0.3f, startScale = 0.7f;
    const float sprintStartTime = 0.5f, sprintStartAlpha = 0.5f, sprintScaleMax = 2;

    /// <summary>How much the flare's alpha and the stretch change in a second.</summary>
    const float sprintPace = 2;

    public Sprite flameSprite;
    public Template subFlameProto, SprintProto;

    readonly SpriteRenderer[] subFlames = new SpriteRenderer[puffCount];
    readonly float[] subTimers = new float[puffCount];
    SpriteRenderer sprintFlame;
    float sprintTimer, sprintDuration, sprintScale = 1;
    bool sprint;

    public State state { get; private set; } = State.Stopped;

    protected override void Created()
    {
        base.Created();
        for (var i = 0; i < puffCount; i++)
        {
            subFlames[i] = MakeUnlit(subFlameProto);
            subFlames[i].Object.Name += i;
            subFlames[i].Sprite = flameSprite;
        }
        sprintFlame = MakeUnlit(SprintProto);
    }

    SpriteRenderer MakeUnlit(Template template)
    {
        var picture = template.Copy<SpriteRenderer>(Object);
        picture.On = false;
        picture.Object.IsOn = true;
        picture.Object.LocalPosition = Vector3.Zero;
        return picture;
    }

    public override void Init(Color color)
    {
        foreach (var puff in subFlames) puff.SetHue(color);
        sprintFlame.SetHue(color);
    }

    public override void StartFlame()
    {
        if (state == State.Stopped)
            for (var i = 0; i < puffCount; i++) subTimers[i] = -interval * i;
        state = State.Doing;
    }

    public override void StopFlame()
    {
        if (state == State.Doing) state = State.Stoping;
    }

    public override void StartSprint(float duration)
    {
        sprint = true;
        sprintDuration = duration;
        sprintScale = 1;
        sprintFlame.On = true;
        sprintFlame.SetAlpha(sprintStartAlpha);
    }

    public override void StopSprint()
    {
        sprint = false;
        sprintTimer = 0;
        sprintDuration = 0;
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        StepSprint();
        if (state == State.Stopped) return;
        var isAnyShown = false;
        for (var i = 0; i < puffCount; i++)
        {
            StepPuff(subFlames[i], ref subTimers[i]);
            isAnyShown |= subFlames[i].On;
        }
        if (state == State.Stoping && !isAnyShown) state = State.Stopped;
    }

    void StepSprint()
    {
        var change = sprintPace * Clock.Delta;
        if (sprintFlame.On) sprintFlame.SetAlpha(Maths.MoveTowards(sprintFlame.Color.A, 0, change));
        if (!sprint)
        {
            sprintScale = Maths.MoveTowards(sprintScale, 1, change);
            return;
        }
        sprintScale = sprintTimer < sprintStartTime ? Maths.MoveTowards(sprintScale, sprintScaleMax, change) : sprintScaleMax;
        sprintTimer += Clock.Delta;
        if (sprintTimer > sprintDuration) StopSprint();
    }

    void StepPuff(SpriteRenderer puff, ref float age)
    {
        age += Clock.Delta;
        if (age < 0) return;
        if (state == State.Doing) puff.On = true;
        if (age > durationTime)
        {
            age %= durationTime;    // or one long frame would bunch the puffs for good
            if (state == State.Stoping) puff.On = false;
        }
        var size = Maths.Lerp(startScale, 1, age / durationTime);
        puff.Object.LocalPosition = new Vector3(0, -speed * age, 0);
        puff.Object.LocalScale = new Vector2(size, size * sprintScale);
        puff.SetAlpha(Maths.Lerp(startAlpha, 0, age / durationTime));
    }
}

/// <summary>A flame of particles; those of its first child play with it.</summary>
[Needs(typeof(ParticleSystem))]
public class FlamePSEffect : FlameEffectBase
{
    ParticleSystem _psFlame, _psMove;
    bool _inPlay;

    protected override void Created()
    {
        base.Created();
        _psFlame = Get<ParticleSystem>();
        if (Object.ChildCount > 0) _psMove = Object.Child(0).Get<ParticleSystem>();
    }

    protected override void Enabled()
    {
        if (_inPlay) _psFlame.Play();
    }

    public override void Init(Color color)
    {
        _psFlame.StartColor = [color.WithAlpha(_psFlame.StartColor[0].A)];
        if (_psMove != null) _psMove.StartColor = [_psFlame.StartColor[0]];
        StopFlame();
    }

    public override void StartFlame()
    {
        _inPlay = true;
        _psFlame.Play();
    }

    public override void StopFlame()
    {
        _inPlay = false;
        _psFlame.Stop();
    }
}
