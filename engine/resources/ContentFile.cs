namespace Lampwarden.Engine;

/// <summary>A file of the content, in a folder or in a bundle.</summary>
/// <param name="path">The name it is asked for by: "GUI/CommonIcon", with "/" and without extension.</param>
/// <param name="extension">".png", in lower case.</param>
/// <param name="place">What a message calls it: "content/GUI/CommonIcon.png".</param>
public sealed class ContentFile(string path, string extension, string place, Func<Stream> open)
{
    public string Path { get; } = path;
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
    public string Extension { get; } = extension;
    public string Place { get; } = place;

    public Stream Open() => open();

    /// <summary>A fresh array; the caller may change it.</summary>
    public byte[] ReadBytes()
    {
        using var stream = open();
        var all = new MemoryStream();
        stream.CopyTo(all);
        return all.ToArray();
    }

    public string ReadText()
    {
        using var reader = new StreamReader(open());
        return reader.ReadToEnd();
    }
}
