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

    /// <summary>A file that may not be read, not even by root.</summary>
    public void Forbid(string name)
    {
        File.Delete(System.IO.Path.Combine(Path, name));
        File.CreateSymbolicLink(System.IO.Path.Combine(Path, name), "/proc/sys/vm/compact_memory");    // can only be written to
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
