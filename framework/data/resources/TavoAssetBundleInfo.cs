using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>What the game knows of a bundle, open or not.</summary>
public class TavoAssetBundleInfo
{
    public enum Type { Basic, Extend, Manual }
    public enum State { NoLoad, Loading, Loaded }

    /// <summary>The path below the resource folder, with extension: "ui/main.abb".</summary>
    public string name;
    public Type type;
    public State state;
    public Bundle assetBundle;

    /// <summary>How many hold it open: callers that asked for it, and bundles that need it.</summary>
    public int refCount;

    /// <summary>The texts in this bundle are not ciphered.</summary>
    public bool disableEncrypt;

    /// <summary>Where its files stand among the plain content.</summary>
    internal string folder;

    /// <summary>The bundles that must be open with it.</summary>
    internal string[] needs = [];

    /// <summary>The names of the assets in this bundle, as far as known.</summary>
    internal string[] assetNames = [];
}

/// <summary>The kinds of bundles by extension: open from the start, opened when first needed, opened by hand.</summary>
public static class TavoAssetBundleExt
{
    public const string basic = ".abb", extend = ".abe", manual = ".abm";

    public static bool IsAssetBundleExtension(string ext) => ext is basic or extend or manual;
}

/// <summary>Reads what is in a bundle that was opened by hand.</summary>
public interface ITavoAssetBundleLoader
{
    T LoadAsset<T>(TavoAssetBundleInfo bundle, string fileName) where T : class;
    string LoadText(TavoAssetBundleInfo bundle, string fileName);
    T LoadXmlData<T>(TavoAssetBundleInfo bundle, string fileName) where T : class, new();
    XmlNode LoadXmlDoc(TavoAssetBundleInfo bundle, string fileName);
}

public class TavoAssetBundleLoader : ITavoAssetBundleLoader
{
    public T LoadAsset<T>(TavoAssetBundleInfo bundle, string fileName) where T : class => bundle.assetBundle?.Load<T>(fileName);

    public string LoadText(TavoAssetBundleInfo bundle, string fileName) =>
        Find(bundle, fileName, ContentText.Extensions) is { } file ? ContentText.Read(file, ModeOf(bundle)) : null;

    public T LoadXmlData<T>(TavoAssetBundleInfo bundle, string fileName) where T : class, new() =>
        Find(bundle, fileName, ".xml") is { } file ? TavoXmlSerialize.Deserialize<T>(fileName, file, ModeOf(bundle)) : null;

    public XmlNode LoadXmlDoc(TavoAssetBundleInfo bundle, string fileName) =>
        Find(bundle, fileName, ".xml") is { } file ? TavoXmlRead.ReadContent(file, ModeOf(bundle)) : null;

    static ContentFile Find(TavoAssetBundleInfo bundle, string fileName, params string[] extensions) =>
        bundle.assetBundle?.Find(fileName, extensions);

    static TavoFile.EncryptionMode ModeOf(TavoAssetBundleInfo bundle) =>
        bundle.disableEncrypt ? TavoFile.EncryptionMode.None : TavoURConfig.textFileEncMode;
}

/// <summary>The four loads on a bare bundle whose texts are plain.</summary>
public static class TavoAssetBundleLoad
{
    static readonly TavoAssetBundleLoader loader = new();

    public static T LoadAsset<T>(Bundle bundle, string fileName) where T : class => loader.LoadAsset<T>(Plain(bundle), fileName);
    public static string LoadText(Bundle bundle, string fileName) => loader.LoadText(Plain(bundle), fileName);
    public static T LoadXmlData<T>(Bundle bundle, string fileName) where T : class, new() => loader.LoadXmlData<T>(Plain(bundle), fileName);
    public static XmlNode LoadXmlDoc(Bundle bundle, string fileName) => loader.LoadXmlDoc(Plain(bundle), fileName);

    static TavoAssetBundleInfo Plain(Bundle bundle) => new() { assetBundle = bundle, disableEncrypt = true };
}
