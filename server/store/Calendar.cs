using System.Globalization;

namespace Lampwarden.Server;

/// <summary>
/// Days and weeks where the server stands. Its clock on the wall never jumps: the distance from UTC is fixed at the first
/// start. Games turn some of their counters at their own midnight, wherever they are.
/// </summary>
sealed class Calendar(GameServer server)
{
    const string dateForm = "yyyy-MM-dd";

    // Between the first and the last place on earth to see a date, and an hour for clocks that are wrong.
    static readonly TimeSpan earliestZone = TimeSpan.FromHours(15), latestZone = TimeSpan.FromHours(13);

    DateTime Local(DateTime time) => time + server.Facts.ZoneOffset;

    DateTime Today => Local(server.Now).Date;

    /// <summary>Today, as "2026-12-26".</summary>
    public string Date => Today.ToString(dateForm, CultureInfo.InvariantCulture);

    /// <summary>
    /// Whether a day that begins at this hour has begun since then, also by a clock that is a little ahead. A time that has
    /// not come yet is of a clock that was wrong, and must not last until then.
    /// </summary>
    public bool HasTurned(Moment since, int hour) =>
        since.Time is not { } time || time > server.Now.AddHours(1) ||
            Local(time).AddHours(-hour).Date < Local(server.Now + Request.ClockDifference).AddHours(-hour).Date;

    /// <summary>The Monday, as UTC, at which the present week ends.</summary>
    public DateTime WeekEnd
    {
        get
        {
            var daysLeft = ((int)DayOfWeek.Monday - (int)Today.DayOfWeek + 7) % 7;
            return Today.AddDays(daysLeft == 0 ? 7 : daysLeft) - server.Facts.ZoneOffset;
        }
    }

    /// <summary>Whether somewhere it is that day now ("2026-12-26").</summary>
    public bool IsToday(string date) => DateTime.TryParseExact(date, dateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)
        && day >= (server.Now - latestZone).Date && day <= (server.Now + earliestZone).Date;
}
