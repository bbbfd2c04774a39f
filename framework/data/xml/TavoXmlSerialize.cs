using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Whole documents as objects of a table or record class, and back.</summary>
public static class TavoXmlSerialize
{
    public static void Serialize<T>(T data, string fullFileName, TavoFile.EncryptionMode encMode) =>
        TavoXmlRead.WriteFile(XmlClass.Write(data, XmlClass.RootName(data.GetType())), fullFileName, encMode);

    public static T Deserialize<T>(string fullFileName, bool createNewIfNoExist, TavoFile.EncryptionMode encMode) where T : class, new() =>
        Deserialize<T>($"[{fullFileName}]", createNewIfNoExist, () => TavoXmlRead.Parse(File.ReadAllBytes(fullFileName), fullFileName, encMode));

    /// <param name="debugName">Where the bytes come from; mistakes are reported with it.</param>
    public static T Deserialize<T>(string debugName, byte[] memory, bool createNewIfNoExist,
        TavoFile.EncryptionMode encMode) where T : class, new() =>
        Deserialize<T>($"[{debugName}] ", createNewIfNoExist, () => TavoXmlRead.Parse(memory, debugName, encMode));

    /// <summary>A table of the content; mistakes are reported with its place there.</summary>
    internal static T Deserialize<T>(string debugName, ContentFile file, TavoFile.EncryptionMode encMode) where T : class, new() =>
        Deserialize<T>($"[{debugName}] ", false, () => TavoXmlRead.Parse(file.ReadBytes(), file.Place, encMode));

    static T Deserialize<T>(string source, bool createNewIfNoExist, Func<XmlNode> read) where T : class, new()
    {
        try
        {
            return Read<T>(read());
        }
        catch (Exception error)
        {
            if (createNewIfNoExist)
            {
                TavoLog.Info($"{source.TrimEnd()} Deserialize from data-stream failed and create empty one: {error.Message}");
                return new T();
            }
            // A mistake in the document is reported with its place. For any other error one needs the call stack.
            var trace = error is FormatException ? "" : "\n" + error.StackTrace;
            TavoLog.Error($"{source}Deserialize from data-stream failed: {error.Message}{trace}");
            return null;
        }
    }

    /// <summary>Reads one object; all that is wrong with it is reported at once, a line each.</summary>
    /// <exception cref="FormatException">Something in the document does not fit the class.</exception>
    public static T Read<T>(XmlNode document) where T : class, new()
    {
        var mistakes = new Mistakes();
        var data = ReadRoot<T>(document, mistakes);
        if (!mistakes.Any) return data;
        XmlReview.Wrong(mistakes);
        // Whoever looks for mistakes also wants those of the tables that need this one.
        return XmlReview.IsOn ? data : throw new FormatException(string.Join('\n', mistakes.Lines));
    }

    /// <summary>An element that stands for itself, as a document or as an entry of a list, must carry its class's name.</summary>
    internal static T ReadRoot<T>(XmlNode node, Mistakes mistakes)
    {
        var name = XmlClass.RootName(typeof(T));
        node.WasUsed = true;
        if (node.Name == name) return (T)XmlClass.Read(typeof(T), node, mistakes);
        mistakes.Add(node.Place, $"<{node.Name}> stands where <{name}> belongs.");
        return default;
    }
}
