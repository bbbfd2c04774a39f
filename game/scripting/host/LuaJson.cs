using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>The modules "cjson" and "cjson.safe". The safe one answers nil and a reason where the other raises an error.</summary>
static class LuaJson
{
    static readonly JsonWriterOptions writing = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    // Stands for JSON's null: a plain nil would be a gap in a list.
    static readonly Table nothing = new(null);

    public static DynValue Module(Script script, bool isSafe) => DynValue.NewTable(new Table(script)
    {
        ["null"] = nothing,
        ["encode"] = Function(value => DynValue.NewString(Encode(value)), isSafe),
        ["decode"] = Function(text => Decode(script, text.CastToString() ?? ""), isSafe),
    });

    static DynValue Function(Func<DynValue, DynValue> change, bool isSafe) => DynValue.NewCallback((_, arguments) =>
    {
        try
        {
            return change(arguments[0]);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or ScriptRuntimeException)
        {
            return isSafe ? DynValue.NewTuple(DynValue.Nil, DynValue.NewString(error.Message)) : throw new ScriptRuntimeException(error.Message);
        }
    });

    static DynValue Decode(Script script, string text)
    {
        using var document = JsonDocument.Parse(text);
        return Read(script, document.RootElement);
    }

    static DynValue Read(Script script, JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var thing = new Table(script);
                foreach (var member in element.EnumerateObject()) thing[member.Name] = Read(script, member.Value);
                return DynValue.NewTable(thing);
            case JsonValueKind.Array: return DynValue.NewTable(script, [.. element.EnumerateArray().Select(item => Read(script, item))]);
            case JsonValueKind.String: return DynValue.NewString(element.GetString());
            case JsonValueKind.Number: return DynValue.NewNumber(element.GetDouble());
            case JsonValueKind.Null: return DynValue.NewTable(nothing);
            default: return DynValue.NewBoolean(element.GetBoolean());
        }
    }

    static string Encode(DynValue value)
    {
        var text = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(text, writing)) Write(writer, value);
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    // A table that contains itself ends at the depth that the writer allows.
    static void Write(Utf8JsonWriter writer, DynValue value)
    {
        switch (value.Type)
        {
            case DataType.Nil or DataType.Void: writer.WriteNullValue(); break;
            case DataType.Boolean: writer.WriteBooleanValue(value.Boolean); break;
            case DataType.Number: writer.WriteNumberValue(value.Number); break;
            case DataType.String: writer.WriteStringValue(value.String); break;
            case DataType.Table when value.Table == nothing: writer.WriteNullValue(); break;
            case DataType.Table when value.Table.Length > 0:
                writer.WriteStartArray();
                for (var i = 1; i <= value.Table.Length; i++) Write(writer, value.Table.Get(i));
                writer.WriteEndArray();
                break;
            case DataType.Table:
                writer.WriteStartObject();
                foreach (var (key, member) in value.Table.Pairs.Select(pair => (pair.Key.CastToString(), pair.Value)))
                {
                    writer.WritePropertyName(key ?? throw new InvalidOperationException("Only texts and numbers can be names."));
                    Write(writer, member);
                }
                writer.WriteEndObject();
                break;
            default: throw new InvalidOperationException($"A {value.Type.ToLuaTypeString()} cannot be written.");
        }
    }
}
