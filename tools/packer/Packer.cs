using System.IO.Compression;
using System.Security.Cryptography;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tools;

/// <summary>
/// Makes the set of bundles from which a delivered game can be updated: one bundle for each folder of the content, a
/// manifest, and an index that names every file with its digest and is signed.
/// </summary>
public sealed class Packer
{
    static readonly string[] recipes = ["Art", "Rules", "Sound"];    // only the tools read them
    const string scripts = "Lua", languages = "Data/Lang/", tables = "Data/";

    readonly string folder;
    readonly List<BundleManifest.Entry> bundles = [];
    readonly List<ResourceFile> files = [];

    Packer(string folder) => this.folder = folder;

    /// <summary>"pack": from content and what the build made of it, for one kind of machine.</summary>
    public static int Run(string platform)
    {
        var folder = $"build/packed/{platform}/{TavoURConfig.updatableResourceDirName}";
        var stamp = long.Parse(DateTime.UtcNow.ToString("yyyyMMddHHmmssf"));
        var count = Pack([.. Resources.Roots], folder, SigningKey.Private("build/made"), stamp);
        Console.WriteLine($"{count} bundles in {folder}, stamp {stamp}.");
        Console.WriteLine($"A server gives them out if its data folder has them as urdata/{platform.ToLowerInvariant()}.");
        return 0;
    }

    /// <param name="roots">Content folders, most important first.</param>
    /// <param name="folder">Where the set goes; what is there is replaced.</param>
    /// <param name="privateKey">Of the pair that signs.</param>
    /// <param name="stamp">Grows with each publication.</param>
    public static int Pack(string[] roots, string folder, string privateKey, long stamp)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, true);
        Directory.CreateDirectory(folder);
        var packer = new Packer(folder);
        foreach (var bundle in ContentOf(roots).GroupBy(BundleOf).OrderBy(b => b.Key.Name, StringComparer.Ordinal))
            packer.AddBundle(bundle.Key.Name, bundle.Key.Folder, bundle);
        packer.AddManifest();

        var index = $"{folder}/{TavoURConfig.updatableResourceIndexFileName}";
        File.WriteAllLines(index, packer.files.Select(f => $"{f.Name}|{f.Hash}|{f.Size}").Prepend("!!" + stamp));
        File.WriteAllText(index + TavoURConfig.assetBundleAssetSignFilePostfix, new TavoSecurityRSA(privateKey, null).SignatureFile(index));
        return packer.bundles.Count;
    }

    static IEnumerable<ContentFile> ContentOf(string[] roots) => roots
        .SelectMany(Resources.FilesBelow)
        .Where(f => f.Path.Contains('/') && !recipes.Contains(f.Path.Split('/')[0]))
        .DistinctBy(f => f.Path + f.Extension);

    // Bundles of tables stay open all the time and are scrambled a little; those with the texts of a language are opened by hand, all
    // others when something in them is needed.
    static (string Name, string Folder) BundleOf(ContentFile file)
    {
        if (file.Path.StartsWith(scripts + "/")) return (TavoURConfig.luaAssetBundleName + TavoAssetBundleExt.extend, scripts);
        var home = file.Path[..file.Path.LastIndexOf('/')];
        var kind = home.StartsWith(languages) ? TavoAssetBundleExt.manual
            : home.StartsWith(tables) ? TavoAssetBundleExt.basic
            : "." + TavoURConfig.disableTextEncABTag + TavoAssetBundleExt.extend;
        return (home.ToLowerInvariant() + kind, home);
    }

    void AddBundle(string name, string home, IEnumerable<ContentFile> content)
    {
        var hidesTexts = !name.Contains($".{TavoURConfig.disableTextEncABTag}.");
        WriteBundle(name, content.Select(file =>
        {
            var bytes = file.ReadBytes();
            if (hidesTexts && (file.Extension == ".lua" || TavoURConfig.textFileExt.Contains(file.Extension)))
                bytes = TavoFile.Encryption(bytes, TavoFile.EncryptionMode.XOr);
            return (file.Path[(home.Length + 1)..] + file.Extension, bytes);
        }));
        bundles.Add(new BundleManifest.Entry { name = name, folder = home == scripts ? TavoURConfig.luaAssetBundleName : home });

        var path = $"{folder}/{name}";
        GZipTool.Compress(path, path + TavoURConfig.gzFilePostfix, 4096, 9);
        AddToIndex(name, path + TavoURConfig.gzFilePostfix);
        File.Delete(path);
    }

    void AddManifest()
    {
        var text = $"{folder}/manifest.xml";
        TavoXmlSerialize.Serialize(new BundleManifest { bundles = [.. bundles] }, text, TavoFile.EncryptionMode.None);
        WriteBundle(TavoURConfig.updatableResourceDirName, [(BundleManifest.AssetName + ".xml", File.ReadAllBytes(text))]);
        File.Delete(text);
        AddToIndex(TavoURConfig.updatableResourceDirName, $"{folder}/{TavoURConfig.updatableResourceDirName}");
    }

    // A bundle is not compressed itself, so that the game reads it fast; it travels compressed. The same content gives the same bytes.
    void WriteBundle(string name, IEnumerable<(string Name, byte[] Bytes)> content)
    {
        var path = $"{folder}/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var bundle = ZipFile.Open(path, ZipArchiveMode.Create);
        foreach (var (entryName, bytes) in content)
        {
            var entry = bundle.CreateEntry(entryName, CompressionLevel.NoCompression);
            entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
            using var stream = entry.Open();
            stream.Write(bytes);
        }
    }

    void AddToIndex(string name, string travelling)
    {
        using var content = File.OpenRead($"{folder}/{name}");
        files.Add(new ResourceFile(name, Convert.ToHexStringLower(SHA256.HashData(content)), new FileInfo(travelling).Length));
    }
}
