namespace Lampwarden.Game;

/// <summary>
/// Decides whether an offer of the forge is seen and may be made now. This one has no limit; the others count in a record of the player.
/// </summary>
public class ForgeController
{
    protected Forge forge;
    protected InfoControllerParam param;
    protected InfoForge infoForge;

    /// <summary>Set at every login by the kinds that count.</summary>
    protected DataForgeRecord record;

    protected static OfferTexts texts => OfferTexts.forge;
    protected virtual string ownRecordName => forge.fullName;

    /// <summary>The forge's dialog stays open for the next one.</summary>
    public virtual bool canCreateRepeat => true;

    public virtual DataForgeRecord GetData() =>
        KzWorldData.forgeRecords.Get(param?.GetStr("recordName", "") is { Length: > 0 } shared ? shared : ownRecordName);

    public virtual void New(Forge forge, InfoControllerParam param, InfoForge infoForge)
    {
        this.forge = forge;
        this.param = param;
        this.infoForge = infoForge;
    }

    public virtual void Init() { }

    /// <summary>Counts one use of the offer.</summary>
    /// <returns>The record that goes to the server with it.</returns>
    public virtual DataForgeRecord OnCreate() => null;
    public virtual string GetStateDesc() => "";
    public virtual bool IsShow() => true;
    public virtual void OnTimeUpdate(DateTime now) { }

    public virtual bool IsReady(out string errorMsg)
    {
        errorMsg = "";
        return true;
    }

    /// <returns>An action that puts the count back as it is now, for a use that does not come about.</returns>
    public Action Remember()
    {
        if (record == null) return null;
        var count = record.count;
        return () => record.count = count;
    }
}

/// <summary>Turns blueprints of one ship into those of another. Only players who have the first, lack the second and can pay see it.</summary>
public class ForgeControllerRedraw : ForgeController
{
    public override bool IsShow() =>
        forge.consumes.TrueForAll(cost => KzWorldData.units.Has(cost.name) && cost.amount <= cost.balance)
            && !forge.rewards.Exists(gain => KzWorldData.units.Has(gain.name));
}

public abstract class ForgeControllerCounting : ForgeController
{
    public override bool canCreateRepeat => false;
    public override void Init() => record = GetData();

    public override DataForgeRecord OnCreate()
    {
        record.count++;
        return record;
    }

    protected bool IsBelow(int most, out string errorMsg) =>
        record.count < most ? base.IsReady(out errorMsg) : texts.Refuse("CountLimit_Error", out errorMsg);
}

/// <summary>For an offer that can be made a limited number of times in all. No offer uses it at present.</summary>
public class ForgeControllerCountLimit : ForgeControllerCounting
{
    int maxCount => param.GetInt("maxCount", 0);

    public override bool IsShow() => !(param.GetBool("hideWhenBought", false) && record.count >= maxCount);
    public override bool IsReady(out string errorMsg) => IsBelow(maxCount, out errorMsg);
    public override string GetStateDesc() => texts.Get("CountLimit_State", record.OutOf(maxCount));
}

/// <summary>For an offer that can be made a limited number of times between two moments. No offer uses it at present.</summary>
public class ForgeControllerCountTimeLimit : ForgeControllerCounting
{
    protected SaleWindow window;

    int maxCount => param.GetInt("maxCount", 0);
    protected virtual SaleWindow ReadWindow() => SaleWindow.Fixed(param);

    public override void Init()
    {
        window = ReadWindow();
        base.Init();
    }

    // The next cycle begins with a login. Here only a clock that was put back leaves the present one.
    public override void OnTimeUpdate(DateTime now)
    {
        if (now < window.loopStart) Init();
    }

    public override bool IsShow() => window.isShown;
    public override bool IsReady(out string errorMsg) => window.IsReady(texts, record, maxCount, out errorMsg);
    public override string GetStateDesc() => window.StateDesc(texts, record, maxCount);
}

/// <summary>
/// For an offer that can be made a limited number of times in each cycle, which has a record of its own. A new cycle shows with the next
/// login. No offer uses it at present.
/// </summary>
public class ForgeControllerCountTimeLimitLoop : ForgeControllerCountTimeLimit
{
    protected override string ownRecordName => $"{base.ownRecordName}.{window.loopNumber}";
    protected override SaleWindow ReadWindow() => SaleWindow.Looping(param);
}

/// <summary>For an offer that can be made a limited number of times a day. No offer uses it at present.</summary>
public class ForgeControllerDailyLimit : ForgeControllerCounting
{
    int limitCount => param.GetInt("limitCount", 50);
    int addCount => param.GetInt("addCount", 1);

    public override void Init()
    {
        base.Init();
        record.Begin(OfferRecords.today);
        record.TurnDay();
    }

    public override void OnTimeUpdate(DateTime now)
    {
        if (record.TurnDay()) record.DTRL_Record(true);
    }

    public override bool IsReady(out string errorMsg)
    {
        errorMsg = "";
        if (!TavoNetworkTime.isStateOK) return false;
        return record.count + addCount <= limitCount || texts.Refuse("DailyLimit_Error", out errorMsg);
    }

    public override string GetStateDesc() => texts.Get("DailyLimit_State", record.OutOf(limitCount));

    public override DataForgeRecord OnCreate()
    {
        record.count = Math.Min(limitCount, record.count + addCount);
        return record;
    }
}

/// <summary>For an offer that brings another part every day. No offer uses it at present.</summary>
public class ForgeControllerDailyRandom : ForgeControllerCounting
{
    PartOfTheDay part;

    public override void Init()
    {
        base.Init();
        part = new PartOfTheDay(param, record);
        part.Load(nameof(ForgeControllerDailyRandom), infoForge.name);
        Offer();
    }

    public override void OnTimeUpdate(DateTime now)
    {
        if (!part.TurnDay()) return;
        record.DTRL_Record(true);
        Offer();
    }

    void Offer()
    {
        infoForge.rewards = [part.reward];
        forge.ResetReward();
    }

    public override bool IsReady(out string errorMsg) => IsBelow(part.limitCount, out errorMsg);
    public override string GetStateDesc() => texts.Get("DailyRandom_State", record.OutOf(part.limitCount));
}

/// <summary>
/// For an offer that is open for a while from the moment at which the player's game first meets it. No offer uses it at present.
/// </summary>
public class ForgeControllerTimeLimit : ForgeControllerCounting
{
    DateTime closeTime;

    int maxCount => param.GetInt("maxCount", 1);

    public override void Init()
    {
        base.Init();
        record.Begin(OfferRecords.now);
        record.PutRight();
        closeTime = record.CloseTime(param.GetStr("openDuration", ""));
    }

    public override bool IsShow() => TavoNetworkTime.time < closeTime && record.count < maxCount;

    public override bool IsReady(out string errorMsg) =>
        record.count >= maxCount ? OfferTexts.shop.Refuse("CountLimit_Error", out errorMsg) : base.IsReady(out errorMsg) && TavoNetworkTime.isStateOK;

    public override string GetStateDesc() => record.OpenStateDesc(texts, closeTime, maxCount);
}
