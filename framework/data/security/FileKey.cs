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

    /// <summary>Called before any save is read: one whose key is there but may not be read would count as damaged.</summary>
    /// <exception cref="UnauthorizedAccessException">A key is there but may not be read.</exception>
    public static void CheckAll()
    {
        foreach (var name in (string[])["files", "vault", "main"]) Of(name);
    }

    public static byte[] Of(string name) =>
        SafeFile.Once(DataFolder.File(name + ".key"), () => RandomNumberGenerator.GetBytes(Length), key => key.Length == Length);
}
