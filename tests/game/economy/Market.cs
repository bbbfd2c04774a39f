using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>A rich veteran with shop, forge and dialogs, against the real server.</summary>
public abstract class Market : IDisposable
{
    protected readonly LiveGame game = LiveGame.BeginAsVeteran();
    readonly List<Action> cleanUps = [];

    protected Market()
    {
        ConfigMisc._.PartCapacityBase.value = 1000;
        game.Change(player =>
        {
            Purse.Give(player, RewardClazz.Account, "Bill", 20_000);
            foreach (var item in InfoPlayerItem.itemDict.Keys) Purse.Give(player, RewardClazz.PlayerItem, item, item == "StarDust" ? 50_000 : 5000);
            foreach (var type in player.ShipTypes) type.Blueprints = 2000;
        });
        InlineManager.Init();
        var screen = new SceneObject("Ui");
        screen.Add<UiRoot>();
        Resources.Load<Template>("GUI/Controls/Overlays").Copy(screen);
        LoadOffers();
    }

    public void Dispose()
    {
        cleanUps.ForEach(cleanUp => cleanUp());
        ShopMain.ClearAll();
        ForgeMain.ClearAll();
        game.Dispose();
        ConfigMisc.Init();
        ConfigQuest.Init();
    }

    void LoadOffers()
    {
        ShopMain.New();
        ForgeMain.New();
        var (shop, forge) = (ShopMain.ResObjectLoad(), ForgeMain.ResObjectLoad());
        LiveGame.Until(() => shop.isDone && forge.isDone);
        TakeRecords();
    }

    protected void TakeRecords()
    {
        ShopMain.UserObjectLoad();
        ForgeMain.UserObjectLoad();
        game.Settle();
    }

    /// <summary>Begins anew with what the server knows, which must be what the game knew.</summary>
    protected void Restart()
    {
        game.ExpectServerToAgree();
        TakeRecords();
    }

    protected void Change(Action<Player> change)
    {
        game.Change(change);
        TakeRecords();
    }

    /// <summary>Lets time pass while the game stays open.</summary>
    protected void Wait(TimeSpan time)
    {
        game.Server.Now += time + LiveGame.OffTheStroke;
        var clock = TavoNetworkTime.InitTask();
        clock.Start();
        game.Answered(clock);
        ShopMain.RefreshAll();
        ForgeMain.RefreshAll();
        KzWorldData.dailyQuests.Refresh();
        game.Settle();
    }

    // ---- offers that the shipped tables do not have ----

    /// <param name="text">"RecordDailyLimit limitCount=3".</param>
    static InfoControllerParam Controller(string text)
    {
        var words = text.Split(' ');
        var controller = new InfoControllerParam { name = words[0] };
        foreach (var pair in words[1..]) controller.Add(pair.Split('=')[0], pair.Split('=')[1]);
        return controller;
    }

    protected static AmountChange Money(int amount) => new() { clazz = AmountClazz.Account, type = "Money", amount = amount };

    protected Shop Sell(string record, string purchase = "PurchasePlayerItem type=FuelBox amount=1", Action<InfoShopProduct> change = null)
    {
        var product = new InfoShopProduct
        {
            name = "Trial", shopMainTypeName = "Main", gameCost = Money(1000),
            infoRerecordController = Controller(record), infoPurchaseController = Controller(purchase),
        };
        change?.Invoke(product);
        Add(InfoShopProduct.shopProductList.products, product);
        return ShopMain.GetShop("Trial");
    }

    protected Forge OfferToForge(string controller)
    {
        Add(InfoForge.normalList.offers, Work("Trial", controller));
        return ForgeMain.GetList("Normal").Find(forge => forge.infoForge.name == "Trial");
    }

    public static InfoForge Work(string name, string controller) => new()
    {
        name = name, mainTypeName = "Normal", infoController = Controller(controller),
        consumes = [new() { clazz = RewardClazz.Account, name = "Money", amount = 1000 }],
        rewards = [new() { clazz = RewardClazz.PlayerItem, name = "FuelBox", amount = 1 }],
    };

    void Add<T>(List<T> table, T row)
    {
        table.Add(row);
        cleanUps.Add(() => table.Remove(row));
        LoadOffers();
    }

    // ---- doing as the screens do ----

    protected static KzChestPanel openChest => TavoModalDialogManager.instance.callStack.Last?.Value.Get<KzChestPanel>();
    protected static string notice => TavoPopupTextWindow.IsShown() ? TavoPopupTextWindow.inst.textMsg.Content : "";

    protected void Buy(Shop shop)
    {
        Assert.True(shop.IsShow() & shop.PurchaseCheck(out var why), $"{shop.fullName}: {why}");
        TavoModalDialogManager.ExitAllWindow();
        game.Do(() => shop.Purchase(null));
    }

    protected static string Refusal(Shop shop) => shop.PurchaseCheck(out var why) ? null : why;

    /// <summary>Takes an offer for as long as it can be had, ten times at most.</summary>
    protected int BuyAll(Shop shop)
    {
        var count = 0;
        for (; count < 10 && shop.IsShow() && shop.PurchaseCheck(out _); count++) Buy(shop);
        return count;
    }
}
