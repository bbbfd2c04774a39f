using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// What a texture looks like at half its size, a quarter and so on, for drawing it small. Made here, since graphics in
/// software take ten times as long.
/// </summary>
static class SmallCopies
{
    /// <summary>The pixels, and behind them each copy, down to a single pixel.</summary>
    public static byte[] Append(byte[] pixels, int width, int height, out int levels)
    {
        levels = 1;
        var length = width * height;
        for (int w = width, h = height; w > 1 || h > 1; levels++)
        {
            (w, h) = (Math.Max(1, w / 2), Math.Max(1, h / 2));
            length += w * h;
        }
        var all = new byte[length * 4];
        pixels.CopyTo(all, 0);
        var rest = MemoryMarshal.Cast<byte, uint>(all.AsSpan());
        while (width > 1 || height > 1)
        {
            var next = rest[(width * height)..];
            Halve(rest, width, height, next);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            rest = next;
        }
        return all;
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
