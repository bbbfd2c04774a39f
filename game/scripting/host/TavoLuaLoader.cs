using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Finds the text of a script by its name, such as "Main/Main". Only what the game ships with or what came in a checked
/// update is ever read: names do not lead out of it.
/// </summary>
public class TavoLuaLoader
{
    const string postfix = ".lua";

    // Where scripts lie as plain files, most important first.
    static IEnumerable<string> Folders => Resources.Roots.Select(r => r + "/Lua").Where(Directory.Exists);

    /// <summary>The plain file of a script, or null. It may lie one folder deeper when that folder's name begins with "_".</summary>
    public virtual string FindFile(string fileName)
    {
        if (fileName == "") return "";
        var name = WithoutPostfix(fileName);
        if (!IsInside(name)) return null;
        var end = name.LastIndexOf('/');
        return Folders.Select(f => $"{f}/{name}{postfix}")
            .Concat(end < 0 ? [] : Folders.Select(f => $"{f}/{name[..end]}").Where(Directory.Exists)
                .SelectMany(f => Directory.GetDirectories(f, "_*").Order(StringComparer.Ordinal)).Select(f => $"{f}/{name[(end + 1)..]}{postfix}"))
            .FirstOrDefault(File.Exists);
    }

    /// <summary>What the script says, or null.</summary>
    public virtual byte[] ReadFile(string fileName)
    {
        if (TavoURConfig.devMode) return FindFile(fileName) is { Length: > 0 } file ? File.ReadAllBytes(file) : null;
        var name = WithoutPostfix(fileName);
        return IsInside(name) && TavoResourceManager.instance.LoadLua(TavoURConfig.luaAssetBundleName, name, true) is { Length: > 0 } text
            ? text
            : null;
    }

    public bool HasFile(string fileName) => TavoURConfig.devMode ? !string.IsNullOrEmpty(FindFile(fileName)) : ReadFile(fileName) != null;

    static string WithoutPostfix(string name) => name.EndsWith(postfix) ? name[..^postfix.Length] : name;
    static bool IsInside(string name) => !Path.IsPathRooted(name) && !name.Split('/', '\\').Contains("..");
}
