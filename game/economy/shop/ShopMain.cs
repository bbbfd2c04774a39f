using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum ShopEnterCategory { Normal, Cruise, Endless, BlackMarket, P5v5 }

/// <summary>The five shops: their products, the rows that show them, and the clock that renews their limits.</summary>
public class ShopMain : Component
{
    public static ShopMain instance { get; private set; }
    public static bool isResObjectLoaded { get; private set; }

    // The products by category; null until they are loaded.
    static List<Shop>[] shops;
    static List<Shop> all = [];
    static OfferPanels<Shop, KzShopItemPanel> panels;
    static float timer;

    // ---- loading ----

    public static void New()
    {
        if (instance == null)
        {
            instance = new SceneObject(nameof(ShopMain)).Add<ShopMain>();
            Scene.Keep(instance.Object);
        }
        ClearAll();
    }

    public static void ClearAll() => ResObjectClear();

    /// <summary>The rows go with the products: each is bound to its own.</summary>
    public static void OnUserSignOut() => ResObjectClear();

    public static void ResObjectClear()
    {
        if (instance != null) instance.StopAll();
        panels?.DestroyAll();
        shops = null;
        all = [];
        panels = null;
        isResObjectLoaded = false;
        Shop.inIAP = false;
    }

    public static LoadWait ResObjectLoad()
    {
        if (panels != null) return new LoadWait { isDone = true };
        InfoShopProductList[] tables =
        [
            InfoShopProduct.shopProductList, InfoShopProduct.shopCruiseProductList, InfoShopProduct.shopEndlessProductList,
            InfoShopProduct.shopBlackMarketProductList, InfoShopProduct.shopP5v5ProductList,
        ];
        shops = Array.ConvertAll(tables,
            table => table.products.Where(row => row.enable).Select(row => new Shop(row)).Where(shop => shop.valid).ToList());
        all = [.. shops.SelectMany(list => list)];

        var wait = new LoadWait();
        panels = new(instance.Object, "GUI/Shop", shop => (shop.fullName, TemplateOf(shop)), (panel, shop) => panel.New(shop));
        instance.Run(panels.MakeAll(all, wait, () => isResObjectLoaded = true));
        return wait;
    }

    static string TemplateOf(Shop shop) => shop.infoShopProduct.itemPanelName is { Length: > 0 } own ? own : "ShopItemNormal";

    /// <summary>Called at every login. What the products write into their records here goes to the server together.</summary>
    public static void UserObjectLoad()
    {
        foreach (var shop in all) shop.Init();
        KzWorldData.shopRecords.LazyPush();
    }

    public static bool InitIAPAndAds()
    {
        try
        {
            TavoAppTool.AutoAdsInit();
            TavoAppTool.AutoAdsApplyFromAppConfig("AdsInterstitialWeight", "AdsRewardedVideoWeight", "AdsWeightRandom");
            TavoAppTool.AutoAdsPrepareInterstitial();
            TavoAppTool.AutoAdsPrepareRewardedVideo();
            return true;
        }
        catch (Exception error)
        {
            TavoLog.Error("ShopMain.InitIAPAndAds fail: " + error.Message, error.StackTrace);
            return false;
        }
    }

    public static bool InitAds() => InitIAPAndAds();

    // ---- time ----

    /// <summary>The lobby calls it in every frame.</summary>
    public static void Update()
    {
        if (!TavoNetworkTime.isStateOK || !GameClient.isLoginOK) return;
        timer += Clock.RealDelta;
        if (timer > 1) RefreshAll();
        foreach (var shop in all) shop.OnFrameUpdate();
    }

    public static void RefreshAll()
    {
        timer = 0;
        foreach (var shop in all) shop.OnTimeUpdate(TavoNetworkTime.time);
    }

    /// <summary>Draws the shop's parts of the day anew. The caller pays, and sends the records.</summary>
    public static List<DataShopRecord> RollOffers(ShopEnterCategory enter)
    {
        var offers = GetShopList(enter).Select(shop => shop.refreshController).OfType<RecordDailyRandomCommonReward>().ToList();
        foreach (var offer in offers) offer.RefreshAtOnce();
        return offers.ConvertAll(offer => offer.GetData());
    }

    // ---- for the screens ----

    public static List<Shop> GetShopList(ShopEnterCategory enter) => shops == null ? [] : shops.ElementAtOrDefault((int)enter) ?? shops[0];

    /// <param name="name">"Main.FuelBox", or only "FuelBox".</param>
    public static Shop GetShop(string name) => all.Find(shop => shop.fullName == name) ?? all.Find(shop => shop.infoShopProduct.name == name);

    public static KzShopItemPanel GetItemPanel(Shop shop) => panels?.Get(shop);
    public static void Recycle() => panels?.TakeBack();
}
