using System.Text;
using System.Xml;
using Lampwarden.Engine;
using XmlNode = Lampwarden.Engine.XmlNode;

namespace Lampwarden.Framework;

/// <summary>XML documents from files and bytes, and back, through the file cipher. A document is its outermost element.</summary>
public static class TavoXmlRead
{
    static readonly XmlWriterSettings form = new() { Encoding = new UTF8Encoding(false), Indent = true };

    /// <summary>The document; when it cannot be read, an empty one of the given name, or null without a name.</summary>
    public static XmlNode ReadFile(string fullFilePath, string createRootName, TavoFile.EncryptionMode encMode) =>
        Read($"Load {fullFilePath} failed", ":", createRootName, () => Parse(File.ReadAllBytes(fullFilePath), fullFilePath, encMode));

    /// <summary>As <see cref="ReadFile"/>. The bytes may be changed by the cipher.</summary>
    public static XmlNode ReadBytes(byte[] data, string createRootName, TavoFile.EncryptionMode encMode) =>
        Read("Load Xml from data-stream failed", "", createRootName, () => Parse(data, "data-stream", encMode));

    /// <summary>A table that the game brings along. A broken one is the game's own fault and is reported as such.</summary>
    internal static XmlNode ReadContent(ContentFile file, TavoFile.EncryptionMode encMode)
    {
        try
        {
            return Parse(file.ReadBytes(), file.Place, encMode);
        }
        catch (Exception error)
        {
            TavoLog.Error(error is FormatException ? error.Message : $"{file.Place}  {error.Message}");
            return null;
        }
    }

    static XmlNode Read(string complaint, string colon, string createRootName, Func<XmlNode> read)
    {
        try
        {
            return read();
        }
        catch (Exception error)
        {
            if (string.IsNullOrEmpty(createRootName))
            {
                TavoLog.Debug2($"{complaint}{colon} {error.Message}");
                return null;
            }
            TavoLog.Debug2($"{complaint} and create empty one: {error.Message}");
            return new XmlNode(createRootName);
        }
    }

    public static void WriteFile(XmlNode doc, string fullFilePath, TavoFile.EncryptionMode encMode)
    {
        using var memory = new MemoryStream();
        using (var writer = XmlWriter.Create(memory, form)) doc.Write(writer);
        SafeFile.Write(fullFilePath, TavoFile.Encryption(memory.ToArray(), encMode));
    }

    /// <summary>The document with the file's name in its places.</summary>
    /// <exception cref="FormatException">It is no XML; the message begins with the place.</exception>
    internal static XmlNode Parse(byte[] data, string file, TavoFile.EncryptionMode encMode)
    {
        try
        {
            var document = XmlNode.Parse(new MemoryStream(TavoFile.Decryption(data, encMode)), file);
            XmlReview.Keep(document);
            return document;
        }
        catch (XmlException error)
        {
            XmlReview.Wrong($"{file}:{error.LineNumber}", error.Message);
            throw new FormatException($"{file}:{error.LineNumber}  {error.Message}", error);
        }
    }
}
