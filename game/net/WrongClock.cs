using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What becomes of the times that were written down while a clock was wrong. Whatever the game or the server keeps goes by this:
/// a time that lies ahead becomes now, and a day later than tomorrow counts as over. Otherwise nothing would happen until then.
/// </summary>
public static class WrongClock
{
    /// <summary>How far apart two clocks may be that are both right.</summary>
    public static readonly TimeSpan SmallError = TimeSpan.FromSeconds(5);

    /// <summary>How far ahead of UTC the earliest zone on earth is.</summary>
    public static readonly TimeSpan FirstZone = TimeSpan.FromHours(14);

    // No game is older than that.
    static readonly DateTime firstGame = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Puts right the time since which something has been under way.</summary>
    public static DateTime Since(DateTime time, DateTime now) => time.Since(now) > SmallError ? now : time;

    /// <summary>
    /// Puts right the time at which something was done that has a daily limit. A time more than a day ahead counts as long ago.
    /// </summary>
    public static DateTime DoneAt(DateTime time, DateTime now) => time.Since(now).TotalDays > 1 ? now.MinutesLater(-2 * 24 * 60) : Since(time, now);

    /// <summary>
    /// Whether nobody has set the clock since the machine's battery was empty. A time that such a clock finds far ahead may well be right.
    /// </summary>
    public static bool IsUnset(DateTime now) => now.Since(firstGame) < TimeSpan.Zero;

    /// <summary>
    /// Whether a wrong clock has written this day into a player's record. Such days go by the player's own clock, and may lie
    /// ahead by one: the clocks were put back, or the player has travelled west.
    /// </summary>
    public static bool HasWritten(string day)
    {
        var here = TavoNetworkTime.time.AddDays(1);
        var first = TavoNetworkTime.time.ToUniversalTime() + FirstZone;
        return TavoDateTime.StringToDateTime(day) is var time && time > here && time > first + SmallError + SmallError;
    }
}
