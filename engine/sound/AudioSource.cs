namespace Lampwarden.Engine;

/// <summary>
/// Plays one clip, and any number of short ones over it. Whether a sound device answers makes no difference to the game:
/// a clip is playing for as long as it lasts.
/// </summary>
public class AudioSource : Component
{
    readonly List<(Voice Voice, float Volume)> oneShots = [];
    Voice? voice;
    float volume = 1;
    bool isMute;

    public AudioClip? Clip { get; set; }
    public bool Loop { get; set; }

    /// <summary>Plays its clip as soon as it lives.</summary>
    public bool PlaysAtStart { get; set; }

    /// <summary>0 is the most important, 256 the least. Nothing reads it at present.</summary>
    public int Priority { get; set; } = 128;

    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            TellVolume();
        }
    }

    public bool Mute
    {
        get => isMute;
        set
        {
            isMute = value;
            TellVolume();
        }
    }

    public bool IsPlaying => voice is { HasEnded: false };

    /// <summary>From the beginning.</summary>
    public void Play()
    {
        Stop();
        if (Clip == null || !Object.IsActive) return;
        voice = Speakers.Play(Clip, Loop, Loudness);
    }

    public void Stop()
    {
        voice?.Stop();
        voice = null;
    }

    /// <summary>Lets a clip sound once, over whatever sounds already.</summary>
    public void PlayOnce(AudioClip? clip, float volume = 1)
    {
        if (clip == null || !Object.IsActive) return;
        oneShots.RemoveAll(static o => o.Voice.HasEnded);
        oneShots.Add((Speakers.Play(clip, false, Loudness * volume), volume));
    }

    float Loudness => isMute ? 0 : volume;

    void TellVolume()
    {
        if (voice != null) voice.Volume = Loudness;
        foreach (var (shot, own) in oneShots) shot.Volume = Loudness * own;
    }

    protected override void Enabled()
    {
        if (PlaysAtStart) Play();
    }

    protected override void Disabled()
    {
        Stop();
        foreach (var (shot, _) in oneShots) shot.Stop();
        oneShots.Clear();
    }
}
