using System.Text;

namespace Lampwarden.Framework;

/// <summary>The one file cipher: every file of the game goes through it, and those that matter are replaced whole.</summary>
public class TavoFile
{
    public enum EncryptionMode { None = 0, Normal = 1, XOr = 2 }

    static readonly byte[] pattern = [0x4C, 0x9A, 0x37, 0xE1];

    /// <summary>What <see cref="EncryptionMode.Normal"/> files are locked with: 24 bytes.</summary>
    public static byte[] key;

    public static byte[] Encryption(byte[] data, EncryptionMode mode) => mode switch
    {
        EncryptionMode.Normal => TavoSecurity.Encrypt(key, data),
        EncryptionMode.XOr => Mix(data),
        _ => data,
    };

    public static byte[] Decryption(byte[] data, EncryptionMode mode) => mode switch
    {
        EncryptionMode.Normal => TavoSecurity.Decrypt(key, data),
        EncryptionMode.XOr => Mix(data),
        _ => data,
    };

    public static void SaveTextToFile(string fullPath, string dataStr, EncryptionMode mode) =>
        Write(fullPath, Encryption(Encoding.UTF8.GetBytes(dataStr), mode));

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

    /// <summary>Whenever the power goes, there is the old file or the new one.</summary>
    internal static void Write(string fullPath, byte[] data)
    {
        var beside = fullPath + ".new";
        using (var file = File.Create(beside))
        {
            file.Write(data);
            file.Flush(true);
        }
        File.Move(beside, fullPath, true);
    }

    // In place: a table of a bundle is read in one pass without a copy.
    static byte[] Mix(byte[] data)
    {
        for (var i = 0; i < data.Length; i++) data[i] ^= pattern[i & 3];
        return data;
    }
}
