namespace Lampwarden.Engine;

/// <summary>
/// Plays a clip, and others over it once. It counts the time itself, so the game goes the same way on a machine
/// without sound.
/// </summary>
public class AudioSource : Component
{
    float volume = 1, startedAt;
    bool isMute, wasStarted;
    Voice? voice;

    public AudioClip? Clip { get; set; }
    public bool Loop { get; set; }
    public bool PlaysAtStart { get; set; }

    /// <summary>Of several that want to be heard the lowest counts most; 128 is usual.</summary>
    public int Priority { get; set; } = 128;

    public float Volume
    {
        get => volume;
        set
        {
            volume = Maths.Clamp01(value);
            if (voice != null) voice.Volume = Loudness;
        }
    }

    public bool Mute
    {
        get => isMute;
        set
        {
            isMute = value;
            if (voice != null) voice.Volume = Loudness;
        }
    }

    float Loudness => isMute ? 0 : volume;

    public bool IsPlaying => wasStarted && Clip != null && (Loop || Clock.RealNow - startedAt < Clip.Length);

    /// <summary>From the start.</summary>
    public void Play()
    {
        Stop();
        if (Clip == null || !Object.IsActive) return;
        wasStarted = true;
        startedAt = Clock.RealNow;
        voice = Speakers.Play(Clip, Loudness, Loop);
    }

    public void Stop()
    {
        wasStarted = false;
        voice?.Stop();
        voice = null;
    }

    /// <summary>Over whatever is playing, at its own share of the volume. It cannot be stopped.</summary>
    public void PlayOnce(AudioClip? clip, float share = 1)
    {
        if (clip != null && Object.IsActive) Speakers.Play(clip, Loudness * share, isLoop: false);
    }

    protected override void Enabled()
    {
        if (PlaysAtStart) Play();
    }

    protected override void Disabled() => Stop();
}
