using System.Buffers.Binary;

namespace Lampwarden.Engine;

/// <summary>A sound or a piece of music, as its file has it. It is unpacked when it is played.</summary>
public sealed class AudioClip(string name, string kind, byte[] data)
{
    public string Name { get; } = name;

    /// <summary>In seconds.</summary>
    public float Length { get; } = MeasureLength(kind, data);

    /// <summary>The file's extension, which tells its form: ".wav", ".qoa" or ".ogg".</summary>
    internal string Kind { get; } = kind;
    internal byte[] Data { get; } = data;

    public override string ToString() => Name;

    // Each form says it in its own place; nothing needs to be unpacked for it.
    static float MeasureLength(string kind, ReadOnlySpan<byte> data)
    {
        var length = kind switch
        {
            ".wav" when data.StartsWith("RIFF"u8) => WaveLength(data),
            ".qoa" when data.StartsWith("qoaf"u8) =>
                BinaryPrimitives.ReadUInt32BigEndian(data[4..]) / (float)(BinaryPrimitives.ReadUInt32BigEndian(data[8..]) & 0xFFFFFF),
            ".ogg" when data.StartsWith("OggS"u8) =>
                BinaryPrimitives.ReadInt64LittleEndian(data[(data.LastIndexOf("OggS"u8) + 6)..]) / (float)BinaryPrimitives.ReadInt32LittleEndian(data[40..]),
            _ => 0,
        };
        return length > 0 && float.IsFinite(length) ? length : throw new InvalidDataException("This is no sound.");
    }

    static float WaveLength(ReadOnlySpan<byte> data)
    {
        var bytesPerSecond = 0f;
        for (var at = 12; at + 8 < data.Length;)
        {
            var size = BinaryPrimitives.ReadInt32LittleEndian(data[(at + 4)..]);
            if (data[at..].StartsWith("fmt "u8)) bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(data[(at + 16)..]);
            if (data[at..].StartsWith("data"u8)) return size / bytesPerSecond;
            if (size < 0) break;
            at += 8 + size + size % 2;
        }
        return 0;
    }
}

sealed class AudioClipLoader : Loader<AudioClip>
{
    public override string[] Extensions => [".wav", ".qoa", ".ogg"];
    public override AudioClip Read(ContentFile file) => new(file.Name, file.Extension, file.ReadBytes());
}
