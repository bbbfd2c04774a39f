using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The tabs of a shop. It borrows the rows of its products from <see cref="ShopMain"/>.</summary>
public class KzShopMainPanel : OfferFrame
{
    const float updateTime = 0.1f;

    /// <summary>The shops whose products it shows.</summary>
    public ShopEnterCategory[] enterCategory = [];

    bool isPlaced;
    float updateTimer;

    protected override SceneObject ListOf(TavoMultiPageSub page) => page.Get<KzShopSubPanel>() is { } sub ? sub.gridNode : page.Object.FirstChild;

    /// <summary>Takes the rows, even from another page that shows the same products.</summary>
    public void Init()
    {
        foreach (var shop in enterCategory.SelectMany(ShopMain.GetShopList))
        {
            var page = IndexOf(shop.infoShopProduct.showColumn);
            if (page < 0 || !ShopMain.GetItemPanel(shop).Lives(out var row)) continue;
            Place(row, page);
            if (row is KzShopItemRandomPanel random) random.Show();
            row.Init();
        }
        foreach (var page in panelSub) ScrollToTop(page);
        isPlaced = true;
    }

    protected override void Start()
    {
        if (!isPlaced) Init();
        base.Start();
    }

    public void InitReset() => InitPage(panelSub[0].Name, null);

    /// <summary>Opens a tab; an unknown name leaves the one that is open.</summary>
    /// <param name="data">The name of a product to scroll to, or anything else for the top.</param>
    public void InitPage(string typeName, object data)
    {
        if (!isPlaced) Init();
        var index = IndexOf(typeName);
        InitPage(index >= 0 ? index : currentSelect);
        if (index < 0) return;
        if (data is not string name) ScrollToTop(currentPage);
        else if (RowOf(name).Lives(out var row)) ScrollTo(row);
    }

    KzShopItemPanel RowOf(string name) =>
        ListOf(currentPage).OfChildren<KzShopItemPanel>().FirstOrDefault(row => row.shop.infoShopProduct.name == name);

    public KzShopItemPanel FindShopItemPanel(string showColumn, string shopName)
    {
        InitPage(showColumn, null);
        return RowOf(shopName);
    }

    public KzShopItemPanel FindShopItemPanelAndLocate(string showColumn, string shopName)
    {
        InitPage(showColumn, shopName);
        return RowOf(shopName);
    }

    protected override void Frame()
    {
        CoverDuringVideo(Shop.inIAP);
        updateTimer += Clock.RealDelta;
        if (updateTimer <= updateTime || !GameClient.isLoginOK) return;
        updateTimer = 0;
        foreach (var row in ListOf(currentPage).OfChildren<KzShopItemPanel>()) row.OnUpdate();
    }

    protected override void Disabled() => CoverDuringVideo(false);

    static void CoverDuringVideo(bool isCovered)
    {
        if (FullScreenBlockController.instance == null) return;
        if (isCovered) FullScreenBlockController.instance.greyBlockMask.Show();
        else FullScreenBlockController.instance.greyBlockMask.Hide();
    }
}

/// <summary>On a tab's page whose list of products is not its first child.</summary>
public class KzShopSubPanel : Component
{
    public SceneObject gridNode;
}

/// <summary>On a text that is seen only while a list shows no row: the player has bought all that was in it.</summary>
public class WhileListIsEmpty : Component
{
    public SceneObject list;

    protected override void Frame() => Get<Text>().On = !Array.Exists(list.Children, row => row.IsOn);
}
