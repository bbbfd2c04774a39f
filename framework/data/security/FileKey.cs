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

    public static byte[] Of(string name) =>
        SafeFile.Once(DataFolder.File(name + ".key"), () => RandomNumberGenerator.GetBytes(Length), key => key.Length == Length);
}
