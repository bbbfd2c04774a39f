using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Serves the plain files that the game ships with: on a desktop, and until the start-up has chosen a manager.</summary>
public class TavoResourceManager_Resources : TavoResourceManager
{
    public override T LoadAsset<T>(string path, string file) => Resources.Load<T>(path + "/" + file);
    public override T[] LoadSubAssets<T>(string path, string file) => Resources.LoadSheet<T>(path + "/" + file);
    public override byte[] LoadLua(string path, string file, bool inAsset) => Resources.Load<byte[]>(path + "/" + file);
    public override string LoadText(string path, string file, string postfix, bool inAsset) => TavoResourceLoad.LoadText(path + "/" + file);
    public override T LoadXmlData<T>(string path, string file, bool inAsset) => TavoResourceLoad.LoadXmlData<T>(path + "/" + file);
    public override XmlNode LoadXmlDoc(string path, string file, bool inAsset) => TavoResourceLoad.LoadXmlDoc(path + "/" + file);
    public override void LoadAllXmlData<T>(string dirPath, Action<string, T> action, bool inAsset) =>
        TavoResourceLoad.LoadAllXmlData(dirPath, action);
    public override Dictionary<string, XmlNode> LoadAllXmlDoc(string dirPath, bool inAsset) => TavoResourceLoad.LoadAllXmlDoc(dirPath);

    /// <summary>A folder stands for the bundle of its name, as "Data/Lang/English" does for the texts of a language.</summary>
    public override TavoAssetBundleInfo LoadAssetBundleManual(string assetBundleName)
    {
        if (Bundle.OfFolder(assetBundleName) is not { } folder) return null;
        return new TavoAssetBundleInfo
        {
            name = assetBundleName,
            type = TavoAssetBundleInfo.Type.Manual,
            state = TavoAssetBundleInfo.State.Loaded,
            assetBundle = folder,
            refCount = 1,
            disableEncrypt = true,
        };
    }

    public override void UnloadAssetBundleManual(TavoAssetBundleInfo info) { }
}

/// <summary>The same loads by one whole path, for code that runs before there is a manager.</summary>
public static class TavoResourceLoad
{
    public static T LoadAsset<T>(string fileName) where T : class => Resources.Load<T>(fileName);
    public static string LoadText(string fileName) => Resources.Load<string>(fileName);

    public static T LoadXmlData<T>(string fileName) where T : class, new()
    {
        XmlReview.Ask(fileName);
        return Resources.FileOf(fileName, ".xml") is { } file
            ? TavoXmlSerialize.Deserialize<T>(fileName, file, TavoFile.EncryptionMode.None)
            : null;
    }

    public static XmlNode LoadXmlDoc(string fileName) =>
        Resources.FileOf(fileName, ".xml") is { } file ? TavoXmlRead.ReadContent(file, TavoFile.EncryptionMode.None) : null;

    public static void LoadAllXmlData<T>(string dirPath, Action<string, T> action) where T : class, new()
    {
        foreach (var file in Resources.FilesIn(dirPath, ".xml"))
            action(file.Name, TavoXmlSerialize.Deserialize<T>(dirPath + "/" + file.Name, file, TavoFile.EncryptionMode.None));
    }

    public static Dictionary<string, XmlNode> LoadAllXmlDoc(string dirName)
    {
        var all = new Dictionary<string, XmlNode>();
        foreach (var file in Resources.FilesIn(dirName, ".xml"))
            if (TavoXmlRead.ReadContent(file, TavoFile.EncryptionMode.None) is { } document) all.Add(file.Name, document);
        return all;
    }
}
