namespace Lampwarden.Server;

/// <summary>Follows the clock from week to week, also when it was put back over a Monday, or forth again.</summary>
sealed class Week(GameServer server)
{
    /// <summary>A clock that is wrong for longer than so many weeks costs what was gathered before.</summary>
    const int kept = 4;

    /// <summary>The end of the week in which the fleets have gathered what they have.</summary>
    DateTime? OfFleets { get => Read("weekEnd"); set => Write("weekEnd", value); }

    /// <summary>The end of the week that the clock has shown last.</summary>
    DateTime? Shown { get => Read("shownWeekEnd") ?? OfFleets; set => Write("shownWeekEnd", value); }

    /// <returns>Whether the fleets have something else now, or nothing.</returns>
    public bool Turn()
    {
        var (before, now) = (Shown, server.Calendar.WeekEnd);
        if (now == before) return false;
        Shown = now;
        var ofFleets = OfFleets ??= now;

        // In an earlier week that the server has never seen, as after an empty battery, the fleets go on with what they have.
        var isUnknownPast = now < before && !WeekOfFleets.IsKept(server, now);
        if (now == ofFleets || isUnknownPast) return false;

        WeekOfFleets.Turn(server, ofFleets, now);
        OfFleets = now;
        Ranks.Settle(server);
        return true;
    }

    /// <summary>Deletes the weeks from a table that are over for good.</summary>
    public static void ForgetOld(GameServer server, FormattableString table) => server.Store.Run($"""
        DELETE FROM {table} WHERE week < (SELECT min(week) FROM
            (SELECT DISTINCT week FROM {table} WHERE week <= {Moment.Unix(server.Now)} ORDER BY week DESC LIMIT {kept}))
        """);

    DateTime? Read(string name) => server.Facts[name] is { } text ? Moment.Parse(text).Time : null;
    void Write(string name, DateTime? time) => server.Facts[name] = new Moment(time).ToString();
}
