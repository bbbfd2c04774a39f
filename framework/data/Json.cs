using System.Collections;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Lampwarden.Framework;

/// <summary>
/// A JSON value as requests, replies and records use it. Members keep the order in which they were written and a name
/// may stand twice; whole numbers stay exact up to 64 bits.
/// <code>var entry = new Json { { "id", 7 }, { "old", 3 }, { "amount", 2 } };</code>
/// </summary>
public sealed class Json : IEnumerable<Json>
{
    enum Kind { Null, Object, Array, Text, Whole, Fraction, Flag }

    static readonly JsonWriterOptions writing = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    static readonly JsonSerializerOptions mapping = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Kind kind;
    readonly List<Json> values;     // of an object or an array
    readonly List<string> names;    // of an object, one for each value
    readonly string text;
    readonly long whole;
    readonly double fraction;       // a number that was written with a point

    Json(Kind kind, string text = null, long whole = 0, double fraction = 0)
    {
        this.kind = kind;
        this.text = text;
        this.whole = whole;
        this.fraction = fraction;
        if (kind is Kind.Object or Kind.Array) values = [];
        if (kind == Kind.Object) names = [];
    }

    /// <summary>An object without members.</summary>
    public Json() : this(Kind.Object) { }

    public static Json Array(IEnumerable<Json> items = null)
    {
        var array = new Json(Kind.Array);
        if (items != null) array.values.AddRange(items);
        return array;
    }

    public static Json Array(IEnumerable<int> numbers) => Array(numbers.Select(number => (Json)number));
    public static Json Array(IEnumerable<string> texts) => Array(texts.Select(text => (Json)text));

    public static readonly Json Null = new(Kind.Null);

    public static implicit operator Json(string text) => text == null ? Null : new(Kind.Text, text);
    public static implicit operator Json(int number) => (long)number;
    public static implicit operator Json(long number) => new(Kind.Whole, whole: number);
    public static implicit operator Json(float number) => new(Kind.Fraction, fraction: number);
    public static implicit operator Json(bool flag) => new(Kind.Flag, whole: flag ? 1 : 0);

    // ---- objects ----

    public bool IsObject => kind == Kind.Object;
    public bool IsArray => kind == Kind.Array;
    public IReadOnlyList<string> Names => names ?? [];

    public bool Has(string name) => names != null && names.Contains(name);

    /// <summary>The first member of that name, or null.</summary>
    public Json Find(string name)
    {
        var at = names?.IndexOf(name) ?? -1;
        return at < 0 ? null : values[at];
    }

    /// <summary>Reading a member that is missing is an error; writing replaces the first of the name or adds one.</summary>
    public Json this[string name]
    {
        get => Find(name) ?? throw new KeyNotFoundException($"\"{name}\" is missing in {Shortened}");
        set
        {
            var at = names.IndexOf(name);
            if (at < 0) Add(name, value);
            else values[at] = value ?? Null;
        }
    }

    /// <summary>Adds a member after the others, even when the name exists.</summary>
    public void Add(string name, Json value)
    {
        names.Add(name);
        values.Add(value ?? Null);
    }

    /// <summary>The array under the name, made when it is missing: change records are gathered that way.</summary>
    public Json ArrayOf(string name)
    {
        if (Find(name) is { } found) return found;
        var array = Array();
        Add(name, array);
        return array;
    }

    // ---- arrays ----

    public int Count => values?.Count ?? 0;
    public Json this[int index] => values[index];

    public void Add(Json item)
    {
        if (kind != Kind.Array) throw new InvalidOperationException($"{Shortened} is no array.");
        values.Add(item ?? Null);
    }

    public IEnumerator<Json> GetEnumerator() => (values ?? throw Odd("an array")).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    // ---- plain values; a kind other than the one asked for is an error, see TavoJSONObjectReader for lenient reading ----

    public bool IsText => kind == Kind.Text;
    public bool IsNumber => kind is Kind.Whole or Kind.Fraction;
    public bool IsFlag => kind == Kind.Flag;

    public string Text => IsText ? text : throw Odd("a text");
    public bool Flag => IsFlag ? whole != 0 : throw Odd("true or false");
    public double Double => kind == Kind.Whole ? whole : IsNumber ? fraction : throw Odd("a number");
    public float Float => (float)Double;
    public long Long => kind == Kind.Whole ? whole : IsNumber ? checked((long)fraction) : throw Odd("a number");

    /// <summary>Cut towards zero; a number that 32 bits cannot hold is an error.</summary>
    public int Int => checked((int)Long);

    InvalidDataException Odd(string wanted) => new($"{Shortened} is not {wanted}.");

    // ---- texts and classes ----

    /// <summary>Reads a document; a text that is no JSON gives an object without members.</summary>
    public static Json Parse(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text ?? "");
            return From(document.RootElement);
        }
        catch (JsonException)
        {
            return new Json();
        }
    }

    static Json From(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var thing = new Json();
                foreach (var member in element.EnumerateObject()) thing.Add(member.Name, From(member.Value));
                return thing;
            case JsonValueKind.Array: return Array(element.EnumerateArray().Select(From));
            case JsonValueKind.String: return element.GetString();
            case JsonValueKind.Number: return element.TryGetInt64(out var whole) ? whole : new Json(Kind.Fraction, fraction: element.GetDouble());
            case JsonValueKind.True: return true;
            case JsonValueKind.False: return false;
            default: return Null;
        }
    }

    /// <summary>An object with the public fields of a plain class, in the order of their declaration.</summary>
    public static Json Of(object thing) => Parse(JsonSerializer.Serialize(thing, thing.GetType(), mapping));

    /// <summary>A plain class filled from the members named as its public fields; the others keep their defaults.</summary>
    public T To<T>() => (T)To(typeof(T));
    public object To(Type type) => JsonSerializer.Deserialize(ToString(), type, mapping);

    public override string ToString()
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, writing)) Write(writer);
        return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    void Write(Utf8JsonWriter writer)
    {
        switch (kind)
        {
            case Kind.Object:
                writer.WriteStartObject();
                for (var i = 0; i < values.Count; i++)
                {
                    writer.WritePropertyName(names[i]);
                    values[i].Write(writer);
                }
                writer.WriteEndObject();
                break;
            case Kind.Array:
                writer.WriteStartArray();
                foreach (var value in values) value.Write(writer);
                writer.WriteEndArray();
                break;
            case Kind.Text: writer.WriteStringValue(text); break;
            case Kind.Whole: writer.WriteNumberValue(whole); break;
            case Kind.Fraction: writer.WriteNumberValue((float)fraction); break;
            case Kind.Flag: writer.WriteBooleanValue(whole != 0); break;
            default: writer.WriteNullValue(); break;
        }
    }

    string Shortened => ToString() is { Length: > 200 } all ? all[..200] + "…" : ToString();
}
