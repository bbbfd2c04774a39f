using System.Text;

namespace Lampwarden.Engine;

/// <summary>
/// Files that must never be half written. The new content goes to a file beside the old one, reaches the disk,
/// and then takes its place in one step: after a crash or a power cut there is the old file or the new one.
/// </summary>
public static class SafeFile
{
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = path + ".new";
        using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(beside, path, overwrite: true);
    }

    /// <summary>Moves a file that cannot be read out of the way, so that nothing overwrites it.</summary>
    /// <returns>Its new name.</returns>
    public static string SetAside(string path)
    {
        for (var i = 1; ; i++)
        {
            var aside = $"{path}.broken{i}";
            if (File.Exists(aside)) continue;
            File.Move(path, aside);
            return aside;
        }
    }
}
