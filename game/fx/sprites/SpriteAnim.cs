using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A flip-book on an object.</summary>
public class SpriteAnim : Component
{
    /// <summary>The name by which a model's animations find it.</summary>
    public string animName = "";
    public float durationTime = 0.5f;
    public bool autoPlay;
    public Sprite[] sprites = [];

    /// <summary>A sheet below "Sprite" to take the sprites from: "Explosion/Small".</summary>
    public string spriteSetPath = "";
    public TransparentRamp transparentRamp;

    /// <summary>The renderer that shows the sprites; without one it is that of the same object.</summary>
    public SpriteRenderer spriteRenderer;

    readonly Anim anim = new();

    /// <summary>The frames of a sheet below "Sprite"; none, after a logged error, when the path has not two parts.</summary>
    public static Sprite[] LoadSheet(string path)
    {
        if (path.Split('/') is [var folder, var name]) return TavoResourceManager.instance.LoadSubAssets<Sprite>("Sprite/" + folder, name) ?? [];
        TavoLog.Error($"\"{path}\" is no sheet of sprites: write folder/name.");
        return [];
    }

    protected override void Created()
    {
        if (spriteRenderer == null) spriteRenderer = Get<SpriteRenderer>();
        if (spriteSetPath != "" && sprites.Length == 0) sprites = LoadSheet(spriteSetPath);
        anim.Init(sprites, durationTime, transparentRamp);
    }

    protected override void Start()
    {
        if (autoPlay) PlayAnim(-1);
    }

    protected override void Frame()
    {
        if (spriteRenderer != null) anim.OnUpdate(spriteRenderer);
    }

    public void SetDuration(float durationTime) => anim.SetDuration(this.durationTime = durationTime);

    /// <param name="loopTimes">Below 1 it never ends.</param>
    public void PlayAnim(int loopTimes) => anim.Play(loopTimes, false, 0);
    public void StopAnim() => anim.Stop();
    public bool IsPlay() => anim.isPlay;
}

/// <summary>A flip-book that brings its own renderer where there is none. Nothing uses it at present.</summary>
[Needs(typeof(SpriteRenderer))]
public class AnimCtrl : SpriteAnim;

/// <summary>A flip-book that plays once, and takes its object with it. Nothing uses it at present.</summary>
[Needs(typeof(SpriteRenderer))]
public class OneTimeEffect : SpriteAnim
{
    protected override void Start() => PlayAnim(1);

    protected override void Frame()
    {
        base.Frame();
        if (!IsPlay()) Object.Destroy();
    }
}

/// <summary>A flip-book with a beginning, a middle that repeats, and an end. Nothing uses it at present.</summary>
[Needs(typeof(SpriteRenderer))]
public class StartStopEffect : Component
{
    public enum State { Starting, Stoping, Doing, Stopped }

    const string start = "start", doing = "doing", stop = "stop";

    public bool autoPlay;
    public float startDurationTime = 0.5f, durationTime = 0.5f, stopDurationTime = 0.5f;
    public Sprite[] startSprites = [], sprites = [], stopSprites = [];

    readonly AnimPlayer player = new();
    SpriteRenderer picture;

    public State state { get; private set; } = State.Stopped;

    protected override void Created()
    {
        player.Add(start, startSprites, startDurationTime, TransparentRamp.None);
        player.Add(doing, sprites, durationTime, TransparentRamp.None);
        player.Add(stop, stopSprites, stopDurationTime, TransparentRamp.None);
        picture = Get<SpriteRenderer>();
        if (autoPlay) StartEffect();
    }

    public void StartEffect()
    {
        if (state == State.Stopped) Enter(State.Starting, start, 1);
        else if (state == State.Stoping) Enter(State.Doing, doing, -1);
    }

    public void StopEffect()
    {
        if (state == State.Doing) Enter(State.Stoping, stop, 1);
        else if (state == State.Starting)
        {
            player.StopAll();
            state = State.Stopped;
        }
    }

    void Enter(State next, string clip, int loopTimes)
    {
        state = next;
        player.Play(clip, loopTimes, false, 0);
    }

    protected override void Frame()
    {
        if (state == State.Starting && !player.isPlaying(start)) Enter(State.Doing, doing, -1);
        if (state == State.Stoping && !player.isPlaying(stop)) state = State.Stopped;
        player.OnUpdate(picture);
    }
}
