using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Framework;

/// <summary>Locks texts that nobody but this installation may read: passwords, login tokens.</summary>
public static class Vault
{
    const int NonceLength = 12, TagLength = 16;

    public static string Lock(string text)
    {
        if (string.IsNullOrEmpty(text)) return "";
        var plain = Encoding.UTF8.GetBytes(text);
        var box = new byte[NonceLength + TagLength + plain.Length];
        var (nonce, tag, cipher) = Split(box);
        RandomNumberGenerator.Fill(nonce.Span);
        using var aes = new AesGcm(FileKey.Of("vault"), TagLength);
        aes.Encrypt(nonce.Span, plain, cipher.Span, tag.Span);
        return Convert.ToBase64String(box);
    }

    /// <summary>The text, or nothing when it was locked elsewhere or changed since.</summary>
    public static string Unlock(string locked)
    {
        if (string.IsNullOrEmpty(locked)) return "";
        try
        {
            var (nonce, tag, cipher) = Split(Convert.FromBase64String(locked));
            var plain = new byte[cipher.Length];
            using var aes = new AesGcm(FileKey.Of("vault"), TagLength);
            aes.Decrypt(nonce.Span, cipher.Span, tag.Span, plain);
            return Encoding.UTF8.GetString(plain);
        }
        catch (Exception error) when (error is CryptographicException or FormatException or ArgumentException)
        {
            TavoLog.Warning("A saved sign-in cannot be opened on this machine any more.");
            return "";
        }
    }

    static (Memory<byte> Nonce, Memory<byte> Tag, Memory<byte> Cipher) Split(byte[] box) =>
        (box.AsMemory(0, NonceLength), box.AsMemory(NonceLength, TagLength), box.AsMemory(NonceLength + TagLength));
}
