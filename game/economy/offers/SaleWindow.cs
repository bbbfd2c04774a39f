using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>When an offer is seen and sold. Each of the four moments may be left unset. No offer uses it at present.</summary>
public class SaleWindow
{
    DateTime showTime, sellTime, endTime, hideTime;

    /// <summary>The number of the present cycle, for a window that comes again: from 1, and 0 before the first.</summary>
    public int loopNumber { get; private set; }

    /// <summary>When this cycle began, and when the next one will.</summary>
    public DateTime loopStart { get; private set; }
    public DateTime nextLoop { get; private set; } = DateTime.MaxValue;

    bool closed;

    static DateTime now => TavoNetworkTime.time;
    static bool IsSet(DateTime time) => !TavoDateTime.IsNoInitTime(time);

    static DateTime Time(InfoControllerParam param, string name) =>
        TavoNetworkTime.ConfigTimeAdjust(TavoDateTime.StringToDateTime(param.GetStr(name, "")));

    public static SaleWindow Fixed(InfoControllerParam param) => new()
    {
        showTime = Time(param, "showTime"), sellTime = Time(param, "sellTime"), endTime = Time(param, "endTime"), hideTime = Time(param, "hideTime"),
    };

    // ---- again and again ----

    /// <summary>The window of the present cycle, whose moments are given in days from the cycle's start.</summary>
    public static SaleWindow Looping(InfoControllerParam param)
    {
        var window = new SaleWindow();
        var first = Time(param, "referenceTime");
        if (now < first)
        {
            window.nextLoop = first;
            window.SetDays(param, first);
            return window;
        }

        var (openTime, closeTime) = (Time(param, "openTime"), Time(param, "closeTime"));
        var start = first;
        window.loopNumber = 1;
        if (CycleStarts(first, param.GetStr("loopCircle", "")) is { } startOf)
        {
            if (param.GetInt("openCircle", -1) is >= 1 and var opening) openTime = startOf(opening);
            if (param.GetInt("closeCircle", -1) is >= 1 and var closing) closeTime = startOf(closing);
            bool Comes(DateTime time) => !IsSet(closeTime) || time <= closeTime;

            while (startOf(window.loopNumber + 1) is var next && next <= now && Comes(next)) window.loopNumber++;
            start = startOf(window.loopNumber);
            if (startOf(window.loopNumber + 1) is var following && Comes(following)) window.nextLoop = following;
        }
        window.loopStart = start;
        window.SetDays(param, start);
        window.CloseOutside(openTime, closeTime);
        return window;
    }

    /// <param name="length">"3d", "1w", "2m"; what cannot be read is a month.</param>
    /// <returns>The start of a cycle by its number; null for an unknown unit.</returns>
    static Func<int, DateTime> CycleStarts(DateTime first, string length)
    {
        var (count, unit) = length.Length >= 2 && int.TryParse(length[..^1], out var read) ? (Math.Max(1, read), length[^1]) : (1, 'm');
        return unit switch
        {
            'd' => number => first.AddDays((number - 1) * count),
            'w' => number => first.AddDays((number - 1) * count * 7),
            'm' => number => first.AddMonths((number - 1) * count),
            _ => null,
        };
    }

    void SetDays(InfoControllerParam param, DateTime start)
    {
        showTime = Day("showDay");
        sellTime = Day("sellDay");
        endTime = Day("endDay");
        hideTime = Day("hideDay");

        DateTime Day(string name) => param.GetFloat(name, -1) is >= 0 and var days ? start.AddDays(days) : TavoDateTime.NO_INIT_DATETIME;
    }

    void CloseOutside(DateTime openTime, DateTime closeTime)
    {
        DateTime[] times = [showTime, sellTime, endTime, hideTime];
        var isPast = IsSet(closeTime) && times.All(time => time > closeTime);
        var isEarly = IsSet(openTime) && times.Any(time => time < openTime);
        closed = isPast || isEarly;
        if (closed) showTime = sellTime = endTime = hideTime = now.AddDays(-1);
    }

    // ---- now ----

    bool isAnnounced => IsSet(sellTime) && now < sellTime;
    bool isOver => IsSet(endTime) && now >= endTime;

    public bool isShown => !closed && now >= showTime && !(IsSet(hideTime) && now > hideTime);

    public bool IsReady(OfferTexts texts, DataTradeRecord record, int maxCount, out string errorMsg)
    {
        errorMsg = "";
        if (record.count >= maxCount) return texts.Refuse("CountLimit_Error", out errorMsg);
        if (!TavoNetworkTime.isStateOK) return false;
        if (isAnnounced) return texts.Refuse("CountTimeLimit_NoStartError", out errorMsg);
        return !isOver || texts.Refuse("CountTimeLimit_TimeOutError", out errorMsg);
    }

    public string StateDesc(OfferTexts texts, DataTradeRecord record, int maxCount)
    {
        if (!TavoNetworkTime.isStateOK) return "";
        if (isAnnounced) return texts.Get("CountTimeLimit_NoStart_State", OfferTexts.TimeUntil(sellTime));
        var ofOne = maxCount == 1 ? "1" : "";
        if (record.count >= maxCount) return texts.Get("CountTimeLimit_Bought_State" + ofOne, record.OutOf(maxCount));
        if (isOver) return texts.Get("CountTimeLimit_TimeOut_State");
        return texts.Get("CountTimeLimit_State" + ofOne, OfferTexts.TimeUntil(endTime), record.OutOf(maxCount));
    }
}
