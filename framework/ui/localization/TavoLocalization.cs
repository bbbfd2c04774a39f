namespace Lampwarden.Framework;

/// <summary>The files that components can name, by their ids.</summary>
public enum TextLocalizationType { Common, UI, Core, Scene }

/// <summary>Knows what stands for an icon in a text; empty when there is none of that name.</summary>
public interface ITavoConfigInlineIcon
{
    string GetIconText(string name);
}

/// <summary>
/// Every text that players see, by file, category and key. What is missing is looked for in the file's "Default"
/// category, then in the common one, and shows a marker in the end. Loading is in TavoLocalization.Load.cs.
/// </summary>
public static partial class TavoLocalization
{
    public const int Common = 0, UI = 1, Core = 2, Scene = 3, UseDefineStart = 4;

    const string defaultType = "Default";

    /// <summary>The category of the scene that runs; lookups without a category use it.</summary>
    public static string sceneName { get; set; } = "";

    public static string GetNullIfNull(int langFileId, string type, string name) =>
        langFileId < texts.Count && texts[langFileId].TryGetValue(type ?? "", out var keys) ? keys.GetValueOrDefault(name ?? "") : null;

    public static string GetEmptyIfNull(int langFileId, string type, string name) => GetNullIfNull(langFileId, type, name) ?? "";

    public static string Get(int langFileId, string type, string name) =>
        GetNullIfNull(langFileId, type, name) ?? GetNullIfNull(langFileId, defaultType, name) ??
            GetNullIfNull(Common, defaultType, name) ?? Missing(langFileId, type, name);

    public static string Get(string type, string name) => Get(Common, type, name);
    public static string Get(string name) => Get(Common, defaultType, name);
    public static string GetUI(string type, string name) => Get(UI, type, name);
    public static string GetUI(string name) => Get(UI, sceneName, name);
    public static string GetCore(string type, string name) => Get(Core, type, name);
    public static string GetScene(string type, string name) => Get(Scene, type, name);
    public static string GetScene(string name) => Get(Scene, sceneName, name);

    /// <summary>The same for a text that is named as in templates: "UI/Button/OK", or "UI/OK" for the category of the scene.</summary>
    public static string GetByPath(string path)
    {
        var words = path.Split('/');
        var file = langFileNames.IndexOf(words[0]);
        if (file >= 0 && words.Length is 2 or 3) return Get(file, words.Length == 3 ? words[1] : sceneName, words[^1]);
        TavoLog.Warning($"\"{path}\" names no text: it needs a file of {string.Join(", ", langFileNames)}, a category and a key.");
        return $"%{path}%";
    }

    static int FileId(string file) =>
        langFileNames.IndexOf(file) is >= 0 and var id ? id : throw new KeyNotFoundException($"There is no text file \"{file}\".");

    static string Missing(int langFileId, string type, string name)
    {
        TavoLog.Warning($"<{langFileNames.ElementAtOrDefault(langFileId) ?? langFileId.ToString()}><{type}><{name}> lang dict no found");
        return $"%{langFileId}-{type}-{name}%";
    }
}
