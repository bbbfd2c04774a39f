namespace Lampwarden.Tools;

/// <summary>
/// Layers that sound together: a body, the knock at its beginning, a tail. Each line is one layer, a source (see
/// <see cref="Sources"/>) with its colour ("drive", "low", "high", "band"), its <see cref="Envelope"/>, "level" in decibels,
/// "at" in seconds and its place, "pan" or "wide". "play harp D5 A5 step=.1" lets another instrument play in it.
/// </summary>
sealed class Instrument(IReadOnlyList<Step> layers, SoundBook book)
{
    readonly record struct Sound(float[] Left, float[] Right, float At, float Gain, float Pan);

    public Wave Play(Note note, Random random)
    {
        var sounds = new List<Sound>();
        var slips = new Slips();
        foreach (var layer in layers) slips.Try(layer, () => sounds.AddRange(Sounds(layer, note, random)));
        slips.Tell();
        var wave = new Wave(sounds.Max(sound => Wave.Samples(sound.At) + sound.Left.Length));
        foreach (var sound in sounds) wave.Add(sound.Left, sound.Right, Wave.Samples(sound.At), sound.Gain, sound.Pan);
        return wave;
    }

    IEnumerable<Sound> Sounds(Step layer, Note note, Random random)
    {
        var at = layer.Number("at", 0);
        var pan = layer.Number("pan", 0);
        var wide = layer.Number("wide", 0);
        // "touch" is how much softer the layer gets with the note.
        var gain = Wave.FromDecibels(layer.Number("level", 0)) * MathF.Pow(note.Force, layer.Number("touch", 1.5f));
        if (layer.Word == "play")
        {
            var instrument = book.Instrument(layer.Items[0], layer.Place);
            var step = layer.Number("step", 0.1f);
            var length = layer.Number("for", 0.3f);
            foreach (var name in layer.Items.Skip(1))
            {
                var wave = instrument.Play(new Note(Piano.Hertz(Piano.Key(name, layer)) * note.Detune, length, 0.8f), random);
                yield return new(wave.Left, wave.Right, at, gain, pan);
                at += step;
            }
        }
        else
            foreach (var side in wide == 0 ? [0] : new[] { -wide, wide })
            {
                var sound = Make(layer, note, random);
                yield return new(sound, sound, at, wide == 0 ? gain : gain * 0.7f, pan + side);
            }
        layer.ExpectAllRead();
    }

    static float[] Make(Step layer, Note note, Random random)
    {
        var envelope = new Envelope(layer, note);
        var sound = Sources.Make(layer, note, Wave.Samples(envelope.Length), random);
        if (layer.Number("drive", 0) is > 0 and var drive)
            for (var i = 0; i < sound.Length; i++) sound[i] = MathF.Tanh(sound[i] * drive) / MathF.Tanh(drive);
        foreach (var name in new[] { "low", "high", "band" })
            if (layer.Has(name)) Colour(sound, name[0], new Curve(layer, name, "", note), layer.Number("q", 0.7f));
        Even(sound);
        envelope.Shape(sound);
        return sound;
    }

    /// <summary>Brings all layers to one strength in their loudest moment, whatever was filtered away, so that "level" says the rest.</summary>
    static void Even(float[] sound)
    {
        var moment = Math.Min(sound.Length, Wave.Samples(0.025f));
        var sum = 0.0;
        var most = 1e-9;
        for (var i = 0; i < sound.Length; i++)
        {
            sum += sound[i] * sound[i] - (i < moment ? 0 : sound[i - moment] * sound[i - moment]);
            most = Math.Max(most, sum);
        }
        var gain = 0.25f / MathF.Sqrt((float)most / moment);
        for (var i = 0; i < sound.Length; i++) sound[i] *= gain;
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
