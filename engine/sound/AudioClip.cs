using System.Buffers.Binary;

namespace Lampwarden.Engine;

/// <summary>A sound or a piece of music: a wave file.</summary>
public sealed class AudioClip
{
    readonly Func<byte[]> read;
    byte[]? bytes;

    public AudioClip(string name, float length, Func<byte[]> read)
    {
        Name = name;
        Length = length;
        this.read = read;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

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
}

sealed class AudioClipLoader : Loader<AudioClip>
{
    public override string[] Extensions => [".wav"];

    public override AudioClip Read(ContentFile file)
    {
        using var stream = file.Open();
        return new AudioClip(file.Name, LengthOf(new BinaryReader(stream)), file.ReadBytes);
    }

    static float LengthOf(BinaryReader wave)
    {
        if (!Name(wave).SequenceEqual("RIFF"u8)) throw new InvalidDataException("This is no wave file.");
        wave.ReadInt32();
        Name(wave);
        for (var bytesPerSecond = 0; ;)
        {
            var part = Name(wave);
            var size = wave.ReadUInt32();
            if (part.SequenceEqual("data"u8)) return (float)size / bytesPerSecond;
            var content = wave.ReadBytes((int)(size + (size & 1)));
            if (part.SequenceEqual("fmt "u8)) bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(content.AsSpan(8));
        }
    }

    static byte[] Name(BinaryReader wave) => wave.ReadBytes(4) is { Length: 4 } name ? name : throw new InvalidDataException("This wave file is torn.");
}
