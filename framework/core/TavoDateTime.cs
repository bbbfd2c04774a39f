using System.Globalization;

namespace Lampwarden.Framework;

/// <summary>Dates as texts and time stamps. A time nobody has set is 1888-08-08.</summary>
public static class TavoDateTime
{
    public static readonly DateTime NO_INIT_DATETIME = new(1888, 8, 8);
    public static readonly string NO_INIT_DATE_STR = "1888-08-08";

    public static bool IsNoInitTime(DateTime time) => time.Year < 1889;
    public static bool IsNoInitDate(string date) => date == NO_INIT_DATE_STR;

    /// <summary>The time that has really passed. Local times cannot be subtracted: twice a year the clocks jump.</summary>
    public static TimeSpan Since(this DateTime now, DateTime then) => now.ToUniversalTime() - then.ToUniversalTime();

    /// <summary>The time when this many minutes have really passed; a local one stays local.</summary>
    public static DateTime MinutesLater(this DateTime time, double minutes) =>
        time.Kind == DateTimeKind.Utc ? time.AddMinutes(minutes) : time.ToUniversalTime().AddMinutes(minutes).ToLocalTime();

    /// <summary>How many whole steps fit between two times, and when the last of them ended: never after now.</summary>
    public static (int Count, DateTime End) StepsSince(this DateTime now, DateTime then, float stepMinutes)
    {
        var count = (int)Math.Floor(now.Since(then).TotalMinutes / stepMinutes);
        var end = then.MinutesLater((double)count * stepMinutes);
        return (count, now.Since(end) < TimeSpan.Zero ? now : end);
    }

    public static DateTime StringToDateTime(string str) => StringToDateTime(str, NO_INIT_DATETIME);

    public static DateTime StringToDateTime(string str, DateTime defaultValue) =>
        DateTime.TryParse(str, CultureInfo.InvariantCulture, out var time) ? time : defaultValue;

    public static string DateTimeToString(DateTime time) => time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
    public static string DateTimeToDateString(DateTime time) => time.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Milliseconds since 1970 as local time; anything else gives a time nobody has set.</summary>
    public static DateTime TimestampToDateTime(string timestampStr)
    {
        if (!long.TryParse(timestampStr, out var milliseconds)) return NO_INIT_DATETIME;
        try
        {
            return DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).LocalDateTime;
        }
        catch (ArgumentOutOfRangeException)
        {
            return NO_INIT_DATETIME;
        }
    }

    public static string DateTimeToTimestamp(DateTime time) =>
        IsNoInitTime(time) ? "" : ((time.ToUniversalTime().Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond).ToString();
}
