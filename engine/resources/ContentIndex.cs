namespace Lampwarden.Engine;

/// <summary>Which files there are, by path and by folder. Found out once, so that a miss costs nothing.</summary>
sealed class ContentIndex
{
    readonly Dictionary<string, List<ContentFile>> files = [];
    readonly Dictionary<string, SortedSet<string>> folders = [];

    /// <param name="all">Most important first: the first of several with the same name and kind is the one that counts.</param>
    public ContentIndex(IEnumerable<ContentFile> all)
    {
        foreach (var file in all)
        {
            if (!files.TryGetValue(file.Path, out var sameName)) files[file.Path] = sameName = [];
            sameName.Add(file);
            var folder = file.Path[..Math.Max(0, file.Path.LastIndexOf('/'))];
            if (!folders.TryGetValue(folder, out var names)) folders[folder] = names = new SortedSet<string>(StringComparer.Ordinal);
            names.Add(file.Name);
        }
    }

    /// <summary>The file of that name with the most wanted of the extensions; none given means any.</summary>
    public ContentFile? Find(string path, string[] extensions)
    {
        if (!files.TryGetValue(path, out var sameName)) return null;
        if (extensions.Length == 0) return sameName[0];
        foreach (var extension in extensions)
            foreach (var file in sameName)
                if (file.Extension == extension) return file;
        return null;
    }

    public IEnumerable<string> NamesIn(string folder, string[] extensions) =>
        folders.TryGetValue(folder, out var names)
            ? names.Where(name => Find(folder == "" ? name : folder + "/" + name, extensions) != null)
            : [];

    public static IEnumerable<ContentFile> FilesBelow(string root)
    {
        if (!Directory.Exists(root)) yield break;
        var rootName = Path.GetFileName(Path.TrimEndingDirectorySeparator(root));
        foreach (var full in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.GetRelativePath(root, full).Replace('\\', '/');
            var extension = Path.GetExtension(name);
            yield return new ContentFile(name[..^extension.Length], extension.ToLowerInvariant(), rootName + "/" + name, () => File.OpenRead(full));
        }
    }
}
