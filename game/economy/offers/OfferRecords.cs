using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What the limits of shop and forge write into their records: the player's own day that a count belongs to, or the moment at
/// which something began. Each method says whether it has changed the record; sending that is up to the caller.
/// </summary>
static class OfferRecords
{
    public static string today => TavoDateTime.DateTimeToDateString(TavoNetworkTime.time);
    public static string now => TavoNetworkTime.MomentToString(TavoNetworkTime.time);

    /// <summary>Whether a day is over. A player who travels west meets yesterday again; for the server a day comes only once.</summary>
    public static bool IsStale(string day) =>
        TavoDateTime.StringToDateTime(day) < TavoNetworkTime.time.Date || WrongClock.HasWritten(day);

    /// <summary>The day to write in place of this one: today, or this day again while it is not over.</summary>
    public static string TodayOrLater(string day) => IsStale(day) ? today : day;

    /// <summary>Older records have their count after a comma in the text.</summary>
    public static bool TakeOldCount(this DataTradeRecord record)
    {
        if (record.data.Split(',') is not [var first, var count, ..]) return false;
        record.data = first;
        record.count = TavoStrReader.ReadInt(count, 0);
        return true;
    }

    /// <summary>A record that is empty gets its text, with nothing counted yet; one in the older form is rewritten.</summary>
    public static bool Begin(this DataTradeRecord record, string firstText)
    {
        if (record.data != "") return record.TakeOldCount();
        record.data = firstText;
        record.count = 0;
        return true;
    }

    /// <summary>What began by a clock that was ahead begins now.</summary>
    public static bool PutRight(this DataTradeRecord record)
    {
        var begun = TavoNetworkTime.StringToMoment(record.data);
        if (WrongClock.Since(begun, TavoNetworkTime.time) == begun) return false;
        record.data = now;
        return true;
    }

    /// <summary>A new day counts from the start again.</summary>
    public static bool TurnDay(this DataTradeRecord record, int start = 0)
    {
        if (!TavoNetworkTime.isStateOK || !IsStale(record.data)) return false;
        record.data = today;
        record.count = start;
        return true;
    }

    /// <param name="duration">Such as "2d12h", from the moment in the record.</param>
    public static DateTime CloseTime(this DataTradeRecord record, string duration)
    {
        KzUtils.CalcDurationStr(duration, out var months, out var weeks, out var days, out var hours, out var minutes, out var seconds);
        var begun = TavoDateTime.StringToDateTime(record.data);
        return TavoNetworkTime.ConfigTimeAdjust(begun.AddMonths(months) + new TimeSpan(days + 7 * weeks, hours, minutes, seconds));
    }

    /// <summary>The state line of an offer that is open for a while after its record began.</summary>
    public static string OpenStateDesc(this DataTradeRecord record, OfferTexts texts, DateTime closeTime, int maxCount)
    {
        if (!TavoNetworkTime.isStateOK || record.count > maxCount) return "";
        var left = OfferTexts.TimeUntil(closeTime);
        return maxCount > 1 ? texts.Get("CountTimeLimit_State", left, record.OutOf(maxCount)) : texts.Get("TimeLimit_State", left);
    }

    public static string OutOf(this DataTradeRecord record, int most) => $"{record.count}/{most}";
}
