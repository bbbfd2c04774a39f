using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Framework;

/// <summary>Hex texts, MD5 digests and AES in the one form that all files of the game use.</summary>
public static class TavoSecurity
{
    static readonly byte[] noVector = new byte[16];

    public static byte[] HexStringToBytes(string s) => Convert.FromHexString(s);

    public static string BytesToHexString(byte[] bytes, bool upperOrLower) =>
        bytes == null ? "" : upperOrLower ? Convert.ToHexString(bytes) : Convert.ToHexStringLower(bytes);

    public static string MD5(string strText, bool upperOrLower) =>
        BytesToHexString(System.Security.Cryptography.MD5.HashData(Encoding.UTF8.GetBytes(strText)), upperOrLower);

    public static byte[] MD5(byte[] data, bool upperOrLower) => System.Security.Cryptography.MD5.HashData(data);

    public static string MD5Password(string source) => MD5(source, true);

    /// <summary>The digest of a file of any size, read piece by piece.</summary>
    public static string MD5File(string filename, bool upperOrLower)
    {
        try
        {
            using var file = File.OpenRead(filename);
            return BytesToHexString(System.Security.Cryptography.MD5.HashData(file), upperOrLower);
        }
        catch (Exception error)
        {
            throw new IOException("md5file() fail, error:" + error.Message, error);
        }
    }

    public static byte[] Encrypt(byte[] key, byte[] plainText)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.EncryptCbc(plainText, noVector);
    }

    public static byte[] Decrypt(byte[] key, byte[] cipherText)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.DecryptCbc(cipherText, noVector);
    }

    public static string Encrypt(byte[] key, string plainText) => BytesToHexString(Encrypt(key, Encoding.UTF8.GetBytes(plainText)), true);

    public static string Decrypt(byte[] key, string cipherText)
    {
        using var reader = new StreamReader(new MemoryStream(Decrypt(key, HexStringToBytes(cipherText))), Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
