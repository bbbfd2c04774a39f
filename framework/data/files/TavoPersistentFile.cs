using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Texts in the data folder, shared by every account of this machine. A ciphered file has a "d" at the end of its name.
/// </summary>
public class TavoPersistentFile : TavoFile
{
    public static EncryptionMode defaultMode = EncryptionMode.Normal;

    /// <summary>Writes a readable copy beside each ciphered file; for whoever looks for a fault.</summary>
    public static bool saveClearTextWhenUseEncryption;

    static readonly TextFiles files = new(() => dataPath, _ => encryption && saveClearTextWhenUseEncryption);

    public static string dataPath => DataFolder.Path;
    public static bool encryption => defaultMode != EncryptionMode.None;

    public static bool Exists(string fileName) => File.Exists($"{dataPath}/{fileName}");
    public static bool Exists(string fileName, string postfix) => files.Exists(fileName, postfix);
    public static bool ExistsDir(string dirName) => files.ExistsDir(dirName);
    public static void CheckDir(string dirName) => files.CheckDir(dirName);
    public static void Delete(string fileName, string postfix) => files.Delete(fileName, postfix);
    public static void Save(string filePath, string postfix, string dataStr) => files.Save(filePath, postfix, dataStr, defaultMode);
    public static void Save(string filePath, string postfix, string dataStr, EncryptionMode encryptionMode) =>
        files.Save(filePath, postfix, dataStr, encryptionMode);
    public static string Load(string filePath, string postfix) => files.Load(filePath, postfix, defaultMode);
    public static string Load(string filePath, string postfix, EncryptionMode encryptionMode) => files.Load(filePath, postfix, encryptionMode);
    public static string[] GetFileName(string dirName, string postfix) => files.Names(dirName, postfix);
}

/// <summary>The same in a folder of the signed-in account, or in the data folder itself while nobody is signed in.</summary>
public class TavoSavingFile : TavoPersistentFile
{
    public static bool saveSaveClearTextWhenUseEncryption = saveClearTextWhenUseEncryption;
    public static string saveRootDirName = "";
    static string slot = "";

    static readonly TextFiles files = new(() => savePath, mode => mode != EncryptionMode.None && saveSaveClearTextWhenUseEncryption);

    /// <summary>The account's id. It comes from a server and names a folder, so it may hold letters, digits, "-" and "_" only.</summary>
    public static string saveSlotName
    {
        get => slot;
        set => slot = value.All(c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_')
            ? value
            : throw new ArgumentException($"\"{value}\" cannot name the folder of an account.");
    }

    public static bool saveEncryption => defaultMode != EncryptionMode.None;

    public static string savePath =>
        dataPath + (saveRootDirName == "" ? "" : "/" + saveRootDirName) + (saveSlotName == "" ? "" : "/" + saveSlotName);

    public static void Init()
    {
        if (saveRootDirName != "") Directory.CreateDirectory($"{dataPath}/{saveRootDirName}");
    }

    public static void SetSaveSlot(string slotName)
    {
        saveSlotName = slotName;
        Directory.CreateDirectory(savePath);
    }

    public static new bool Exists(string fileName, string postfix) => files.Exists(fileName, postfix);
    public static new bool ExistsDir(string dirName) => files.ExistsDir(dirName);
    public static new void CheckDir(string dirName) => files.CheckDir(dirName);
    public static new void Delete(string fileName, string postfix) => files.Delete(fileName, postfix);
    public static new void Save(string filePath, string postfix, string dataStr) => files.Save(filePath, postfix, dataStr, defaultMode);
    public static new void Save(string filePath, string postfix, string dataStr, EncryptionMode encryptionMode) =>
        files.Save(filePath, postfix, dataStr, encryptionMode);
    public static new string Load(string filePath, string postfix) => files.Load(filePath, postfix, defaultMode);
    public static new string Load(string filePath, string postfix, EncryptionMode encryptionMode) => files.Load(filePath, postfix, encryptionMode);
}

/// <summary>Ciphered texts below one folder.</summary>
/// <param name="keepsClearCopy">Whether a file that is stored in this mode gets a readable copy, too.</param>
sealed class TextFiles(Func<string> folder, Func<TavoFile.EncryptionMode, bool> keepsClearCopy)
{
    static bool IsCiphered => TavoPersistentFile.defaultMode != TavoFile.EncryptionMode.None;
    static string Mark => IsCiphered ? "d" : "";

    string Clear(string name, string postfix) => $"{folder()}/{name}.{postfix}";
    string Stored(string name, string postfix) => Clear(name, postfix) + Mark;

    public bool Exists(string name, string postfix) => File.Exists(Stored(name, postfix));
    public bool ExistsDir(string name) => Directory.Exists($"{folder()}/{name}");
    public void CheckDir(string name) => Directory.CreateDirectory($"{folder()}/{name}");

    public void Delete(string name, string postfix)
    {
        KeptFile.Delete(Stored(name, postfix));
        if (keepsClearCopy(TavoPersistentFile.defaultMode)) KeptFile.Delete(Clear(name, postfix));
    }

    public void Save(string name, string postfix, string text, TavoFile.EncryptionMode mode)
    {
        KeptFile.Keep(Stored(name, postfix));
        TavoFile.SaveTextToFile(Stored(name, postfix), text, mode);
        if (keepsClearCopy(mode)) TavoFile.SaveTextToFile(Clear(name, postfix), text, TavoFile.EncryptionMode.None);
    }

    public string Load(string name, string postfix, TavoFile.EncryptionMode mode) =>
        KeptFile.Load(Stored(name, postfix), () => TavoFile.LoadTextFromFile(Stored(name, postfix), mode));

    public string[] Names(string directory, string postfix) =>
        Directory.GetFiles($"{folder()}/{directory}", "*" + postfix + Mark).Select(Path.GetFileNameWithoutExtension)
            .Order(StringComparer.Ordinal).ToArray();
}
