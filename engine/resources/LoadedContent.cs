namespace Lampwarden.Engine;

/// <summary>What was loaded of one kind, dropped as a whole when the files change.</summary>
abstract class LoadedContent
{
    public static readonly List<LoadedContent> All = [];
    public abstract void HoldWeakly();
    public abstract void HoldAgain();
}

sealed class LoadedContent<T> : LoadedContent where T : class
{
    static readonly LoadedContent<T> only = new();
    readonly Dictionary<string, T?> known = [];
    readonly List<(string Path, WeakReference<T> Content)> weak = [];
    int version = Resources.Version;

    LoadedContent() => All.Add(this);

    public static Loader<T> Loader { get; } = FindLoader();

    public static Dictionary<string, T?> Current
    {
        get
        {
            if (only.version == Resources.Version) return only.known;
            only.version = Resources.Version;
            only.known.Clear();
            return only.known;
        }
    }

    public override void HoldWeakly()
    {
        foreach (var (path, content) in known)
            if (content != null) weak.Add((path, new WeakReference<T>(content)));
        known.Clear();
    }

    public override void HoldAgain()
    {
        foreach (var (path, content) in weak)
            if (content.TryGetTarget(out var alive)) known[path] = alive;
        weak.Clear();
    }

    static Loader<T> FindLoader() => Registry<Loader<T>>.Names.FirstOrDefault() is { } name
        ? Registry<Loader<T>>.Make(name)!
        : throw new InvalidOperationException($"There is no loader for {typeof(T).Name}.");
}
