using Lampwarden.Engine;
using static Lampwarden.Framework.TavoFile;

namespace Lampwarden.Framework;

/// <summary>
/// Where the resources lie that can change without a new version of the program, and how their files are named.
/// They exist three times, laid out alike: on the resource server, beside the program as it was delivered,
/// and in the data folder, from where the game reads them.
/// </summary>
public static class TavoURConfig
{
    public const string updatableResourceDirName = "URData";
    public const string updatableResourceIndexFileName = "index.list";
    public const string assetBundleAssetsListFilePostfix = ".assets";
    public const string assetBundleMD5FilePostfix = ".md5";
    public const string gzFilePostfix = ".za";
    public const string assetBundleAssetSignFilePostfix = ".sign";

    /// <summary>Bundles travel packed.</summary>
    public static bool assetBundleFileGZip = true;

    /// <summary>Players see progress only while something is downloaded.</summary>
    public static bool hideURDataProcessInfo = true;

    /// <summary>Scripts come as they are, whatever the modes below say.</summary>
    public static bool luaBitCode;

    // How scripts and texts inside bundles are ciphered. The plain content has no cipher.
    public static EncryptionMode luaFileEncMode = EncryptionMode.XOr, textFileEncMode = EncryptionMode.XOr;

    /// <summary>The files that are ciphered as texts.</summary>
    public static readonly string[] textFileExt = [".txt", ".xml", ".csv"];

    /// <summary>Marks a bundle whose texts are plain: "ui/texts.xx.abb".</summary>
    public const string disableTextEncABTag = "xx";

    /// <summary>The folder of the built-in content that stands in for missing bundles.</summary>
    public const string baseResourceDirName = "_URBase";
    public const string luaAssetBundleName = "cfg/dbx";

    /// <summary>No updates and no bundles: the game reads its plain content, as on a desktop.</summary>
    public static bool devMode;

    /// <summary>False never asks the server.</summary>
    public static bool updateMode = true;

    /// <summary>The folder of this kind of machine on the server.</summary>
    public static string runtimePlatform;

    public static string updatableResourcePath => DataFolder.File(updatableResourceDirName).Replace('\\', '/');
    public static string updatableResourceIndexPath => updatableResourcePath + "/" + updatableResourceIndexFileName;

    /// <summary>Where the set that came with the program lies.</summary>
    public static string urStreamingAssetRuntimePath => $"{streamingAssetsPath}/{runtimePlatform}/{updatableResourceDirName}";

    /// <summary>
    /// The folder with the set that came with the program. Unless told otherwise it lies beside the other things that the build makes.
    /// </summary>
    public static string streamingAssetsPath
    {
        get => streamingAssets ?? Resources.Roots.LastOrDefault() + "/packed";
        set => streamingAssets = value;
    }

    static string streamingAssets;

    /// <summary>Proves whose index it is. The packer writes it beside the content that it packs.</summary>
    public static string rsaPublicKey => Resources.Load<string>("Data/Config/URPublicKey");

    /// <summary>Reads the settings. The given platform counts only on machines that have no name here.</summary>
    public static void Load(string iniFileResPath, string targetPlatform)
    {
        var settings = new TavoINIFile();
        settings.LoadResource(iniFileResPath);
        devMode = settings.GetBool("DevMode", false);
        runtimePlatform =
            OperatingSystem.IsWindows() ? "Win" :
            OperatingSystem.IsMacOS() ? "Mac" :
            OperatingSystem.IsLinux() ? "Linux" : targetPlatform;
    }
}
