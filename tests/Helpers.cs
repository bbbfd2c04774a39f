using Lampwarden.Engine;

namespace Lampwarden.Tests;

/// <summary>A folder that is gone after the test.</summary>
public sealed class TempFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("lampwarden-").FullName;

    public void Write(string name, string text)
    {
        var full = System.IO.Path.Combine(Path, name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}

/// <summary>The game's content for one test: only what the test has written, or that on top of the real one.</summary>
public sealed class ContentFolder : IDisposable
{
    readonly TempFolder folder = new();
    readonly string[] rootsBefore = [.. Resources.Roots];

    public string Folder => folder.Path + "/content";

    public ContentFolder(bool onTop = false) =>
        Resources.SetRoots([folder.Path + "/content", folder.Path + "/build/made", .. onTop ? rootsBefore : []]);

    public void Write(string name, string text)
    {
        folder.Write("content/" + name, text);
        Resources.Forget();
    }

    /// <summary>What the build has made from recipes; it comes second.</summary>
    public void WriteBuilt(string name, string text)
    {
        folder.Write("build/made/" + name, text);
        Resources.Forget();
    }

    public void Dispose()
    {
        Resources.SetRoots(rootsBefore);
        folder.Dispose();
    }
}

/// <summary>Hears what is logged as a warning or worse, and keeps it off the screen.</summary>
public sealed class LogWatch : IDisposable
{
    readonly TextWriter outputBefore = Log.Output;

    public LogWatch()
    {
        Log.Output = null;
        Log.DeliverWaiting();    // tests wander between threads: the present one is the main thread now
        Log.Entry += Hear;
    }

    public List<string> Lines { get; } = [];

    /// <summary>Everything, mere notes too, each with its type before it: "Log: …".</summary>
    public List<string> All { get; } = [];

    /// <summary>Exactly these lines since the last look.</summary>
    public void Expect(params string[] lines)
    {
        Assert.Equal(lines, Lines);
        Lines.Clear();
    }

    void Hear(string message, string stack, LogType type)
    {
        All.Add($"{type}: {message}");
        if (type != LogType.Log) Lines.Add(message);
    }

    public void Dispose()
    {
        Log.Entry -= Hear;
        Log.Output = outputBefore;
    }
}

/// <summary>The machine stands somewhere else for one test. Windows does not go along, and stays where it is.</summary>
public sealed class InTimeZone : IDisposable
{
    readonly string before = Environment.GetEnvironmentVariable("TZ");

    public InTimeZone(string zone) => MoveTo(zone);
    public void Dispose() => MoveTo(before);

    static void MoveTo(string zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        TimeZoneInfo.ClearCachedData();
    }
}
