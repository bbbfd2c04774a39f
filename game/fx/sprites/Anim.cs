using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How the alpha changes over one round of a flip-book.</summary>
public enum TransparentRamp { None, BecomeOpaque, BecomeTransparent, BecomeTransparentHalf }

/// <summary>Sprites one after another: once, several times or for ever. Its owner steps it and says where it is shown.</summary>
public abstract class FlipBook
{
    const float shortest = 0.001f;

    IReadOnlyList<Sprite> sprites;
    TransparentRamp ramp;
    float duration, timer, pause;
    int loopsLeft;
    bool isEndless, showsLast;

    public bool isPlay { get; private set; }

    protected abstract void Show(Sprite sprite);
    protected abstract void ShowAlpha(float alpha);

    public void Init(IReadOnlyList<Sprite> sprites, float duration, TransparentRamp transparentRamp)
    {
        this.sprites = sprites;
        this.duration = duration;
        ramp = transparentRamp;
    }

    public void SetDuration(float duration) => this.duration = duration;

    /// <summary>Changes nothing while it plays.</summary>
    /// <param name="loopTimes">Below 1 it never ends.</param>
    /// <param name="showLast">The last sprite stays when it is over.</param>
    /// <param name="loopInterval">Seconds without a sprite between two rounds.</param>
    public void Play(int loopTimes, bool showLast, float loopInterval)
    {
        if (isPlay || duration <= shortest) return;
        timer = 0;
        loopsLeft = loopTimes;
        isEndless = loopTimes < 1;
        showsLast = showLast;
        isPlay = true;
        pause = loopInterval > shortest ? loopInterval : 0;
    }

    public void Stop()
    {
        if (!isPlay) return;
        isPlay = false;
        if (!showsLast) Show(null);
    }

    protected void Advance(float delta)
    {
        if (!isPlay || duration <= 0) return;
        timer += delta;
        if (timer > duration) EndRound();
        else if (timer < 0) Show(null);
        else ShowMoment(timer / duration);
    }

    void EndRound()
    {
        if (isEndless || --loopsLeft > 0) timer -= duration + pause;
        else Stop();
    }

    void ShowMoment(float share)
    {
        switch (ramp)
        {
            case TransparentRamp.BecomeOpaque: ShowAlpha(share); break;
            case TransparentRamp.BecomeTransparent: ShowAlpha(1 - share); break;
            case TransparentRamp.BecomeTransparentHalf: ShowAlpha(1 - share / 2); break;
        }
        if (sprites is { Count: > 0 }) Show(sprites[Math.Min((int)(share * sprites.Count), sprites.Count - 1)]);
    }
}

/// <summary>A flip-book in the world.</summary>
public class Anim : FlipBook
{
    SpriteRenderer m_Renderer;

    public void OnUpdate(SpriteRenderer renderer)
    {
        if (!isPlay) return;
        m_Renderer = renderer;
        Advance(Clock.Delta);
    }

    protected override void Show(Sprite sprite)
    {
        if (m_Renderer != null) m_Renderer.Sprite = sprite;
    }

    protected override void ShowAlpha(float alpha) => m_Renderer.SetAlpha(alpha);
}

/// <summary>A flip-book in the interface.</summary>
public class AnimImage(bool unscaleTime = false) : FlipBook
{
    /// <summary>A longer frame means that the window was away; the animation goes on where it was.</summary>
    const float longestStep = 0.5f;

    Image m_Image;

    public void OnUpdate(Image image)
    {
        if (!isPlay) return;
        m_Image = image;
        if (!unscaleTime) Advance(Clock.Delta);
        else Advance(Clock.RealDelta < longestStep ? Clock.RealDelta : 0);
    }

    protected override void Show(Sprite sprite)
    {
        if (m_Image != null) m_Image.Sprite = sprite;
    }

    protected override void ShowAlpha(float alpha) => m_Image.Alpha = alpha;
}

/// <summary>Flip-books by name that share a renderer; one plays at a time. Only <see cref="StartStopEffect"/> uses it.</summary>
public class AnimPlayer
{
    readonly OrderedDictionary<string, Anim> anims = [];

    public void Add(string name, IReadOnlyList<Sprite> sprites, float duration, TransparentRamp transparentRamp)
    {
        var anim = new Anim();
        anim.Init(sprites, duration, transparentRamp);
        anims.Add(name, anim);
    }

    public void Play(string name, int loopTimes, bool showLast, float loopInterval)
    {
        foreach (var (other, anim) in anims)
            if (other != name) anim.Stop();
        anims[name].Play(loopTimes, showLast, loopInterval);
    }

    public void Stop(string name) => anims[name].Stop();
    public bool isPlaying(string name) => anims[name].isPlay;
    public bool NothingPlaying() => !anims.Values.Any(anim => anim.isPlay);

    public void StopAll()
    {
        foreach (var (_, anim) in anims) anim.Stop();
    }

    public void OnUpdate(SpriteRenderer renderer)
    {
        foreach (var (_, anim) in anims) anim.OnUpdate(renderer);
    }
}
