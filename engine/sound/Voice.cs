namespace Lampwarden.Engine;

/// <summary>One playing of a clip. It lasts as long as the clip does, whether anybody hears it or not.</summary>
/// <param name="reader">None where there is nobody to hear it.</param>
sealed class Voice(float length, bool loops, QoaReader? reader)
{
    readonly float end = loops ? float.PositiveInfinity : Clock.RealNow + length;
    bool isStopped;

    /// <summary>As it is heard: 1 is the clip's own.</summary>
    public float Volume { get; set; }

    public bool HasEnded => isStopped || Clock.RealNow >= end;

    /// <summary>Nobody is to hear more of it. The speakers are a little behind the game, or far when they have lost their device.</summary>
    public bool IsSilent => isStopped || Clock.RealNow >= end + 1;

    public void Stop() => isStopped = true;

    /// <summary>Adds its next samples to those of the others, left and right side by side.</summary>
    public void AddTo(Span<float> mix)
    {
        if (IsSilent || reader == null) return;
        Span<short> samples = stackalloc short[mix.Length / 2 * reader.Channels];
        var filled = reader.Read(samples);
        for (var more = 1; loops && more > 0 && filled < samples.Length; filled += more)
        {
            reader.Rewind();
            more = reader.Read(samples[filled..]);
        }
        var loudness = Volume / 32768;
        for (var i = 0; i < filled * 2 / reader.Channels; i++) mix[i] += samples[reader.Channels == 2 ? i : i / 2] * loudness;
    }
}
