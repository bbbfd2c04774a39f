using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>What the server logs about a game's messages. Games choose the words, so they can neither flood the log nor forge a line.</summary>
sealed class Complaints(bool isShared)
{
    const int longest = 2000;

    readonly RateLimit ofAllGames = new(isShared ? 120 : int.MaxValue, TimeSpan.FromMinutes(1));

    // Under attack the first lines tell all, and the log of a month must still fit on the disk.
    readonly RateLimit lines = new(isShared ? 200 : int.MaxValue, TimeSpan.FromHours(1));
    int leftOut;

    /// <summary>Whether something more may be written about this game's messages.</summary>
    public bool Allows(Connection connection)
    {
        lock (ofAllGames) return connection.LogLines.Allows() && ofAllGames.Allows();
    }

    /// <param name="fault">The server's own, where it was not the game's.</param>
    public void Write(Connection connection, string complaint, Exception? fault = null)
    {
        if (IsTooMuch(connection, out var before)) return;
        var line = string.Concat(complaint.Take(longest).Select(letter => char.IsControl(letter) || letter is '\u2028' or '\u2029' ? ' ' : letter));
        if (isShared) line = $"{connection.Home}: {line}{(before > 0 ? $" (Before this, {before} such lines were left out.)" : "")}";
        if (fault == null) Log.Warning(line);
        else Log.Write($"{line} ({fault.GetType().Name})", fault.StackTrace ?? "", LogType.Exception);
    }

    bool IsTooMuch(Connection connection, out int before)
    {
        lock (lines)
        {
            var isTooMuch = !Allows(connection) || !lines.Allows();
            (before, leftOut) = (leftOut, isTooMuch ? leftOut + 1 : 0);
            return isTooMuch;
        }
    }
}
