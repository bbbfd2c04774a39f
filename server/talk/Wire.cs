global using Wire = System.Text.Json.Serialization.JsonPropertyNameAttribute;

using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lampwarden.Server;

/// <summary>How the game writes JSON: <c>record Change(int Id, int OldLevel)</c> travels as {"id", "oldLevel"}.</summary>
static class WireFormat
{
    /// <summary>Strict: what is missing, null or of another kind is an error, so that records need no checks of their form.</summary>
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new MomentConverter() },
    };

    public static string Write(object value) => JsonSerializer.Serialize(value, value.GetType(), Options);
    public static T Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options)!;

    /// <summary>A text of the body; empty when it is missing, of another kind or broken off within a character.</summary>
    public static string Text(this JsonElement body, string name)
    {
        if (!body.TryGetProperty(name, out var member) || member.ValueKind != JsonValueKind.String) return "";
        try { return member.GetString()!; }
        catch (InvalidOperationException) { return ""; }
    }

    /// <summary>Reads a number of the store, which travels as a text. Anything else gives -1, which nothing has.</summary>
    public static long Id(string text) => long.TryParse(text, out var id) ? id : -1;

    sealed class MomentConverter : JsonConverter<Moment>
    {
        public override Moment Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Moment.Parse(reader.GetString());
        public override void Write(Utf8JsonWriter writer, Moment value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString());
    }
}

/// <summary>A time as the game sends it: a text of Unix milliseconds, empty for "not yet".</summary>
public readonly record struct Moment(DateTime? Time)
{
    public static readonly Moment None = default;

    public static implicit operator Moment(DateTime time) => new(time);

    // The moment of a time as the store keeps it, in Unix milliseconds.
    public static Moment At(long unix) => DateTime.UnixEpoch.AddMilliseconds(unix);
    public static long Unix(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalMilliseconds;

    public static Moment Later(Moment a, Moment b) => b.IsNone || a.Time > b.Time ? a : b;

    public bool IsNone => Time == null;
    public bool IsAfter(DateTime time) => Time > time;

    public static Moment Parse(string? text)
    {
        if (string.IsNullOrEmpty(text)) return None;
        return long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var milliseconds) &&
            milliseconds is > -200_000_000_000_000 and < 200_000_000_000_000
            ? DateTime.UnixEpoch.AddMilliseconds(milliseconds)
            : throw new JsonException($"\"{text}\" is no time.");
    }

    public override string ToString() => Time is { } time ? Unix(time).ToString(CultureInfo.InvariantCulture) : "";
}
