using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// What a texture looks like at half its size, a quarter and so on, for drawing it small. Made here, since graphics in
/// software take ten times as long.
/// </summary>
static class SmallCopies
{
    /// <summary>How many pixels a picture has together with all of its copies, and how many pictures that are.</summary>
    public static (int Pixels, int Levels) Count(int width, int height)
    {
        var pixels = width * height;
        var levels = 1;
        for (; width > 1 || height > 1; levels++)
        {
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            pixels += width * height;
        }
        return (pixels, levels);
    }

    /// <summary>Writes each copy, down to a single pixel, after the picture that lies at the beginning.</summary>
    public static void Append(Span<byte> all, int width, int height)
    {
        var rest = MemoryMarshal.Cast<byte, uint>(all);
        while (width > 1 || height > 1)
        {
            var next = rest[(width * height)..];
            Halve(rest, width, height, next);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            rest = next;
        }
    }

    // Compiled at full speed at once, since the first picture waits for it.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Halve(ReadOnlySpan<uint> from, int width, int height, Span<uint> to)
    {
        var (right, down) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
        for (int y = 0, i = 0; y < Math.Max(1, height / 2); y++)
        {
            var row = from[(y * 2 * width)..];
            for (var x = 0; x < Math.Max(1, width / 2); x++)
                to[i++] = Mean(row[x * 2], row[x * 2 + right], row[x * 2 + down], row[x * 2 + down + right]);
        }
    }

    // Two channels at a time, with room between them for the sum.
    static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint two = 0x00FF00FF, half = 0x00020002;
        var low = (a & two) + (b & two) + (c & two) + (d & two) + half >> 2 & two;
        var high = (a >> 8 & two) + (b >> 8 & two) + (c >> 8 & two) + (d >> 8 & two) + half >> 2 & two;
        return low | high << 8;
    }
}
