namespace Lampwarden.Engine;

/// <summary>A sound or a piece of music. Its file is read when it is heard; only that of a sound is kept, for it is small.</summary>
/// <param name="length">In seconds.</param>
public sealed class AudioClip(string name, float length, Func<byte[]> read)
{
    const float LongestKept = 10;

    byte[]? file;

    public string Name { get; } = name;
    public float Length { get; } = length;

    internal QoaReader Open() => new(Length > LongestKept ? read() : file ??= read());

    public override string ToString() => Name;
}

sealed class AudioClipLoader : Loader<AudioClip>
{
    public override string[] Extensions => [".qoa"];

    public override AudioClip Read(ContentFile file)
    {
        using var stream = file.Open();
        var head = new byte[QoaReader.HeadLength];
        stream.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        return QoaReader.SecondsOf(head) is > 0 and var length
            ? new(file.Name, length, file.ReadBytes)
            : throw new InvalidDataException("This is no sound.");
    }
}
