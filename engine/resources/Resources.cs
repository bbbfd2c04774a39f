using System.Reflection;
using System.Xml;

namespace Lampwarden.Engine;

/// <summary>
/// What the game ships with, by path without extension ("GUI/CommonIcon", "Data/Config/System") and by type.
/// What is missing is null, and remembered as missing; only broken data is an error, and is logged.
/// </summary>
public static class Resources
{
    static ContentIndex? index;
    static string[] roots = DefaultRoots();

    /// <summary>The folders that hold content, most important first. A name in an earlier one hides that in a later one.</summary>
    public static IReadOnlyList<string> Roots => roots;

    /// <summary>Rises whenever files may have changed; whoever keeps something made from them looks whether it has risen.</summary>
    public static int Version { get; private set; }

    static ContentIndex Index => index ??= new ContentIndex(newer.Concat(roots.SelectMany(ContentIndex.FilesBelow)));

    static ContentFile[] newer = [];

    /// <summary>Files from elsewhere that hide those of the folders, most important first: an update that was downloaded.</summary>
    public static void SetNewer(IEnumerable<ContentFile> files)
    {
        newer = [.. files];
        Forget();
    }

    public static void SetRoots(params string[] folders)
    {
        roots = folders;
        Forget();
        if (watchers.Count == 0) return;
        foreach (var watcher in watchers) watcher.Dispose();
        watchers.Clear();
        WatchFiles();
    }

    /// <summary>Everything in a folder and below, as content that counts its paths from there.</summary>
    public static IEnumerable<ContentFile> FilesBelow(string root) => ContentIndex.FilesBelow(root);

    /// <summary>Forgets what was loaded and which files there are.</summary>
    public static void Forget()
    {
        index = null;
        Version++;
    }

    /// <summary>From now on, a file that is edited while the game runs shows when something is next made from it.</summary>
    public static void WatchFiles()
    {
        foreach (var root in roots.Where(Directory.Exists))
        {
            var watcher = new FileSystemWatcher(root) { IncludeSubdirectories = true };
            watcher.Changed += (_, _) => FileChanged();
            watcher.Created += (_, _) => FileChanged();
            watcher.Deleted += (_, _) => FileChanged();
            watcher.Renamed += (_, _) => FileChanged();
            try { watcher.EnableRaisingEvents = true; }
            catch (IOException error)    // other programs of the user watch as many files as the system allows
            {
                Log.Warning($"Files that are edited while the game runs do not show: {error.Message}");
                watcher.Dispose();
                return;
            }
            watchers.Add(watcher);
        }
    }

    // Comes on a thread of the watcher, and often several times for one file.
    static void FileChanged()
    {
        if (Interlocked.Exchange(ref isForgetting, 1) == 1) return;
        GameLoop.Post(() =>
        {
            isForgetting = 0;
            Forget();
        });
    }

    static readonly List<FileSystemWatcher> watchers = [];
    static int isForgetting;

    public static T? Load<T>(string path) where T : class
    {
        var known = LoadedContent<T>.Current;
        if (known.TryGetValue(path, out var found)) return found;
        var loader = LoadedContent<T>.Loader;
        found = Index.Find(path, loader.Extensions) is { } file ? Read(loader, file) : loader.Find(path);
        if (found == null || loader.IsShared) known[path] = found;
        return found;
    }

    /// <summary>The same for a type that is known only while the game runs.</summary>
    public static object? Load(Type type, string path) => UntypedLoad(type)?.Invoke(path);

    /// <summary>Whether things of the type are loaded by path.</summary>
    public static bool IsContent(Type type) => UntypedLoad(type) != null;

    static readonly Dictionary<Type, Func<string, object?>> untypedLoads = [];
    static readonly MethodInfo findUntypedLoad = typeof(Resources).GetMethod(nameof(FindUntypedLoad), BindingFlags.Static | BindingFlags.NonPublic)!;

    static Func<string, object?>? UntypedLoad(Type type)
    {
        if (type.IsValueType) return null;
        if (!untypedLoads.TryGetValue(type, out var load) &&
            findUntypedLoad.MakeGenericMethod(type).Invoke(null, null) is Func<string, object?> found)
            untypedLoads[type] = load = found;
        return load;
    }

    /// <summary>What is shown in place of a missing one, or null.</summary>
    public static object? StandIn(Type type) => findStandIn.MakeGenericMethod(type).Invoke(null, null);

    static readonly MethodInfo findStandIn = typeof(Resources).GetMethod(nameof(FindStandIn), BindingFlags.Static | BindingFlags.NonPublic)!;
    static object? FindStandIn<T>() where T : class => LoadedContent<T>.Loader.StandIn;

    static Func<string, object?>? FindUntypedLoad<T>() where T : class => Registry<Loader<T>>.Names.Count > 0 ? Load<T> : null;

    /// <summary>All that lies directly in a folder, by bare name in ordinal order. What is broken is left out.</summary>
    public static (string Name, T Content)[] LoadAll<T>(string folder) where T : class
    {
        var all = new List<(string, T)>();
        foreach (var name in Index.NamesIn(folder, LoadedContent<T>.Loader.Extensions))
            if (Load<T>(folder + "/" + name) is { } content) all.Add((name, content));
        return [.. all];
    }

    /// <summary>All that one file holds, in its order: the sprites of a sheet.</summary>
    public static T[] LoadSheet<T>(string path) where T : class
    {
        var loader = LoadedContent<T>.Loader;
        return Index.Find(path, loader.Extensions) is { } file ? ReadSheet(loader, file) : loader.FindSheet(path);
    }

    /// <summary>The names of the files directly in a folder, in ordinal order.</summary>
    public static string[] NamesIn(string folder, params string[] extensions) => [.. Index.NamesIn(folder, extensions)];

    /// <summary>The files directly in a folder, unread: for callers with a way of their own to read them.</summary>
    public static ContentFile[] FilesIn(string folder, params string[] extensions) =>
        [.. Index.NamesIn(folder, extensions).Select(name => FileOf(folder == "" ? name : folder + "/" + name, extensions)!)];

    public static ContentFile? FileOf(string path, params string[] extensions) => Index.Find(path, extensions);

    public static bool Has(string path, params string[] extensions) => FileOf(path, extensions) != null;

    /// <summary>Drops one resource; whoever asks next gets it read anew.</summary>
    public static void Release<T>(T content) where T : class
    {
        foreach (var (path, known) in LoadedContent<T>.Current)
            if (ReferenceEquals(known, content)) LoadedContent<T>.Current.Remove(path);
    }

    /// <summary>Drops what nobody but this class still holds, after a full collection.</summary>
    public static void ReleaseUnused()
    {
        var loaded = LoadedContent.All.ToArray();
        foreach (var kind in loaded) kind.HoldWeakly();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        foreach (var kind in loaded) kind.HoldAgain();
    }

    internal static T? Read<T>(Loader<T> loader, ContentFile file) where T : class => Read(loader.Read, file);
    internal static T[] ReadSheet<T>(Loader<T> loader, ContentFile file) where T : class => Read(loader.ReadSheet, file) ?? [];

    static T? Read<T>(Func<ContentFile, T?> read, ContentFile file) where T : class
    {
        try { return read(file); }
        catch (Exception error)
        {
            var line = error is XmlException { LineNumber: > 0 } broken ? $":{broken.LineNumber}" : "";
            Log.Error($"{file.Place}{line}  {error.Message}");
            return null;
        }
    }

    // Beside the program when it was installed, above it in a clone. What the build makes comes second, in folders that hold nothing
    // else: every file that changes there has all content read anew.
    static string[] DefaultRoots()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
        {
            var content = Path.Combine(at.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "GUI")))
                return [content, Path.Combine(at.FullName, "build", "sound"), Path.Combine(at.FullName, "build", "made")];
        }
        return [];
    }
}
