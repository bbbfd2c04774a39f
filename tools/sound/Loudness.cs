namespace Lampwarden.Tools;

/// <summary>How loud a sound is to the ear, in decibels below the loudest possible: bass counts less, the pitch of voices more.</summary>
static class Loudness
{
    /// <summary>How loud a piece of music is on the whole; its pauses do not count.</summary>
    public static float OfAll(Wave wave)
    {
        var blocks = Blocks(wave, 0.1f, 4).Where(power => Decibels(power) > -70).ToArray();
        if (blocks.Length == 0) return -70;
        var gate = Decibels(blocks.Average()) - 10;
        return Decibels(blocks.Where(power => Decibels(power) > gate).Average());
    }

    /// <summary>How loud a short sound is in its loudest moment.</summary>
    public static float OfMoment(Wave wave) => Decibels(Blocks(wave, 0.01f, 15).Max());

    public static float Peak(Wave wave) => Math.Max(wave.Left.Max(MathF.Abs), wave.Right.Max(MathF.Abs));

    static float Decibels(double power) => (float)(-0.691 + 10 * Math.Log10(power + 1e-12));

    /// <summary>The power of stretches that overlap: each has some steps, and the next begins a step later.</summary>
    static IEnumerable<double> Blocks(Wave wave, float step, int steps)
    {
        var size = Wave.Samples(step);
        var powers = new double[wave.Length / size + 1];
        foreach (var channel in new[] { wave.Left, wave.Right })
        {
            var shelf = new Ear(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
            var bass = new Ear(1, -2, 1, -1.99004745483398, 0.99007225036621);
            for (var i = 0; i < channel.Length; i++)
            {
                var heard = bass.Pass(shelf.Pass(channel[i]));
                powers[i / size] += heard * heard;
            }
        }
        for (var at = 0; at == 0 || at + steps <= powers.Length; at++) yield return powers.Skip(at).Take(steps).Sum() / (steps * size);
    }

    /// <summary>The two filters of ITU-R BS.1770 for 48,000 samples a second.</summary>
    struct Ear(double b0, double b1, double b2, double a1, double a2)
    {
        double x1, x2, y1, y2;

        public double Pass(double x)
        {
            var y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1;
            x1 = x;
            y2 = y1;
            y1 = y;
            return y;
        }
    }
}
