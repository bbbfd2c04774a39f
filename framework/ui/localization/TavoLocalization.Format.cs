using System.Globalization;
using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

// Texts with values in them: {0}, {1} … or by name, {damage:N0}.
public static partial class TavoLocalization
{
    static readonly Numbers numbers = new();

    /// <summary>"{0} part{0:s}" is "1 part", but "2 parts". A float shows its seven digits: 1.27, not 1.2700001.</summary>
    sealed class Numbers : IFormatProvider, ICustomFormatter
    {
        // A percent sign stands close to its number.
        static readonly NumberFormatInfo signs = new() { PercentPositivePattern = 1, PercentNegativePattern = 1 };

        public object GetFormat(Type kind) => kind == typeof(ICustomFormatter) ? this : signs.GetFormat(kind);

        public string Format(string format, object value, IFormatProvider provider)
        {
            if (value is float number && format is null or "s") value = number.ToString("G7", signs);
            return format == "s" ? $"{value}" == "1" ? "" : "s" : value as string;
        }
    }

    /// <summary>Puts values into a text that is at hand already.</summary>
    public static string FillIn(string text, params object[] values) => string.Format(numbers, text, values);

    public static string Format(int langFileId, string type, string name, object[] args) =>
        Fill(langFileId, type, name, text => FillIn(text, args));

    public static string Format(string type, string name, object[] args) => Format(Common, type, name, args);
    public static string FormatType(string type, string name, params object[] args) => Format(Common, type, name, args);

    /// <summary>The compiler also brings <c>Format("Category", "Key", 5)</c> here, which means what it looks like.</summary>
    public static string Format(string name, params object[] args) =>
        args is [string key, .. var values] && GetNullIfNull(Common, defaultType, name) == null && GetNullIfNull(Common, name, key) != null
            ? Format(Common, name, key, values)
            : Format(Common, defaultType, name, args);

    public static string FormatUIType(string type, string name, params object[] args) => Format(UI, type, name, args);
    public static string FormatUI(string name, params object[] args) => Format(UI, sceneName, name, args);
    public static string FormatCore(string type, string name, params object[] args) => Format(Core, type, name, args);
    public static string FormatSceneType(string type, string name, params object[] args) => Format(Scene, type, name, args);
    public static string FormatScene(string name, params object[] args) => Format(Scene, sceneName, name, args);

    static string Fill(int langFileId, string type, string name, Func<string, string> fill)
    {
        var text = Get(langFileId, type, name);
        try { return fill(text); }
        catch (Exception) { return Missing(langFileId, type, name); }
    }

    // ---- by name ----

    static Regex Placeholder(string key) => new("{" + key + "(:.+?)?}");

    /// <summary>
    /// Each placeholder says how its value is written: {damage:N0}, {chance:%}, {price:A} for a short amount, {time:S} for seconds.
    /// </summary>
    public static string Format(int langFileId, string type, string name, Dictionary<string, string> formatDict) => Fill(langFileId,
        type, name, text =>
    {
        foreach (var (key, value) in formatDict)
            foreach (var match in Placeholder(key).Matches(text).ToArray())
                text = text.Replace(match.Value, Write(match.Value.Replace(key, "0"), value));
        return text;
    });

    static string Write(string format, string value)
    {
        var kind = format[..^1];
        if (format.Contains(":D") || format.Contains(":N0")) return string.Format(numbers, format, (int)Number());
        if (format.Contains(":N") || format.Contains(":F") || format.Contains(":P")) return string.Format(numbers, format, Number());
        if (kind.EndsWith(":%")) return string.Format(numbers, format.Replace(":%", ":P1"), Number());
        if (kind.EndsWith(":A")) return new TavoAmount((int)Number()).Abbreviate().ToString();
        if (format.Contains(":S") || format.Contains(":s")) return Format("Second", Number());
        return value;

        float Number() => float.Parse(value, CultureInfo.InvariantCulture);
    }

    /// <summary>Puts in values that are formatted already. What follows "#HIDE=" is not for players.</summary>
    public static string FormatGainedAttr(int langFileId, string type, string name,
        Dictionary<string, string> formatDict) => Fill(langFileId, type, name, text =>
    {
        if (text.LastIndexOf("#HIDE=", StringComparison.Ordinal) is >= 0 and var hidden) text = text[..hidden];
        foreach (var (key, value) in formatDict) text = Placeholder(key).Replace(text, value);
        return text;
    });

    /// <summary>The names in a text with the kind of each: Int, Float, Percent, Second or nothing.</summary>
    public static Dictionary<string, string> GetFormatGainedAttrFmt(int langFileId, string type, string name)
    {
        var kinds = new Dictionary<string, string>();
        foreach (Match match in AnyPlaceholder().Matches(Get(langFileId, type, name)))
            kinds.TryAdd(match.Groups[1].Value, KindOf(match.Groups[2].Value));
        return kinds;
    }

    [GeneratedRegex("{([^:]+?)(:.+?)?}")] private static partial Regex AnyPlaceholder();

    static string KindOf(string format) =>
        format.Contains(":N0") || format.Contains(":D") ? "Int" :
        format.Contains(":N") || format.Contains(":F") ? "Float" :
        format.Contains(":P") || format.Contains(":%") ? "Percent" :
        format.Contains(":S") || format.Contains(":s") ? "Second" : "";

    /// <summary>Puts an element's attributes in the place of their names.</summary>
    public static string Format(int langFileId, string type, string name, IEnumerable<XmlValue> formatDict) => Fill(langFileId, type, name, text =>
    {
        foreach (var value in formatDict) text = text.Replace("{" + value.Name + "}", value.Text);
        return text;
    });
}
