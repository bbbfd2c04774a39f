namespace Lampwarden.Tools;

/// <summary>
/// Writes sound in a fifth of its size, in the "Quite OK Audio" form: each sample is guessed from the four before it, and
/// three bits say how far the guess was off. Unpacking costs next to nothing.
/// </summary>
static class Qoa
{
    const int Slice = 20, FrameSlices = 256, FrameSamples = Slice * FrameSlices;

    static readonly int[] scales = [.. Enumerable.Range(1, 16).Select(i => (int)Math.Round(Math.Pow(i, 2.75)))];

    /// <summary>What each of the eight codes stands for, by scale.</summary>
    static readonly int[][] steps =
        [.. scales.Select(scale => new[] { 0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7 }.Select(step => (int)Math.Round(step * scale, MidpointRounding.AwayFromZero)).ToArray())];

    public static void Write(Stream stream, Wave wave)
    {
        float[][] channels = wave.IsMono ? [wave.Left] : [wave.Left, wave.Right];
        var guessers = channels.Select(_ => new Guesser { W2 = -(1 << 13), W3 = 1 << 14 }).ToArray();
        Write(stream, [(uint)0x716F6166, (uint)wave.Length], 4);
        for (var start = 0; start < wave.Length; start += FrameSamples)
        {
            var count = Math.Min(FrameSamples, wave.Length - start);
            var slices = (count + Slice - 1) / Slice;
            var size = 8 + channels.Length * (16 + slices * 8);
            Write(stream, [(ulong)channels.Length << 56 | (ulong)Wave.Rate << 32 | (ulong)count << 16 | (uint)size], 8);
            foreach (var guesser in guessers) guesser.Write(stream);
            for (var at = start; at < start + count; at += Slice)
                for (var c = 0; c < channels.Length; c++)
                    Write(stream, [Pack(channels[c].AsSpan(at, Math.Min(Slice, start + count - at)), ref guessers[c])], 8);
        }
    }

    /// <summary>The slice at the scale that fits it best.</summary>
    static ulong Pack(ReadOnlySpan<float> sound, ref Guesser guesser)
    {
        Span<int> samples = stackalloc int[sound.Length];
        for (var i = 0; i < samples.Length; i++) samples[i] = Math.Clamp((int)MathF.Round(sound[i] * 32767), -32768, 32767);
        var (best, bestError, bestGuesser) = (0ul, long.MaxValue, guesser);
        for (var scale = 0; scale < scales.Length; scale++)
        {
            var (trial, error, packed) = (guesser, 0L, (ulong)scale);
            var way = steps[scale];
            foreach (var sample in samples)
            {
                var guess = trial.Guess;
                var code = Nearest(sample - guess, scales[scale]);
                var heard = Math.Clamp(guess + way[code], -32768, 32767);
                long off = sample - heard;
                error += off * off;
                if (error >= bestError) break;
                trial.Learn(heard, way[code]);
                packed = packed << 3 | (uint)code;
            }
            if (error < bestError) (best, bestError, bestGuesser) = (packed << 3 * (Slice - samples.Length), error, trial);
        }
        guesser = bestGuesser;
        return best;
    }

    static int Nearest(int rest, int scale)
    {
        var size = Math.Abs(rest) * 8;
        var code = size < 13 * scale ? 0 : size < 28 * scale ? 2 : size < 46 * scale ? 4 : 6;
        return rest < 0 ? code + 1 : code;
    }

    static void Write<T>(Stream stream, ReadOnlySpan<T> numbers, int size) where T : unmanaged, System.Numerics.IBinaryInteger<T>
    {
        Span<byte> bytes = stackalloc byte[8];
        foreach (var number in numbers)
        {
            number.WriteBigEndian(bytes);
            stream.Write(bytes[..size]);
        }
    }

    struct Guesser
    {
        int h0, h1, h2, h3, w0, w1;
        public int W2, W3;

        public readonly int Guess => (h0 * w0 + h1 * w1 + h2 * W2 + h3 * W3) >> 13;

        public void Learn(int heard, int off)
        {
            var change = off >> 4;
            w0 += h0 < 0 ? -change : change;
            w1 += h1 < 0 ? -change : change;
            W2 += h2 < 0 ? -change : change;
            W3 += h3 < 0 ? -change : change;
            (h0, h1, h2, h3) = (h1, h2, h3, heard);
        }

        public readonly void Write(Stream stream) => Qoa.Write(stream, [(short)h0, (short)h1, (short)h2, (short)h3, (short)w0, (short)w1, (short)W2, (short)W3], 2);
    }
}
