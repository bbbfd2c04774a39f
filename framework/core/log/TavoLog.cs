using Lampwarden.Engine;

namespace Lampwarden.Framework;

public enum TavoLogLevel { Debug2, Debug, Info2, Info, Warning2, Warning, Error, Assertion, Exception, NoLog }

/// <summary>
/// The way to the log for framework, game and scripts; the engine below them and the server write to <see cref="Engine.Log"/>.
/// Every line carries its level, and its module if it names one, in colour markup; the low levels keep quiet below
/// <see cref="level"/>. Any thread may write.
/// </summary>
public static partial class TavoLog
{
    public static TavoLogLevel level;

    /// <summary>Stands between a message and a call stack that travels inside it.</summary>
    public const string InMsgStackTraceTag = "[StackTrace]";

    const string moduleColor = "#D1F4FFFF";

    public static void Debug2(string s, object context = null) => Write(TavoLogLevel.Debug2, null, s, null, context);
    public static void Debug(string s, object context = null) => Write(TavoLogLevel.Debug, null, s, null, context);
    public static void Info2(string s, object context = null) => Write(TavoLogLevel.Info2, null, s, null, context);
    public static void Info(string s, object context = null) => Write(TavoLogLevel.Info, null, s, null, context);
    public static void Warning2(string s, object context = null) => Write(TavoLogLevel.Warning2, null, s, null, context);
    public static void Warning(string s, object context = null) => Write(TavoLogLevel.Warning, null, s, null, context);
    public static void Error(string s, object context = null) => Write(TavoLogLevel.Error, null, s, null, context);

    public static void Warning2(string s, string stackTrace, object context = null) => Write(TavoLogLevel.Warning2, null, s, stackTrace, context);
    public static void Warning(string s, string stackTrace, object context = null) => Write(TavoLogLevel.Warning, null, s, stackTrace, context);
    public static void Error(string s, string stackTrace, object context = null) => Write(TavoLogLevel.Error, null, s, stackTrace, context);

    /// <param name="where">What failed, in front of the exception's own words.</param>
    public static void Exception(Exception error, string where = null) => Engine.Log.Exception(error, where);

    public static void MDebug2(string m, string s, object context = null) => Write(TavoLogLevel.Debug2, m, s, null, context);
    public static void MDebug(string m, string s, object context = null) => Write(TavoLogLevel.Debug, m, s, null, context);
    public static void MInfo2(string m, string s, object context = null) => Write(TavoLogLevel.Info2, m, s, null, context);
    public static void MInfo(string m, string s, object context = null) => Write(TavoLogLevel.Info, m, s, null, context);
    public static void MWarning2(string m, string s, object context = null) => Write(TavoLogLevel.Warning2, m, s, null, context);
    public static void MWarning(string m, string s, object context = null) => Write(TavoLogLevel.Warning, m, s, null, context);
    public static void MError(string m, string s, object context = null) => Write(TavoLogLevel.Error, m, s, null, context);

    public static void MWarning2(string m, string s, string stackTrace, object context = null) =>
        Write(TavoLogLevel.Warning2, m, s, stackTrace, context);
    public static void MWarning(string m, string s, string stackTrace, object context = null) =>
        Write(TavoLogLevel.Warning, m, s, stackTrace, context);
    public static void MError(string m, string s, string stackTrace, object context = null) => Write(TavoLogLevel.Error, m, s, stackTrace, context);

    public static void Log(TavoLogLevel level, string s, object context = null) => Write(level, null, s, null, context);
    public static void MLog(TavoLogLevel level, string m, string s, object context = null) => Write(level, m, s, null, context);

    static void Write(TavoLogLevel entry, string module, string message, string stackTrace, object context)
    {
        if (entry <= TavoLogLevel.Info && level > entry) return;
        var (tag, type) = entry switch
        {
            TavoLogLevel.Debug2 => ("<color=#0B66CBFF>[Debug2]</color>", LogType.Log),
            TavoLogLevel.Debug => ("<color=#D7A5FFFF>[Debug]</color>", LogType.Log),
            TavoLogLevel.Info2 => ("<color=#75F3FFFF>[Info2]</color>", LogType.Log),
            TavoLogLevel.Info => ("<color=#60FF60FF>[Info]</color>", LogType.Log),
            TavoLogLevel.Warning2 => ("<color=#FFFF00FF>[Warn]</color>", LogType.Log),
            TavoLogLevel.Warning => ("<color=#FF6200FF>[Warn]</color>", LogType.Warning),
            TavoLogLevel.Error => ("<color=#FF0000FF>[Error]</color>", LogType.Error),
            TavoLogLevel.Exception => ("<color=#FF0000FF>[Exception]</color>", LogType.Exception),
            _ => (null, default),
        };
        if (tag == null) return;
        if (module != null) tag += $"<color={moduleColor}>[{module}]</color>";
        var trace = string.IsNullOrEmpty(stackTrace) ? "" : $"\n{InMsgStackTraceTag}\n{stackTrace}";
        Engine.Log.Write(tag + message + trace, type is LogType.Error or LogType.Exception ? Environment.StackTrace : "", type, context);
    }
}

public static class TavoDebug
{
    public static void Log(string s) => TavoLog.Info(s);
}
