using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Records and XML documents in the data folder: ".xd" when ciphered, else ".xml".</summary>
public class TavoXmlFile
{
    static readonly XmlFiles files = new(() => TavoPersistentFile.dataPath, () => TavoPersistentFile.saveClearTextWhenUseEncryption);

    public static string postfix => XmlFiles.Postfix;

    public static bool Exists(string fileName) => files.Exists(fileName);
    public static bool ExistsDir(string dirName) => files.ExistsDir(dirName);
    public static void Delete(string fileName) => files.Delete(fileName);
    public static string[] GetFileName(string dirName) => files.Names(dirName);
    public static XmlNode LoadDoc(string fileName, string createRootName) => files.LoadDoc(fileName, createRootName);
    public static Dictionary<string, XmlNode> LoadAllDoc(string path) => files.LoadAllDoc(path);
    public static void SaveDoc(XmlNode doc, string fileName) => files.SaveDoc(doc, fileName);
    public static T LoadData<T>(string fileName, bool createNewIfNoExist) where T : class, new() => files.LoadData<T>(fileName, createNewIfNoExist);
    public static void LoadAllData<T>(string dirPath, Action<string, T> action) where T : class, new() => files.LoadAllData(dirPath, action);
    public static void SaveData<T>(T data, string fileName) => files.SaveData(data, fileName);
}

/// <summary>The same in the folder of the signed-in account.</summary>
public class TavoXmlSavingFile : TavoXmlFile
{
    static readonly XmlFiles files = new(() => TavoSavingFile.savePath, () => TavoSavingFile.saveSaveClearTextWhenUseEncryption);

    public static new bool Exists(string fileName) => files.Exists(fileName);
    public static new bool ExistsDir(string dirName) => files.ExistsDir(dirName);
    public static new void Delete(string fileName) => files.Delete(fileName);
    public static new string[] GetFileName(string dirName) => files.Names(dirName);
    public static new XmlNode LoadDoc(string fileName, string createRootName) => files.LoadDoc(fileName, createRootName);
    public static new Dictionary<string, XmlNode> LoadAllDoc(string path) => files.LoadAllDoc(path);
    public static new void SaveDoc(XmlNode doc, string fileName) => Try(() => files.SaveDoc(doc, fileName));
    public static new T LoadData<T>(string fileName, bool createNewIfNoExist) where T : class, new() =>
        files.LoadData<T>(fileName, createNewIfNoExist);
    public static new void LoadAllData<T>(string dirPath, Action<string, T> action) where T : class, new() => files.LoadAllData(dirPath, action);
    public static new void SaveData<T>(T data, string fileName) => Try(() => files.SaveData(data, fileName));

    // The game holds all of this in memory, too. On a full disk the next save may find room; no page has to fail for this one.
    static void Try(Action save)
    {
        try { save(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            TavoLog.Warning($"Something could not be saved on this machine: {error.Message}");
        }
    }
}

/// <summary>XML files below one folder.</summary>
sealed class XmlFiles(Func<string> folder, Func<bool> keepsClearCopy)
{
    const string clearTextPostfix = ".xml";

    static TavoFile.EncryptionMode Mode => TavoPersistentFile.defaultMode;
    public static string Postfix => TavoPersistentFile.encryption ? ".xd" : clearTextPostfix;

    string Stored(string name) => $"{folder()}/{name}{Postfix}";
    string Clear(string name) => $"{folder()}/{name}{clearTextPostfix}";
    bool HasClearCopy => TavoPersistentFile.encryption && keepsClearCopy();

    public bool Exists(string name) => File.Exists(Stored(name));
    public bool ExistsDir(string name) => Directory.Exists($"{folder()}/{name}");

    public void Delete(string name)
    {
        KeptFile.Delete(Stored(name));
        if (HasClearCopy) KeptFile.Delete(Clear(name));
    }

    public string[] Names(string directory) =>
        Directory.GetFiles($"{folder()}/{directory}", "*" + Postfix).Select(Path.GetFileNameWithoutExtension).Order(StringComparer.Ordinal).ToArray();

    public XmlNode LoadDoc(string name, string createRootName) =>
        Load(name, !string.IsNullOrEmpty(createRootName), (path, orNew) => TavoXmlRead.ReadFile(path, orNew ? createRootName : null, Mode));

    public Dictionary<string, XmlNode> LoadAllDoc(string directory)
    {
        var all = new Dictionary<string, XmlNode>();
        foreach (var name in Names(directory))
            if (LoadDoc($"{directory}/{name}", null) is { } document) all.Add(name, document);
        return all;
    }

    public T LoadData<T>(string name, bool createNewIfNoExist) where T : class, new() =>
        Load(name, createNewIfNoExist, (path, orNew) => TavoXmlSerialize.Deserialize<T>(path, orNew, Mode));

    public void LoadAllData<T>(string directory, Action<string, T> action) where T : class, new()
    {
        foreach (var name in Names(directory)) action(name, LoadData<T>($"{directory}/{name}", false));
    }

    public void SaveDoc(XmlNode document, string name) => Save(name, (path, mode) => TavoXmlRead.WriteFile(document, path, mode));
    public void SaveData<T>(T data, string name) => Save(name, (path, mode) => TavoXmlSerialize.Serialize(data, path, mode));

    T Load<T>(string name, bool orNew, Func<string, bool, T> read) where T : class
    {
        var path = Stored(name);
        if (File.Exists(path))
        {
            var content = KeptFile.Load(path, () => read(path, false));
            if (content != null || !orNew) return content;
        }
        return read(path, orNew);
    }

    void Save(string name, Action<string, TavoFile.EncryptionMode> write)
    {
        KeptFile.Keep(Stored(name));
        write(Stored(name), Mode);
        if (HasClearCopy) write(Clear(name), TavoFile.EncryptionMode.None);
    }
}
