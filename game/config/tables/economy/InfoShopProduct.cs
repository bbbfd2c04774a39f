using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How a product is paid for: with money of the game, or by watching a film.</summary>
public enum ShopCostType { Game, VideoReward }

/// <summary>Names a class that does something, and carries what it needs to know.</summary>
[XmlRoot("ControllerParam")]
public class InfoControllerParam : TavoXmlParam;

/// <summary>Something a shop sells.</summary>
[XmlType("Product")]
public class InfoShopProduct
{
    [XmlAttribute] public string name;

    /// <summary>The name by which quests know the product.</summary>
    [XmlAttribute] public string content = "";
    [XmlAttribute] public string showColumn = "Other";
    [XmlAttribute] public ShopCostType costType;
    [XmlAttribute] public bool isRecommend;

    /// <summary>The product's picture in "GUI/ShopIcon", or a folder and a name.</summary>
    [XmlAttribute] public string icon = "";
    [XmlAttribute] public bool showConfirmBox = true;
    [XmlAttribute] public int quality = -1;
    [XmlAttribute] public bool enable = true;
    [XmlAttribute] public string itemPanelName = "";
    [XmlAttribute] public bool showGameBuySucc;
    [XmlAttribute] public KzAudio audio = KzAudio.UIGetItem;

    [XmlElement("RecordController")] public InfoControllerParam infoRerecordController = new();
    [XmlElement("GameCost")] public AmountChange gameCost;
    [XmlElement("PurchaseController")] public InfoControllerParam infoPurchaseController = new();

    /// <summary>Values for the product's texts.</summary>
    [XmlElement("Param")] public TavoXmlParam[] paramList;
    [XmlElement("Reward")] public InfoReward[] rewardList;

    /// <summary>The shop that the product belongs to.</summary>
    [XmlIgnore] public string shopMainTypeName = "";

    public static InfoShopProductList shopProductList, shopCruiseProductList, shopEndlessProductList, shopBlackMarketProductList, shopP5v5ProductList;

    public static bool Init() => TableFile.Load(nameof(InfoShopProduct), () =>
    {
        var main = Read("ShopProduct", "Main");
        var cruise = Read("ShopCruiseProduct", "Cruise");
        var endless = Read("ShopEndlessProduct", "Endless");
        var blackMarket = Read("ShopBlackMarketProduct", "BlackMarket");
        var p5v5 = Read("ShopP5v5Product", "P5v5");
        if (main == null || cruise == null || endless == null || blackMarket == null || p5v5 == null) return false;
        shopProductList = main;
        shopCruiseProductList = cruise;
        shopEndlessProductList = endless;
        shopBlackMarketProductList = blackMarket;
        shopP5v5ProductList = p5v5;
        return true;
    });

    static InfoShopProductList Read(string document, string shop)
    {
        var list = TableFile.Read<InfoShopProductList>("Data/Define", document);
        foreach (var product in list?.products ?? []) product.shopMainTypeName = shop;
        return list;
    }
}

[XmlRoot("ShopProductList")]
public class InfoShopProductList
{
    [XmlElement("Product")] public List<InfoShopProduct> products = [];
}
