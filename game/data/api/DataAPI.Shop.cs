using Lampwarden.Framework;

namespace Lampwarden.Game;

// The shop and the forge. Nothing is handed out before it is paid for.
public static partial class DataAPI
{
    public static TavoRequest Shop_Chest(InfoShopProduct infoShop, DataShopRecord record, IEnumerable<IReward> rewards,
        PlayerItemChange playerItemAdd, IAmountChange cost, DtrlPlayerStateGoodLuck dtrl) =>
        Buy("shop.chest", "chest", infoShop, record, cost, body =>
        {
            KzWorldData.items.AS_Add(playerItemAdd, body);
            Grant(rewards, body);
        }, How.Queued, dtrl);

    public static TavoRequest Shop_Account(InfoShopProduct infoShop, DataShopRecord record, AccountChange accountAdd, IAmountChange cost) =>
        Buy("shop.account", "account", infoShop, record, cost, body => KzWorldData.account.AS_Add(accountAdd, body), How.Queued);

    public static TavoRequest Shop_Item(InfoShopProduct infoShop, DataShopRecord record, PlayerItemChange itemAdd, IAmountChange cost) =>
        Buy("shop.item", "item", infoShop, record, cost, body => KzWorldData.items.AS_Add(itemAdd, body), How.Queued);

    public static TavoRequest Shop_Part(InfoShopProduct infoShop, DataShopRecord record, IReward reward, IAmountChange cost) =>
        Buy("shop.part", "item", infoShop, record, cost, reward.AS_ApplyAdd);
    public static TavoRequest Shop_Blueprint(InfoShopProduct infoShop, DataShopRecord record, IReward reward, IAmountChange cost) =>
        Buy("shop.blueprint", "blueprint", infoShop, record, cost, reward.AS_ApplyAdd);
    public static TavoRequest Shop_CommonReward(InfoShopProduct infoShop, DataShopRecord record, IReward reward, IAmountChange cost) =>
        Shop_CommonReward(infoShop, record, [reward], cost);
    public static TavoRequest Shop_CommonReward(InfoShopProduct infoShop, DataShopRecord record, List<IReward> rewards, IAmountChange cost) =>
        Buy("shop.commonReward", "commonReward", infoShop, record, cost, body => Grant(rewards, body));
    public static TavoRequest Shop_RandomCommonReward(InfoShopProduct infoShop, DataShopRecord record, IReward reward, IAmountChange cost) =>
        Buy("shop.randomCommonReward", "commonReward", infoShop, record, cost, reward.AS_ApplyAdd);

    public static TavoRequest Shop_CustomUnit(InfoShopProduct infoShop, DataShopRecord record, DataCustomUnit customUnit,
        List<DataPart> parts, IAmountChange cost) =>
        Buy("shop.customUnit", "commonReward", infoShop, record, cost, body =>
        {
            if (customUnit != null) KzWorldData.customUnits.AS_Add(customUnit, body);
            if (parts is { Count: > 0 }) KzWorldData.parts.AS_Add(parts, false, body);
        }, How.Queued);

    /// <param name="type">What the server calls this kind of product; not always the event's own word.</param>
    static TavoRequest Buy(string ev, string type, InfoShopProduct product, DataShopRecord record, IAmountChange cost,
        Action<Json> take, How how = How.RefusalIsRequest, DtrlPlayerStateGoodLuck luck = null) =>
        Change(ev, body =>
        {
            if (cost != null && !cost.AS_Cost(body)) return false;
            body.Add("shop", new Json { { "type", type }, { "shopMainTypeName", product.shopMainTypeName }, { "name", product.name } });
            AddGoodLuck(body, luck);
            body.Add("shopName", product.name);
            if (record != null) KzWorldData.shopRecords.DP_Save(record, body);
            take(body);
            return true;
        }, how);

    // ---- new offers ----

    public static TavoRequest Shop_BlackMarketRefresh(List<DataShopRecord> records, IAmountChange cost, DtrlPlayerStateRefreshCount dtrl) =>
        NewOffers("shop.blackMarketRefresh", records, cost, dtrl);
    public static TavoRequest Shop_P5v5Refresh(List<DataShopRecord> records, IAmountChange cost, DtrlPlayerStateRefreshCount dtrl) =>
        NewOffers("shop.p5v5Refresh", records, cost, dtrl);

    static TavoRequest NewOffers(string ev, List<DataShopRecord> records, IAmountChange cost, DtrlPlayerStateRefreshCount dtrl) => Change(ev, body =>
    {
        if (cost != null && !cost.AS_Cost(body)) return false;
        dtrl.AS_SetState(body);
        KzWorldData.shopRecords.DP_Save(records, body);
        return true;
    }, How.AtOnce | How.RefusalIsRequest);

    // ---- what was bought when ----

    public static TavoRequest ShopRecords_Push(DataShopRecord record) =>
        Tell("shopRecords.pushOne", body => KzWorldData.shopRecords.DP_Save(record, body));
    public static TavoRequest ShopRecords_Push(List<DataShopRecord> records) =>
        Tell("shopRecords.push", body => KzWorldData.shopRecords.DP_Save(records, body));
    public static TavoRequest ShopRecords_New(DataShopRecord record) =>
        Tell("shopRecords.new", body => KzWorldData.shopRecords.DP_Save(record, body), How.Unguarded);

    // ---- the forge ----

    public static TavoRequest Forge_Common(InfoForge infoForge, IEnumerable<IConsume> consumes,
        IEnumerable<IReward> rewards, DataForgeRecord record) => Change("forge.common", body =>
    {
        body.Add("forge", new Json { { "mainTypeName", infoForge.mainTypeName }, { "name", infoForge.name } });
        if (!Pay(consumes, body)) return false;
        Grant(rewards, body);
        if (record != null) KzWorldData.forgeRecords.DP_Save(record, body);
        return true;
    }, How.RefusalIsRequest);

    public static TavoRequest ForgeRecords_Push(List<DataForgeRecord> records) =>
        Tell("forgeRecords.push", body => KzWorldData.forgeRecords.DP_Save(records, body));

    static bool Pay(IEnumerable<IConsume> consumes, Json body) => new ConsumeList(consumes).AS_ApplyCost(body);
}
