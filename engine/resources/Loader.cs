namespace Lampwarden.Engine;

/// <summary>
/// Reads one kind of resource. A loader only has to exist: <see cref="Resources"/> finds it by its type.
/// </summary>
public abstract class Loader<T> where T : class
{
    /// <summary>The files it reads, most wanted first: ".png".</summary>
    public abstract string[] Extensions { get; }

    /// <summary>Whatever it throws is logged with the file's name, and the resource counts as missing.</summary>
    public abstract T? Read(ContentFile file);

    /// <summary>Whether all callers share one result. Callers that may change it need one of their own.</summary>
    public virtual bool IsShared => true;

    /// <summary>For resources that are no files of their own, such as the sprites of an atlas; asked when no file fits.</summary>
    public virtual T? Find(string path) => null;

    /// <summary>All that one file holds, in its order: the sprites of a sheet.</summary>
    public virtual T[] ReadSheet(ContentFile file) => Read(file) is { } only ? [only] : [];

    /// <summary>The same for what is no file of its own.</summary>
    public virtual T[] FindSheet(string path) => [];

    /// <summary>What is shown where content asks for one that is missing, so that the gap is seen.</summary>
    public virtual T? StandIn => null;
}

sealed class TextLoader : Loader<string>
{
    public override string[] Extensions => [".txt", ".csv", ".ini", ".json", ".xml", ".lua"];
    public override bool IsShared => false;
    public override string Read(ContentFile file) => file.ReadText();
}

sealed class BytesLoader : Loader<byte[]>
{
    public override string[] Extensions => [".bytes", ".txt", ".csv", ".ini", ".json", ".xml", ".lua"];
    public override bool IsShared => false;
    public override byte[] Read(ContentFile file) => file.ReadBytes();
}

sealed class XmlLoader : Loader<XmlNode>
{
    public override string[] Extensions => [".xml"];
    public override bool IsShared => false;

    public override XmlNode Read(ContentFile file)
    {
        using var stream = file.Open();
        return XmlNode.Parse(stream, file.Place);
    }
}
