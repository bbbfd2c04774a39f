using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// The player's own files. Beside each lies what it was when the game was last played on an earlier day, or at first. A
/// file that cannot be read is set aside, never written over, and the older one takes its place.
/// </summary>
static class KeptFile
{
    static string Older(string path) => path + ".old";

    /// <summary>Called before a file is written anew.</summary>
    public static void Keep(string path)
    {
        if (File.Exists(path) && (!File.Exists(Older(path)) || File.GetLastWriteTime(path).Date != DateTime.Today))
            SafeFile.Write(Older(path), File.ReadAllBytes(path));
    }

    /// <param name="read">Gives null when it can make nothing of the file.</param>
    /// <exception cref="IOException">Another program does not let go of it.</exception>
    /// <exception cref="UnauthorizedAccessException">The player may not read it.</exception>
    public static T Load<T>(string path, Func<T> read) where T : class
    {
        using var hold = File.Exists(path) ? SafeFile.Open(path) : null;    // a locked file is not damaged
        var content = read();
        if (content != null || !File.Exists(path)) return content;
        hold?.Dispose();
        var aside = SafeFile.SetAside(path);
        if (!File.Exists(Older(path)))
        {
            TavoLog.Warning($"{path} is damaged. It is kept as {aside}.");
            return null;
        }
        TavoLog.Warning($"{path} is damaged. It is kept as {aside}; the game goes on with an older one.");
        File.Move(Older(path), path);
        return Load(path, read);
    }

    public static void Delete(string path)
    {
        if (File.Exists(path)) File.Delete(path);
        if (File.Exists(Older(path))) File.Delete(Older(path));
    }
}
