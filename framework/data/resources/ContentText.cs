using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Texts of the content, plain or ciphered.</summary>
static class ContentText
{
    /// <summary>What counts as a text, the preferred kind first.</summary>
    public static readonly string[] Extensions = [".txt", ".csv", ".ini", ".json", ".xml", ".lua"];

    public static string Read(ContentFile file, TavoFile.EncryptionMode mode)
    {
        using var reader = new StreamReader(new MemoryStream(TavoFile.Decryption(file.ReadBytes(), mode)), Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
