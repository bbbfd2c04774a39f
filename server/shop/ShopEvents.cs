using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Buying, and the records in which the game keeps what was bought.</summary>
static class ShopEvents
{
    const string sale = Event.Price + Event.Gain + "playerStateValues shopRecord";

    record Ware(string ShopMainTypeName, string Name);

    static IEnumerable<InfoShopProduct> Products =>
        new[]
        {
            InfoShopProduct.shopProductList, InfoShopProduct.shopCruiseProductList, InfoShopProduct.shopEndlessProductList,
            InfoShopProduct.shopBlackMarketProductList, InfoShopProduct.shopP5v5ProductList,
        }.SelectMany(list => list.products).Where(p => p.enable);

    static string FullName(InfoShopProduct product) => $"{product.shopMainTypeName}.{product.name}";

    /// <summary>The limit of each product, with its name.</summary>
    public static IEnumerable<(InfoControllerParam, string)> Limits => Products.Select(p => (p.infoRerecordController, FullName(p)));

    [Event("shop.chest", Records = sale)]
    [Event("shop.account", Records = sale)]
    [Event("shop.item", Records = sale)]
    [Event("shop.part", Records = sale)]
    [Event("shop.blueprint", Records = sale)]
    [Event("shop.commonReward", Records = sale)]
    [Event("shop.randomCommonReward", Records = sale)]
    [Event("shop.customUnit", Records = sale)]
    static void Buy(Request request)
    {
        var ware = request.Read<Ware>("shop");
        var product = Products.FirstOrDefault(p => p.name == ware.Name && p.shopMainTypeName == ware.ShopMainTypeName) ??
            throw new Refusal($"Nobody sells {ware.ShopMainTypeName}.{ware.Name}.");
        var record = request.Find<Ledger.Entry>("shopRecord");
        var offer = Offer.Find(request, product.infoRerecordController, FullName(product), request.Player.ShopRecords, record).Taken(record);
        if (product.costType == ShopCostType.Game) request.MustPay(PriceOf(product, offer));
        request.MayOnlySet("GoodLuckN_Chest_");
        request.MayGain(Wares.Of(request, product, offer.Data));
    }

    // Some products become dearer with each that was bought today.
    static Price PriceOf(InfoShopProduct product, Offer offer)
    {
        var add = offer.Rules.GetInt("tierAdd", 0);
        var tier = offer.Rules.GetInt("tierCount", 0);
        var step = add == 0 || tier == 0 ? 0 : tier == -1 ? -offer.Count : offer.Count / tier;
        return Price.Of(product.gameCost).Add(product.gameCost.clazz, product.gameCost.type, (long)add * step);
    }

    // ---- records ----

    /// <summary>Takes over the counters that the game turns by itself; each record stands on its own.</summary>
    [Event("shopRecords.pushOne", Reads = "shopRecord", IsAutomatic = true)]
    [Event("shopRecords.push", Reads = "shopRecords", IsAutomatic = true)]
    static void Push(Request request)
    {
        foreach (var entry in request.Find<Ledger.Entry[]>("shopRecords") ?? [request.Read<Ledger.Entry>("shopRecord")])
            Ledger.Turn(request, request.Player.ShopRecords, entry, Limits);
    }

    [Event("shop.blackMarketRefresh", Records = Event.Price + "playerStateValues", Reads = "shopRecords", MayWait = true)]
    static void RefreshBlackMarket(Request request) => Refresh(request, "BlackMarket", "BlackMarketRefreshCount",
        ConfigPrice._.ShopBlackMarketeRefreshCost,
        ConfigMisc._.ShopBlackMarketMaxRefreshCountBasePerDay + Vip.Sum(request.Player, PrivilegeType.ShopBlackMarketRefreshLimitAdd));

    [Event("shop.p5v5Refresh", Records = Event.Price + "playerStateValues", Reads = "shopRecords", MayWait = true)]
    static void RefreshP5v5(Request request) =>
        Refresh(request, "P5v5", "P5v5ShopRefreshCount", ConfigPrice._.ShopP5v5RefreshCost, ConfigMisc._.ShopP5v5MaxRefreshCountBasePerDay);

    /// <summary>Replaces the parts of the day for a price, a few times a day.</summary>
    static void Refresh(Request request, string shop, string counter, AmountChange price, int most)
    {
        request.MustPay(price);
        request.MayOnlySet(counter);
        var before = Purse.StateOf(request.Player, counter);
        var count = before.Number;
        var day = before.Text;
        request.Apply();
        var after = Purse.StateOf(request.Player, counter);
        var isNewDay = after.Text != day && request.Server.Calendar.MayFollow(after.Text, day);
        if (after.Number > most || after.Number != (isNewDay ? 1 : count + 1) || after.Text != day && !isNewDay)
            throw new Refusal($"Refresh {after.Number} of {most} on {after.Text}.");

        var random = Products.Where(p => p.shopMainTypeName == shop && p.infoRerecordController?.name == "RecordDailyRandomCommonReward").ToList();
        foreach (var entry in request.Read<Ledger.Entry[]>("shopRecords"))
            Ledger.Replace(request, request.Player.ShopRecords, entry, random.Select(p => (p.infoRerecordController, FullName(p))));
    }
}
