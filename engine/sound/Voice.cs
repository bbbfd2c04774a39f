using System.Text;
using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>One playing of a clip.</summary>
class Voice(AudioClip clip, bool loops)
{
    readonly float end = loops ? float.PositiveInfinity : Clock.RealNow + clip.Length;
    bool isStopped;

    public bool HasEnded => isStopped || Clock.RealNow >= end;
    public bool IsLate => !isStopped && Clock.RealNow >= end + 3 && IsSounding;

    public virtual bool IsSounding => false;
    public virtual void SetVolume(float volume) { }
    public virtual void Feed() { }
    protected virtual void End() { }

    public void Stop()
    {
        if (isStopped) return;
        isStopped = true;
        End();
        Speakers.Forget(this);
    }
}

/// <summary>A short clip that was unpacked as a whole.</summary>
sealed class WholeVoice : Voice
{
    readonly Samples samples;
    readonly Sound sound;

    public WholeVoice(AudioClip clip) : base(clip, loops: false)
    {
        samples = clip.Samples ??= new Samples(clip);
        sound = samples.Take();
        Raylib.PlaySound(sound);
    }

    public override bool IsSounding => Raylib.IsSoundPlaying(sound);
    public override void SetVolume(float volume) => Raylib.SetSoundVolume(sound, volume);

    protected override void End()
    {
        Raylib.StopSound(sound);
        samples.GiveBack(sound);
    }
}

/// <summary>An unpacked clip. Each playing of it needs a sound of its own; all share the same samples.</summary>
sealed class Samples
{
    readonly Sound original;
    readonly Stack<Sound> resting = [];

    public Samples(AudioClip clip)
    {
        var wave = Raylib.LoadWaveFromMemory(clip.Kind, clip.Bytes);
        original = Raylib.LoadSoundFromWave(wave);
        Raylib.UnloadWave(wave);
    }

    public Sound Take() => resting.TryPop(out var sound) ? sound : Raylib.LoadSoundAlias(original);
    public void GiveBack(Sound sound) => resting.Push(sound);

    // Nobody holds the clip any more, and so none of its sounds is playing.
    ~Samples() => GameLoop.Post(Free);

    void Free()
    {
        if (!Raylib.IsAudioDeviceReady()) return;
        foreach (var sound in resting) Raylib.UnloadSoundAlias(sound);
        Raylib.UnloadSound(original);
    }
}

/// <summary>Music, or a sound that goes round and round.</summary>
sealed unsafe class StreamVoice : Voice
{
    readonly AudioClip clip;    // its bytes are read all the time
    Music music;

    public StreamVoice(AudioClip clip, bool loops) : base(clip, loops)
    {
        this.clip = clip;
        fixed (byte* data = clip.Bytes, kind = Encoding.UTF8.GetBytes(clip.Kind + "\0"))
            music = Raylib.LoadMusicStreamFromMemory((sbyte*)kind, data, clip.Bytes.Length);
        music.Looping = loops;
        Raylib.PlayMusicStream(music);
    }

    public override bool IsSounding => Raylib.IsMusicStreamPlaying(music);
    public override void SetVolume(float volume) => Raylib.SetMusicVolume(music, volume);

    public override void Feed()
    {
        Raylib.UpdateMusicStream(music);
        GC.KeepAlive(clip);
    }

    protected override void End() => Raylib.UnloadMusicStream(music);
}
