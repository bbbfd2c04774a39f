using System.IO.Compression;

namespace Lampwarden.Engine;

/// <summary>
/// Content that comes and goes together: a zip file, or a folder of the plain content that stands for one.
/// Its names may be asked for in upper or lower case, with or without extension.
/// </summary>
public sealed class Bundle : IDisposable
{
    readonly ZipArchive? archive;
    readonly ContentFile[] files;
    readonly Dictionary<(Type, ContentFile), object?> known = [];

    Bundle(ZipArchive? archive, IEnumerable<ContentFile> files)
    {
        this.archive = archive;
        this.files = [.. files];
    }

    /// <summary>Throws when something is wrong with the file.</summary>
    public static Bundle Open(string path)
    {
        var archive = ZipFile.OpenRead(path);
        var bundleName = System.IO.Path.GetFileName(path);
        return new Bundle(archive, archive.Entries.Where(e => e.Name != "").Select(entry =>
        {
            var extension = System.IO.Path.GetExtension(entry.FullName);
            return new ContentFile(entry.FullName[..^extension.Length], extension.ToLowerInvariant(),
                bundleName + "/" + entry.FullName, () => Read(entry));
        }));
    }

    /// <summary>A folder of the content, without what lies in folders below it; null when nothing is there.</summary>
    public static Bundle? OfFolder(string folder)
    {
        var files = Resources.FilesIn(folder).Select(f => new ContentFile(f.Name, f.Extension, f.Place, f.Open)).ToArray();
        return files.Length == 0 ? null : new Bundle(null, files);
    }

    /// <summary>All that is inside, in its order, with extension.</summary>
    public IEnumerable<string> Names => files.Select(f => f.Path + f.Extension);

    public T? Load<T>(string name) where T : class
    {
        var loader = LoadedContent<T>.Loader;
        if (Find(name, loader.Extensions) is not { } file) return null;
        if (known.TryGetValue((typeof(T), file), out var found)) return (T?)found;
        var content = Resources.Read(loader, file);
        if (loader.IsShared) known[(typeof(T), file)] = content;
        return content;
    }

    /// <summary>All that one file holds: the sprites of a sheet. Null when there is no such file.</summary>
    public T[]? LoadSheet<T>(string name) where T : class =>
        Find(name, LoadedContent<T>.Loader.Extensions) is { } file ? Resources.ReadSheet(LoadedContent<T>.Loader, file) : null;

    /// <summary>All of one kind, with the names as they were packed.</summary>
    public IEnumerable<(string Name, T Content)> LoadAll<T>() where T : class
    {
        foreach (var file in files)
            if (LoadedContent<T>.Loader.Extensions.Contains(file.Extension) && Load<T>(file.Path + file.Extension) is { } content)
                yield return (file.Path, content);
    }

    public ContentFile? Find(string name, params string[] extensions)
    {
        foreach (var file in files)
            if (Is(file.Path + file.Extension) && (extensions.Length == 0 || extensions.Contains(file.Extension))) return file;
        foreach (var extension in extensions)
            foreach (var file in files)
                if (file.Extension == extension && Is(file.Path)) return file;
        return null;

        bool Is(string other) => string.Equals(name, other, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>What was loaded from it stays alive.</summary>
    public void Dispose() => archive?.Dispose();

    // Whole and at once: several may read one bundle by turns, even from another thread.
    static MemoryStream Read(ZipArchiveEntry entry)
    {
        lock (entry.Archive)
        {
            using var packed = entry.Open();
            var all = new MemoryStream((int)entry.Length);
            packed.CopyTo(all);
            all.Position = 0;
            return all;
        }
    }
}
