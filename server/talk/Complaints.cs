using System.Threading.RateLimiting;
using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>What the server logs about a game's messages. Games choose the words, so they can neither flood the log nor forge a line.</summary>
sealed class Complaints(bool isShared) : IDisposable
{
    const int longest = 2000;

    // Under attack the first lines tell all, and the log of a month must still fit on the disk.
    readonly FixedWindowRateLimiter lines = new(new FixedWindowRateLimiterOptions { PermitLimit = 200, Window = TimeSpan.FromHours(1) });

    /// <param name="fault">The server's own, where it was not the game's.</param>
    public void Write(Connection connection, string complaint, Exception? fault = null)
    {
        if (!lines.AttemptAcquire().IsAcquired) return;
        var line = string.Concat(complaint.Take(longest).Select(letter => char.IsControl(letter) || letter is '\u2028' or '\u2029' ? ' ' : letter));
        if (isShared) line = $"{connection.Home}: {line}";
        if (fault == null) Log.Warning(line);
        else Log.Write($"{line} ({fault.GetType().Name})", fault.StackTrace ?? "", LogType.Exception);
    }

    public void Dispose() => lines.Dispose();
}
