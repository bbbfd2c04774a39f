using System.Buffers.Binary;

namespace Lampwarden.Engine;

/// <summary>A sound or a piece of music. Its file is read when it is first heard, and unpacked while it plays.</summary>
/// <param name="length">In seconds.</param>
/// <param name="kind">The file's extension, which tells its form.</param>
public sealed class AudioClip(string name, float length, Func<byte[]> read, string kind = ".wav")
{
    byte[]? bytes;

    public string Name { get; } = name;
    public float Length { get; } = length;
    internal string Kind { get; } = kind;

    /// <summary>Of a short clip that has been heard.</summary>
    internal Samples? Samples;

    // At a fixed place, since the device reads from it while it plays.
    internal byte[] Bytes
    {
        get
        {
            if (bytes != null) return bytes;
            var file = read();
            bytes = GC.AllocateUninitializedArray<byte>(file.Length, pinned: true);
            file.CopyTo(bytes, 0);
            return bytes;
        }
    }

    public override string ToString() => Name;
}

sealed class AudioClipLoader : Loader<AudioClip>
{
    const int HeadLength = 4096;

    public override string[] Extensions => [".wav", ".qoa", ".ogg"];
    // Most forms tell their length at once; one only at its end.
    public override AudioClip Read(ContentFile file) =>
        new(file.Name, LengthOf(file.Extension, file.Extension == ".ogg" ? file.ReadBytes() : file.ReadHead(HeadLength)), file.ReadBytes, file.Extension);

    /// <summary>Each form says it in its own place; nothing needs to be unpacked for it.</summary>
    internal static float LengthOf(string kind, ReadOnlySpan<byte> file)
    {
        var length = kind switch
        {
            ".wav" when file.StartsWith("RIFF"u8) => LengthOfWave(file),
            ".qoa" when file.StartsWith("qoaf"u8) =>
                BinaryPrimitives.ReadUInt32BigEndian(file[4..]) / (float)(BinaryPrimitives.ReadUInt32BigEndian(file[8..]) & 0xFFFFFF),
            ".ogg" when file.StartsWith("OggS"u8) =>
                BinaryPrimitives.ReadInt64LittleEndian(file[(file.LastIndexOf("OggS"u8) + 6)..]) / (float)BinaryPrimitives.ReadInt32LittleEndian(file[40..]),
            _ => 0,
        };
        return length > 0 && float.IsFinite(length) ? length : throw new InvalidDataException("This is no sound.");
    }

    static float LengthOfWave(ReadOnlySpan<byte> file)
    {
        var bytesPerSecond = 0f;
        for (var at = 12; at + 20 < file.Length;)
        {
            var size = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
            if (file[at..].StartsWith("fmt "u8)) bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 16)..]);
            if (file[at..].StartsWith("data"u8)) return size / bytesPerSecond;
            if (size < 0) break;
            at += 8 + size + size % 2;
        }
        return 0;
    }
}
