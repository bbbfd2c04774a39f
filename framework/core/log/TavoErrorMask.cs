using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Known, harmless errors and warnings by how they begin, from the text "ErrorMask": a line each, "E:" or nothing before
/// an error, "W:" before a warning, "#" before a remark.
/// </summary>
public static class TavoErrorMask
{
    static readonly List<string> _errorMask = [], _warningMask = [];
    static bool _init;

    public static bool IsMaskError(string msg) => _errorMask.Exists(mask => msg.StartsWith(mask, StringComparison.Ordinal));
    public static bool IsMaskWarning(string msg) => _warningMask.Exists(mask => msg.StartsWith(mask, StringComparison.Ordinal));

    /// <summary>Whether nobody needs to be told of this entry of the log.</summary>
    public static bool IsMasked(string message, LogType type) =>
        type == LogType.Error && IsMaskError(message) || type == LogType.Warning && IsMaskWarning(message);

    /// <summary>Reads the masks from that text. Only the first call in a run does anything.</summary>
    public static void Init(string path)
    {
        if (_init) return;
        _init = true;
        try
        {
            Read(TavoResourceManager.instance.LoadText(path, "ErrorMask", "txt", true) ??
                throw new FileNotFoundException(path + "/ErrorMask is missing."));
        }
        catch (Exception error)
        {
            TavoLog.Warning("TavoErrorMask Init fail: " + error.Message, error.StackTrace);
        }
    }

    internal static void Read(string text)
    {
        var number = 0;
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries))
        {
            number++;
            if (line == "" || line[0] == '#') continue;
            if (line.StartsWith("W:")) _warningMask.Add(AfterMark(line, number));
            else if (line.StartsWith("E:")) _errorMask.Add(AfterMark(line, number));
            else _errorMask.Add(line);
        }
    }

    // The rest of a line after its mark and two blanks.
    static string AfterMark(string line, int number) =>
        line.Length >= 4 ? line[4..].Trim() : throw new FormatException($"ErrorMask:{number}  \"{line}\" names nothing.");

    internal static void Forget()
    {
        _errorMask.Clear();
        _warningMask.Clear();
        _init = false;
    }
}
