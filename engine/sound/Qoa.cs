using System.Buffers.Binary;

namespace Lampwarden.Engine;

/// <summary>
/// The form in which all sound is kept, "Quite OK Audio": a fifth of the size, and unpacked at next to no cost. Each sample
/// is guessed from the four before it, and three bits say how far the guess was off, in steps that a slice of 20 shares.
/// </summary>
public static class Qoa
{
    public const int Rate = 48000, Slice = 20, FrameLength = 256 * Slice;

    public static readonly int[] Scales = [.. Enumerable.Range(1, 16).Select(i => (int)Math.Round(Math.Pow(i, 2.75)))];

    /// <summary>What each of the eight codes stands for, by scale.</summary>
    public static readonly int[][] Steps =
        [.. Scales.Select(scale =>
            new[] { 0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7 }.Select(step => (int)Math.Round(step * scale, MidpointRounding.AwayFromZero))
                .ToArray())];

    public struct Guesser
    {
        int h0, h1, h2, h3, w0, w1, w2, w3;

        /// <summary>The guesser at the beginning of every sound: it expects each sample to go on as the last two went.</summary>
        public static Guesser New => new() { w2 = -(1 << 13), w3 = 1 << 14 };

        public readonly int Guess => (h0 * w0 + h1 * w1 + h2 * w2 + h3 * w3) >> 13;

        public void Learn(int heard, int off)
        {
            var change = off >> 4;
            w0 += h0 < 0 ? -change : change;
            w1 += h1 < 0 ? -change : change;
            w2 += h2 < 0 ? -change : change;
            w3 += h3 < 0 ? -change : change;
            h0 = h1;
            h1 = h2;
            h2 = h3;
            h3 = heard;
        }

        public readonly short[] State => [(short)h0, (short)h1, (short)h2, (short)h3, (short)w0, (short)w1, (short)w2, (short)w3];

        public static Guesser Read(ReadOnlySpan<byte> state)
        {
            return new()
            {
                h0 = At(state, 0), h1 = At(state, 1), h2 = At(state, 2), h3 = At(state, 3), w0 = At(state, 4),
                w1 = At(state, 5), w2 = At(state, 6), w3 = At(state, 7),
            };
            static short At(ReadOnlySpan<byte> state, int index) => BinaryPrimitives.ReadInt16BigEndian(state[(index * 2)..]);
        }
    }
}

/// <summary>Unpacks a sound from its beginning to its end.</summary>
public sealed class QoaReader
{
    /// <summary>Bytes before the first frame, and those that say what the sound is like.</summary>
    const int Start = 8;
    public const int HeadLength = 12;

    readonly byte[] file;
    readonly Qoa.Guesser[] guessers;    // of each channel
    readonly short[] slice;             // the last that was unpacked
    int at = Start, packed, taken, unpacked;

    public int Channels { get; }

    /// <summary>In samples of each channel.</summary>
    public int Length { get; }

    public QoaReader(byte[] file)
    {
        this.file = file;
        if (SecondsOf(file) <= 0) throw new InvalidDataException("This is no sound.");
        Length = (int)BinaryPrimitives.ReadUInt32BigEndian(file.AsSpan(4));
        Channels = file[8];
        guessers = new Qoa.Guesser[Channels];
        slice = new short[Qoa.Slice * Channels];
    }

    /// <summary>How long a sound lasts, by the first bytes of its file; 0 when they are not those of a sound.</summary>
    public static float SecondsOf(ReadOnlySpan<byte> head) =>
        head.Length >= HeadLength && head.StartsWith("qoaf"u8) && head[8] is 1 or 2 &&
        (BinaryPrimitives.ReadUInt32BigEndian(head[8..]) & 0xFFFFFF) == Qoa.Rate
            ? BinaryPrimitives.ReadUInt32BigEndian(head[4..]) / (float)Qoa.Rate
            : 0;

    public void Rewind()
    {
        at = Start;
        packed = 0;
        taken = 0;
        unpacked = 0;
    }

    /// <summary>Fills as much as there is, channels side by side, and returns how much that was: 0 at the end.</summary>
    public int Read(Span<short> samples)
    {
        var filled = 0;
        while (filled < samples.Length)
        {
            if (taken == unpacked && !UnpackSlice()) break;
            var count = Math.Min(samples.Length - filled, unpacked - taken);
            slice.AsSpan(taken, count).CopyTo(samples[filled..]);
            taken += count;
            filled += count;
        }
        return filled;
    }

    bool UnpackSlice()
    {
        if (packed == 0 && !BeginFrame()) return false;
        var count = Math.Min(Qoa.Slice, packed);
        for (var channel = 0; channel < Channels; channel++, at += 8)
            Unpack(BinaryPrimitives.ReadUInt64BigEndian(file.AsSpan(at)), ref guessers[channel], channel, count);
        packed -= count;
        taken = 0;
        unpacked = count * Channels;
        return true;
    }

    bool BeginFrame()
    {
        if (at + 8 > file.Length) return false;
        int length = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(at + 4)), slices = (length + Qoa.Slice - 1) / Qoa.Slice;
        // What was cut off is left out.
        if (length is 0 or > Qoa.FrameLength || at + 8 + Channels * (16 + slices * 8) > file.Length) return false;
        at += 8;
        foreach (ref var guesser in guessers.AsSpan())
        {
            guesser = Qoa.Guesser.Read(file.AsSpan(at));
            at += 16;
        }
        packed = length;
        return true;
    }

    void Unpack(ulong packedSlice, ref Qoa.Guesser guesser, int place, int count)
    {
        var steps = Qoa.Steps[packedSlice >> 60];
        for (var i = 0; i < count; i++, place += Channels)
        {
            packedSlice <<= i == 0 ? 4 : 3;
            var off = steps[packedSlice >> 61];
            var heard = Math.Clamp(guesser.Guess + off, short.MinValue, short.MaxValue);
            guesser.Learn(heard, off);
            slice[place] = (short)heard;
        }
    }
}
