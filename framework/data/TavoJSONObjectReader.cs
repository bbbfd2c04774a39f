namespace Lampwarden.Framework;

/// <summary>
/// Reads members that a reply may lack. A missing member gives the caller's default; one of another kind gives 0, false
/// or no text, not the default.
/// </summary>
public static class TavoJSONObjectReader
{
    public static int ReadInt(Json e, string name, int defaultValue) =>
        Member(e, name) is not { } member ? defaultValue : member.IsNumber ? (int)Math.Clamp(member.Double, int.MinValue, int.MaxValue) : 0;

    public static bool ReadBool(Json e, string name, bool defaultValue) =>
        Member(e, name) is not { } member ? defaultValue : member.IsFlag && member.Flag;
    public static float ReadFloat(Json e, string name, float defaultValue) =>
        Member(e, name) is not { } member ? defaultValue : member.IsNumber ? member.Float : 0;
    public static string ReadStr(Json e, string name, string defaultValue) => Member(e, name) is { } member ? TextOf(member) : defaultValue;

    public static List<string> ReadStrList(Json e, string name, char split, List<string> defaultValue) =>
        ReadStr(e, name, null) is { Length: > 0 } text ? [.. text.Split(split)] : defaultValue;

    public static Json ReadObj(Json e, string name) => Member(e, name);

    public static DateTime ReadDateTime(Json e, string name, DateTime defaultValue) =>
        Member(e, name) is { } member ? TavoDateTime.StringToDateTime(TextOf(member), defaultValue) : defaultValue;

    public static DateTime ReadDateTime(Json e, string name) => ReadDateTime(e, name, TavoDateTime.NO_INIT_DATETIME);

    /// <summary>A text of Unix milliseconds; a number does not count as one.</summary>
    public static DateTime ReadDateTimeTS(Json e, string name, DateTime defaultValue) =>
        Member(e, name) is { } member ? TavoDateTime.TimestampToDateTime(TextOf(member)) : defaultValue;

    public static DateTime ReadDateTimeTS(Json e, string name) => ReadDateTimeTS(e, name, TavoDateTime.NO_INIT_DATETIME);

    public static T ReadEnum<T>(Json e, string name, T defaultValue) where T : struct, Enum =>
        Member(e, name) is { } member ? TavoStrReader.ReadEnum(TextOf(member), defaultValue) : defaultValue;

    /// <summary>Several names with "|" between them.</summary>
    public static T ReadEnumCombin<T>(Json e, string name, T defaultValue) where T : struct, Enum =>
        Member(e, name) is { } member ? TavoStrReader.ReadEnumCombin(TextOf(member), defaultValue) : defaultValue;

    static Json Member(Json e, string name) => e?.Find(name);
    static string TextOf(Json member) => member.IsText ? member.Text : null;
}

/// <summary>The same readers on one object.</summary>
public class TavoJSONObject(Json json)
{
    public Json json = json;

    public TavoJSONObject() : this(new Json()) { }

    public int ReadInt(string name, int defaultValue) => TavoJSONObjectReader.ReadInt(json, name, defaultValue);
    public bool ReadBool(string name, bool defaultValue) => TavoJSONObjectReader.ReadBool(json, name, defaultValue);
    public float ReadFloat(string name, float defaultValue) => TavoJSONObjectReader.ReadFloat(json, name, defaultValue);
    public string ReadStr(string name, string defaultValue) => TavoJSONObjectReader.ReadStr(json, name, defaultValue);
    public List<string> ReadStrList(string name, char split, List<string> defaultValue) =>
        TavoJSONObjectReader.ReadStrList(json, name, split, defaultValue);
    public Json ReadObj(string name) => TavoJSONObjectReader.ReadObj(json, name);
    public DateTime ReadDateTime(string name, DateTime defaultValue) => TavoJSONObjectReader.ReadDateTime(json, name, defaultValue);
    public DateTime ReadDateTime(string name) => TavoJSONObjectReader.ReadDateTime(json, name);
    public DateTime ReadDateTimeTS(string name) => TavoJSONObjectReader.ReadDateTimeTS(json, name);
    public T ReadEnum<T>(string name, T defaultValue) where T : struct, Enum => TavoJSONObjectReader.ReadEnum(json, name, defaultValue);
    public T ReadEnumCombin<T>(string name, T defaultValue) where T : struct, Enum => TavoJSONObjectReader.ReadEnumCombin(json, name, defaultValue);

    public override string ToString() => json.ToString();
}
