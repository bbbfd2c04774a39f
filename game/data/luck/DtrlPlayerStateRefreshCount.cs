using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How often the player has had a shop's random offers changed today. Each time costs something, and there is a limit.</summary>
public abstract class DtrlPlayerStateRefreshCount
{
    readonly string stateName;

    public int count { get; private set; }

    /// <summary>The day on which it was counted.</summary>
    public string date { get; private set; }

    protected DtrlPlayerStateRefreshCount(string stateName)
    {
        this.stateName = stateName;
        count = KzWorldData.states.GetInt(stateName);
        date = KzWorldData.states.GetStr(stateName);
        if (date == "")
        {
            count = 0;
            date = OfferRecords.today;
        }
    }

    public abstract int maxCount { get; }
    protected abstract ShopEnterCategory shop { get; }
    protected abstract TavoRequest Send(List<DataShopRecord> records, IAmountChange cost);

    public void OnTimeUpdate()
    {
        if (!TavoNetworkTime.isStateOK || !OfferRecords.IsStale(date)) return;
        count = 0;
        date = OfferRecords.today;
        DataAPI.PlayerStates_SetValue(StateSet());
    }

    public PlayerStateValueSet StateSet() => KzWorldData.states.ChangeTo(stateName, count, date);

    public void AS_SetState(Json reqData)
    {
        if (StateSet() is { needSet: true } set) KzWorldData.states.AS_SetValue(set, reqData);
    }

    /// <param name="cost">Null when it is free. A player who cannot pay keeps the old offers.</param>
    public TavoRequest DTRL_RefreshShop(IAmountChange cost)
    {
        if (count >= maxCount) return new TavoRequestDataCheckError($"{GetType().Name}: count >= maxCount");
        if (cost?.CheckBalance() == false) return new TavoRequestDataCheckError($"{GetType().Name}: cost is too high");
        count++;
        return Send(ShopMain.RollOffers(shop), cost);
    }
}

public class DtrlPlayerStateBlackMarketRefreshCount() : DtrlPlayerStateRefreshCount("BlackMarketRefreshCount")
{
    public override int maxCount =>
        ConfigMisc._.ShopBlackMarketMaxRefreshCountBasePerDay + ConfigPrivilege.GetPrivilegeInt(PrivilegeType.ShopBlackMarketRefreshLimitAdd);
    protected override ShopEnterCategory shop => ShopEnterCategory.BlackMarket;
    protected override TavoRequest Send(List<DataShopRecord> records, IAmountChange cost) => DataAPI.Shop_BlackMarketRefresh(records, cost, this);
}

public class DtrlPlayerStateP5v5ShopRefreshCount() : DtrlPlayerStateRefreshCount("P5v5ShopRefreshCount")
{
    public override int maxCount => ConfigMisc._.ShopP5v5MaxRefreshCountBasePerDay;
    protected override ShopEnterCategory shop => ShopEnterCategory.P5v5;
    protected override TavoRequest Send(List<DataShopRecord> records, IAmountChange cost) => DataAPI.Shop_P5v5Refresh(records, cost, this);
}
