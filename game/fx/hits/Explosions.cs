using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A painted explosion, frame by frame. Its colours are its own.</summary>
[Needs(typeof(SpriteRenderer))]
public class ExplodeEffect : Effect
{
    /// <summary>A sheet below "Sprite": "Explosion/Small".</summary>
    public string spriteName = "";
    public float effectDuration = 1;
    public bool shake;

    SpriteRenderer picture;
    Sprite[] frames;
    float timer;

    protected override void Created()
    {
        base.Created();
        picture = Get<SpriteRenderer>();
        frames = SpriteAnim.LoadSheet(spriteName);
    }

    public override void Init(Color color)
    {
        timer = 0;
        picture.On = true;
        Object.LocalAngle += Dice.Looks.Range(0f, 360f);    // one painting serves all, and no two look alike
        ShowFrame();
        if (shake) BattleCamera.Shake();
        KzAudioPlayer.Play(KzAudio.EffectExplode);
    }

    // Runs on while the game pauses: the base that ends a battle must burn out.
    protected override void Frame()
    {
        ShowFrame();
        timer += Clock.Delta;
        if (timer > effectDuration) Free();
    }

    void ShowFrame()
    {
        if (frames.Length == 0) return;
        var index = (int)Maths.Lerp(0, frames.Length, timer / effectDuration - 0.01f);
        picture.Sprite = frames[Math.Min(index, frames.Length - 1)];
    }
}

/// <summary>An explosion of particles. No effect uses it at present.</summary>
public class ExplodePSEffect : PS2EffectOneOff
{
    /// <summary>Above 0 the explosion shakes the camera.</summary>
    public int shakeLevel;

    public override void Init(Color color)
    {
        if (shakeLevel > 0) BattleCamera.Shake();
        base.Init(color);
        KzAudioPlayer.Play(KzAudio.EffectExplode);
    }
}

/// <summary>Another name for an explosion of particles. No effect uses it at present.</summary>
public class ExplodePS2Effect : ExplodePSEffect;
