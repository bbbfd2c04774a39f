using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Every asset, text, table and script of the game comes from here, by folder and name without extension:
/// <c>LoadXmlData&lt;ConfigSystem&gt;("Data/Config", "System", true)</c>. What is missing is null.
/// </summary>
[Order(-200)]
public abstract class TavoResourceManager : Component
{
    static TavoResourceManager _instance;

    /// <summary>Reads bundles that were opened with <see cref="LoadAssetBundleManual"/>.</summary>
    public ITavoAssetBundleLoader abLoader = new TavoAssetBundleLoader();

    /// <summary>The one that was made last; before there is any, one for the plain content.</summary>
    public static TavoResourceManager instance => _instance != null ? _instance : Create_Resources(null);

    public static TavoResourceManager Create_Resources(SceneObject attachTo) => Create<TavoResourceManager_Resources>(attachTo);

    public static TavoResourceManager Create_Updatable(SceneObject attachTo) => Create<TavoResourceManager_Updatable>(attachTo);

    static T Create<T>(SceneObject attachTo) where T : TavoResourceManager, new() =>
        (attachTo != null ? attachTo : new SceneObject("TavoResourceManager")).Add<T>();

    protected override void Created() => _instance = this;

    public abstract T LoadAsset<T>(string path, string file) where T : class;
    public abstract byte[] LoadLua(string path, string file, bool inAsset);

    /// <summary>All that one file holds: the sprites of a sheet.</summary>
    public abstract T[] LoadSubAssets<T>(string path, string file) where T : class;

    /// <param name="inAsset">False reads a plain file of the updated resources.</param>
    public abstract string LoadText(string path, string file, string postfix, bool inAsset);
    public abstract T LoadXmlData<T>(string path, string file, bool inAsset) where T : class, new();
    public abstract XmlNode LoadXmlDoc(string path, string file, bool inAsset);

    /// <summary>Calls the action with name and content of each table in a folder; with null for one that cannot be read.</summary>
    public abstract void LoadAllXmlData<T>(string dirPath, Action<string, T> action, bool inAsset) where T : class, new();

    /// <summary>All tables of a folder that can be read, by name.</summary>
    public abstract Dictionary<string, XmlNode> LoadAllXmlDoc(string dirPath, bool inAsset);

    // The same loads for scripts, which cannot name a type.
    public Template LoadAsset_GameObject(string path, string file) => LoadAsset<Template>(path, file);
    public Sprite LoadAsset_Sprite(string path, string file) => LoadAsset<Sprite>(path, file);
    public Sprite[] LoadSubAssets_Sprite(string path, string file) => LoadSubAssets<Sprite>(path, file);

    public abstract TavoAssetBundleInfo LoadAssetBundleManual(string assetBundleName);
    public abstract void UnloadAssetBundleManual(TavoAssetBundleInfo info);

    /// <summary>Lets go of what nobody uses any more.</summary>
    public virtual void ClearMemory() => Resources.ReleaseUnused();
}
