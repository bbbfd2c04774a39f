using System.Globalization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>What a word of the data means. A wrong one raises a <see cref="FormatException"/> with its place, if it has one.</summary>
static class XmlWords
{
    public static bool IsYes(string text) => text is "true" or "True" or "yes" or "on" or "1";
    static bool IsNo(string text) => text is "false" or "False" or "no" or "off" or "0";

    public static bool Bool(string text, XmlNode node = null, string name = null) => IsYes(text) || !IsNo(text) && Int(text, node, name) > 0;

    public static int Int(string text, XmlNode node = null, string name = null) =>
        int.TryParse(text, out var value) ? value : throw Wrong(text, "whole number", node, name);

    public static float Float(string text, XmlNode node = null, string name = null) =>
        float.TryParse(text, NumberStyles.Float, null, out var value) ? value : throw Wrong(text, "number", node, name);

    /// <summary>A name in its exact case or a number; several joined by commas are combined.</summary>
    public static T Enum<T>(string text, XmlNode node = null, string name = null) where T : struct, Enum =>
        System.Enum.TryParse<T>(text, out var value) ? value : throw Wrong(text, typeof(T).Name, node, name, System.Enum.GetNames<T>());

    /// <summary>Several names with "|" between them.</summary>
    public static T EnumCombin<T>(string text, XmlNode node = null, string name = null) where T : struct, Enum
    {
        var sum = 0;
        foreach (var piece in text.Split('|')) sum |= Convert.ToInt32(Enum<T>(piece, node, name));
        return (T)System.Enum.ToObject(typeof(T), sum);
    }

    static FormatException Wrong(string text, string kind, XmlNode node, string name, string[] known = null)
    {
        var near = Mistakes.Nearest(text.Trim(), known ?? []);
        var what = $"{name} \"{text}\" is no {kind}.".TrimStart() + (near == null ? "" : $" Did you mean \"{near}\"?");
        if (node == null) return new FormatException(what);
        XmlReview.Wrong(node.Place, what);
        return new FormatException($"{node.Place}  {what}");
    }
}
