using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>Wares that no shop sells at present, but may again.</summary>
public sealed class ShoppingTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();
    readonly InfoShopProduct product = new()
    {
        name = "Special", shopMainTypeName = "Main", gameCost = AmountChange.Create(AmountClazz.Account, "Money", 10),
    };

    public ShoppingTests()
    {
        InfoShopProduct.shopProductList.products.Add(product);
        game.Change(player => player.Account.Money = 1000);
    }

    public void Dispose()
    {
        InfoShopProduct.shopProductList.products.Remove(product);
        game.Dispose();
    }

    InfoShopProduct Sell(string controller, params (string Name, string Value)[] details)
    {
        product.infoPurchaseController = new InfoControllerParam { name = controller };
        foreach (var (name, value) in details) product.infoPurchaseController.Add(name, value);
        return product;
    }

    [Fact]
    public void Each_kind_of_ware_is_the_same_on_both_sides()
    {
        Sell("PurchaseAccount", ("type", "Bill"), ("amount", "5"));
        game.DoAndCompare(() => DataAPI.Shop_Account(product, null, new AccountChange(AccountType.Bill, 5), product.gameCost));
        Sell("PurchasePlayerItem", ("type", "FuelBox"), ("amount", "2"));
        game.DoAndCompare(() => DataAPI.Shop_Item(product, null, new PlayerItemChange("FuelBox", 2), product.gameCost));
        Sell("PurchaseBlueprint", ("blueprintName", "Human_Frigate"), ("amount", "7"));
        game.DoAndCompare(() => DataAPI.Shop_Blueprint(product, null, new RewardBlueprint("Human_Frigate", 7, 0), product.gameCost));
        Sell("PurchasePart", ("partName", "SH_S_Rp"));
        game.DoAndCompare(() => DataAPI.Shop_Part(product, null, new RewardPart().Init_Special("SH_S_Rp", 0), product.gameCost));
        var name = CustomUnitTemplateDefine.Names.First();
        Sell("PurchaseCustomUnit", ("customUnitName", name));
        game.DoAndCompare(() =>
        {
            var ship = CustomUnitTemplateDefine.CreateUnit(name, out var parts);
            return DataAPI.Shop_CustomUnit(product, null, ship, parts, product.gameCost);
        });
        Assert.Equal(950, KzWorldData.account.money);
    }

    [Fact]
    public void Counters_that_the_game_turns_by_itself_turn_on_both_sides()
    {
        var today = TavoDateTime.DateTimeToDateString(TavoNetworkTime.time);
        game.DoAndCompare(() =>
            DataAPI.ShopRecords_Push(
                [Turned(KzWorldData.shopRecords.Get("Main.FuelBox", true)), Turned(KzWorldData.shopRecords.Get("Main.Money", true))]));
        game.DoAndCompare(() => DataAPI.ForgeRecords_Push([Turned(KzWorldData.forgeRecords.Get("Normal.Token1"))]));
        Assert.Equal((today, today), (KzWorldData.shopRecords.Get("Main.Money", true).data, KzWorldData.forgeRecords.Get("Normal.Token1").data));

        T Turned<T>(T record) where T : DataTradeRecord
        {
            record.data = today;
            return record;
        }
    }
}
