using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Single attributes of an element. No element, or none with the attribute, gives the default.</summary>
public static class TavoXmlUtils
{
    public static int ReadAttrInt(XmlNode e, string name, int defaultValue) =>
        e?.Find(name) is { } value ? XmlWords.Int(value.Text, e, name) : defaultValue;

    public static float ReadAttrFloat(XmlNode e, string name, float defaultValue) =>
        e?.Find(name) is { } value ? XmlWords.Float(value.Text, e, name) : defaultValue;

    /// <summary>Besides the words for yes and no, a number above 0 is true.</summary>
    public static bool ReadAttrBool(XmlNode e, string name, bool defaultValue) =>
        e?.Find(name) is { } value ? XmlWords.Bool(value.Text, e, name) : defaultValue;

    public static string ReadAttrStr(XmlNode e, string name, string defaultValue) => e?.Find(name)?.Text ?? defaultValue;

    public static string[] ReadAttrStrList(XmlNode e, string name, char split, string[] defaultValue) =>
        e?.Find(name)?.Text is { Length: > 0 } text ? text.Split(split) : defaultValue;

    public static T ReadAttrEnum<T>(XmlNode e, string name, T defaultValue) where T : struct, Enum =>
        e?.Find(name) is { } value ? XmlWords.Enum<T>(value.Text, e, name) : defaultValue;

    public static T ReadAttrEnumCombin<T>(XmlNode e, string name, T defaultValue) where T : struct, Enum =>
        e?.Find(name)?.Text.Trim() is { Length: > 0 } text ? XmlWords.EnumCombin<T>(text, e, name) : defaultValue;
}
