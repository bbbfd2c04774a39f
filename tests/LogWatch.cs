using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests;

/// <summary>Hears what is logged as a warning or worse, and keeps it off the screen.</summary>
public sealed partial class LogWatch : IDisposable
{
    readonly TextWriter outputBefore = Log.Output;

    public LogWatch()
    {
        Log.Output = null;
        Log.DeliverWaiting();    // tests wander between threads: the present one is the main thread now
        Log.Entry += Hear;
    }

    /// <summary>The words alone, without their level in colour and without a call stack that travels in them.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>Everything, mere notes too, each with its type before it: "Log: …".</summary>
    public List<string> All { get; } = [];

    /// <summary>The same lines as they were written, with the level in its colour.</summary>
    public List<string> Written { get; } = [];

    /// <summary>Expects exactly these lines since the last look.</summary>
    public void Expect(params string[] lines)
    {
        Assert.Equal(lines, Lines);
        Lines.Clear();
    }

    void Hear(string message, string stack, LogType type)
    {
        Written.Add($"{type}: {message}");
        var words = LevelTag().Replace(message, "");
        All.Add($"{type}: {words}");
        if (type != LogType.Log) Lines.Add(words.Split("\n" + TavoLog.InMsgStackTraceTag)[0]);
    }

    [GeneratedRegex(@"^<color=#\w+>\[\w+\]</color>")] private static partial Regex LevelTag();

    public void Dispose()
    {
        Log.Entry -= Hear;
        Log.Output = outputBefore;
    }
}
