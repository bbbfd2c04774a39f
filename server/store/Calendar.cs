using System.Globalization;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Days and weeks where the server stands. Its clock on the wall never jumps: the distance from UTC is fixed at the first
/// start. Games turn some of their counters at their own midnight, wherever they are.
/// </summary>
sealed class Calendar(GameServer server)
{
    const string dateForm = "yyyy-MM-dd";

    // How far behind UTC the last place on earth sees a date, and an hour for clocks that are wrong.
    static readonly TimeSpan lastZone = TimeSpan.FromHours(13);

    DateTime Local(DateTime time) => time + server.Facts.ZoneOffset;

    DateTime Today => Local(server.Now).Date;

    /// <summary>Today, as "2026-12-26".</summary>
    public string Date => Today.ToString(dateForm, CultureInfo.InvariantCulture);

    /// <summary>Whether a day that begins at this hour lies between the two.</summary>
    /// <param name="until">
    /// The time that is written down for what is done now. With any other, it could be done again and again in the seconds around that hour.
    /// </param>
    public bool HasTurned(Moment since, int hour, Moment until) => since.Time is not { } time || until.Time is { } now &&
        Local(WrongClock.DoneAt(time, server.Now)).AddHours(-hour).Date < Local(now).AddHours(-hour).Date;

    /// <summary>Whether this day of the server ("2026-12-26") is over. One after tomorrow was written by a clock that was wrong.</summary>
    public bool IsOver(string date) => Parse(date) is not { } day || day < Today || day > Today.AddDays(1);

    /// <summary>The Monday, as UTC, at which the present week ends.</summary>
    public DateTime WeekEnd
    {
        get
        {
            var daysLeft = ((int)DayOfWeek.Monday - (int)Today.DayOfWeek + 7) % 7;
            return Today.AddDays(daysLeft == 0 ? 7 : daysLeft) - server.Facts.ZoneOffset;
        }
    }

    // ---- days of players, wherever they are ----

    /// <summary>Whether somewhere it is that day now.</summary>
    public bool IsToday(string date) => Parse(date) is { } day && day >= (server.Now - lastZone).Date && HasCome(day);

    /// <summary>Whether somewhere the clocks show this time already.</summary>
    public bool HasCome(DateTime playersTime) => playersTime <= server.Now + WrongClock.FirstZone + WrongClock.SmallError;

    /// <summary>
    /// Whether a player's record may go on from one day to another. Each day comes once, however the player travels. A last day that
    /// has not come yet does not count: a clock that was wrong has written it.
    /// </summary>
    public bool MayFollow(string date, string last) =>
        IsToday(date) && (string.CompareOrdinal(date, last) > 0 || Parse(last) is { } day && !HasCome(day));

    static DateTime? Parse(string date) =>
        DateTime.TryParseExact(date, dateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : null;
}
