namespace Lampwarden.Framework;

/// <summary>The checksum of gzip and zip files.</summary>
public static class Crc32
{
    static readonly uint[] table = [.. Enumerable.Range(0, 256).Select(n =>
    {
        var value = (uint)n;
        for (var bit = 0; bit < 8; bit++) value = (value & 1) == 0 ? value >> 1 : value >> 1 ^ 0xEDB88320;
        return value;
    })];

    /// <summary>Goes on from the checksum of the bytes before; that of no bytes is 0.</summary>
    public static uint Add(uint crc, ReadOnlySpan<byte> data)
    {
        crc = ~crc;
        foreach (var b in data) crc = crc >> 8 ^ table[(byte)crc ^ b];
        return ~crc;
    }
}
