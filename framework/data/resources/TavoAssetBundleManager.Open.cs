using System.Collections;
using Lampwarden.Engine;
using State = Lampwarden.Framework.TavoAssetBundleInfo.State;

namespace Lampwarden.Framework;

// Whoever opens a bundle holds it and everything it needs, and gives back exactly these holds. Giving back the last one closes it.
public partial class TavoAssetBundleManager
{
    /// <summary>Opens a bundle that is only opened by hand: "Data/Lang/English". Null when there is none.</summary>
    public TavoAssetBundleInfo LoadAssetBundleManualSync(string assetBundleName)
    {
        var name = assetBundleName.ToLowerInvariant();
        if (!bundleInfos.TryGetValue(name + TavoAssetBundleExt.manual, out var info) &&
            !bundleInfos.TryGetValue($"{name}.{TavoURConfig.disableTextEncABTag}{TavoAssetBundleExt.manual}", out info)) return null;
        Hold(info);
        return info;
    }

    public void UnloadAssetBundleManual(TavoAssetBundleInfo info)
    {
        foreach (var needed in NeedsOf(info, "UnloadAssetBundle")) Release(needed);
        Release(info);
    }

    /// <summary>The open bundle of exactly that name, or null.</summary>
    public Bundle GetABTest(string assetBundleName) => bundleInfos.GetValueOrDefault(assetBundleName)?.assetBundle;

    public void Clear() { }

    /// <summary>Reopens the bundles whose names hold one of the words, and drops what was loaded.</summary>
    public IEnumerator ReloadBasic(string[] nameTips)
    {
        foreach (var info in bundleInfos.Values.ToArray())
        {
            if (info.type != TavoAssetBundleInfo.Type.Basic || !nameTips.Any(info.name.Contains)) continue;
            if (info.assetBundle != null)
            {
                info.assetBundle.Dispose();
                info.assetBundle = null;
                info.state = State.Loading;
                yield return null;
                TryOpen(info, "ReloadAssetBundleAsync");
                info.state = State.Loaded;
                Resources.Forget();
            }
            yield return null;
        }
    }

    void Hold(TavoAssetBundleInfo info)
    {
        foreach (var needed in NeedsOf(info, "LoadAssetBundleSync")) HoldOne(needed);
        HoldOne(info);
    }

    void HoldOne(TavoAssetBundleInfo info)
    {
        info.refCount++;
        if (info.state == State.Loading) TavoLog.Warning("TavoAssetBundleManager.LoadAssetBundleSync, some async is loading " + info.name);
        if (info.state == State.NoLoad) TryOpen(info, "LoadAssetBundleSync");
    }

    IEnumerator HoldAsync(TavoAssetBundleInfo info)
    {
        foreach (var needed in NeedsOf(info, "LoadAssetBundleAsync").ToArray()) yield return HoldOneAsync(needed);
        yield return HoldOneAsync(info);
    }

    // Opens a bundle and waits a frame, so that the first screen keeps moving.
    IEnumerator HoldOneAsync(TavoAssetBundleInfo info)
    {
        info.refCount++;
        if (info.state == State.NoLoad)
        {
            info.state = State.Loading;
            yield return null;
            TryOpen(info, "LoadAssetBundleAsync");
        }
        while (info.state == State.Loading) yield return null;
    }

    static void Release(TavoAssetBundleInfo info)
    {
        if (info.refCount == 0 || --info.refCount > 0 || info.state != State.Loaded) return;
        info.assetBundle?.Dispose();
        info.assetBundle = null;
        info.state = State.NoLoad;
    }

    void TryOpen(TavoAssetBundleInfo info, string who)
    {
        try
        {
            info.assetBundle = Bundle.Open($"{dataPath}/{info.name}");
            info.state = State.Loaded;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            TavoLog.Error($"TavoAssetBundleManager.{who} load fail: {info.name}");
            info.state = State.NoLoad;
            return;
        }
        if (info.type == TavoAssetBundleInfo.Type.Basic) Index(info, info.assetBundle.Names);
    }

    IEnumerable<TavoAssetBundleInfo> NeedsOf(TavoAssetBundleInfo info, string who)
    {
        foreach (var name in info.needs)
        {
            if (bundleInfos.TryGetValue(name, out var needed)) yield return needed;
            else TavoLog.Warning($"TavoAssetBundleManager.{who}, AssetBundleInfo not found {name}");
        }
    }
}
