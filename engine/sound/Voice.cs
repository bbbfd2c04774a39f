using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>One playing of a clip.</summary>
class Voice(AudioClip clip, bool loops)
{
    /// <summary>The sound library plays what stands in the middle, as all of ours does, softer by this.</summary>
    protected const float Middle = 0.6875f;

    readonly float end = loops ? float.PositiveInfinity : Clock.RealNow + clip.Length;
    bool isStopped;

    public bool HasEnded => isStopped || Clock.RealNow >= end;
    public bool IsLate => !isStopped && Clock.RealNow >= end + 3 && IsSounding;

    public virtual bool IsSounding => false;
    /// <param name="volume">As it is heard: 1 is the clip's own.</param>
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
        samples = Samples.Of(clip);
        sound = samples.Take();
        Raylib.PlaySound(sound);
    }

    public override bool IsSounding => Raylib.IsSoundPlaying(sound);
    public override void SetVolume(float volume) => Raylib.SetSoundVolume(sound, volume / Middle);

    protected override void End()
    {
        Raylib.StopSound(sound);
        samples.GiveBack(sound);
    }
}

/// <summary>An unpacked clip. Each playing of it needs a sound of its own; all share the same samples.</summary>
sealed unsafe class Samples
{
    /// <summary>Seconds of silence after which a clip is packed away.</summary>
    const float Patience = 60;

    static readonly List<Samples> all = [];

    readonly AudioClip clip;
    readonly Sound original;
    readonly Stack<Sound> resting = [];
    int playing;
    float lastHeard;

    Samples(AudioClip clip)
    {
        this.clip = clip;
        var reader = clip.Open();
        var samples = new short[reader.Length * reader.Channels];
        reader.Read(samples);
        fixed (short* data = samples)
            original = Raylib.LoadSoundFromWave(new Wave
            {
                SampleCount = (uint)reader.Length, SampleRate = (uint)reader.Rate, SampleSize = 16, Channels = (uint)reader.Channels, Data = data,
            });
        all.Add(this);
    }

    public static Samples Of(AudioClip clip) => clip.Samples ??= new Samples(clip);

    public Sound Take()
    {
        playing++;
        return resting.TryPop(out var sound) ? sound : Raylib.LoadSoundAlias(original);
    }

    public void GiveBack(Sound sound)
    {
        playing--;
        lastHeard = Clock.RealNow;
        resting.Push(sound);
    }

    public static void ForgetUnheard()
    {
        for (var i = all.Count - 1; i >= 0; i--)
        {
            var samples = all[i];
            if (samples.playing > 0 || Clock.RealNow < samples.lastHeard + Patience) continue;
            foreach (var sound in samples.resting) Raylib.UnloadSoundAlias(sound);
            Raylib.UnloadSound(samples.original);
            samples.clip.Samples = null;
            all.RemoveAt(i);
        }
    }
}

/// <summary>Music, or a sound that goes round and round: unpacked piece by piece while it plays.</summary>
sealed unsafe class StreamVoice : Voice
{
    /// <summary>In samples. The device holds two pieces, more than a second: music goes on while a scene is loading.</summary>
    const int Piece = 32768;

    readonly QoaReader reader;
    readonly AudioStream stream;
    readonly short[] piece;
    readonly bool loops;
    int silentPieces;

    public StreamVoice(AudioClip clip, bool loops) : base(clip, loops)
    {
        this.loops = loops;
        reader = clip.Open();
        piece = new short[Piece * reader.Channels];
        Raylib.SetAudioStreamBufferSizeDefault(Piece);
        stream = Raylib.LoadAudioStream((uint)reader.Rate, 16, (uint)reader.Channels);
        Feed();
        Raylib.PlayAudioStream(stream);
    }

    public override bool IsSounding => silentPieces < 2;
    public override void SetVolume(float volume) => Raylib.SetAudioStreamVolume(stream, volume / Middle);

    public override void Feed()
    {
        while (IsSounding && Raylib.IsAudioStreamProcessed(stream))
        {
            var filled = reader.Read(piece);
            for (var more = 1; loops && more > 0 && filled < piece.Length; filled += more)
            {
                reader.Rewind();
                more = reader.Read(piece.AsSpan(filled));
            }
            if (filled == 0) silentPieces++;
            piece.AsSpan(filled).Clear();
            fixed (short* data = piece) Raylib.UpdateAudioStream(stream, data, Piece);
        }
    }

    protected override void End() => Raylib.UnloadAudioStream(stream);
}
