using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the whole game uses now and then.</summary>
public static partial class KzUtils
{
    // Single attributes of an element; what is not there has its default.
    public static int ReadAttrInt(XmlNode e, string name, int defaultValue) => TavoXmlUtils.ReadAttrInt(e, name, defaultValue);
    public static float ReadAttrFloat(XmlNode e, string name, float defaultValue) => TavoXmlUtils.ReadAttrFloat(e, name, defaultValue);
    public static string ReadAttrStr(XmlNode e, string name, string defaultValue) => TavoXmlUtils.ReadAttrStr(e, name, defaultValue);
    public static bool ReadAttrBool(XmlNode e, string name, bool defaultValue) => TavoXmlUtils.ReadAttrBool(e, name, defaultValue);
    public static T ReadAttrEnum<T>(XmlNode e, string name, T defaultValue) where T : struct, Enum =>
        TavoXmlUtils.ReadAttrEnum(e, name, defaultValue);
    public static T ReadAttrEnumCombin<T>(XmlNode e, string name, T defaultValue) where T : struct, Enum =>
        TavoXmlUtils.ReadAttrEnumCombin(e, name, defaultValue);
}
