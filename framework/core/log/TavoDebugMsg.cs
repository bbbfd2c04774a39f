using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Mirrors the log on the screen and, when asked to, in the file debug.log of the data folder. Nothing uses it at present.
/// </summary>
[Needs(typeof(TavoTextList), typeof(Text))]
public class TavoDebugMsg : Component
{
    const int charCountLimit = 4000;
    const long longestFile = 10 * 1024 * 1024;

    public static bool logFile;

    /// <summary>Called with every entry of the log: type, message, call stack.</summary>
    public static Action<string, string, string> logAPI;

    protected override void Created() => Log.Info("TavoDebugMsg:Created");
    protected override void Enabled() => Log.Entry += Hear;
    protected override void Disabled() => Log.Entry -= Hear;

    protected override void Frame()
    {
        var text = Get<TavoTextList>().ToRichText();
        Get<Text>().Content = text.Length > charCountLimit ? text[..charCountLimit] : text;
    }

    public void LogMsg(string msg) => LogMsg(msg, TavoLogUIText.red);
    public void LogMsg(string msg, Color color) => Get<TavoTextList>().Add(msg, color);

    void Hear(string message, string stack, LogType type)
    {
        if (TavoErrorMask.IsMasked(message, type)) return;
        TavoLog.HandleMessageAndTrace(ref message, ref stack);
        var color = type switch { LogType.Log => Color.White, LogType.Warning => TavoLogUIText.yellow, _ => TavoLogUIText.red };
        LogMsg(message, color);
        if (type == LogType.Log) stack = "";
        else LogMsg(stack, color);
        TavoLog.HandleColorForPureText(ref message, ref stack);
        LocalLogFile(message, stack, type);
        logAPI?.Invoke(type.ToString(), message, stack);
    }

    public static void LocalLogFile(string message, string stackTrace, LogType type)
    {
        if (!logFile) return;
        var file = DataFolder.File("debug.log");
        MoveAsideWhenLong(file);
        var entry = new StringBuilder($"{type} :{message}\n\n");
        if (!string.IsNullOrEmpty(stackTrace)) entry.Append($"Stack Trace: \n{stackTrace}\n");
        File.AppendAllText(file, entry.Append("========\n").ToString());
    }

    static void MoveAsideWhenLong(string file)
    {
        try
        {
            if (File.Exists(file) && new FileInfo(file).Length > longestFile) File.Move(file, file + DateTime.Now.ToString("yyyyMMddHHmmss"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }    // then it grows a little longer
    }
}
