namespace Lampwarden.Tools;

/// <summary>
/// Layers that sound together: a body, the knock at its beginning, a tail. Each line is one layer, a source (see
/// <see cref="Sources"/>) with its colour ("drive", "low", "high", "band"), its <see cref="Envelope"/>, "level" in decibels,
/// "at" in seconds and its place, "pan" or "wide".
/// </summary>
sealed class Instrument(IReadOnlyList<Step> layers)
{
    public Wave Play(Note note, Random random)
    {
        var parts = new List<(float[] Sound, int At, float Gain, float Pan)>();
        foreach (var layer in layers)
        {
            var wide = layer.Number("wide", 0);
            var at = Wave.Samples(layer.Number("at", 0));
            // How much a softer note is softer in this layer.
            var gain = Wave.FromDecibels(layer.Number("level", 0)) * MathF.Pow(note.Force, layer.Number("touch", 1.5f));
            if (wide == 0) parts.Add((Sound(layer, note, random), at, gain, layer.Number("pan", 0)));
            else foreach (var side in new[] { -wide, wide }) parts.Add((Sound(layer, note, random), at, gain * 0.7f, side));
            layer.ExpectAllRead();
        }
        var wave = new Wave(parts.Max(part => part.At + part.Sound.Length));
        foreach (var (sound, at, gain, pan) in parts) wave.Add(sound, at, gain, pan);
        return wave;
    }

    static float[] Sound(Step layer, Note note, Random random)
    {
        var envelope = new Envelope(layer, note);
        var sound = Sources.Make(layer, note, Wave.Samples(envelope.Length), random);
        if (layer.Number("drive", 0) is > 0 and var drive)
            for (var i = 0; i < sound.Length; i++) sound[i] = MathF.Tanh(sound[i] * drive) / MathF.Tanh(drive);
        foreach (var name in new[] { "low", "high", "band" })
            if (layer.Has(name)) Colour(sound, name[0], new Curve(layer, name, "", note.Hertz), layer.Number("q", 0.7f));
        envelope.Shape(sound);
        return sound;
    }

    static void Colour(float[] sound, char kind, Curve pitch, float q)
    {
        var filter = new Filter(kind);
        var seconds = sound.Length / (float)Wave.Rate;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i == 0 || i % 32 == 0 && !pitch.IsFixed) filter.Tune(pitch.At(i / (float)Wave.Rate, seconds), q);
            sound[i] = filter.Pass(sound[i]);
        }
    }
}
