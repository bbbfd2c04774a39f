using System.Globalization;

namespace Lampwarden.Framework;

/// <summary>Single texts as values. No text or a bad date gives the default; any other bad text raises a <see cref="FormatException"/>.</summary>
public static class TavoStrReader
{
    public static int ReadInt(string f, int defaultValue) => string.IsNullOrEmpty(f) ? defaultValue : XmlWords.Int(f);
    public static float ReadFloat(string f, float defaultValue) => string.IsNullOrEmpty(f) ? defaultValue : XmlWords.Float(f);
    public static bool ReadBool(string f, bool defaultValue) => string.IsNullOrEmpty(f) ? defaultValue : XmlWords.Bool(f);
    public static string[] ReadStrList(string f, char split, string[] defaultValue) => string.IsNullOrEmpty(f) ? defaultValue : f.Split(split);

    public static DateTime ReadDateTime(string str, DateTime defaultValue) =>
        DateTime.TryParse(str, CultureInfo.InvariantCulture, out var date) ? date : defaultValue;

    public static T ReadEnum<T>(string f, T defaultValue) where T : struct, Enum =>
        string.IsNullOrEmpty(f) ? defaultValue : XmlWords.Enum<T>(f);

    /// <summary>Several names with "|" between them.</summary>
    public static T ReadEnumCombin<T>(string f, T defaultValue) where T : struct, Enum =>
        string.IsNullOrWhiteSpace(f) ? defaultValue : XmlWords.EnumCombin<T>(f.Trim());
}
