using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ShopTests : Market
{
    static IEnumerable<Shop> Products => Enum.GetValues<ShopEnterCategory>().SelectMany(ShopMain.GetShopList);

    [Fact]
    public void Every_product_can_be_bought_and_costs_its_price_once()
    {
        Wait(TimeSpan.FromHours(8));    // for the free chest
        Assert.Equal(
            new[] { InfoShopProduct.shopProductList, InfoShopProduct.shopCruiseProductList, InfoShopProduct.shopEndlessProductList,
                    InfoShopProduct.shopBlackMarketProductList, InfoShopProduct.shopP5v5ProductList }.Sum(table => table.products.Count),
            Products.Count(shop => ShopMain.GetItemPanel(shop) != null));
        foreach (var shop in Products.ToList())
        {
            if (shop.fullName.EndsWith("_Ten")) Wait(TimeSpan.FromDays(1));    // it shares its count with the single one
            var (price, before) = (shop.gameCost, shop.gameCost?.balance);
            var gains = (shop.purchaseController as PurchaseCommonReward)?.rewards.Select(reward => (reward, Had: reward.balance)).ToList();
            Buy(shop);

            // A chest that is paid with money may hold some.
            if (gains != null || price?.type is not (null or "Money")) Assert.Equal(before - price.amount, price.balance);
            foreach (var (reward, had) in gains ?? [])
            {
                if (reward is RewardPart part) Assert.Same(part.dataPart, KzWorldData.parts.all[part.dataPart.id]);
                else Assert.Equal(had + reward.amount, reward.balance);
            }
        }
        Restart();
    }

    [Fact]
    public void A_days_limit_survives_a_restart_and_turns_at_midnight()
    {
        var (one, ten) = (ShopMain.GetShop("Chest_Part"), ShopMain.GetShop("Main.Chest_Part_Ten"));
        Buy(one);
        Assert.Equal("Sold out for today. Come back tomorrow.", Refusal(ten));
        Restart();
        Assert.Equal("Today: 1/10", ten.GetStateDesc());
        Assert.Equal(9, BuyAll(one));

        Wait(TimeSpan.FromDays(1));
        Buy(ten);
        Assert.NotNull(Refusal(one));
        Restart();
    }

    [Fact]
    public void Free_chests_come_back_one_by_one_and_no_time_is_saved_up_while_all_are_there()
    {
        var free = ShopMain.GetShop("Chest_Vedio");
        Assert.Equal(("0/3", "Open"), (free.GetCornerMark(), free.GetButtonTitle()));
        Wait(TimeSpan.FromHours(17));
        Assert.Equal("2/3", free.GetCornerMark());
        Assert.Matches(@"comes in (7\D+|6\D+59\D+)$", free.GetStateDesc());
        Wait(TimeSpan.FromMinutes(390));
        Assert.Matches(@"comes in (29|30):\d\d$", free.GetStateDesc());

        Wait(TimeSpan.FromDays(5));
        Assert.Equal(3, BuyAll(free));
        Wait(TimeSpan.FromHours(7));
        Assert.Equal("The next one is on its way.", Refusal(free));
        Restart();
    }

    [Theory]
    [InlineData("RecordCountLimit maxCount=2", 2, 0, 0)]
    [InlineData("RecordCountLimit maxCount=2 onServer=false", 2, 0, 0)]
    [InlineData("RecordPlayerItemDailyLimit type=FuelBox limitCount=5 addCount=2", 2, 2, 2)]
    [InlineData("RecordCountActive activeCondition=0 limitCount=3", 3, 3, 3)]
    [InlineData("RecordCountActive activeCondition=1", 0, 0, 0)]
    [InlineData("RecordCountTimeLimit maxCount=2 sellTime=2026-03-03 endTime=2026-03-05", 0, 2, 0)]
    [InlineData("RecordCountTimeLimit maxCount=20 endTime=2026-03-05", 10, 10, 0)]
    [InlineData("RecordCountTimeLimitLoop maxCount=2 referenceTime=2026-02-16 loopCircle=1w sellDay=0 endDay=6", 2, 0, 2)]
    [InlineData("RecordCountTimeLimitLoop maxCount=2 referenceTime=2026-03-03 loopCircle=1w sellDay=0 endDay=6", 0, 2, 2)]
    [InlineData("RecordCountTimeLimitLoop maxCount=2 referenceTime=2026-02-23 loopCircle=1w closeCircle=2 sellDay=0 endDay=6", 2, 0, 0)]
    [InlineData("RecordTimeLimit maxCount=30 openDuration=1d12h", 10, 10, 0)]
    [InlineData("RecordPointTrigger openDuration=2d", 0, 0, 0)]
    public void Limits_turn_with_day_and_week(string record, int today, int tomorrow, int nextWeek)
    {
        var shop = Sell(record);
        var bought = new List<int> { BuyAll(shop) };
        foreach (var days in new[] { 1, 7 })
        {
            Wait(TimeSpan.FromDays(days));
            bought.Add(BuyAll(shop));
            game.LogInAgain();
            TakeRecords();
            Assert.True(bought[^1] == 10 || BuyAll(shop) == 0, "A restart has lifted the limit.");
        }
        Assert.Equal([today, tomorrow, nextWeek], bought);
    }

    [Fact]
    public void An_offer_that_the_server_has_opened_closes_after_its_time()
    {
        var shop = Sell("RecordPointTrigger maxCount=2 openDuration=2d12h");
        Change(player => player.ShopRecords.Find(record => record.Name == "Main.Trial").Data = OfferRecords.now);
        Buy(shop);
        Wait(TimeSpan.FromHours(59));
        Assert.True(shop.IsShow());
        Wait(TimeSpan.FromHours(2));
        Assert.False(shop.IsShow());
        Restart();
    }

    [Fact]
    public void A_price_that_rises_is_back_the_next_day()
    {
        var shop = Sell("RecordPlayerItemTiered type=FuelBox tierAdd=100 tierCount=2 addCount=1");
        var before = KzWorldData.account.money;
        for (var i = 0; i < 5; i++) Buy(shop);
        Assert.Equal(1000 + 1000 + 1100 + 1100 + 1200, before - KzWorldData.account.money);
        Wait(TimeSpan.FromDays(1));
        Assert.Equal((1000, 1000), (shop.gameCost.amount, shop.infoShopProduct.gameCost.amount));
        Restart();
    }

    [Theory]
    [InlineData("PurchaseAccount type=Bill amount=5")]
    [InlineData("PurchaseBlueprint blueprintName=Human_Frigate amount=7")]
    [InlineData("PurchasePart mode=Special partName=SH_S_Rp")]
    [InlineData("PurchaseCustomUnit customUnitName=Human_Mini")]
    [InlineData("PurchaseChest chestType=Blueprint tenfold=true itemName=StarDust")]
    public void Wares_that_no_table_names_are_sold_too(string purchase)
    {
        var before = WorldCopy.Take();
        Buy(Sell("RecordNormal", purchase));
        Assert.Contains(WorldCopy.Take().Except(before), line => !line.StartsWith("account.balances[0]") && !line.Contains("Quests"));
        Restart();
    }

    [Fact]
    public void A_pack_brings_all_that_it_shows()
    {
        var shop = Sell("RecordNormal", "PurchaseCommonReward", pack => (pack.itemPanelName, pack.rewardList) = ("ShopItemGift",
        [
            new() { clazz = RewardClazz.PlayerItem, name = "FuelBox", amount = 3 },
            new() { clazz = RewardClazz.PlayerItem, name = "StarCore", amount = 2 },
            new() { clazz = RewardClazz.TopUpPoint, amount = 5 },
        ]));
        var shown = ((KzShopItemGiftPanel)ShopMain.GetItemPanel(shop)).panelRewardList.grids.ConvertAll(cell =>
            (cell.reward, Had: cell.reward.balance));
        Buy(shop);
        Assert.Equal([3, 2, 5], shown.Select(cell => cell.reward.balance - cell.Had));
        Restart();
    }

    [Fact]
    public void New_parts_of_the_day_are_paid_for_and_can_be_bought_again()
    {
        var (special, price) = (ShopMain.GetShop("Special1"), ConfigPrice._.ShopBlackMarketeRefreshCost);
        Assert.Equal(1, BuyAll(special));
        var (before, offer) = (price.balance, special.infoShopProduct.rewardList);
        game.Do(() => new DtrlPlayerStateBlackMarketRefreshCount().DTRL_RefreshShop(price));
        Assert.Equal(before - price.amount, price.balance);
        Assert.NotSame(offer, special.infoShopProduct.rewardList);

        var name = special.infoShopProduct.rewardList[0].name;
        Restart();
        Assert.Equal(name, special.infoShopProduct.rewardList[0].name);
        Assert.Equal(1, BuyAll(special));
        game.Do(() => new DtrlPlayerStateP5v5ShopRefreshCount().DTRL_RefreshShop(ConfigPrice._.ShopP5v5RefreshCost));

        Wait(TimeSpan.FromDays(1));
        new DtrlPlayerStateBlackMarketRefreshCount().OnTimeUpdate();
        Assert.Equal(1, BuyAll(special));
        Restart();
        Assert.Equal(0, new DtrlPlayerStateBlackMarketRefreshCount().count);
    }

    [Theory]
    [InlineData("Chest_EpicPart")]
    [InlineData("Chest_Part_Found")]
    [InlineData("Special1")]
    [InlineData("Ship_Skiff")]
    public void A_full_warehouse_buys_no_part(string product)
    {
        ConfigMisc._.PartCapacityBase.value = 0;
        Assert.Equal("The warehouse is full. Sell a few parts first.", Refusal(ShopMain.GetShop(product)));
    }

    [Theory]
    [InlineData("PurchaseChest chestType=Part")]
    [InlineData("PurchaseCustomUnit customUnitName=Human_Mini")]
    [InlineData("PurchaseCommonReward")]
    public void What_cannot_be_paid_changes_nothing_and_says_so(string purchase)
    {
        var shop = Sell("RecordDailyLimit", purchase, product =>
        {
            (product.gameCost, product.content) = (Money(int.MaxValue), "FreeChest");
            product.rewardList = [new() { clazz = RewardClazz.PlayerItem, name = "FuelBox", amount = 3 }];
        });
        var before = WorldCopy.Take();
        using var log = new LogWatch();
        Assert.False(Answers.WasSent(shop.Purchase(null)));
        log.Lines.Clear();
        Assert.Empty(WorldCopy.Take().Except(before));
        Assert.Equal((false, "That did not go through. Nothing was taken from you."), (TavoModalDialogManager.inModel, notice));
    }

    [Fact]
    public void A_product_whose_limit_nobody_knows_is_not_sold()
    {
        using var log = new LogWatch();
        Assert.Null(Sell("RecordNonsense"));
        Assert.Contains("create ShopRecordController fail: Trial", Assert.Single(log.Lines));
        log.Lines.Clear();
    }

    [Fact]
    public void A_touch_beside_a_reward_tells_what_it_is()
    {
        var reward = new RewardAccount(AccountType.Money, 70, -1);
        var cell = Resources.Load<Template>("GUI/Rewards/RewardCell").Copy(Scene.Find("Ui"));
        cell.Get<RewardGridPanel>().Show(reward);
        cell.Add<RewardInfoShowHolder>().OnPointerClick(new PointerEvent());
        Assert.Contains("70", notice);
        Assert.Equal(reward.desc, notice);
    }
}
