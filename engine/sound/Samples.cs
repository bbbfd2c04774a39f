using Raylib_cs;

namespace Lampwarden.Engine;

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
