using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>
/// Turns a word of a content file into the value that a field wants: numbers, truth values, names of an enumeration
/// (several for flags), vectors, and every type with a <c>static bool TryParse(string, out T)</c>, such as colours and curves.
/// </summary>
public static class TextValue
{
    delegate bool Reader(string text, out object? value);

    static readonly Dictionary<Type, Reader?> readers = new()
    {
        [typeof(string)] = (string text, out object? value) => (value = text) != null,
        [typeof(float)] = (string text, out object? value) =>
        {
            var isNumber = float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number);
            value = number;
            return isNumber;
        },
        [typeof(Vector2)] = (string text, out object? value) => (value = Numbers(text) is [var x, var y] ? new Vector2(x, y) : null) != null,
        [typeof(Vector3)] = (string text, out object? value) => (value = Numbers(text) switch
        {
            [var x, var y] => new Vector3(x, y, 0),
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => null,
        }) != null,
    };

    /// <summary>Whether values of the type are written as a word.</summary>
    public static bool CanRead(Type type) => ReaderOf(type) != null;

    public static bool TryRead(Type type, string text, out object? value)
    {
        value = null;
        return ReaderOf(type) is { } read && read(text, out value);
    }

    /// <summary>What was expected instead, for a message.</summary>
    public static string Explain(Type type, string text)
    {
        if ((Nullable.GetUnderlyingType(type) ?? type) is not { IsEnum: true } names) return $"\"{text}\" is no {type.Name}.";
        var near = Mistakes.Nearest(text, Enum.GetNames(names));
        return $"\"{text}\" is no {names.Name}." +
            (near == null ? $" Known: {string.Join(", ", Enum.GetNames(names))}" : $" Did you mean \"{near}\"?");
    }

    /// <summary>
    /// Numbers with blanks between them, or null when one of them is not a number. In a list of points, a comma joins x and y: "0,4 3,-2".
    /// </summary>
    public static float[]? Numbers(string text)
    {
        var words = Words(text.Replace(',', ' '));
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i])) return null;
        return numbers;
    }

    public static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    static Reader? ReaderOf(Type type)
    {
        if (!readers.TryGetValue(type, out var reader)) readers[type] = reader = Find(type);
        return reader;
    }

    static Reader? Find(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return ReaderOf(inner);
        if (type.IsEnum) return (string text, out object? value) => Enum.TryParse(type, string.Join(',', Words(text)), out value);
        var parse = type.GetMethod("TryParse", BindingFlags.Static | BindingFlags.Public, [typeof(string), type.MakeByRefType()]);
        if (parse == null) return null;
        return (string text, out object? value) =>
        {
            object?[] arguments = [text, null];
            var isRead = (bool)parse.Invoke(null, arguments)!;
            value = arguments[1];
            return isRead;
        };
    }
}
