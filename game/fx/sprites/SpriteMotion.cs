using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A sprite that breathes: its alpha rises and falls.</summary>
[Needs(typeof(SpriteRenderer))]
public class SpriteMotion : Component
{
    public bool isBreath;

    /// <summary>Seconds from faintest to brightest.</summary>
    public float duration_Breath = 10;
    public float minAlpha, maxAlpha = 1;

    SpriteRenderer picture;
    Pulse breath;

    protected override void Created() => picture = Get<SpriteRenderer>();

    protected override void Start()
    {
        if (isBreath) picture.SetAlpha(minAlpha);
    }

    protected override void Frame()
    {
        if (isBreath && !Common.pause) picture.SetAlpha(Maths.Lerp(minAlpha, maxAlpha, breath.Step(duration_Breath)));
    }
}

/// <summary>A sprite that waits unseen, breathes a few times, and is gone. Nothing uses it at present.</summary>
[Needs(typeof(SpriteRenderer))]
public class SpriteMotionTimeCount : Component
{
    const float wait = 3;

    public float duration_Breath = 10;
    public float minAlpha, maxAlpha = 1;

    /// <summary>How many breaths the sprite takes; 0 never ends.</summary>
    public int showTime;

    SpriteRenderer picture;
    Pulse breath;
    float waitLeft;

    bool IsOver => showTime > 0 && breath.Turns >= 2 * showTime;

    protected override void Created() => picture = Get<SpriteRenderer>();

    protected override void Enabled()
    {
        waitLeft = wait;
        breath = default;
        picture.On = true;
        picture.Color = Color.White.WithAlpha(0);
    }

    protected override void Frame()
    {
        if (Common.pause || IsOver) return;
        if (waitLeft > 0)
        {
            waitLeft -= Clock.Delta;
            return;
        }
        picture.SetAlpha(Maths.Lerp(minAlpha, maxAlpha, breath.Step(duration_Breath)));
        if (IsOver) picture.On = false;
    }
}
