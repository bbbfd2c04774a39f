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
