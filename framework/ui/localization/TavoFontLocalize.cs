using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>The fonts of one language, and how much larger its texts are written.</summary>
public class TavoFontLocalizeStyle : Component
{
    /// <summary>The language's name, or a part of its code; either will do.</summary>
    public string langName = "", langEigen = "";

    // The fonts by their index.
    public Font[] font = [];
    public int[] fontSizeAdjust = [];

    internal bool isForLanguage => langName != "" && langName == TavoLocalization.languageName
        || langEigen != "" && TavoLocalization.langEigen.Contains(langEigen, StringComparison.Ordinal);
}

/// <summary>The fonts of the language that is spoken; null when it uses those of the screens.</summary>
public static class TavoFontLocalizeMgr
{
    public static bool enableFontLocalize = true;
    public static Font[] fonts;
    public static int[] fontSizeAdjusts = [];

    static SceneObject styles;

    public static void Init(string templatePath)
    {
        if (styles == null)
        {
            styles = Scene.Find("TavoFontLocalizeStyle") ?? Resources.Load<Template>(templatePath)?.Copy();
            if (styles == null) return;
            styles.Name = "TavoFontLocalizeStyle";
            Scene.Keep(styles);
        }
        fonts = null;
        foreach (var style in styles.Components.OfType<TavoFontLocalizeStyle>())
        {
            if (!style.isForLanguage) continue;
            fonts = style.font;
            fontSizeAdjusts = style.fontSizeAdjust;
            TavoLog.Info($"Font Sytle: {style.langName} setup");
        }
    }
}
