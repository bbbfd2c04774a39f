using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Single attributes of an element. No element, or none with the attribute, gives the default.</summary>
public static class TavoXmlUtils
{
    public static int ReadAttrInt(XmlNode e, string name, int defaultValue) =>
        e?.Find(name) is { } value ? XmlWords.Int(value.Text, name, e) : defaultValue;

    public static float ReadAttrFloat(XmlNode e, string name, float defaultValue) =>
        e?.Find(name) is { } value ? XmlWords.Float(value.Text, name, e) : defaultValue;

    /// <summary>Besides the words for yes and no, a number above 0 is true.</summary>
    public static bool ReadAttrBool(XmlNode e, string name, bool defaultValue)
    {
        if (e?.Find(name) is not { } value) return defaultValue;
        if (XmlWords.IsYes(value.Text)) return true;
        return !XmlWords.IsNo(value.Text) && XmlWords.Int(value.Text, name, e) > 0;
    }

    public static string ReadAttrStr(XmlNode e, string name, string defaultValue) => e?.Find(name)?.Text ?? defaultValue;

    public static string[] ReadAttrStrList(XmlNode e, string name, char split, string[] defaultValue) =>
        e?.Find(name)?.Text is { Length: > 0 } text ? text.Split(split) : defaultValue;

    public static T ReadAttrEnum<T>(XmlNode e, string name, T defaultValue) where T : struct, Enum =>
        e?.Find(name) is { } value ? XmlWords.Enum<T>(value.Text, name, e) : defaultValue;

    public static T ReadAttrEnumCombin<T>(XmlNode e, string name, T defaultValue) where T : struct, Enum =>
        e?.Find(name)?.Text.Trim() is { Length: > 0 } text ? XmlWords.EnumCombin<T>(text, name, e) : defaultValue;
}

/// <summary>What the words of an attribute mean; a wrong one is told with its place.</summary>
static class XmlWords
{
    public static bool IsYes(string text) => text is "true" or "True" or "yes" or "on" or "1";
    public static bool IsNo(string text) => text is "false" or "False" or "no" or "off" or "0";

    public static int Int(string text, string name, XmlNode node) =>
        int.TryParse(text, out var value) ? value : throw Wrong(node, $"{name} \"{text}\" is no whole number.");

    public static float Float(string text, string name, XmlNode node) =>
        float.TryParse(text, System.Globalization.NumberStyles.Float, null, out var value) ? value : throw Wrong(node, $"{name} \"{text}\" is no number.");

    /// <summary>A name in its exact case or a number; several joined by commas are combined.</summary>
    public static T Enum<T>(string text, string name, XmlNode node) where T : struct, Enum
    {
        if (System.Enum.TryParse<T>(text, out var value)) return value;
        var near = Mistakes.Nearest(text.Trim(), System.Enum.GetNames<T>());
        throw Wrong(node, $"{name} \"{text}\" is no {typeof(T).Name}." + (near == null ? "" : $" Did you mean \"{near}\"?"));
    }

    public static T EnumCombin<T>(string text, string name, XmlNode node) where T : struct, Enum
    {
        var sum = 0;
        foreach (var piece in text.Split('|')) sum |= Convert.ToInt32(Enum<T>(piece, name, node));
        return (T)System.Enum.ToObject(typeof(T), sum);
    }

    static FormatException Wrong(XmlNode node, string what)
    {
        if (node == null) return new FormatException(what);
        XmlReview.Wrong(node.Place, what);
        return new FormatException($"{node.Place}  {what}");
    }
}
