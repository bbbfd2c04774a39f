namespace Lampwarden.Tests;

/// <summary>A folder that is gone after the test.</summary>
public sealed class TempFolder : IDisposable
{
    const string mark = "lampwarden-";

    static TempFolder() => ForgetOld();

    public string Path { get; } = Directory.CreateTempSubdirectory(mark).FullName;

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

    // Tests that were killed have left theirs. None lasts for a day.
    static void ForgetOld()
    {
        foreach (var folder in Directory.GetDirectories(System.IO.Path.GetTempPath(), mark + "*"))
        {
            try
            {
                if (Directory.GetLastWriteTimeUtc(folder) < DateTime.UtcNow.AddDays(-1)) Directory.Delete(folder, recursive: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }    // another's, or gone by now
        }
    }
}
