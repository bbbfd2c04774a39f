namespace Lampwarden.Game;

// Products that a player can buy a limited number of times: in all, between two moments, or in each cycle.

public class RecordCountLimit : ShopRecordController
{
    protected int maxCount => param.GetInt("maxCount", 0);
    bool isBoughtOut => record.count >= maxCount;

    public override void Init() => record = GetData();
    public override bool IsShow() => !(param.GetBool("hideWhenBought", false) && isBoughtOut);
    public override bool IsReady(out string errorMsg) => isBoughtOut ? texts.Refuse("CountLimit_Error", out errorMsg) : Allow(out errorMsg);
    public override string GetStateDesc() => texts.Get("CountLimit_State", record.OutOf(maxCount));
    public override DataShopRecord Purchase() => Count(1);
}

/// <summary>A ship that a player can buy a limited number of times in all, while there is room for it. No product uses it at present.</summary>
public class RecordCountLimitCustomUnit : RecordCountLimit
{
    public override bool IsReady(out string errorMsg) => base.IsReady(out errorMsg) && Room.ForShip(out errorMsg);
}

/// <summary>A product that a player can buy a limited number of times between two moments. No product uses it at present.</summary>
public class RecordCountTimeLimit : RecordCountLimit
{
    protected SaleWindow window;

    protected virtual SaleWindow ReadWindow() => SaleWindow.Fixed(param);

    public override void Init()
    {
        window = ReadWindow();
        base.Init();
    }

    public override bool IsShow() => base.IsShow() && window.isShown;
    public override bool IsReady(out string errorMsg) => window.IsReady(texts, record, maxCount, out errorMsg);
    public override string GetStateDesc() => window.StateDesc(texts, record, maxCount);
}

/// <summary>
/// A product that a player can buy a limited number of times in each cycle. Each cycle has a record of its own, so the limit begins
/// anew. No product uses it at present.
/// </summary>
public class RecordCountTimeLimitLoop : RecordCountTimeLimit
{
    protected override string ownRecordName => $"{base.ownRecordName}.{window.loopNumber}";
    protected override SaleWindow ReadWindow() => SaleWindow.Looping(param);

    public override void OnTimeUpdate(DateTime timeNow)
    {
        if (timeNow >= window.nextLoop || timeNow < window.loopStart) Init();
    }
}

/// <summary>
/// A product that is open for a while from the moment that the server writes into its record. No product uses it at present.
/// </summary>
public class RecordPointTrigger : ShopRecordController
{
    int maxCount => param.GetInt("maxCount", 1);
    bool isTriggered => record.data != "";
    DateTime closeTime => record.CloseTime(param.GetStr("openDuration", ""));

    public override void Init()
    {
        record = GetData();
        if (record.TakeOldCount()) record.DTRL_Record(false);
    }

    public override bool IsShow() => isTriggered && TavoNetworkTime.time < closeTime && record.count < maxCount;

    public override bool IsReady(out string errorMsg)
    {
        if (record.count >= maxCount) return texts.Refuse("CountLimit_Error", out errorMsg);
        errorMsg = "";
        return TavoNetworkTime.isStateOK;
    }

    public override string GetStateDesc() => isTriggered ? record.OpenStateDesc(texts, closeTime, maxCount) : "";
    public override DataShopRecord Purchase() => Count(1);
}

/// <summary>
/// A product that is open for a while from the moment at which the player's game first meets it. No product uses it at present.
/// </summary>
public class RecordTimeLimit : RecordPointTrigger
{
    public override void Init()
    {
        record = GetData();
        if (record.Begin(OfferRecords.now) | record.PutRight()) record.DTRL_Record(false);
    }
}
