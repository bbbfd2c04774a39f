using System.Security.Cryptography;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>
/// The pair that signs resource sets, made when it is first needed. The private half stays with whoever publishes,
/// outside the clone; the public one goes into the build.
/// </summary>
static class SigningKey
{
    public static string Private(string build)
    {
        var file = DataFolder.File("resource-signing.key");
        using var pair = RSA.Create(3072);
        if (File.Exists(file)) pair.ImportRSAPrivateKey(Convert.FromBase64String(File.ReadAllText(file)), out _);
        else
        {
            SafeFile.Write(file, Convert.ToBase64String(pair.ExportRSAPrivateKey()));
            if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        SafeFile.Write($"{build}/Data/Config/URPublicKey.txt", Convert.ToBase64String(pair.ExportSubjectPublicKeyInfo()));
        return Convert.ToBase64String(pair.ExportRSAPrivateKey());
    }
}
