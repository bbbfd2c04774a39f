using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>What the server logs about a game's messages. Games choose the words, so they can neither flood the log nor forge a line.</summary>
sealed class Complaints(bool isShared)
{
    const int longest = 2000;

    // Under attack the first lines tell all, and the log of a month must still fit on the disk.
    readonly RateLimit lines = new(isShared ? 200 : int.MaxValue, TimeSpan.FromHours(1));

    /// <param name="fault">The server's own, where it was not the game's.</param>
    public void Write(Connection connection, string complaint, Exception? fault = null)
    {
        lock (lines)
            if (!connection.LogLines.Allows() || !lines.Allows()) return;
        var line = string.Concat(complaint.Take(longest).Select(letter => char.IsControl(letter) || letter is '\u2028' or '\u2029' ? ' ' : letter));
        if (isShared) line = $"{connection.Home}: {line}";
        if (fault == null) Log.Warning(line);
        else Log.Write($"{line} ({fault.GetType().Name})", fault.StackTrace ?? "", LogType.Exception);
    }
}
