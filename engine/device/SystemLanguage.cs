using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>The languages a device can report; language lists name them like this.</summary>
public enum SystemLanguage
{
    Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English, Estonian,
    Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean,
    Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian, Spanish,
    Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional, Unknown,
}

static class Languages
{
    // In the order of the enumeration, which ends with the forms of Chinese.
    static readonly string[] codes =
        ("af ar eu be bg ca zh cs da nl en et fo fi fr de el he hu is id it ja ko " +
         "lv lt no pl pt ro ru sh sk sl es sv th tr uk vi").Split(' ');

    public static SystemLanguage OfSystem() => Parse(SystemLocale());

    /// <summary>Reads "de_AT.UTF-8", "zh-Hant-TW" and the like.</summary>
    public static SystemLanguage Parse(string locale)
    {
        var parts = locale.Split('_', '-', '.', '@');
        var code = parts[0].ToLowerInvariant() switch
        {
            "nb" or "nn" => "no",
            "sr" or "hr" or "bs" => "sh",
            "iw" => "he",
            "in" => "id",
            var other => other,
        };
        if (code != "zh") return Array.IndexOf(codes, code) is >= 0 and var index ? (SystemLanguage)index : SystemLanguage.Unknown;
        if (parts.Any(p => p is "Hant" or "TW" or "HK" or "MO")) return SystemLanguage.ChineseTraditional;
        return parts.Any(p => p is "Hans" or "CN" or "SG") ? SystemLanguage.ChineseSimplified : SystemLanguage.Chinese;
    }

    // The program itself runs in the invariant culture, so .NET does not know the language.
    static string SystemLocale()
    {
        if (OperatingSystem.IsWindows())
        {
            var name = new char[85];
            return new string(name, 0, Math.Max(0, GetUserDefaultLocaleName(name, name.Length) - 1));
        }
        return new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(v => !string.IsNullOrEmpty(v)) ??
            "";
    }

    [DllImport("kernel32.dll", CharSet = CharSet.Unicode)]
    static extern int GetUserDefaultLocaleName([Out] char[] name, int length);
}
