using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Settings of one key and one value a line: "key = value". "#" in the first place of a line makes it a comment.</summary>
public class TavoINIFile
{
    const string module = "TavoINIFile";

    readonly Dictionary<string, string> _mainConfig = [];

    public Dictionary<string, string> configDict => _mainConfig;

    public void Load(string filename)
    {
        try
        {
            foreach (var line in File.ReadLines(filename)) Read(line);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            TavoLog.MError(module, "Load fail: " + filename);
        }
    }

    /// <summary>From what the game ships with.</summary>
    public void LoadResource(string path)
    {
        if (Resources.Load<string>(path) is not { } text)
        {
            TavoLog.MError(module, "LoadResource fail: " + path);
            return;
        }
        var reader = new StringReader(text);
        while (reader.ReadLine() is { } line) Read(line);
    }

    public void LoadStr(string str)
    {
        foreach (var line in str.Split('\n')) Read(line.Trim());
    }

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
    public int GetInt(string name, int defaultValue) => int.TryParse(Get(name, ""), out var value) ? value : defaultValue;

    public float GetFloat(string name, float defaultValue) =>
        float.TryParse(Get(name, ""), System.Globalization.NumberStyles.Float, null, out var value) ? value : defaultValue;

    public bool GetBool(string name, bool defaultValue) =>
        _mainConfig.TryGetValue(name, out var text) ? text is "yes" or "Yes" or "true" or "True" or "on" or "On" or "1" : defaultValue;

    void Read(string line)
    {
        if (IsComment(line) || Split(line) is not ({ } key, var value)) return;
        if (value.Length >= 2 && value[0] == '"' && value[^1] == '"') value = value[1..^1];
        _mainConfig[key] = value;
    }

    static bool IsComment(string line) => line == "" || line[0] == '#';

    static (string Key, string Value) Split(string line)
    {
        var at = line.IndexOf('=');
        return at < 0 ? default : (line[..at].Trim(), line[(at + 1)..].Trim());
    }
}
