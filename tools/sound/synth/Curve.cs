using System.Globalization;

namespace Lampwarden.Tools;

/// <summary>
/// A value that may move while a sound lasts: "440", "440>220" from first to last, "900>200/.03>60/.2" where times are
/// given. It moves by ratio, as ears hear. "2x" is a multiple of the note that is played, "F#4" a tone of the piano.
/// </summary>
sealed class Curve
{
    readonly float[] values, times;

    public Curve(Step step, string name, string otherwise, Note note)
    {
        var points = step.Text(name, otherwise).Split('>');
        values = new float[points.Length];
        times = new float[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var parts = points[i].Split('/');
            values[i] = parts[0] is [>= 'A' and <= 'Z', ..] ? Piano.Hertz(Piano.Key(parts[0], step)) * note.Detune
                : parts[0].EndsWith('x') ? Parse(parts[0][..^1]) * note.Hertz : Parse(parts[0]) * note.Detune;
            times[i] = parts.Length > 1 ? Parse(parts[1]) : i == 0 ? 0 : float.NaN;
        }
        if (values.Length > 1 && values.Any(value => value <= 0)) throw step.Error($"\"{name}\" moves by ratio and cannot pass 0.");

        float Parse(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw step.Error($"\"{text}\" is no number.");
    }

    public float Highest => values.Max();
    public bool IsFixed => values.Length == 1;

    /// <param name="length">Of the sound: when the last value is reached, if the curve does not say it.</param>
    public float At(float time, float length)
    {
        if (values.Length == 1) return values[0];
        for (var i = 1; i < values.Length; i++)
        {
            var end = float.IsNaN(times[i]) ? length * i / (values.Length - 1) : times[i];
            if (time >= end) continue;
            var start = float.IsNaN(times[i - 1]) ? length * (i - 1) / (values.Length - 1) : times[i - 1];
            return values[i - 1] * MathF.Pow(values[i] / values[i - 1], (time - start) / (end - start));
        }
        return values[^1];
    }
}
