namespace Lampwarden.Tools;

/// <summary>Lets low, high or a band of tones through, at a pitch that may move.</summary>
struct Filter(char kind)
{
    float a, b, c, damping, low, band;

    /// <param name="q">0.7 is plain; more lets it ring.</param>
    public void Tune(float hertz, float q)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 5, Wave.Rate * 0.45f) / Wave.Rate);
        damping = 1 / q;
        a = 1 / (1 + g * (g + damping));
        b = g * a;
        c = g * b;
    }

    public float Pass(float input)
    {
        var rest = input - low;
        var middle = a * band + b * rest;
        var bottom = low + b * band + c * rest;
        band = 2 * middle - band;
        low = 2 * bottom - low;
        return kind switch { 'l' => bottom, 'h' => input - damping * middle - bottom, _ => damping * middle };
    }

    public static void Run(float[] sound, char kind, float hertz)
    {
        var filter = new Filter(kind);
        filter.Tune(hertz, 0.7f);
        for (var i = 0; i < sound.Length; i++) sound[i] = filter.Pass(sound[i]);
    }
}
