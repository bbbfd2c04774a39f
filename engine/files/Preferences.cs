using System.Globalization;
using System.Text.Json;

namespace Lampwarden.Engine;

/// <summary>
/// Numbers and texts by key that outlast the program, in one file of the data folder. Each change is kept at once.
/// A default belongs to whoever asks and is never stored.
/// </summary>
public static class Preferences
{
    static Dictionary<string, string>? values;

    static string FileName => DataFolder.File("preferences.json");
    static Dictionary<string, string> Values => values ??= Read();

    public static int Int(string key, int otherwise = 0) =>
        Values.TryGetValue(key, out var text) && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)
            ? value
            : otherwise;

    public static float Float(string key, float otherwise = 0) =>
        Values.TryGetValue(key, out var text) && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            ? value
            : otherwise;

    public static string Text(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out var old) && old == value) return;
        Values[key] = value;
        Save();
    }

    /// <summary>Whoever asks next reads the file again.</summary>
    internal static void Forget() => values = null;

    // Writes the file. On a full disk a new value counts only until the program ends: no reason to interrupt whoever turns the music
    // down.
    static void Save()
    {
        try { SafeFile.Write(FileName, JsonSerializer.Serialize(Values, new JsonSerializerOptions { WriteIndented = true })); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences could not be saved: {error.Message}");
        }
    }

    static Dictionary<string, string> Read()
    {
        if (!File.Exists(FileName)) return [];
        try { return JsonSerializer.Deserialize<Dictionary<string, string>>(SafeFile.Read(FileName)) ?? []; }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences could not be read, and the game starts with its own: {error.Message}");
        }
        try { Log.Warning($"The old ones are kept as {SafeFile.SetAside(FileName)}."); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }    // then they cannot be written over either
        return [];
    }
}
