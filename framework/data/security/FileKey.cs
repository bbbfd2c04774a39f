using System.Security.Cryptography;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A secret of this installation, made when it is first needed and kept where only the player can read it.
/// Whoever copies a save without it copies nothing of use.
/// </summary>
public static class FileKey
{
    public const int Length = 24;

    public static byte[] Of(string name)
    {
        var file = DataFolder.File(name + ".key");
        if (File.Exists(file))
        {
            var known = File.ReadAllBytes(file);
            if (known.Length == Length) return known;
            TavoLog.Warning($"The key {name} is damaged and kept as {SafeFile.SetAside(file)}. What it locked cannot be opened any more.");
        }
        var key = RandomNumberGenerator.GetBytes(Length);
        SafeFile.Write(file, key);
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        return key;
    }
}
