using System.Diagnostics;
using System.Text;
using System.Text.RegularExpressions;

namespace Lampwarden.Framework;

public static partial class TavoLog
{
    const string newFrame = " [N] ";

    // Frames that only tell how a line came into the log.
    static readonly string[] plumbing = ["TavoErrorCatch", "TavoLog", "Lampwarden.Engine.Log.", "System.Environment."];

    [GeneratedRegex("<color=(.+?)>|</color>")]
    private static partial Regex ColourMarkup();

    /// <summary>
    /// Takes out a call stack that travels in the message, finds one if there is none, and makes it one line of the frames that matter.
    /// </summary>
    public static void HandleMessageAndTrace(ref string message, ref string stackTrace)
    {
        var at = message.IndexOf(InMsgStackTraceTag, StringComparison.Ordinal);
        if (at >= 0)
        {
            var inner = message[(at + InMsgStackTraceTag.Length)..].Trim();
            message = message[..at].Trim();
            stackTrace = string.IsNullOrEmpty(stackTrace) ? inner : $"{stackTrace}\n------\n{inner}";
        }
        if (string.IsNullOrEmpty(stackTrace)) stackTrace = new StackTrace(1, true).ToString();
        stackTrace = Keep(stackTrace, plumbing, newFrame);
    }

    public static void HandleColorForPureText(ref string message, ref string stackTrace)
    {
        if (message != null) message = ColourMarkup().Replace(message, "");
        stackTrace ??= "";
    }

    /// <summary>Makes a text harmless between the quotes of hand-written JSON.</summary>
    public static void HandleCharForJSON(ref string message) => message = (message ?? "")
        .Replace('"', '*').Replace('\'', '*').Replace('\\', '/').Replace("\r", "").Replace('\t', ' ').Replace("\n", newFrame);

    /// <summary>The lines that hold none of the words.</summary>
    public static string SkipStack(string trace, string[] keywords) => Keep(trace, keywords, "\n");

    static string Keep(string trace, string[] without, string ending)
    {
        var kept = new StringBuilder();
        foreach (var line in (trace ?? "").Split('\n'))
            if (!without.Any(line.Contains)) kept.Append(line.Trim()).Append(ending);
        return kept.ToString();
    }
}
