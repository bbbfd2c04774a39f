using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Serves the downloaded bundles first and the plain content second: the bundle manager has put its files before the
/// others. Without the in-asset flag it reads plain files of the working copy.
/// </summary>
public class TavoResourceManager_Updatable : TavoResourceManager_Resources
{
    protected override void Created()
    {
        base.Created();
        // A delivered program may bring a mirror of the set for what no bundle holds.
        var mirrors = Resources.Roots.Select(r => $"{r}/{TavoURConfig.baseResourceDirName}").Where(Directory.Exists)
            .Except(Resources.Roots).ToArray();
        if (mirrors.Length > 0) Resources.SetRoots([.. Resources.Roots, .. mirrors]);
    }

    static string FileOf(string path, string file, string postfix) => $"{TavoURConfig.updatableResourcePath}/{path}/{file}.{postfix}";

    public override byte[] LoadLua(string path, string file, bool inAsset) => inAsset ? base.LoadLua(path, file, true) : null;

    public override string LoadText(string path, string file, string postfix, bool inAsset)
    {
        if (inAsset) return base.LoadText(path, file, postfix, true);
        var name = FileOf(path, file, postfix);
        return File.Exists(name) ? File.ReadAllText(name) : null;
    }

    public override T LoadXmlData<T>(string path, string file, bool inAsset)
    {
        if (inAsset) return base.LoadXmlData<T>(path, file, true);
        var name = FileOf(path, file, "xml");
        return File.Exists(name) ? TavoXmlSerialize.Deserialize<T>(name, false, TavoFile.EncryptionMode.None) : null;
    }

    public override XmlNode LoadXmlDoc(string path, string file, bool inAsset)
    {
        if (inAsset) return base.LoadXmlDoc(path, file, true);
        var name = FileOf(path, file, "xml");
        return File.Exists(name) ? TavoXmlRead.ReadFile(name, "", TavoFile.EncryptionMode.None) : null;
    }

    public override void LoadAllXmlData<T>(string dirPath, Action<string, T> action, bool inAsset)
    {
        if (inAsset) base.LoadAllXmlData(dirPath, action, true);
        else foreach (var file in PlainTables(dirPath)) action(file, LoadXmlData<T>(dirPath, file, false));
    }

    public override Dictionary<string, XmlNode> LoadAllXmlDoc(string dirPath, bool inAsset)
    {
        if (inAsset) return base.LoadAllXmlDoc(dirPath, true);
        var all = new Dictionary<string, XmlNode>();
        foreach (var file in PlainTables(dirPath))
            if (LoadXmlDoc(dirPath, file, false) is { } document) all.Add(file, document);
        return all;
    }

    static string[] PlainTables(string dirPath) =>
        [.. Directory.GetFiles($"{TavoURConfig.updatableResourcePath}/{dirPath}",
            "*.xml").Select(Path.GetFileNameWithoutExtension).Order(StringComparer.Ordinal)];

    public override TavoAssetBundleInfo LoadAssetBundleManual(string assetBundleName) =>
        TavoAssetBundleManager.instance.LoadAssetBundleManualSync(assetBundleName);
    public override void UnloadAssetBundleManual(TavoAssetBundleInfo info) => TavoAssetBundleManager.instance.UnloadAssetBundleManual(info);
}
