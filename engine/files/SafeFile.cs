using System.Text;

namespace Lampwarden.Engine;

/// <summary>
/// Files that must never be half written. The new content goes to a file beside the old one, reaches the disk,
/// and then takes its place in one step: after a crash or a power cut there is the old file or the new one.
/// </summary>
public static class SafeFile
{
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <param name="isSecret">Only the player can read it.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isSecret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using var file = new FileStream(beside, options);
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            File.Delete(beside);    // on a full disk every byte counts
            throw;
        }
        Replace(path, beside);
    }

    // Windows refuses this while a virus scanner or a backup looks at one of the two.
    static void Replace(string path, string beside)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(beside, path, overwrite: true);
                return;
            }
            catch (Exception error) when (OperatingSystem.IsWindows() && tries < 20 && error is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>Opens a file to read it. A backup or a virus scanner locks files for a moment: that is waited for.</summary>
    public static FileStream Open(string path)
    {
        for (var tries = 1; ; tries++)
        {
            try { return File.OpenRead(path); }
            catch (IOException) when (tries < 40 && File.Exists(path)) { Thread.Sleep(50); }
        }
    }

    public static byte[] Read(string path)
    {
        using var file = Open(path);
        var content = new byte[file.Length];
        file.ReadExactly(content);
        return content;
    }

    /// <summary>
    /// What is made once and must stay the same for good: a key, or who this machine is. So much hangs on it that it is
    /// kept twice.
    /// </summary>
    /// <exception cref="UnauthorizedAccessException">It is there, but may not be read. A new one in its place would lose all
    /// that hangs on it.</exception>
    public static byte[] Once(string path, Func<byte[]> make, Predicate<byte[]> isWhole)
    {
        string[] places = [path, path + ".twin"];
        Exception? refusal = null;
        var content = Array.Find(Array.ConvertAll(places, ReadWhole), static found => found != null);
        if (content == null && refusal != null) throw refusal;
        content ??= make();
        foreach (var place in places)
            if (!File.Exists(place)) Write(place, content, isSecret: true);
        return content;

        byte[]? ReadWhole(string place)
        {
            if (!File.Exists(place)) return null;
            byte[] found;
            try { found = Read(place); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                refusal = error;
                return null;
            }
            // After a power cut some disks give back nothing but zeros.
            if (found.AsSpan().ContainsAnyExcept((byte)0) && isWhole(found)) return found;
            Log.Warning($"{place} is damaged. It is kept as {SetAside(place)}.");
            return null;
        }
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
