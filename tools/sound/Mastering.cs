namespace Lampwarden.Tools;

/// <summary>Brings finished sounds to one loudness, with no sample too high to be played.</summary>
static class Mastering
{
    const float Ceiling = 0.89f;

    public static void Bring(Wave wave, float loudness, Func<Wave, float> measure)
    {
        // What the ceiling takes away is given back once or twice.
        for (var round = 0; round < 3; round++)
        {
            wave.Scale(Wave.FromDecibels(loudness - measure(wave)));
            Limit(wave);
        }
    }

    /// <summary>Turns down what would be too loud, gently, and a little before it comes.</summary>
    static void Limit(Wave wave)
    {
        if (Loudness.Peak(wave) <= Ceiling) return;
        const int Ahead = 96;
        const float Recover = 1 / (0.08f * Wave.Rate);
        var needed = new float[wave.Length];
        for (var i = 0; i < wave.Length; i++)
            needed[i] = Math.Min(1, Ceiling / Math.Max(1e-6f, Math.Max(Math.Abs(wave.Left[i]), Math.Abs(wave.Right[i]))));
        // Down at once, up slowly; then the same backwards in the time that it looks ahead.
        for (var i = 1; i < needed.Length; i++) needed[i] = Math.Min(needed[i], needed[i - 1] + (1 - needed[i - 1]) * Recover + 1e-6f);
        for (var i = needed.Length - 2; i >= 0; i--) needed[i] = Math.Min(needed[i], needed[i + 1] + 1f / Ahead);
        for (var i = 0; i < wave.Length; i++) (wave.Left[i], wave.Right[i]) = (wave.Left[i] * needed[i], wave.Right[i] * needed[i]);
    }
}
