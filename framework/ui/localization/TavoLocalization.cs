using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Every text that players see, by file, category and key.</summary>
public static partial class TavoLocalization
{
    public const int Common = 0, UI = 1, Core = 2, Scene = 3, UseDefineStart = 4;

    /// <summary>The language as the servers know it, and the folder with its texts.</summary>
    public static string languageName { get; private set; } = "English";
    public static string langFileName { get; private set; } = "en";

    public static readonly TavoBadWordMask badWordMask = new();

    static readonly string[] files = ["Common", "UI", "Core", "Scene", "Story", "Shop", "Book"];
    static readonly Dictionary<string, Dictionary<string, string>>[] texts = [[], [], [], [], [], [], []];

    /// <summary>Reads the texts of one language, such as "en", from "Data/Lang".</summary>
    public static void Load(string language)
    {
        langFileName = language;
        for (var i = 0; i < files.Length; i++)
        {
            texts[i].Clear();
            if (Resources.Load<XmlNode>($"Data/Lang/{language}/{files[i]}") is not { } document) continue;
            foreach (var category in document.Children)
            {
                if (!texts[i].TryGetValue(category.Name, out var keys)) texts[i][category.Name] = keys = [];
                foreach (var key in category.Children) keys[key.Name] = SelfRefTrans(key.Text.Trim());
            }
        }
    }

    /// <summary>"@Skill.Haste@" stands for another text that was read before.</summary>
    public static string SelfRefTrans(string text) => !text.Contains('@') ? text : Regex.Replace(text, "@(.*?)@", match => match.Groups[1].Value.Split('.') switch
    {
        [var key] => Get(key),
        [var type, var key] => Get(type, key),
        [var file, var type, var key] => Get(Array.IndexOf(files, file), type, key),
        _ => "",
    });

    // ---- lookups ----

    public static string GetNullIfNull(int langFileId, string type, string name) =>
        texts[langFileId].TryGetValue(type, out var keys) ? keys.GetValueOrDefault(name) : null;

    public static string GetEmptyIfNull(int langFileId, string type, string name) => GetNullIfNull(langFileId, type, name) ?? "";

    public static string Get(int langFileId, string type, string name) =>
        GetNullIfNull(langFileId, type, name) ?? GetNullIfNull(langFileId, "Default", name) ?? GetNullIfNull(Common, "Default", name) ?? Missing(langFileId, type, name);

    public static string Get(string type, string name) => Get(Common, type, name);
    public static string Get(string name) => Get(Common, "Default", name);
    public static string GetUI(string type, string name) => Get(UI, type, name);
    public static string GetCore(string type, string name) => Get(Core, type, name);

    static string Missing(int langFileId, string type, string name)
    {
        Log.Warning($"<{files[langFileId]}><{type}><{name}> lang dict no found");
        return $"%{langFileId}-{type}-{name}%";
    }

    // ---- with values for {0}, {1} … ----

    public static string Format(string name, params object[] args) => Format(Common, "Default", name, args);
    public static string FormatType(string type, string name, params object[] args) => Format(Common, type, name, args);
    public static string FormatCore(string type, string name, params object[] args) => Format(Core, type, name, args);

    public static string Format(int langFileId, string type, string name, object[] args)
    {
        try
        {
            return string.Format(Get(langFileId, type, name), args);
        }
        catch (FormatException)
        {
            return Missing(langFileId, type, name);
        }
    }
}
