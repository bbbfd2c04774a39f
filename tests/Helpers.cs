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

/// <summary>Hears what is logged as a warning or worse, and keeps it off the screen.</summary>
public sealed class LogWatch : IDisposable
{
    readonly TextWriter outputBefore = Log.Output;

    public LogWatch()
    {
        Log.Output = null;
        Log.Entry += Hear;
    }

    public List<string> Lines { get; } = [];

    /// <summary>Exactly these lines since the last look.</summary>
    public void Expect(params string[] lines)
    {
        Assert.Equal(lines, Lines);
        Lines.Clear();
    }

    void Hear(string message, string stack, LogType type)
    {
        if (type != LogType.Log) Lines.Add(message);
    }

    public void Dispose()
    {
        Log.Entry -= Hear;
        Log.Output = outputBefore;
    }
}
