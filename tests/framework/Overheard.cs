using Lampwarden.Engine;

namespace Lampwarden.Tests.Framework;

/// <summary>Listens to the log while it lives, and keeps the console quiet.</summary>
public sealed class Overheard : IDisposable
{
    readonly TextWriter output = Log.Output;
    readonly List<string> lines = [];

    public Overheard()
    {
        Log.Output = null;
        Log.Entry += Hear;
    }

    public IReadOnlyList<string> Lines => lines;
    public string Text => string.Join('\n', lines);

    void Hear(string message, string stack, LogType type) => lines.Add($"{type}: {message}");

    public void Dispose()
    {
        Log.Entry -= Hear;
        Log.Output = output;
    }
}
