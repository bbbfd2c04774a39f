using Lampwarden.Engine;

namespace Lampwarden.Framework;

// Which language it is, and how its texts get here: first from what the game ships with, then from the language's
// bundle, whose texts replace the others.
public static partial class TavoLocalization
{
    /// <summary>A line of the language list.</summary>
    public class LanguageSupport
    {
        /// <summary>How the player's choice names it: the language's name, or "Default" for that of the device.</summary>
        public string languageChoice;
        public SystemLanguage language;

        /// <summary>Its name in the language menu.</summary>
        public string desc;

        /// <summary>Its folder, its bundle, and how the servers know it.</summary>
        public string file;

        /// <summary>The code that fonts and sizes go by.</summary>
        public string eigen;

        /// <summary>What the menu calls the device's language when it is this one.</summary>
        public string defaultDesc;
    }

    static readonly string[] standardFiles = ["Common", "UI", "Core", "Scene"];
    static readonly List<Dictionary<string, Dictionary<string, string>>> texts = [[], [], [], []];
    static ITavoConfigInlineIcon inlineIcons;
    static bool usesAssetBundle;

    public static readonly TavoBadWordMask badWordMask = new();
    public static readonly List<LanguageSupport> languageSupports = [];

    /// <summary>The text files, by id.</summary>
    public static List<string> langFileNames { get; } = [.. standardFiles];

    public static string langRootDir { get; private set; } = "Data/Lang";
    public static string badWordFileName { get; private set; } = "BadWord";
    public static SystemLanguage language { get; private set; } = SystemLanguage.English;

    /// <summary>The language's name as the servers know it: "ChineseSimplified".</summary>
    public static string languageName { get; private set; } = "";
    public static string langFileName { get; private set; } = "";
    public static string langEigen { get; private set; } = "";

    public static bool initFromResources { get; private set; }
    public static bool initFromAssetBundle { get; private set; }
    public static bool error { get; private set; }
    public static bool initialize => initFromResources && (!usesAssetBundle || initFromAssetBundle);
    public static bool initializeAndNoError => initialize && !error;

    /// <summary>Reads the language list and chooses; an unknown choice follows the device.</summary>
    /// <param name="userDefineLangFileNames">The game's own text files; they get the ids from <see cref="UseDefineStart"/> on.</param>
    public static void InitEnv(string languageChoice, string[] userDefineLangFileNames, string langRootDir,
        string langListFile, string badWordFileName)
    {
        TavoLocalization.langRootDir = langRootDir;
        TavoLocalization.badWordFileName = badWordFileName;
        languageSupports.Clear();
        languageSupports.AddRange(ReadList($"{langRootDir}/{langListFile}"));
        var system = GetSystemLanguage();
        var ofDevice = languageSupports.Find(l => l.language == system) ?? languageSupports[0];
        languageSupports.Insert(0, new LanguageSupport
        {
            languageChoice = "Default", language = ofDevice.language, desc = ofDevice.defaultDesc, file = ofDevice.file,
            eigen = ofDevice.eigen, defaultDesc = "",
        });
        Choose(languageChoice);
        TavoLog.Info2($"TavoLocalization.InitEnv : languageChoice={languageChoice},{language},{system},{Device.Language},{ofDevice.language}");

        langFileNames.Clear();
        langFileNames.AddRange([.. standardFiles, .. userDefineLangFileNames ?? []]);
        texts.Clear();
        foreach (var _ in langFileNames) texts.Add([]);
    }

    static void Choose(string languageChoice)
    {
        var chosen = languageSupports.Find(l => l.languageChoice == languageChoice) ?? languageSupports[0];
        language = chosen.language;
        languageName = chosen.language.ToString();
        langFileName = chosen.file;
        langEigen = chosen.eigen;
    }

    static IEnumerable<LanguageSupport> ReadList(string path)
    {
        var text = TavoResourceLoad.LoadText(path) ?? throw new FileNotFoundException($"There is no list of languages \"{path}\".");
        var number = 0;
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries))
        {
            number++;
            if (line == "" || line[0] == '#') continue;
            if (line.Split(',') is not [var choice, var desc, var file, var eigen, var defaultDesc, ..])
                throw new FormatException(
                    $"{path}:{number}  A language needs its name, its name in the menu, its folder, its code, and its name as that of the device.");
            if (!Enum.TryParse<SystemLanguage>(choice, out var language))
                throw new FormatException($"{path}:{number}  {TextValue.Explain(typeof(SystemLanguage), choice)}");
            yield return new LanguageSupport
            {
                languageChoice = choice, language = language, desc = desc, file = file, eigen = eigen, defaultDesc = defaultDesc,
            };
        }
    }

    public static SystemLanguage GetSystemLanguage() =>
        Device.Language == SystemLanguage.Chinese ? SystemLanguage.ChineseSimplified : Device.Language;

    // ---- loading ----

    static string Chosen => $"language={languageName},eigen={langEigen},langFile={langFileName}";
    static string Folder => $"{langRootDir}/{langFileName}";

    public static void LoadFromResources()
    {
        usesAssetBundle = false;
        TavoLog.Info2("TavoLocalization.LoadFromResources : " + Chosen);
        // Players of all languages meet, so no name may hold a word that is bad in one of them.
        foreach (var folder in languageSupports.Select(support => support.file).Distinct())
            badWordMask.Init(TavoResourceLoad.LoadText($"{langRootDir}/{folder}/{badWordFileName}"));
        for (var i = 0; i < langFileNames.Count; i++) Merge(i, TavoResourceLoad.LoadXmlDoc($"{Folder}/{langFileNames[i]}"));
        initFromResources = true;
        error = false;
        TavoFontLocalizeMgr.Init("GlobalObject/TavoFontLocalizeStyle");
    }

    /// <summary>The language's bundle, which the caller gives back after reading the rest of it; null after a logged error.</summary>
    public static TavoAssetBundleInfo LoadFromURAssetBundle()
    {
        usesAssetBundle = true;
        error = false;
        TavoLog.Info2("TavoLocalization.LoadFromURAssetBundle :" + Chosen);
        var manager = TavoResourceManager.instance;
        var bundle = manager.LoadAssetBundleManual(Folder);
        if (bundle == null)
        {
            TavoLog.Error($"TavoLocalization.LoadFromURAssetBundle: no lang assetBundle found:{Folder}\n{Chosen}");
            initFromAssetBundle = error = true;
            return null;
        }
        badWordMask.Init(manager.abLoader.LoadText(bundle, badWordFileName));
        for (var i = 0; i < langFileNames.Count; i++) Merge(i, manager.abLoader.LoadXmlDoc(bundle, langFileNames[i]));
        initFromAssetBundle = true;
        TavoFontLocalizeMgr.Init("GlobalObject/TavoFontLocalizeStyle");
        return bundle;
    }

    /// <summary>Changes the language while the game runs, and tells everybody who shows texts.</summary>
    public static void Switch(string languageChoice)
    {
        Choose(languageChoice);
        Reload();
        foreach (var scene in Engine.Scene.All.ToArray())
            foreach (var root in scene.Roots.ToArray())
                root.Tell<ILanguageChanged, string>(languageName, static (shown, _) => shown.LanguageChanged(), below: true);
    }

    /// <summary>The texts of one folder, without a list of languages: for tests and tools.</summary>
    public static void Load(string folder)
    {
        langFileName = folder;
        Reload();
    }

    static void Reload()
    {
        foreach (var file in texts) file.Clear();
        var fromBundle = usesAssetBundle;
        LoadFromResources();
        if (!fromBundle) return;
        if (LoadFromURAssetBundle() is { } bundle) TavoResourceManager.instance.UnloadAssetBundleManual(bundle);
        else error = false;    // it has been logged, and what the game ships with serves as well
    }

    /// <summary>From now on "[$Fuel]" becomes an icon, also in the texts that are loaded already.</summary>
    public static void SetInlineIconConfig(ITavoConfigInlineIcon config)
    {
        inlineIcons = config;
        foreach (var category in texts.SelectMany(file => file.Values))
            foreach (var (key, text) in category.ToArray())
                if (text.Contains("[$")) category[key] = InlineIconTrans(text);
    }

    // ---- one file ----

    static void Merge(int fileId, XmlNode document)
    {
        if (document == null) return;
        if (document.Name != "Lang")
        {
            TavoLog.Error($"TavoLocalization: Load Lang file fail: {document.Place}  <{document.Name}> should be <Lang>.\n{langFileNames[fileId]}--");
            return;
        }
        foreach (var category in document.Children)
        {
            category.WasUsed = true;
            if (!texts[fileId].TryGetValue(category.Name, out var keys)) texts[fileId][category.Name] = keys = [];
            Markup markup = default;
            Try(category.Name, category, () => markup = new Markup(category));
            foreach (var key in category.Children)
            {
                key.WasUsed = true;
                Try($"{category.Name}:{key.Name}", key, () =>
                {
                    if (!TavoXmlUtils.ReadAttrBool(key, "off", false)) keys[key.Name] = markup.With(key).Apply(key.AllText);
                });
            }
        }
    }

    // Whatever is wrong with one text, the others are read.
    static void Try(string field, XmlNode node, Action read)
    {
        try { read(); }
        catch (Exception failure) { TavoLog.Error($"TavoLocalization: field[{field}] failed:{failure.Message} ({node.Place})"); }
    }
}

/// <summary>Shows texts, and does so anew when the player has chosen another language.</summary>
public interface ILanguageChanged
{
    void LanguageChanged();
}
