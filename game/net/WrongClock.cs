using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What becomes of the times that were written down while a clock was wrong. Whatever the game or the server keeps goes by this:
/// a time that lies ahead becomes now, and a day after tomorrow is over. Else nothing would happen until it comes.
/// </summary>
public static class WrongClock
{
    /// <summary>So far apart two clocks may be that are both right.</summary>
    public static readonly TimeSpan SmallError = TimeSpan.FromSeconds(5);

    /// <summary>Nowhere on earth is it later than so long after UTC.</summary>
    public static readonly TimeSpan FirstZone = TimeSpan.FromHours(14);

    /// <summary>Since when something has been under way.</summary>
    public static DateTime Since(DateTime time, DateTime now) => time.Since(now) > SmallError ? now : time;

    /// <summary>When something was done that can be done so many times a day. After tomorrow is as good as long ago.</summary>
    public static DateTime DoneAt(DateTime time, DateTime now) => time.Since(now).TotalDays > 1 ? now.MinutesLater(-2 * 24 * 60) : Since(time, now);

    /// <summary>
    /// The same for a text of day or time in a player's record, which is that of the clock on his wall. It may lie up to a day ahead:
    /// the clocks were put back, or he has travelled west.
    /// </summary>
    public static bool HasWritten(string dayOrTime)
    {
        var (here, first) = (TavoNetworkTime.time.AddDays(1), TavoNetworkTime.time.ToUniversalTime() + FirstZone);
        return TavoDateTime.StringToDateTime(dayOrTime) is var time && time > here && time > first + SmallError + SmallError;
    }
}
