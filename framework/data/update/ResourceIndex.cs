using System.Text;

namespace Lampwarden.Framework;

/// <summary>A file of the resource set as the index describes it.</summary>
/// <param name="Name">Its path below the set's folder, without ".za".</param>
/// <param name="Hash">SHA-256 of the file as the game reads it.</param>
/// <param name="Size">Bytes to download.</param>
public sealed record ResourceFile(string Name, string Hash, long Size)
{
    public bool IsBundle => TavoAssetBundleExt.IsAssetBundleExtension(Path.GetExtension(Name));
    public bool IsPacked => IsBundle && TavoURConfig.assetBundleFileGZip;

    /// <summary>What it is called on the server and in the delivered copy.</summary>
    public string StoredName => IsPacked ? Name + TavoURConfig.gzFilePostfix : Name;
}

/// <summary>
/// The list of a resource set: "!!" and a stamp that grows with each publication, then "name|hash|size" a line.
/// </summary>
public sealed class ResourceIndex
{
    readonly List<ResourceFile> files = [];

    public IReadOnlyList<ResourceFile> Files => files;

    /// <summary>Of the first line; "0" when it has none.</summary>
    public string Stamp { get; }

    /// <exception cref="FormatException">A line makes no sense, or names a place outside the set.</exception>
    public ResourceIndex(byte[] text, string place)
    {
        var lines = Encoding.UTF8.GetString(text).Split('\n');
        Stamp = StampOf(lines[0]);
        var known = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i].Trim();
            if (line == "" || line.StartsWith("!!")) continue;
            if (line.Split('|') is not [var name, var hash, var size] || !long.TryParse(size, out var bytes))
                throw new FormatException($"{place}:{i + 1}  \"{line}\" is no \"name|hash|size\".");
            if (!IsInside(name) || !known.Add(name)) throw new FormatException($"{place}:{i + 1}  \"{name}\" cannot be the name of a file here.");
            files.Add(new ResourceFile(name, hash, bytes));
        }
    }

    public static string StampOf(string firstLine) => firstLine?.Trim() is { } line && line.StartsWith("!!") ? line[2..] : "0";

    // The names become paths that are written and deleted, and some of them come from far away.
    static bool IsInside(string name) =>
        name.Split('/').All(part => part.Trim(' ', '.') != "" && part == part.Trim()) && name.IndexOfAny(['\\', ':', '\0']) < 0 &&
        name != TavoURConfig.updatableResourceIndexFileName &&
        Path.GetExtension(name) is not (TavoURConfig.assetBundleMD5FilePostfix or TavoURConfig.assetBundleAssetsListFilePostfix);
}
