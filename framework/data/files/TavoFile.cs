using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>The one file cipher: every ciphered file of the game goes through it.</summary>
public class TavoFile
{
    public enum EncryptionMode { None = 0, Normal = 1, XOr = 2 }

    // The pattern of the simplest cipher. It keeps curious eyes from the tables of a bundle, no more. The packer uses it too.
    static readonly byte[] pattern = [0x4C, 0x9A, 0x37, 0xE1];

    static byte[] key;
    static string keyFolder;

    static byte[] Key
    {
        get
        {
            if (keyFolder == DataFolder.Path) return key;
            key = FileKey.Of("files");
            keyFolder = DataFolder.Path;
            return key;
        }
    }

    /// <summary>In mode <see cref="EncryptionMode.XOr"/> the given array itself is changed and returned.</summary>
    public static byte[] Encryption(byte[] data, EncryptionMode mode) => mode switch
    {
        EncryptionMode.Normal => TavoSecurity.Encrypt(Key, data),
        EncryptionMode.XOr => Mix(data),
        _ => data,
    };

    public static byte[] Decryption(byte[] data, EncryptionMode mode) => mode switch
    {
        EncryptionMode.Normal => TavoSecurity.Decrypt(Key, data),
        EncryptionMode.XOr => Mix(data),
        _ => data,
    };

    public static void SaveTextToFile(string fullPath, string dataStr, EncryptionMode mode) =>
        SafeFile.Write(fullPath, Encryption(Encoding.UTF8.GetBytes(dataStr), mode));

    /// <summary>The text, or null when there is no file or it cannot be read.</summary>
    public static string LoadTextFromFile(string fullPath, EncryptionMode mode)
    {
        if (!File.Exists(fullPath)) return null;
        try
        {
            return Encoding.UTF8.GetString(Decryption(File.ReadAllBytes(fullPath), mode));
        }
        catch (Exception error)
        {
            TavoLog.Error($"TavoFile: Load {fullPath} failed: {error.Message}");
            return null;
        }
    }

    static byte[] Mix(byte[] data)
    {
        for (var i = 0; i < data.Length; i++) data[i] ^= pattern[i & 3];
        return data;
    }
}
