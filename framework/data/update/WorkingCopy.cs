using System.Security.Cryptography;
using Lampwarden.Engine;
using static Lampwarden.Framework.TavoURConfig;

namespace Lampwarden.Framework;

/// <summary>
/// The resources that the game reads, and beside them, in a folder of their own, those that will replace them. That
/// folder gets its index last; from then on the exchange is decided, and is finished at the next start if it was cut off.
/// </summary>
sealed class WorkingCopy(string folder)
{
    readonly string next = folder + ".next";
    byte[] recordKey;

    string IndexFile => $"{folder}/{updatableResourceIndexFileName}";
    string NextIndexFile => $"{next}/{updatableResourceIndexFileName}";

    public bool Exists => File.Exists(IndexFile);
    public string Stamp => ResourceIndex.StampOf(File.ReadLines(IndexFile).FirstOrDefault());

    /// <summary>Something was made ready, now or before the last try was cut off.</summary>
    public bool IsAnythingReady => Directory.Exists(next) && Directory.EnumerateFiles(next, "*", SearchOption.AllDirectories).Any();

    /// <summary>Where a fetched file goes, under the name that it has on its way.</summary>
    public string PlaceFor(ResourceFile file)
    {
        var path = $"{next}/{file.StoredName}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>Takes a file of the delivered copy. Only its content is copied, since the file itself may be read-only.</summary>
    public void Take(string delivered, ResourceFile file)
    {
        using var source = File.OpenRead(delivered);
        using var place = File.Create(PlaceFor(file));
        source.CopyTo(place);
    }

    /// <summary>Whether the file is there as the index wants it, in use or ready to be. Torn pieces of an earlier try are deleted.</summary>
    public bool Has(ResourceFile file)
    {
        if (IsSound(next, file)) return true;
        if (Directory.Exists(next))
        {
            // Its notes go, too: they would end up beside the file that is in use, and make it look broken.
            var stale = $"{next}/{file.Name}";
            foreach (var piece in new[] { PlaceFor(file), stale, stale + assetBundleMD5FilePostfix, stale + assetBundleAssetsListFilePostfix })
                File.Delete(piece);
        }
        return IsSound(folder, file);
    }

    static bool IsNote(string file) => Path.GetExtension(file) is assetBundleMD5FilePostfix or assetBundleAssetsListFilePostfix;

    bool IsSound(string home, ResourceFile file)
    {
        var path = $"{home}/{file.Name}";
        if (!File.Exists(path) || !File.Exists(path + assetBundleMD5FilePostfix) ||
            file.IsBundle && !File.Exists(path + assetBundleAssetsListFilePostfix)) return false;
        var record = File.ReadAllText(path + assetBundleMD5FilePostfix).Split('|');
        return record.Length >= 2 && record[0] == file.Hash && record[1] == Seal(path);
    }

    string Seal(string path) => TavoSecurity.Encrypt(recordKey ??= FileKey.Of("records"), TavoSecurity.MD5File(path, false));

    public void Unpack(ResourceFile file)
    {
        var packed = PlaceFor(file);
        File.Delete($"{next}/{file.Name}");
        GZipTool.Decompress(packed, $"{next}/{file.Name}", 4096, 0);
        File.Delete(packed);
    }

    /// <summary>Writes the record of a file that is what the index promises, and raises for any other.</summary>
    public void Record(ResourceFile file)
    {
        var path = $"{next}/{file.Name}";
        using (var content = File.Open(path, FileMode.Open, FileAccess.ReadWrite))
        {
            if (Convert.ToHexStringLower(SHA256.HashData(content)) != file.Hash)
                throw new InvalidDataException($"{file.Name} is not the file that the index promises.");
            content.Flush(flushToDisk: true);    // a power cut after the exchange must not find it empty
        }
        SafeFile.Write(path + assetBundleMD5FilePostfix, $"{file.Hash}|{Seal(path)}");
    }

    public void ListAssets(ResourceFile file)
    {
        using var bundle = Bundle.Open($"{next}/{file.Name}");
        SafeFile.Write($"{next}/{file.Name}{assetBundleAssetsListFilePostfix}", string.Concat(bundle.Names.Select(name => name + "\n")));
    }

    /// <summary>Replaces the old files by those that are ready. Files that the index does not name are deleted.</summary>
    public void Replace(byte[] index)
    {
        SafeFile.Write(NextIndexFile, index);
        FinishReplacing();
    }

    /// <summary>Goes on where it was cut off, if it was.</summary>
    public void FinishReplacing()
    {
        if (!File.Exists(NextIndexFile)) return;
        foreach (var file in Directory.GetFiles(next, "*", SearchOption.AllDirectories))
        {
            if (Path.GetFullPath(file) == Path.GetFullPath(NextIndexFile)) continue;
            var place = Path.Combine(folder, Path.GetRelativePath(next, file));
            Directory.CreateDirectory(Path.GetDirectoryName(place)!);
            File.Move(file, place, true);
        }
        foreach (var file in Unlisted(new ResourceIndex(File.ReadAllBytes(NextIndexFile), NextIndexFile))) File.Delete(file);
        Directory.CreateDirectory(folder);
        File.Move(NextIndexFile, IndexFile, true);
        Directory.Delete(next, true);
    }

    List<string> Unlisted(ResourceIndex index)
    {
        if (!Directory.Exists(folder)) return [];
        var used = index.Files.Select(f => f.Name).Append(updatableResourceIndexFileName).ToHashSet();
        return [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(file =>
        {
            var name = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (IsNote(name)) name = name[..name.LastIndexOf('.')];
            return !used.Contains(name);
        })];
    }
}
