using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Packs sounds in the form that the engine reads: see <see cref="Qoa"/>.</summary>
static class QoaWriter
{
    public static void Write(Stream stream, Wave wave)
    {
        float[][] channels = wave.IsMono ? [wave.Left] : [wave.Left, wave.Right];
        var guessers = channels.Select(_ => Qoa.Guesser.New).ToArray();
        // Music goes round: it begins with what was learnt at its end, or the first notes would crackle.
        for (var c = 0; c < channels.Length; c++)
            for (var at = Math.Max(0, wave.Length - Qoa.FrameLength); at < wave.Length; at += Qoa.Slice)
                Pack(SliceAt(channels[c], at), ref guessers[c]);
        Write(stream, 0x716F6166u, (uint)wave.Length);
        for (var start = 0; start < wave.Length; start += Qoa.FrameLength)
        {
            var count = Math.Min(Qoa.FrameLength, wave.Length - start);
            var slices = (count + Qoa.Slice - 1) / Qoa.Slice;
            var size = 8 + channels.Length * (16 + slices * 8);
            Write(stream, (ulong)channels.Length << 56 | (ulong)Wave.Rate << 32 | (ulong)count << 16 | (uint)size);
            foreach (var guesser in guessers) Write(stream, guesser.State);
            for (var at = start; at < start + count; at += Qoa.Slice)
                for (var c = 0; c < channels.Length; c++) Write(stream, Pack(SliceAt(channels[c], at), ref guessers[c]));
        }
    }

    static ReadOnlySpan<float> SliceAt(float[] channel, int at) => channel.AsSpan(at, Math.Min(Qoa.Slice, channel.Length - at));

    /// <summary>The slice at the scale that fits it best.</summary>
    static ulong Pack(ReadOnlySpan<float> sound, ref Qoa.Guesser guesser)
    {
        Span<int> samples = stackalloc int[sound.Length];
        for (var i = 0; i < samples.Length; i++) samples[i] = Math.Clamp((int)MathF.Round(sound[i] * 32767), -32768, 32767);
        var best = 0ul;
        var bestError = long.MaxValue;
        var bestGuesser = guesser;
        for (var scale = 0; scale < Qoa.Scales.Length; scale++)
        {
            var trial = guesser;
            var error = 0L;
            var packed = (ulong)scale;
            var steps = Qoa.Steps[scale];
            foreach (var sample in samples)
            {
                var guess = trial.Guess;
                var code = Nearest(sample - guess, Qoa.Scales[scale]);
                var heard = Math.Clamp(guess + steps[code], -32768, 32767);
                long off = sample - heard;
                error += off * off;
                if (error >= bestError) break;
                trial.Learn(heard, steps[code]);
                packed = packed << 3 | (uint)code;
            }
            if (error < bestError) (best, bestError, bestGuesser) = (packed << 3 * (Qoa.Slice - samples.Length), error, trial);
        }
        guesser = bestGuesser;
        return best;
    }

    /// <summary>The codes stand for 0.75, 2.5, 4.5 and 7 times the scale, each followed by its negative.</summary>
    static int Nearest(int rest, int scale)
    {
        var size = Math.Abs(rest) * 8;
        var code = size < 13 * scale ? 0 : size < 28 * scale ? 2 : size < 46 * scale ? 4 : 6;
        return rest < 0 ? code + 1 : code;
    }

    static void Write<T>(Stream stream, params ReadOnlySpan<T> numbers) where T : unmanaged, IBinaryInteger<T>
    {
        Span<byte> bytes = stackalloc byte[8];
        foreach (var number in numbers) stream.Write(bytes[..number.WriteBigEndian(bytes)]);
    }
}
