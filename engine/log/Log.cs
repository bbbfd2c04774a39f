using System.Text.RegularExpressions;

namespace Lampwarden.Engine;

public enum LogType { Error, Assert, Warning, Log, Exception }

/// <summary>
/// The engine's log. Warnings are for what a player's machine lacks, errors for what is wrong in the game.
/// Entries of worker threads are handed to the listeners on the main thread, at the start of its next frame.
/// </summary>
public static partial class Log
{
    static readonly List<(string Message, string Stack, LogType Type)> waiting = [];
    static int mainThread = Environment.CurrentManagedThreadId;
    static bool isTelling;

    /// <summary>Message, call stack and type of every entry, on the main thread.</summary>
    public static event Action<string, string, LogType>? Entry;

    /// <summary>Where lines are printed; null keeps them to the listeners.</summary>
    public static TextWriter? Output { get; set; } = Console.Error;

    /// <summary>Off, only warnings and errors are printed, unless somebody looks at the costs of a frame.</summary>
    public static bool PrintsNotes { get; set; } = true;

    public static void Info(string message) => Write(message, "", LogType.Log);
    public static void Warning(string message) => Write(message, "", LogType.Warning);
    public static void Error(string message) => Write(message, Environment.StackTrace, LogType.Error);
    public static void Assert(bool condition, string message)
    {
        if (!condition) Write(message, Environment.StackTrace, LogType.Assert);
    }

    public static void Exception(Exception error, string? where = null) =>
        Write(where == null ? $"{error.GetType().Name}: {error.Message}" : $"{where}: {error.GetType().Name}: {error.Message}",
            error.StackTrace ?? "", LogType.Exception);

    /// <param name="context">What the entry is about; printed after it.</param>
    public static void Write(string message, string stack, LogType type, object? context = null)
    {
        if (type != LogType.Log || PrintsNotes || Costs.AreByClass) Print(message, stack, type, context);
        if (Entry == null) return;    // a program without frames would gather them for ever
        if (Environment.CurrentManagedThreadId == mainThread) Tell(message, stack, type);
        else lock (waiting) waiting.Add((message, stack, type));
    }

    static void Print(string message, string stack, LogType type, object? context)
    {
        var about = context == null ? "" : $" ({context})";
        var trace = type == LogType.Exception ? "\n" + stack : "";
        Print($"[{type}] {ColorTags().Replace(message, "")}{about}{trace}");
    }

    static void Print(string line)
    {
        try { lock (waiting) Output?.WriteLine(line); }
        catch (IOException) { }    // the terminal has been closed since, or the disk is full
    }

    [GeneratedRegex("<color=[^>]*>|</color>")] private static partial Regex ColorTags();

    /// <summary>Called by the frame: this thread is the main one, and gets what the others have logged.</summary>
    internal static void DeliverWaiting()
    {
        mainThread = Environment.CurrentManagedThreadId;
        if (waiting.Count == 0) return;
        (string, string, LogType)[] entries;
        lock (waiting)
        {
            entries = [.. waiting];
            waiting.Clear();
        }
        foreach (var (message, stack, type) in entries) Tell(message, stack, type);
    }

    // What a listener logs is printed but not passed on again, or it would never end.
    static void Tell(string message, string stack, LogType type)
    {
        if (isTelling) return;
        isTelling = true;
        try { Entry?.Invoke(message, stack, type); }
        catch (Exception error) { Print($"[Exception] Somebody who listens to the log: {error}"); }
        finally { isTelling = false; }
    }
}
