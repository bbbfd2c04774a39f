namespace Lampwarden.Server;

/// <summary>Tells once that a week has ended, also when the clock was put back over a Monday, or forth again.</summary>
sealed class Week(GameServer server)
{
    static readonly TimeSpan length = TimeSpan.FromDays(7), longestMistake = TimeSpan.FromDays(1);

    /// <summary>The end of the present week.</summary>
    DateTime? End { get => Read("weekEnd"); set => Write("weekEnd", value); }

    /// <summary>The end of the week that the clock has left backwards, and what it showed then.</summary>
    DateTime? LeftEnd { get => Read("leftWeekEnd"); set => Write("leftWeekEnd", value); }
    DateTime? LeftAt { get => Read("leftWeekAt"); set => Write("leftWeekAt", value); }

    public bool HasEnded()
    {
        var (now, shown) = (server.Now, server.Calendar.WeekEnd);
        if (End is not { } end)
        {
            End = shown;
            return false;
        }
        if (end > shown) (LeftEnd, LeftAt, End) = (end, now, shown);
        if (now < End) return false;

        // Who finds the same week again has only been away from it: its fleets go on. The next week may have begun too early in
        // just this way; after more than a mistake of some hours it is another one.
        var isBack = LeftEnd == shown && (LeftEnd - end > length || now - LeftAt < longestMistake);
        (LeftEnd, LeftAt, End) = (null, null, shown);
        return !isBack;
    }

    DateTime? Read(string name) => server.Facts[name] is { } text ? Moment.Parse(text).Time : null;
    void Write(string name, DateTime? time) => server.Facts[name] = new Moment(time).ToString();
}
