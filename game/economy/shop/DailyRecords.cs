namespace Lampwarden.Game;

// Products whose count begins anew at midnight. Their record names the day that the count belongs to.

public abstract class RecordDaily : ShopRecordController
{
    public override void Init()
    {
        record = GetData();
        if (record.Begin(OfferRecords.today) | record.TurnDay()) record.DTRL_Record(false);
    }

    public override void OnTimeUpdate(DateTime timeNow)
    {
        if (record.TurnDay()) record.DTRL_Record(true);
    }
}

public class RecordDailyLimit : RecordDaily
{
    int limitCount => param.GetInt("limitCount", 50);
    protected int addCount => param.GetInt("addCount", 1);

    public override bool IsReady(out string errorMsg)
    {
        if (!IsClockOK(out errorMsg)) return false;
        return record.count + addCount <= limitCount || texts.Refuse("DailyLimit_Error", out errorMsg);
    }

    public override string GetStateDesc() => texts.Get("DailyLimit_State", record.OutOf(limitCount));
    public override DataShopRecord Purchase() => Count(Math.Min(addCount, limitCount - record.count));
}

public class RecordDailyLimitPart : RecordDailyLimit
{
    public override bool IsReady(out string errorMsg) => Room.ForParts(addCount, out errorMsg) && base.IsReady(out errorMsg);
}

/// <summary>A product with a daily limit, which also tells how many of an item the player has. No product uses it at present.</summary>
public class RecordPlayerItemDailyLimit : RecordDailyLimit
{
    public override string GetStateDesc() => $"{base.GetStateDesc()}\n{heldItems}";
}

/// <summary>A product without a limit, but dearer the more were bought today. No product uses it at present.</summary>
public class RecordPlayerItemTiered : RecordDaily
{
    public override AmountChange GetGameCost()
    {
        var tierCount = param.GetInt("tierCount", 0);
        var tier = tierCount == 0 ? 0 : record.count / tierCount;
        return infoShop.gameCost.Instantiate().Add(param.GetInt("tierAdd", 0) * tier);
    }

    public override bool IsReady(out string errorMsg) => IsClockOK(out errorMsg);
    public override string GetStateDesc() => heldItems;
    public override DataShopRecord Purchase() => Count(param.GetInt("addCount", 0));
}

/// <summary>
/// A product that appears when something else has raised its record far enough. What is counted above that mark was bought today. No
/// product uses it at present.
/// </summary>
public class RecordCountActive : ShopRecordController
{
    int activeCondition => param.GetInt("activeCondition", 0);
    int limitCount => param.GetInt("limitCount", -1);
    int boughtToday => record.count - activeCondition;
    bool hasLimit => limitCount >= 1;

    public override void Init()
    {
        record = GetData();
        if (TurnDay()) record.DTRL_Record(false);
    }

    public override void OnTimeUpdate(DateTime timeNow)
    {
        if (TurnDay()) record.DTRL_Record(true);
    }

    // On its first day nothing is taken back.
    bool TurnDay() => IsShow() && record.TurnDay(record.data == "" ? record.count : activeCondition);

    public override bool IsShow() => boughtToday >= 0;

    public override bool IsReady(out string errorMsg)
    {
        errorMsg = "";
        if (!IsShow() || !IsClockOK(out errorMsg)) return false;
        return !hasLimit || boughtToday < limitCount || texts.Refuse("DailyLimit_Error", out errorMsg);
    }

    public override string GetStateDesc() =>
        hasLimit && IsShow() ? texts.Get("DailyLimit_State", $"{Math.Min(limitCount, boughtToday)}/{limitCount}") : "";

    public override DataShopRecord Purchase() => Count(1);
}

/// <summary>A product that is another part every day. The part becomes the reward of the product's row.</summary>
public class RecordDailyRandomCommonReward : ShopRecordController
{
    PartOfTheDay part;

    public string partString => part.partString;
    public bool isRandomQuality => part.isRandomQuality;

    public override void Init()
    {
        record = GetData();
        part = new PartOfTheDay(param, record);
        if (part.Load(nameof(RecordDailyRandomCommonReward), infoShop.name)) record.DTRL_Record(false);
        Offer();
    }

    public override void OnTimeUpdate(DateTime timeNow)
    {
        if (!part.TurnDay()) return;
        record.DTRL_Record(true);
        Offer();
    }

    /// <summary>Draws another part at once. The caller sends the record.</summary>
    public void RefreshAtOnce()
    {
        part.Roll();
        Offer();
    }

    void Offer() => infoShop.rewardList = [part.reward];

    public override bool IsReady(out string errorMsg)
    {
        if (!IsClockOK(out errorMsg)) return false;
        return record.count < part.limitCount || texts.Refuse("CountLimit_Error", out errorMsg);
    }

    public override string GetStateDesc() => texts.Get("DailyRandomCommonReward_State", record.OutOf(part.limitCount));
    public override DataShopRecord Purchase() => Count(Math.Min(1, part.limitCount - record.count));
}
