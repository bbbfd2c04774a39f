using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>What players may do as often as they like never ends with more than it began with.</summary>
public class EconomyLoopTests
{
    // How much of one thing a piece of another becomes at best, by their names: "Money", "StarDust", "Part 3", "Human_Guard".
    readonly Dictionary<(string From, string To), double> rates = [];

    public EconomyLoopTests() => Tables.Load();

    void Trade(string from, double price, string to, double amount) =>
        rates[(from, to)] = Math.Max(rates.GetValueOrDefault((from, to)), amount / price);

    static string NameOf(RewardClazz clazz, string name, int quality) =>
        clazz == RewardClazz.Part ? $"Part {(name == "" ? quality : PartDefine.GetDefaultQuality(name))}" : name;

    [Fact]
    public void Nothing_becomes_more_of_itself()
    {
        foreach (var shop in new[]
        {
            InfoShopProduct.shopProductList, InfoShopProduct.shopCruiseProductList, InfoShopProduct.shopEndlessProductList,
            InfoShopProduct.shopP5v5ProductList, InfoShopProduct.shopBlackMarketProductList,
        })
            foreach (var product in shop.products.Where(IsEndless))
                foreach (var (thing, amount) in Contents(product)) Trade(product.gameCost.type, product.gameCost.amount, thing, amount);
        foreach (var offer in InfoForge.normalList.offers)
            foreach (var cost in offer.consumes)
                foreach (var gain in offer.rewards)
                {
                    var price = offer.consumes.Where(other => other.clazz == cost.clazz).Sum(other => other.amount);
                    Trade(NameOf(cost.clazz, cost.name, cost.quality), price, NameOf(gain.clazz, gain.name, gain.quality), gain.amount);
                }
        foreach (var name in PartDefine.Names)
            for (var quality = PartDefine.GetDefaultQuality(name); quality <= PartQuality.Unique9; quality++)
            {
                var part = PartRules.Record(new OwnedPart { Name = name, Quality = quality, Level = 1 });
                Trade($"Part {quality}", 1, "Money", ConfigPartPrice.GetPartSellMoney(part));
                Trade($"Part {quality}", 1, "StarDust", ConfigPartPrice._.Resolve[quality].rewards[0].amount);
            }
        Trade("Money", ConfigMisc._.MoneyTokenAmount, PlayerItemName.MoneyToken, 1);
        Trade(PlayerItemName.MoneyToken, 1, "Money", ConfigMisc._.MoneyTokenAmount);

        var things = rates.Keys.SelectMany(pair => new[] { pair.From, pair.To }).Distinct().ToList();
        Assert.Contains("Human_Guard", things);
        foreach (var between in things)
            foreach (var from in things)
                foreach (var to in things)
                    Trade(from, 1, to, rates.GetValueOrDefault((from, between)) * rates.GetValueOrDefault((between, to)));
        Assert.Empty(things.Where(thing => rates[(thing, thing)] > 1.0001).Select(thing => $"{thing} becomes {rates[(thing, thing)]:0.00}"));
    }

    static bool IsEndless(InfoShopProduct product) =>
        product.costType == ShopCostType.Game && Limit.Of(product.infoRerecordController) is NoLimit;

    // What a product holds on average. Of chests only money and parts matter.
    static IEnumerable<(string Thing, double Amount)> Contents(InfoShopProduct product)
    {
        var rules = product.infoPurchaseController;
        if (rules.name != "PurchaseChest")
            return (product.rewardList ?? []).Select(gain => (NameOf(gain.clazz, gain.name, gain.quality), (double)gain.amount));
        var chests = ConfigChest._;
        var rows = (rules.GetStr("chestType", "") == "Part", rules.GetBool("epic", false)) switch
        {
            (true, true) => chests.ShopEpicPart,
            (true, _) => chests.ShopBillPart,
            (_, true) => chests.ShopEpicBlueprint,
            _ => chests.ShopBillBlueprint,
        };
        var rest = 100 - rows.Sum(row => Math.Max(0, row.prob));
        return rows.Where(row => row.type != "Blueprint").Select(row => (row.type == "Part" ? $"Part {row.quality}" : "Money",
            (row.prob < 0 ? rest : row.prob) / 100 * (row.type == "Part" ? 1.0 : row.max + row.addition * ConfigCommon._.PlayerBaseMaxLevel)));
    }

    [Fact]
    public void No_part_is_sold_for_more_than_its_levels_have_cost()
    {
        var part = PartRules.Record(new OwnedPart { Name = "WL_Gun", Level = 1 });
        var (paid, price) = (0, ConfigPartPrice.GetPartSellMoney(part));
        for (; part.level < ConfigCommon._.PartMaxLevel; part.level++)
        {
            Assert.InRange(ConfigPartPrice.GetPartSellMoney(part) - price, 0, paid);
            paid += ConfigPartPrice.GetPartLevelUpMoneyCost(part, part.level);
        }
    }
}
