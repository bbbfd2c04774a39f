using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A small stock that fills up by itself. The record counts what is there, and says since when the next one has been coming.</summary>
public class RecordCountRecover : ShopRecordController
{
    int maxCount => param.GetInt("maxCountNormal", 0) + ConfigPrivilege.videoChestLimitAdd;
    int recoverMinutes => Math.Max(1, param.GetInt("recoverMinutes", 0));
    DateTime nextTime => lastTime.MinutesLater(recoverMinutes);
    bool isFull => record.count >= maxCount;

    DateTime lastTime
    {
        get => TavoNetworkTime.StringToMoment(record.data);
        set => record.data = TavoNetworkTime.MomentToString(value);
    }

    public override void Init()
    {
        record = GetData();
        if (record.Begin(OfferRecords.now) | Recover(TavoNetworkTime.time)) record.DTRL_Record(false);
    }

    public override void OnTimeUpdate(DateTime timeNow)
    {
        if (Recover(timeNow)) record.DTRL_Record(true);
    }

    /// <returns>Whether the record has changed.</returns>
    protected virtual bool Recover(DateTime timeNow)
    {
        if (!TavoNetworkTime.isStateOK || !GameClient.isLoginOK) return false;
        if (TavoDateTime.IsNoInitTime(lastTime))
        {
            lastTime = timeNow;
            record.count = 0;
            return true;
        }
        if (record.PutRight()) return true;
        var (recovered, end) = timeNow.StepsSince(lastTime, recoverMinutes);
        if (isFull || recovered < 1) return false;
        lastTime = end;
        record.count = Math.Min(maxCount, record.count + recovered);
        return true;
    }

    public override DataShopRecord Purchase()
    {
        // While it was full, no time was saved up.
        if (isFull)
        {
            lastTime = TavoNetworkTime.time;
            record.count = maxCount;
        }
        return Count(record.count > 0 ? -1 : 0);
    }

    public override bool IsReady(out string errorMsg)
    {
        if (!IsClockOK(out errorMsg)) return false;
        return record.count > 0 || texts.Refuse("CountRecover_Error", out errorMsg);
    }

    /// <summary>Seconds are counted only in the last hour.</summary>
    public override string GetStateDesc()
    {
        if (isFull) return "";
        var isFarOff = TavoNetworkTime.isStateOK && nextTime.Since(TavoNetworkTime.time).TotalHours >= 1;
        return texts.Get("CountRecover_State", isFarOff ? OfferTexts.TimeUntil(nextTime) : GetTimer());
    }

    public override string GetCornerMark() => record.OutOf(maxCount);

    /// <summary>Minutes and seconds to the next one.</summary>
    public string GetTimer()
    {
        if (!TavoNetworkTime.isStateOK) return "--:--";
        var seconds = (int)nextTime.Since(TavoNetworkTime.time).TotalSeconds;
        return seconds < 0 ? "##:##" : $"{seconds / 60:00}:{seconds % 60:00}";
    }
}

/// <summary>The free chests. A player who has never opened one always finds one.</summary>
public class RecordCountRecoverChest : RecordCountRecover
{
    protected override bool Recover(DateTime timeNow)
    {
        var hasChanged = base.Recover(timeNow);
        // The mark follows the answer to the first chest; while that is on its way no second one is owed.
        var isOwed = record.count == 0 && !KzWorldData.userState.HasTutorial(KzChestPanel.freeChestMark, false);
        if (!isOwed || !TavoNetworkTime.isStateOK || !GameClient.isLoginOK || GameClient.isInWaiting) return hasChanged;
        record.count = 1;
        return true;
    }

    public override bool IsReady(out string errorMsg) => Room.ForParts(1, out errorMsg) && base.IsReady(out errorMsg);
}
