using System.Collections;
using Lampwarden.Engine;
using State = Lampwarden.Framework.TavoAssetBundleInfo.State;

namespace Lampwarden.Framework;

/// <summary>One asset of a virtual path, which is a bundle's name up to its first dot.</summary>
public class TavoAssetIndex(TavoAssetBundleInfo abInfo, string fullName)
{
    public TavoAssetBundleInfo abInfo = abInfo;
    public string fullName = fullName;

    /// <summary>Loads minus releases; for whoever looks for a leak.</summary>
    public int refCount;
}

/// <summary>
/// Opens the bundles of the working copy and finds assets in them by folder and name, in upper or lower case. Once it
/// is ready, their files also come before the plain ones wherever the game looks for content.
/// Opening is in TavoAssetBundleManager.Open.cs.
/// </summary>
[Order(-200)]
public partial class TavoAssetBundleManager : Component
{
    public class VirtualPathInfo
    {
        public readonly List<TavoAssetBundleInfo> assetBundles = [];

        /// <summary>By name in lower case without extension.</summary>
        public readonly Dictionary<string, TavoAssetIndex> assetIndexTable = [];
    }

    static TavoAssetBundleManager _instance;

    readonly Dictionary<string, TavoAssetBundleInfo> bundleInfos = [];
    readonly Dictionary<string, VirtualPathInfo> virPathInfos = [];
    BundleManifest.Entry[] manifest = [];
    string dataPath;

    public static TavoAssetBundleManager instance => _instance != null ? _instance : Create(null);

    /// <summary>The start has ended, well or not.</summary>
    public bool initialize { get; private set; }
    public bool error { get; private set; }

    public static TavoAssetBundleManager Create(SceneObject attachTo) =>
        (attachTo != null ? attachTo : new SceneObject("TavoAssetBundleManager")).Add<TavoAssetBundleManager>();

    protected override void Created() => _instance = this;

    protected override void Destroyed()
    {
        Resources.SetNewer([]);
        foreach (var info in bundleInfos.Values) info.assetBundle?.Dispose();
    }

    /// <summary>Opens the bundles that the game always needs, one a frame.</summary>
    public TavoAsyncResourceWait InitAsync(Action onInitComplete = null)
    {
        dataPath = TavoURConfig.updatableResourcePath;
        var wait = new TavoAssetBundleInitWait();
        Run(Init(wait, onInitComplete));
        return wait;
    }

    IEnumerator Init(TavoAssetBundleInitWait wait, Action onInitComplete)
    {
        manifest = ReadManifest();
        error = wait.isErrorImp = manifest == null;
        if (!error)
        {
            foreach (var entry in manifest) Register(entry, wait);
            foreach (var info in bundleInfos.Values.Where(i => i.type == TavoAssetBundleInfo.Type.Basic).ToArray())
            {
                wait.messageImp = "Load " + info.name;
                yield return HoldAsync(info);
                wait.curCount++;
            }
            Resources.SetNewer(FilesForEverybody());
        }
        initialize = wait.isDoneImp = true;
        onInitComplete?.Invoke();
    }

    BundleManifest.Entry[] ReadManifest()
    {
        var file = $"{dataPath}/{TavoURConfig.updatableResourceDirName}";
        if (!File.Exists(file)) return null;
        try
        {
            using var bundle = Bundle.Open(file);
            return TavoAssetBundleLoad.LoadXmlData<BundleManifest>(bundle, BundleManifest.AssetName)?.bundles;
        }
        catch (Exception broken) when (broken is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            TavoLog.Error($"{file}  {broken.Message}");
            return null;
        }
    }

    void Register(BundleManifest.Entry entry, TavoAssetBundleInitWait wait)
    {
        var parts = entry.name.Split('.');
        var info = new TavoAssetBundleInfo
        {
            name = entry.name,
            folder = entry.folder,
            needs = entry.needs.Split(' ', StringSplitOptions.RemoveEmptyEntries),
            type = Path.GetExtension(entry.name) switch
            {
                TavoAssetBundleExt.extend => TavoAssetBundleInfo.Type.Extend,
                TavoAssetBundleExt.manual => TavoAssetBundleInfo.Type.Manual,
                _ => TavoAssetBundleInfo.Type.Basic,
            },
            disableEncrypt = parts.Length > 2 && parts[^2] == TavoURConfig.disableTextEncABTag,
        };
        bundleInfos.Add(info.name, info);
        if (info.type == TavoAssetBundleInfo.Type.Manual) return;

        var virtualPath = VirtualPathOf(info);
        if (!virPathInfos.TryGetValue(virtualPath, out var path)) virPathInfos[virtualPath] = path = new VirtualPathInfo();
        path.assetBundles.Add(info);
        if (info.type == TavoAssetBundleInfo.Type.Basic) wait.bundleCount++;
        else if (File.Exists(ListOf(info))) Index(info, File.ReadLines(ListOf(info)));
    }

    string ListOf(TavoAssetBundleInfo info) => $"{dataPath}/{info.name}{TavoURConfig.assetBundleAssetsListFilePostfix}";
    static string VirtualPathOf(TavoAssetBundleInfo info) => info.name.Split('.')[0];

    // Enters a bundle's assets under their names. A bundle that is entered later hides what came before; those that are always open
    // come last.
    void Index(TavoAssetBundleInfo info, IEnumerable<string> names)
    {
        if (!virPathInfos.TryGetValue(VirtualPathOf(info), out var path)) return;
        info.assetNames = [.. names];
        foreach (var name in info.assetNames)
        {
            var key = WithoutExtension(name).ToLowerInvariant();
            if (!path.assetIndexTable.TryGetValue(key, out var index)) path.assetIndexTable[key] = new TavoAssetIndex(info, name);
            else (index.abInfo, index.fullName) = (info, name);
        }
    }

    static string WithoutExtension(string name) => name.LastIndexOf('.') is >= 0 and var dot ? name[..dot] : name;

    // ---- assets ----

    public T LoadAssetSync<T>(string path, string name) where T : class => LoadAssetSync<T>(path, name, out _);

    /// <param name="disableTextEnc">Whether the bundle's texts are plain.</param>
    public T LoadAssetSync<T>(string path, string name, out bool disableTextEnc) where T : class
    {
        var index = Open(path, name);
        disableTextEnc = index is { abInfo.disableEncrypt: true };
        return index?.abInfo.assetBundle.Load<T>(WithoutExtension(index.fullName));
    }

    public T[] LoadSubAssetsSync<T>(string path, string name) where T : class => LoadSubAssetsSync<T>(path, name, out _);

    public T[] LoadSubAssetsSync<T>(string path, string name, out bool disableTextEnc) where T : class
    {
        var index = Open(path, name);
        disableTextEnc = index is { abInfo.disableEncrypt: true };
        return index?.abInfo.assetBundle.LoadSheet<T>(WithoutExtension(index.fullName));
    }

    /// <summary>Calls the action with name, asset and whether its bundle's texts are plain.</summary>
    public void LoadAllAssetSync<T>(string path, Action<string, T, bool> action, bool exclusionSubdirAsset) where T : class
    {
        if (!virPathInfos.TryGetValue(path.ToLowerInvariant(), out var found)) return;
        foreach (var info in found.assetBundles)
        {
            if (info.state == State.Loading)
            {
                TavoLog.Warning("TavoAssetBundleManager.LoadAllAssetSync, some async is loading " + info.name);
                continue;
            }
            if (info.state == State.NoLoad) Hold(info);
            if (info.assetBundle == null) continue;
            foreach (var (name, asset) in info.assetBundle.LoadAll<T>())
            {
                if (exclusionSubdirAsset && name.Contains('/')) continue;
                if (found.assetIndexTable.TryGetValue(name.ToLowerInvariant(), out var index)) index.refCount++;
                action(name, asset, info.disableEncrypt);
            }
        }
    }

    public void UnloadAssetSync(string path, string name)
    {
        if (Find(path, name) is { } index) index.refCount--;
    }

    TavoAssetIndex Find(string path, string name) =>
        virPathInfos.TryGetValue(path.ToLowerInvariant(), out var found) ? found.assetIndexTable.GetValueOrDefault(name.ToLowerInvariant()) : null;

    // The asset's entry with its bundle open, or null.
    TavoAssetIndex Open(string path, string name)
    {
        if (Find(path, name) is not { } index) return null;
        index.refCount++;
        if (index.abInfo.state == State.Loading)
        {
            TavoLog.Warning($"TavoAssetBundleManager.LoadAssetBundleSync, some async is loading {index.abInfo.name}:{name}");
            return null;
        }
        if (index.abInfo.state == State.NoLoad) Hold(index.abInfo);
        return index.abInfo.assetBundle == null ? null : index;
    }

    // ---- content for the rest of the game ----

    // The files in the order in which they hide each other, which is the reverse of that in which the index was filled.
    IEnumerable<ContentFile> FilesForEverybody() =>
        from info in bundleInfos.Values.Reverse().OrderBy(i => i.type)
        from name in info.assetNames
        let extension = Path.GetExtension(name)
        select new ContentFile(WithoutExtension($"{info.folder}/{name}"), extension.ToLowerInvariant(),
            $"{info.name}/{name}", () => Read(info, name, extension));

    Stream Read(TavoAssetBundleInfo info, string name, string extension)
    {
        if (info.state == State.NoLoad) Hold(info);
        var file = info.assetBundle?.Find(name) ?? throw new IOException($"{info.name} cannot be opened.");
        var mode = extension switch
        {
            ".lua" => TavoURConfig.luaBitCode ? TavoFile.EncryptionMode.None : TavoURConfig.luaFileEncMode,
            _ => !info.disableEncrypt && TavoURConfig.textFileExt.Contains(extension) ? TavoURConfig.textFileEncMode : TavoFile.EncryptionMode.None,
        };
        return mode == TavoFile.EncryptionMode.None ? file.Open() : new MemoryStream(TavoFile.Decryption(file.ReadBytes(), mode));
    }
}
