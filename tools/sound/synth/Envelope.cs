namespace Lampwarden.Tools;

/// <summary>
/// How loud a layer is from its first sample to its last: it rises for "attack", stays for "hold", falls within "decay" to
/// "sustain" of its height, and when the note ends, dies away within "release". What falls to nothing needs no end.
/// </summary>
sealed class Envelope
{
    readonly float attack, hold, decay, sustain, release, end;

    public Envelope(Step step, Note note)
    {
        attack = Math.Max(step.Number("attack", 0.001f), 0.0005f);
        hold = step.Number("hold", 0);
        decay = step.Number("decay", 0.5f);
        sustain = step.Number("sustain", 0);
        release = step.Number("release", sustain > 0 ? 0.1f : 0);
        end = release > 0 ? Math.Max(note.Seconds, attack) : float.PositiveInfinity;
        Length = sustain > 0 ? end + release : Math.Min(attack + hold + decay, end + release);
    }

    /// <summary>How long the layer sounds, in seconds.</summary>
    public float Length { get; }

    public void Shape(float[] sound)
    {
        int rising = Wave.Samples(attack), high = rising + Wave.Samples(hold), released = float.IsFinite(end) ? Wave.Samples(end) : sound.Length;
        var falling = Share(decay);
        var dying = Share(release);
        var fall = 1f;
        var life = 1f;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i > high) fall *= falling;
            if (i > released) life *= dying;
            sound[i] *= (i < rising ? 0.5f - 0.5f * MathF.Cos(MathF.PI * i / rising) : sustain + (1 - sustain) * fall) * life;
        }
        // Fades out the very end: even a thousandth clicks when it is cut off.
        var fade = Math.Min(sound.Length, Wave.Samples(0.003f));
        for (var i = 1; i <= fade; i++) sound[^i] *= (i - 1f) / fade;
    }

    /// <summary>What is left after each sample of something that falls to a thousandth in that time.</summary>
    static float Share(float seconds) => MathF.Exp(-6.9f / MathF.Max(1, seconds * Wave.Rate));
}
