using System.Xml;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Single values as they stand in an attribute or between two tags: a point before decimals, enums by name.</summary>
static class XmlText
{
    static readonly Dictionary<Type, (string Kind, Func<string, object> Read, Func<object, string> Write)> plain = new()
    {
        [typeof(string)] = ("text", t => t, v => (string)v),
        [typeof(bool)] = ("true or false", t => XmlConvert.ToBoolean(t), v => XmlConvert.ToString((bool)v)),
        [typeof(byte)] = ("number from 0 to 255", t => XmlConvert.ToByte(t), v => XmlConvert.ToString((byte)v)),
        [typeof(short)] = ("whole number", t => XmlConvert.ToInt16(t), v => XmlConvert.ToString((short)v)),
        [typeof(int)] = ("whole number", t => XmlConvert.ToInt32(t), v => XmlConvert.ToString((int)v)),
        [typeof(ulong)] = ("whole number from 0 on", t => XmlConvert.ToUInt64(t), v => XmlConvert.ToString((ulong)v)),
        [typeof(long)] = ("whole number", t => XmlConvert.ToInt64(t), v => XmlConvert.ToString((long)v)),
        [typeof(float)] = ("number", t => XmlConvert.ToSingle(t), v => XmlConvert.ToString((float)v)),
        [typeof(double)] = ("number", t => XmlConvert.ToDouble(t), v => XmlConvert.ToString((double)v)),
        [typeof(DateTime)] = ("date", t => XmlConvert.ToDateTime(t, XmlDateTimeSerializationMode.RoundtripKind),
            v => XmlConvert.ToString((DateTime)v, XmlDateTimeSerializationMode.RoundtripKind)),
    };

    static readonly Dictionary<Type, Dictionary<string, object>> enums = [];

    /// <summary>Also true of what scenes and templates write as a word: colours, vectors, curves.</summary>
    public static bool IsPlain(Type type) => type.IsEnum || plain.ContainsKey(type) || TextValue.CanRead(type);

    public static string Write(object value) =>
        value is Enum ? value.ToString().Replace(",", "") : plain.TryGetValue(value.GetType(), out var form) ? form.Write(value) : value.ToString();

    /// <summary>The value of the text, or null after adding to the mistakes what is wrong with it.</summary>
    public static object Read(Type type, string text, string place, string name, Mistakes mistakes)
    {
        if (type.IsEnum) return ReadEnum(type, text, place, name, mistakes);
        if (!plain.ContainsKey(type))
        {
            if (TextValue.TryRead(type, text, out var value)) return value;
            mistakes.Add(place, $"{name}: {TextValue.Explain(type, text)}");
            return null;
        }
        try
        {
            return plain[type].Read(text);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            mistakes.Add(place, $"{name} \"{text}\" is no {plain[type].Kind}.");
            return null;
        }
    }

    // Flags are several names with blanks between them.
    static object ReadEnum(Type type, string text, string place, string name, Mistakes mistakes)
    {
        if (!enums.TryGetValue(type, out var known))
            enums[type] = known = Enum.GetNames(type).ToDictionary(n => n, n => Enum.Parse(type, n));
        if (known.TryGetValue(text, out var single)) return single;

        long sum = 0;
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries).DefaultIfEmpty(""))
        {
            if (!known.TryGetValue(word, out var value))
            {
                mistakes.Unknown(place, $"{name}: {type.Name}", word, known.Keys);
                return null;
            }
            sum |= Convert.ToInt64(value);
        }
        return Enum.ToObject(type, sum);
    }
}
