using System.Globalization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Settings of one key and one value a line: "key = value". "#" at the start of a line makes it a comment. A value that makes
/// no sense is reported with its place, and the default counts, or "no" where yes or no is wanted.
/// </summary>
public class TavoINIFile
{
    const string module = "TavoINIFile";

    readonly Dictionary<string, string> _mainConfig = [], places = [];

    public Dictionary<string, string> configDict => _mainConfig;

    public void Load(string filename)
    {
        try
        {
            Read(File.ReadLines(filename), filename);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            TavoLog.MError(module, "Load fail: " + filename);
        }
    }

    /// <summary>Reads the settings from a file that the game ships with.</summary>
    public void LoadResource(string path)
    {
        if (Resources.Load<string>(path) is not { } text)
        {
            TavoLog.MError(module, "LoadResource fail: " + path);
            return;
        }
        Read(text.ReplaceLineEndings("\n").Split('\n'), path);
    }

    public void LoadStr(string str) => Read(str.Split('\n', StringSplitOptions.TrimEntries), "text");

    /// <summary>Writes new values for keys that the file has. The settings in memory stay as they are.</summary>
    public void Set(string filename, Dictionary<string, string> setValue)
    {
        try
        {
            var lines = File.ReadAllLines(filename).Select(line =>
                IsComment(line) ? line
                : Split(line) is ({ } key, _) && setValue.TryGetValue(key, out var value) ? $"{key} = {value}"
                : line.Trim());
            SafeFile.Write(filename, string.Concat(lines.Select(line => line + "\n")));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            TavoLog.MError(module, "Set fail: " + filename);
        }
    }

    public string Get(string name, string defaultValue) => _mainConfig.GetValueOrDefault(name, defaultValue);

    public int GetInt(string name, int defaultValue) =>
        int.TryParse(Get(name, ""), out var value) ? value : Instead(name, defaultValue, "a whole number");

    public float GetFloat(string name, float defaultValue) =>
        float.TryParse(Get(name, ""), NumberStyles.Float, null, out var value) ? value : Instead(name, defaultValue, "a number");

    public bool GetBool(string name, bool defaultValue) => Get(name, null) switch
    {
        null => defaultValue,
        "yes" or "Yes" or "true" or "True" or "on" or "On" or "1" => true,
        "no" or "No" or "false" or "False" or "off" or "Off" or "0" => false,
        _ => Instead(name, false, "yes or no"),
    };

    T Instead<T>(string name, T value, string wanted)
    {
        if (Get(name, "") is { Length: > 0 } text)
            TavoLog.MError(module, $"{places[name]}  {name} \"{text}\" should be {wanted}. It counts as {value}.");
        return value;
    }

    void Read(IEnumerable<string> lines, string place)
    {
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            if (IsComment(line) || Split(line) is not ({ } key, var value)) continue;
            if (value.Length >= 2 && value[0] == '"' && value[^1] == '"') value = value[1..^1];
            _mainConfig[key] = value;
            places[key] = $"{place}:{number}";
        }
    }

    static bool IsComment(string line) => line == "" || line[0] == '#';

    static (string Key, string Value) Split(string line)
    {
        var at = line.IndexOf('=');
        return at < 0 ? default : (line[..at].Trim(), line[(at + 1)..].Trim());
    }
}
