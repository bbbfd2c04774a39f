using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Server;

/// <summary>What only one side may know. The store holds digests, from which nothing can be read back.</summary>
static class Secret
{
    const int Rounds = 210_000;

    public static string NewToken() => Convert.ToHexString(RandomNumberGenerator.GetBytes(32));

    /// <summary>A fast digest, which is enough for tokens and device secrets: they are long and random.</summary>
    public static byte[] Digest(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    /// <summary>The digest of a password. It is slow on purpose, since people choose passwords that can be guessed.</summary>
    public static byte[] Hash(string password, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32);

    public static byte[] NewSalt() => RandomNumberGenerator.GetBytes(16);

    public static bool Same(byte[]? a, byte[]? b) => a != null && b != null && CryptographicOperations.FixedTimeEquals(a, b);
}
